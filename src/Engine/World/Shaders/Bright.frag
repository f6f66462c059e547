#version 330
in vec2 fragTexCoord;
uniform sampler2D texture0;
uniform float Threshold;
out vec4 finalColor;

void main()
{
    vec3 color = texture(texture0, fragTexCoord).rgb;
    float light = max(color.r, max(color.g, color.b));
    finalColor = vec4(color * max(light - Threshold, 0.0) / max(1.0 - Threshold, 0.01), 0);
}
