// Calculates the place of a vertex, and its colours in the light and in the shade. So there is little left to do for each pixel.
layout(location = 0) in vec3 cornerPosition;
layout(location = 1) in vec2 cornerUv;
layout(location = 2) in vec3 cornerNormal;
layout(location = 3) in vec4 cornerColor;
layout(location = 4) in vec2 cornerBones;
layout(location = 5) in float cornerWeight;
layout(location = 6) in vec3 cornerOutline;

// The matrices of the bones, in three rows each. A surface without a skeleton only uses the first one.
uniform vec4 Places[192];
uniform mat4 ViewProjection;
uniform vec3 MainDirection, MainColor, FillDirection, FillColor, Ambient, FogColor;
uniform vec2 Fog, PixelSize;
uniform float Ground, Behind, _Glow, _Outline;
uniform vec4 ShadowColor, InkColor, _Visible, _AddColor, _Condition, _ShadowColor;

const float Brightest = 0.9;

out vec4 lit;
#ifndef PLAIN
out vec3 shaded;
out float light;
#endif
#if defined(PICTURE) || defined(OWN_SURFACE)
out vec2 uv;
out vec4 color;
out vec3 place;
out vec3 added;
#endif

void main()
{
#ifdef SKINNED
    int a = int(cornerBones.x) * 3, b = int(cornerBones.y) * 3;
    vec4 x = mix(Places[b], Places[a], cornerWeight);
    vec4 y = mix(Places[b + 1], Places[a + 1], cornerWeight);
    vec4 z = mix(Places[b + 2], Places[a + 2], cornerWeight);
#else
    vec4 x = Places[0], y = Places[1], z = Places[2];
#endif
    vec4 corner = vec4(cornerPosition, 1);
    vec4 world = vec4(dot(x, corner), dot(y, corner), dot(z, corner), 1);
#ifdef SHADOW
    // Move the vertex onto the ground, in the direction of the light.
    world.xyz -= MainDirection * max(world.y - Ground, 0.0) / MainDirection.y;
#endif
    gl_Position = ViewProjection * world;
    float fog = clamp((gl_Position.w - Fog.x) * Fog.y, 0.0, 1.0);
#if defined(SHADOW)
    lit = vec4(mix(ShadowColor.rgb, FogColor, fog), 1);
#elif defined(OUTLINE)
    vec3 outwards = vec3(dot(x.xyz, cornerOutline), dot(y.xyz, cornerOutline), dot(z.xyz, cornerOutline));
    vec2 side = (ViewProjection * vec4(outwards, 0)).xy / PixelSize;
    gl_Position.xy += side * inversesqrt(max(dot(side, side), 1e-8)) * PixelSize * _Outline * gl_Position.w;
    // Move outlines a little away from the camera, so that the outline of something just below a surface is not visible through it.
    gl_Position.z += Behind;
    // Around a dark object, the normal colour of outlines would look bright, so make it darker too.
    lit = vec4(mix(InkColor.rgb * min(_Visible.rgb, 1.0), FogColor, fog) * _Visible.a, _Visible.a);
#else
    vec3 normal = normalize(vec3(dot(x.xyz, cornerNormal), dot(y.xyz, cornerNormal), dot(z.xyz, cornerNormal)));
    vec3 soft = mix(Ambient + FillColor * max(dot(normal, FillDirection), 0.0), vec3(1), _Glow);
    vec3 full = soft + MainColor * (1.0 - _Glow);
    // In _Condition, values above 0.5 add light. Values below 0.5 make the colour of the surface darker.
    vec3 more = mix(_AddColor.rgb + max(_Condition.rgb - 0.5, 0.0) * 2.0, FogColor, fog);
    vec4 own = cornerColor * _Visible;
    own.rgb *= min(_Condition.rgb * 2.0, 1.0);
    // Limit the brightness. Otherwise white cloth in the light would lose its colour and its folds.
    vec3 bright = own.rgb * full;
    full *= min(1.0, mix(Brightest, 1.0, _Glow) / max(max(bright.r, bright.g), max(bright.b, 0.001)));
    full *= 1.0 - fog;
    soft *= _ShadowColor.rgb * (1.0 - fog);
    light = dot(normal, MainDirection) * 16.0;
#if defined(PICTURE) || defined(OWN_SURFACE)
    lit = vec4(full, own.a);
    shaded = soft;
    uv = cornerUv;
    color = own;
    place = world.xyz;
    added = more;
#else
    lit = vec4((own.rgb * full + more) * own.a, own.a);
    shaded = (own.rgb * soft + more) * own.a;
#endif
#ifdef GROUND
    // Store in the opacity of the floor how much of it stays visible in a shadow. So shadows need no picture of their own, and do not darken a place twice.
    if (normal.y > 0.7 && abs(world.y - Ground) < 0.2) lit.a = 1.0 - ShadowColor.a;
#endif
#endif
}
