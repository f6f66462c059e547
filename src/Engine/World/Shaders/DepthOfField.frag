#version 330
in vec2 fragTexCoord;
uniform sampler2D texture0;
uniform sampler2D Depths;

// How quickly a place blurs by its depth, and how blurred it would be with none. It is sharp between the two signs.
uniform vec2 Lens;
out vec4 finalColor;

// Lays the blurred picture over the sharp one, as thickly as each place is out of focus.
void main()
{
    float share = clamp(abs(texture(Depths, fragTexCoord).r * Lens.x + Lens.y) - 0.1, 0.0, 1.0);
    finalColor = vec4(texture(texture0, fragTexCoord).rgb * share, share);
}
