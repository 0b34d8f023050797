// Corners get darker. _Pass 0 finds them in the depth, 1 softens, 2 darkens the picture. _Lens is near, far, and 1 for a flat camera.
uniform sampler2D _MainTex;
uniform sampler2D _BlurTex, cameraDepth;
uniform vec4 _Lens;
uniform float _Intensity, _BlurAmount, _Radius, _Area;
uniform int _Pass;
varying vec2 place;

#ifdef VERTEX
void main()
{
    gl_Position = viewProjection * vec4(worldPosition(), 1);
    place = uv;
}
#else
#ifdef FAST
const int looks = 6;
#else
const int looks = 14;
#endif

float away(vec2 at)
{
    float depth = texture(cameraDepth, at).r;
    return _Lens.z > .5 ? mix(_Lens.x, _Lens.y, depth) : _Lens.x * _Lens.y / (_Lens.y - depth * (_Lens.y - _Lens.x));
}

void main()
{
    if (_Pass == 0)
    {
        float here = away(place), hidden = 0;
        vec2 size = vec2(textureSize(cameraDepth, 0));
        for (int i = 0; i < looks; i++)
        {
            float turn = float(i) * 2.4 + fract(sin(dot(place, vec2(12.9898, 78.233))) * 43758.5453) * 6.28;
            // Both sides together: on a plane they cancel out, however it slopes.
            vec2 way = vec2(cos(turn), sin(turn)) * sqrt((float(i) + .5) / float(looks)) * _Radius / max(here, .1) * vec2(1, size.x / size.y);
            float a = away(place + way), b = away(place - way);
            float nearer = _Lens.z > .5 ? here - (a + b) / 2 : ((1 / a + 1 / b) / 2 - 1 / here) * here * here;
            hidden += smoothstep(.01, .12, nearer) * (1 - smoothstep(_Area * .5, _Area, here - min(a, b)));
        }

        result = vec4(vec3(1 - hidden / float(looks)), 1);
    }
    else if (_Pass == 1)
    {
        vec2 step = _BlurAmount / vec2(textureSize(_MainTex, 0));
        result = (texture(_MainTex, place) * 2 + texture(_MainTex, place + step) + texture(_MainTex, place - step)
            + texture(_MainTex, place + step * vec2(1, -1)) + texture(_MainTex, place + step * vec2(-1, 1))) / 6;
    }
    else
    {
        vec4 seen = texture(_MainTex, place);
        float open = pow(texture(_BlurTex, place).r, 1 + _Intensity);
        // Shade has a colour of its own here.
        result = vec4(seen.rgb * mix(vec3(.42, .36, .66), vec3(1), open), seen.a);
    }
}
#endif
