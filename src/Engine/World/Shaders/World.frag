// Draws the surfaces of the world, which have a lit and a shaded side. The resulting colours are multiplied by their opacity.
in vec4 lit;
#ifndef PLAIN
in vec3 shaded;
in float light;
#endif
#if defined(PICTURE) || defined(OWN_SURFACE)
in vec2 uv;
in vec4 color;
in vec3 place;
in vec3 added;
uniform float Time;
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
#endif
out vec4 result;

#ifdef OWN_SURFACE
// This function is in the shader of the material. It can use everything above.
void Surface(inout vec4 color);
#endif

void main()
{
#ifdef PLAIN
    result = lit;
#else
    float share = clamp(light, 0.0, 1.0);
#if defined(PICTURE) || defined(OWN_SURFACE)
    vec4 surface = color;
#ifdef PICTURE
    vec4 picture = texture(_MainTex, uv * _MainTex_ST.xy + _MainTex_ST.zw);
    surface.rgb = surface.rgb * (1.0 - picture.a) + picture.rgb;
#endif
#ifdef OWN_SURFACE
    Surface(surface);
#endif
    result = vec4((surface.rgb * mix(shaded, lit.rgb, share) + added) * surface.a, min(surface.a, lit.a));
#else
    result = vec4(mix(shaded, lit.rgb, share), lit.a);
#endif
#endif
}
