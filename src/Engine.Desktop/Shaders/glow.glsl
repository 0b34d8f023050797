// The light round a flame: a soft picture in a colour of its own, which flickers.
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
uniform vec4 _MainColor;
varying vec2 place;

#ifdef VERTEX
void main()
{
    gl_Position = viewProjection * vec4(worldPosition(), 1);
    place = uv * _MainTex_ST.xy + _MainTex_ST.zw;
}
#else
void main()
{
    float flicker = .88 + .08 * sin(time.x * 7) + .04 * sin(time.x * 19);
    result = vec4(_MainColor.rgb * (_MainColor.a * flicker * texture(_MainTex, place).a), 0);
}
#endif
