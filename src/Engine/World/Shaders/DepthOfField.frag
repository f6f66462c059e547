#version 330
in vec2 fragTexCoord;
uniform sampler2D texture0;
uniform sampler2D Depths;

// The blur is Lens.x * depth + Lens.y. A pixel is sharp where this is 0, and gets blurred where it is positive or negative.
uniform vec2 Lens;
out vec4 finalColor;

// Draws the blurred picture over the sharp one. It covers more of a pixel, the farther the pixel is out of focus.
void main()
{
    float share = clamp(abs(texture(Depths, fragTexCoord).r * Lens.x + Lens.y) - 0.1, 0.0, 1.0);
    finalColor = vec4(texture(texture0, fragTexCoord).rgb * share, share);
}
