// Dyes with _Color what is farther from the middle than _Radius. Where _MaskTex is dark nothing is dyed.
uniform sampler2D _MainTex, _MaskTex;
uniform vec4 _MaskTex_ST;
uniform float _Radius;
varying vec2 place;

#ifdef VERTEX
void main()
{
    gl_Position = viewProjection * vec4(worldPosition(), 1);
    place = uv;
}
#else
uniform vec4 _Color;

void main()
{
    vec4 seen = texture(_MainTex, place);
    float share = smoothstep(_Radius, _Radius + .5, length(place - .5) * 1.42) * texture(_MaskTex, place * _MaskTex_ST.xy + _MaskTex_ST.zw).r;
    result = vec4(mix(seen.rgb, seen.rgb * _Color.rgb, share * _Color.a), seen.a);
}
#endif
