// Turns to _Tint towards the edges, by _Strength.
uniform sampler2D _MainTex;
uniform vec4 _Tint;
uniform float _Strength;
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
    float edge = smoothstep(.35, .95, length((place - .5) * vec2(1.1, 1.25)) * 1.3);
    result = vec4(mix(seen.rgb, seen.rgb * (_Tint.a > 0 ? _Tint.rgb : vec3(1)), edge * _Strength), seen.a);
}
#endif
