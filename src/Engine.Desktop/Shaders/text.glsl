// Letters: places in the glyph picture are pixels, so that the picture may grow while a text is shown.
uniform sampler2D _MainTex;
varying vec2 place;
varying vec4 cover;

#ifdef VERTEX
void main()
{
    gl_Position = viewProjection * vec4(worldPosition(), 1);
    place = uv / vec2(textureSize(_MainTex, 0));
    cover = weightedColor();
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
