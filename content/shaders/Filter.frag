#version 330
// A colour over the picture, stronger at one end than at the other.
in vec2 fragTexCoord;
uniform vec3 _Color;
uniform float _Top, _Bottom, _Rate;
out vec4 finalColor;

void main() {
    float strength = _Rate * mix(_Top, _Bottom, fragTexCoord.y);
    finalColor = vec4(_Color * strength, strength);
}
