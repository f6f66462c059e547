#version 330
// A movie through a mask. Pictures that were drawn here have their lowest row first; the mask does not.
in vec2 fragTexCoord;
in vec4 fragColor;
uniform sampler2D texture0;
uniform sampler2D _MaskTex;
uniform vec4 _MaskTex_ST;
out vec4 finalColor;

void main() {
    vec2 at = vec2(fragTexCoord.x, 1 - fragTexCoord.y) * _MaskTex_ST.xy + _MaskTex_ST.zw;
    finalColor = texture(texture0, fragTexCoord) * fragColor * texture(_MaskTex, at).a;
}
