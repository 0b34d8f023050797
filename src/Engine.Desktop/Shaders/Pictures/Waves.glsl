// As seen through water: _Height and _Length in shares of the picture, moved by _Phase.
uniform sampler2D _MainTex;
uniform float _Height, _Length, _Phase;
varying vec2 place;

#ifdef VERTEX
void main()
{
    gl_Position = viewProjection * vec4(worldPosition(), 1);
    place = uv;
}
#else
void main()
{
    vec2 sway = sin((place.yx / max(_Length, .001) + vec2(0, .3)) * 6.2832 + _Phase) * vec2(_Height, _Height * .4);
    result = texture(_MainTex, clamp(place + sway, .001, .999));
}
#endif
