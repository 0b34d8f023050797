// A picture of the screen that glows and blurs.
uniform sampler2D _MainTex;
uniform float _LightIntensity;
uniform float _BlurFactor;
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
    vec2 step = vec2(.012) * _BlurFactor;
    vec4 seen = texture(_MainTex, place) * 2;
    seen += texture(_MainTex, place + step) + texture(_MainTex, place - step);
    seen += texture(_MainTex, place + step * vec2(1, -1)) + texture(_MainTex, place + step * vec2(-1, 1));
    result = seen / 6 * cover * vec4(vec3(1 + _LightIntensity), 1);
}
#endif
