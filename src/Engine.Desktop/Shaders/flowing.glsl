// A picture that runs on and on inside of its own part of a texture: belts, rivers, banners of light.
uniform sampler2D _MainTex;
// Where that part begins, and its size.
uniform vec4 _Rect;
// Pictures a second, each way.
uniform vec4 _Speed;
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
    vec2 inside = fract((place - _Rect.xy) / _Rect.zw + _Speed.xy * time.x);
    // Without a jump the card would take the smallest copy of the picture at each seam.
    result = textureLod(_MainTex, _Rect.xy + inside * _Rect.zw, 0) * cover;
}
#endif
