// A picture without its colours.
uniform sampler2D _MainTex;
varying vec2 place;
varying vec4 cover;

#ifdef VERTEX
void main()
{
    gl_Position = viewProjection * vec4(worldPosition(), 1);
    place = uv;
    cover = weightedColor();
}
#else
void main()
{
    result = texture(_MainTex, place) * cover;
    result.rgb = grayed(result.rgb, 1);
}
#endif
