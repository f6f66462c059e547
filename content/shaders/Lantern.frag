#version 330
// A colour over the picture around the party, and another towards the edges.
in vec2 fragTexCoord;
uniform vec3 _Near, _Far;
uniform float _Rate;
out vec4 finalColor;

void main() {
    float far = smoothstep(0.08, 0.55, length((fragTexCoord - vec2(0.5, 0.52)) * vec2(0.75, 1)));
    finalColor = vec4(mix(_Near, _Far, far), 1) * _Rate;
}
