in vec2 fragTexCoord;
uniform sampler2D texture0;
uniform vec2 Step;
out vec4 finalColor;

#ifdef BRIGHT
// The brightness from which on a pixel is blurred. Darker ones are left out.
uniform float Threshold;

vec4 look(vec2 at)
{
    vec3 color = texture(texture0, at).rgb;
    float light = max(color.r, max(color.g, color.b));
    return vec4(color * max(light - Threshold, 0.0) / max(1.0 - Threshold, 0.01), 0);
}
#else
vec4 look(vec2 at) { return texture(texture0, at); }
#endif

// These five reads are as good as reading nine pixels, because the graphics card mixes two pixels at each place between them.
void main()
{
    vec2 near = Step * 1.3846, far = Step * 3.2308;
    finalColor = look(fragTexCoord) * 0.2270
        + (look(fragTexCoord + near) + look(fragTexCoord - near)) * 0.3162
        + (look(fragTexCoord + far) + look(fragTexCoord - far)) * 0.0703;
}
