// Pictures: sprites, interfaces, particles, lines. Textures and result are weighted with their opacity.
uniform sampler2D _MainTex;
varying vec2 place;
varying vec4 cover;

#ifdef VERTEX
void main()
{
    gl_Position = viewProjection * vec4(worldPosition(), 1);
    place = uv;
    cover = color * tint();
    cover.rgb *= cover.a;
}
#else
void main()
{
    result = texture(_MainTex, place) * cover;
#ifdef CUT
    // A mask: there or not.
    if (result.a < .5) discard;
#endif
}
#endif
