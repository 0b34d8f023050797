// Turns the middle: _Angle in degrees, _Radius as a share of the width, _Center in shares.
uniform sampler2D _MainTex;
uniform float _Angle, _Radius;
uniform vec2 _Center;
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
    vec2 size = vec2(textureSize(_MainTex, 0));
    vec2 way = (place - _Center) * vec2(1, size.y / size.x);
    float share = clamp(1 - length(way) / max(_Radius, .001), 0, 1);
    float turn = radians(_Angle) * share * share;
    way = mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * way;
    result = texture(_MainTex, _Center + way * vec2(1, size.x / size.y));
}
#endif
