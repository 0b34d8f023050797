// Painted toys in warm afternoon light, in the colours of the screen, without gamma.
#ifdef PICTURE
uniform sampler2D _MainTex;
#endif
uniform vec4 _MainTex_ST;
uniform vec4 _EmissionColor;
#ifdef SHADOWS
uniform sampler2DShadow shadowMap;
#endif
#ifdef GRAY_ON
uniform float _Grayness;
#endif
#ifdef DISSOLVE_ON
uniform float _SliceAmount;
#endif
#ifdef DYED
// A flash over everything, and how far the colours are gone.
uniform vec4 _Albedo;
uniform float _GrayscaleIntensity;
#endif
#ifdef LIGHTMAP_ON
uniform sampler2D _Lightmap;
uniform vec4 _Lightmap_ST;
varying vec2 baked;
#endif
varying vec2 place;
varying vec4 paint;
varying vec3 around;
varying vec3 upright;
// Shine, its sharpness, rim, glow; then the share of shadows that it takes and how clear it is.
varying vec4 feel;
varying vec2 feel2;

#ifdef VERTEX
// One row for each finish of the toys, in their order.
const int finishes = 10;
const vec4 feels[finishes] = vec4[](
    vec4(.22, 36, .22, 0), vec4(.5, 36, .22, 0), vec4(.05, 36, .14, 0), vec4(.12, 36, .18, 0), vec4(.6, 30, .25, 0),
    vec4(.9, 18, .5, 0), vec4(.1, 36, .16, 0), vec4(.45, 60, .05, 0), vec4(.2, 36, .1, .7), vec4(.9, 18, .5, .3));
const vec2 feels2[finishes] = vec2[](
    vec2(1, 0), vec2(1, 0), vec2(1, 0), vec2(1, 0), vec2(1, 0), vec2(1, 0), vec2(.45, 0), vec2(.45, 0), vec2(0, 0), vec2(0, .95));

void main()
{
    around = worldPosition();
    upright = worldNormal();
    gl_Position = viewProjection * vec4(around, 1);
    place = uv * _MainTex_ST.xy + _MainTex_ST.zw;
#ifdef LIGHTMAP_ON
    baked = uv2 * _Lightmap_ST.xy + _Lightmap_ST.zw;
#endif
    vec4 over = tint();
    paint = vec4(color.rgb * over.rgb, over.a);
    int finish = int(color.a * 255 + .5);
    if (finish >= finishes) finish = 0;
#ifdef DYED
    // Only paint takes the colour. Dyes are given dark, as they are in the pot.
    paint = vec4(finish == 1 ? over.rgb * (2.4 * max(color.r, max(color.g, color.b))) : color.rgb, 1);
#endif
    feel = feels[finish];
    feel2 = feels2[finish];
}
#else
// The share of the sun that gets here, over a few places so that edges are soft.
float sunAt(vec3 place, vec3 up)
{
#ifdef SHADOWS
    // Away from the surface by its slope, or it would shade itself.
    float slope = 1 - clamp(dot(up, toSun.xyz), 0, 1);
    vec3 lifted = place + up * (shadowLook.z * (1 + 2 * slope));
    vec3 map = (shadowPlace * vec4(lifted, 1)).xyz * .5 + .5;
#ifdef SOFT
    float soft = shadowLook.y * .5;
    float free = texture(shadowMap, map + vec3(-.4, -.9, 0) * soft) + texture(shadowMap, map + vec3(.9, -.4, 0) * soft)
        + texture(shadowMap, map + vec3(.4, .9, 0) * soft) + texture(shadowMap, map + vec3(-.9, .4, 0) * soft);
    free *= .25;
#else
    float free = texture(shadowMap, map);
#endif
    return 1 - (1 - free) * shadowLook.x;
#else
    return 1.0;
#endif
}

void main()
{
    vec4 face = paint;
#ifdef PICTURE
    face *= texture(_MainTex, place);
#endif
    vec3 up = normalize(upright);
#ifdef DEEP
    vec3 sight = sightOf(around);
#else
    vec3 sight = forward.xyz;
#endif
    float free = sunAt(around, up);

    float lit = clamp((dot(up, toSun.xyz) + .25) / .98, 0, 1);
    lit *= (1.5 - .5 * lit) * (1 - (1 - free) * feel2.x);
    float sky = up.y * .5 + .5;
    vec3 light = mix(mix(bounce.rgb, shade.rgb, sky), sunColor.rgb, lit);
    // The sun is brighter than white, and edges shine. But the lighter a colour is the less it gets of both, or snow and sand would burn out.
    vec3 room = 1 - face.rgb * face.rgb * face.rgb * face.rgb;
    vec3 seen = face.rgb * light / (1 + max(light - 1, 0) * (1 - room));

    vec3 halfWay = normalize(toSun.xyz - sight);
    seen += sunColor.rgb * (feel.x * free * pow(max(0, dot(up, halfWay)), feel.y));
    float facing = clamp(-dot(up, sight), 0, 1);
    float rim = (1 - facing) * (1 - facing) * (1 - facing) * feel.z;
    seen += (face.rgb + shade.rgb) * .5 * room * rim * (.35 + .65 * sky);
    seen = mix(seen, face.rgb, feel.w) + _EmissionColor.rgb;

#ifdef LIGHTMAP_ON
#ifdef LIGHTS_BAKED
    // What the lamps do is in the map already.
    seen = face.rgb;
#endif
    seen *= texture(_Lightmap, baked).rgb * 2;
#endif
#ifdef GRAY_ON
    seen = grayed(seen, _Grayness);
#endif
#ifdef DYED
    // Gone is not white: it lies in the dusk, with a breath of its colour left.
    seen += _Albedo.rgb;
    seen = mix(seen, mix(grayed(seen, .7), vec3(.56, .53, .69), .55), _GrayscaleIntensity);
#endif
    float cover = face.a * (1 - feel2.y * facing);
#ifdef DEEP
    seen = withFog(seen, distance(around, eye.xyz));
#endif
    result = vec4(seen * cover, cover);
#ifdef DISSOLVE_ON
    result = dissolved(result, around.xy + around.zz * .7, _SliceAmount);
#endif
}
#endif
