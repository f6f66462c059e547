#version 330
in vec2 fragTexCoord;
uniform sampler2D texture0;
uniform vec2 Step;
out vec4 finalColor;

// Five looks between the points weigh like nine at them.
void main()
{
    vec2 near = Step * 1.3846, far = Step * 3.2308;
    finalColor = texture(texture0, fragTexCoord) * 0.2270
        + (texture(texture0, fragTexCoord + near) + texture(texture0, fragTexCoord - near)) * 0.3162
        + (texture(texture0, fragTexCoord + far) + texture(texture0, fragTexCoord - far)) * 0.0703;
}
