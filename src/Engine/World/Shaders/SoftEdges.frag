#version 330
// Lays a picture onto the screen and softens the steps along its edges: where brightness changes, it mixes colours along the edge, not across it.
in vec2 fragTexCoord;
uniform sampler2D texture0;
// A point of the picture.
uniform vec2 Point;
out vec4 finalColor;

// The changes below this are no edge.
const float Faint = 0.06;
// Points that it looks along a flat edge.
const float Reach = 3.0;

float bright(vec3 color) { return dot(color, vec3(0.3, 0.59, 0.11)); }
vec3 at(vec2 away) { return texture(texture0, fragTexCoord + away * Point).rgb; }

void main()
{
    vec3 own = at(vec2(0));
    vec4 corners = vec4(bright(at(vec2(-0.5, -0.5))), bright(at(vec2(0.5, -0.5))), bright(at(vec2(-0.5, 0.5))), bright(at(vec2(0.5, 0.5))));
    float here = bright(own);
    vec2 ends = vec2(min(min(corners.x, corners.y), min(corners.z, corners.w)), max(max(corners.x, corners.y), max(corners.z, corners.w)));
    ends = vec2(min(ends.x, here), max(ends.y, here));
    if (ends.y - ends.x < Faint)
    {
        finalColor = vec4(own, 1);
        return;
    }
    // The edge runs at a right angle to the way on which it grows brighter.
    vec2 rise = vec2(corners.y + corners.w - corners.x - corners.z, corners.z + corners.w - corners.x - corners.y);
    vec2 along = vec2(-rise.y, rise.x) / max(length(rise), 1e-4);
    // The flatter an edge, the longer are its steps.
    vec2 whole = along * min(0.5 / max(min(abs(along.x), abs(along.y)), 0.1), Reach);
    vec3 near = (at(along * 0.5) + at(along * -0.5)) * 0.5;
    vec3 wide = near * 0.5 + (at(whole) + at(-whole)) * 0.25;
    // Whoever looks so far that something else comes in, looks nearer.
    float found = bright(wide);
    finalColor = vec4(found < ends.x || found > ends.y ? near : wide, 1);
}
