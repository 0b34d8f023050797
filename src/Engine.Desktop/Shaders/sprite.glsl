// Pictures: sprites, interfaces, particles, lines. Textures and result are weighted with their opacity.
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
#ifdef GRAY_ON
uniform float _Grayness;
#endif
#ifdef DISSOLVE_ON
uniform float _SliceAmount;
uniform vec2 _BurnSeed;
#endif
varying vec2 place;
varying vec4 cover;

#ifdef VERTEX
void main()
{
    gl_Position = viewProjection * vec4(worldPosition(), 1);
    place = uv * _MainTex_ST.xy + _MainTex_ST.zw;
    cover = weightedColor();
}
#else
void main()
{
    result = texture(_MainTex, place) * cover;
#ifdef GRAY_ON
    result.rgb = grayed(result.rgb, _Grayness);
#endif
#ifdef DISSOLVE_ON
    result = dissolved(result, place + _BurnSeed, _SliceAmount);
#endif
#ifdef UI_BLINK
    result.rgb += (result.a - result.rgb) * (.35 + .35 * sin(time.x * 9));
#endif
#ifdef CUT
    // A mask: there or not.
    if (result.a < .5) discard;
#endif
}
#endif
