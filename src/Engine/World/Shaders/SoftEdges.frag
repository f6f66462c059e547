#version 330
// Lays a picture onto the screen and smooths the edges and thin lines in it: it mixes colours along them, never across.
in vec2 fragTexCoord;
uniform sampler2D texture0;
// A point of the picture.
uniform vec2 Point;
// Always 3. Software drawing works out both sides of an "if", but leaves a loop early if it cannot foresee the end. So what is flat costs one look.
uniform int Looks;
out vec4 finalColor;

// The changes below this are no edge.
const float Faint = 0.002;
// Points that it looks to each side.
const float Reach = 1.4;

float bright(ivec2 at) { return dot(texelFetch(texture0, at, 0).rg, vec2(0.5)); }

void main()
{
    ivec2 at = clamp(ivec2(fragTexCoord / Point + 0.01), ivec2(1), textureSize(texture0, 0) - 2);
    float a = bright(at + ivec2(-1, -1)), b = bright(at + ivec2(0, -1)), c = bright(at + ivec2(1, -1));
    float d = bright(at + ivec2(-1, 0)), e = bright(at), f = bright(at + ivec2(1, 0));
    float g = bright(at + ivec2(-1, 1)), h = bright(at + ivec2(0, 1)), i = bright(at + ivec2(1, 1));
    // How brightness changes along both diagonals of the four squares between these points.
    vec4 one = vec4(e, f, h, i) - vec4(a, b, d, e), other = vec4(b, c, e, f) - vec4(d, e, g, h);
    float ones = dot(one, one), others = dot(other, other), change = (ones + others) * 0.5 + 1e-6;
    // Points at twice the angle of the change, so that both sides of a thin line say the same. It is short where they disagree, as in corners and dots.
    vec2 twice = vec2(dot(one, other), (ones - others) * 0.5);
    float agreed = length(twice) + 1e-6;
    vec2 along = sqrt(max(vec2(agreed - twice.x, agreed + twice.x) * 0.5 / agreed, 0.0));
    along.x *= -sign(twice.y);
    vec2 way = along * Point * Reach * agreed / change;
    vec4 sum = vec4(0);
    float side = 0.0;
    for (int look = 0; look < Looks; look++)
    {
        sum += vec4(texture(texture0, fragTexCoord + way * side).rgb, 1);
        if (change < Faint) break;
        side = side > 0.0 ? -1.0 : 1.0;
    }
    finalColor = vec4(sum.rgb / sum.a, 1);
}
