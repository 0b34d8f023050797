// Light that spills over. _Pass 0 keeps what is bright, 1 makes it smaller, 2 adds a smaller one to a larger one, 3 adds all to the picture.
uniform sampler2D _MainTex;
uniform sampler2D _BloomTex;
uniform vec4 _BloomColor, _BloomData;
uniform float _BlurAmount;
uniform int _Pass;
varying vec2 place;

#ifdef VERTEX
void main()
{
    gl_Position = viewProjection * vec4(worldPosition(), 1);
    place = uv;
}
#else
vec4 soft(sampler2D picture, float spread)
{
    vec2 step = spread / vec2(textureSize(picture, 0));
    return (texture(picture, place + step) + texture(picture, place - step) + texture(picture, place + step * vec2(1, -1)) + texture(picture, place + step * vec2(-1, 1))) / 4;
}

void main()
{
    if (_Pass == 0)
    {
        vec3 seen = pow(soft(_MainTex, .5).rgb, vec3(2.2));
        float light = max(seen.r, max(seen.g, seen.b));
        // A soft knee below the threshold, a straight line above it.
        float knee = clamp(light - _BloomData.y, 0, _BloomData.z);
        float kept = max(knee * knee * _BloomData.w, light - _BloomData.x) / max(light, .0001);
#ifdef _USE_RGBM
        kept = min(kept, 1);
#endif
        result = vec4(pow(seen * max(kept, 0), vec3(1 / 2.2)), 1);
    }
    else if (_Pass == 1) result = soft(_MainTex, 1);
    else if (_Pass == 2) result = mix(texture(_MainTex, place), soft(_BloomTex, 1), _BlurAmount);
    else
    {
        vec4 seen = texture(_MainTex, place);
        vec3 glow = clamp(soft(_BloomTex, .5).rgb * _BloomColor.rgb, 0, 1);
        result = vec4(seen.rgb + glow * (1 - seen.rgb * .6), seen.a);
    }
}
#endif
