// Copies the picture of a camera to the screen, and adds the light that has spread from its bright parts.
in vec2 fragTexCoord;
uniform sampler2D texture0, Glow;
uniform float Strength;
out vec4 finalColor;

#ifdef SOFT_EDGES
// The lines below smooth edges and thin lines. Colours are mixed along an edge, but not across it.
// The size of the picture in pixels, and the size of a pixel in the picture.
uniform vec2 Size, Point;

// Smaller differences in brightness are hardly visible, so they do not count as an edge.
const float Faint = 0.002;
// How many pixels to each side of an edge are mixed.
const float Reach = 1.4;

float bright(ivec2 at) { return texelFetch(texture0, at, 0).g; }

vec4 look()
{
    ivec2 at = ivec2(fragTexCoord * Size);
    float a = bright(at + ivec2(-1, -1)), b = bright(at + ivec2(0, -1)), c = bright(at + ivec2(1, -1));
    float d = bright(at + ivec2(-1, 0)), e = bright(at), f = bright(at + ivec2(1, 0));
    float g = bright(at + ivec2(-1, 1)), h = bright(at + ivec2(0, 1)), i = bright(at + ivec2(1, 1));
    // How brightness changes along both diagonals of the four squares between these points.
    vec4 one = vec4(e, f, h, i) - vec4(a, b, d, e), other = vec4(b, c, e, f) - vec4(d, e, g, h);
    float ones = dot(one, one), others = dot(other, other);
    // Points at twice the angle of the change, so that both sides of a thin line say the same. It is short where they disagree, as in corners and dots.
    vec2 twice = vec2(dot(one, other) * 2.0, ones - others) / (ones + others + Faint);
    // Longest beside upright and level edges, whose steps are the longest.
    vec2 along = twice.x > 0.0 ? vec2(-twice.y, 1.0 + twice.x) : vec2(1.0 - twice.x, -twice.y);
    vec2 way = along * dot(twice, twice) * Reach * 0.5 * Point;
    return (texture(texture0, fragTexCoord + way) + texture(texture0, fragTexCoord - way)) * 0.5;
}
#else
vec4 look() { return texture(texture0, fragTexCoord); }
#endif

void main()
{
    finalColor = look();
#ifdef SOLID
    // The opacity was only needed while the picture was drawn.
    finalColor.a = 1.0;
#endif
#ifdef GLOW
    finalColor.rgb += texture(Glow, fragTexCoord).rgb * Strength;
#endif
}
