// Soft, by _Strength: 1 is as soft as wet glass.
uniform sampler2D _MainTex;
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
    // Points on a spiral: a soft disc with few looks.
    vec4 sum = texture(_MainTex, place);
    vec2 size = vec2(textureSize(_MainTex, 0));
    for (int i = 1; i < 20; i++)
    {
        float turn = float(i) * 2.4;
        sum += texture(_MainTex, place + vec2(cos(turn), sin(turn)) * sqrt(float(i) / 20) * .02 * _Strength * vec2(1, size.x / size.y));
    }

    result = sum / 20;
}
#endif
