#version 330
in vec2 fragTexCoord;
uniform sampler2D texture0;
uniform sampler2D Depths;

// How the camera turned distances into depths, the sharp distance, and how quickly things blur.
uniform vec4 Lens;
out vec4 finalColor;

// Lays the blurred picture over the sharp one, as thickly as each place is out of focus.
void main()
{
    float distance = Lens.y / (texture(Depths, fragTexCoord).r * 2.0 - 1.0 - Lens.x);
    float share = clamp(abs(distance - Lens.z) / distance * Lens.w - 0.1, 0.0, 1.0);
    finalColor = vec4(texture(texture0, fragTexCoord).rgb * share, share);
}
