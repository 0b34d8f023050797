// Other colours: _Tint colours it, _Grayness takes colour out, _Contrast adds some, _Light is added to all.
uniform sampler2D _MainTex;
uniform vec4 _Tint;
uniform float _Grayness, _Contrast, _Light;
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
    vec4 seen = texture(_MainTex, place);
    vec3 color = grayed(seen.rgb, _Grayness) * (_Tint.a > 0 ? _Tint.rgb : vec3(1));
    result = vec4(mix(vec3(.5), color, 1 + _Contrast) + _Light, seen.a);
}
#endif
