#version 330
// Lays a picture onto the screen and softens the steps along its edges: where brightness changes, it mixes colours along the edge, not across it.
in vec2 fragTexCoord;
uniform sampler2D texture0;
// A point of the picture.
uniform vec2 Point;
// Always 2. Software drawing works out both sides of an "if", but leaves a loop early if it cannot foresee the end. So what is flat costs one look.
uniform int Looks;
out vec4 finalColor;

// The changes below this are no edge.
const float Faint = 0.06;
// Points that it looks along a flat edge.
const float Reach = 3.0;

float bright(vec3 color) { return dot(color, vec3(0.3, 0.59, 0.11)); }
vec3 at(vec2 away) { return texture(texture0, fragTexCoord + away * Point).rgb; }

void main()
{
    vec3 own = at(vec2(0)), color = own;
    float here = bright(own);
    vec2 ends = vec2(here);
    // First it looks at the corners, then along the edge.
    vec2 near = vec2(0.5), far = vec2(0.5, -0.5);
    for (int look = 0; look < Looks; look++)
    {
        vec3 a = at(-near), b = at(near), c = at(far), d = at(-far);
        if (look == 0)
        {
            vec4 corners = vec4(bright(a), bright(c), bright(d), bright(b));
            ends = vec2(min(min(min(corners.x, corners.y), min(corners.z, corners.w)), here), max(max(max(corners.x, corners.y), max(corners.z, corners.w)), here));
            if (ends.y - ends.x < Faint) break;
            // The edge runs at a right angle to the way on which it grows brighter.
            vec2 rise = vec2(corners.y + corners.w - corners.x - corners.z, corners.z + corners.w - corners.x - corners.y);
            vec2 along = vec2(-rise.y, rise.x) / max(length(rise), 1e-4);
            near = along * 0.5;
            // The flatter an edge, the longer are its steps.
            far = along * min(0.5 / max(min(abs(along.x), abs(along.y)), 0.1), Reach);
        }
        else
        {
            vec3 close = (a + b) * 0.5, wide = close * 0.5 + (c + d) * 0.25;
            // Whoever looks so far that something else comes in, looks nearer.
            float found = bright(wide);
            color = found < ends.x || found > ends.y ? close : wide;
        }
    }
    finalColor = vec4(color, 1);
}
