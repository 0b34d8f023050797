// Draws round everything, where the depth jumps (OUTLINE_USE_DEPTH) or a surface turns (OUTLINE_USE_NORMALS). _Lens as for Occlusion.
uniform sampler2D _MainTex;
uniform sampler2D cameraDepth;
uniform vec4 _Lens, _EdgeColor, _EdgeNormalColor, _DepthThresholds, _NormalsThresholds;
uniform float _Thickness;
varying vec2 place;

#ifdef VERTEX
void main()
{
    gl_Position = viewProjection * vec4(worldPosition(), 1);
    place = uv;
}
#else
float away(vec2 at)
{
    float depth = texture(cameraDepth, at).r;
    return _Lens.z > .5 ? depth : _Lens.x / (_Lens.y - depth * (_Lens.y - _Lens.x));
}

// Where both thresholds are the same, cards may draw anything.
float share(vec2 thresholds, float value) { return smoothstep(thresholds.x, max(thresholds.y, thresholds.x + .000001), value); }

void main()
{
    result = texture(_MainTex, place);
    vec2 step = _Thickness / vec2(textureSize(_MainTex, 0));
    float here = away(place), right = away(place + vec2(step.x, 0)), left = away(place - vec2(step.x, 0)), up = away(place + vec2(0, step.y)), down = away(place - vec2(0, step.y));
#ifdef OUTLINE_USE_NORMALS
    // On a plane the values lie on a line, so what is left tells how much it turns.
    float bend = (abs(right + left - 2 * here) + abs(up + down - 2 * here)) / max(here, .000001) * 60;
    result.rgb = mix(result.rgb, _EdgeNormalColor.rgb, share(_NormalsThresholds.xy, bend) * _EdgeNormalColor.a);
#endif
#ifdef OUTLINE_USE_DEPTH
    float jump = max(max(abs(right - here), abs(left - here)), max(abs(up - here), abs(down - here)));
    result.rgb = mix(result.rgb, _EdgeColor.rgb, share(_DepthThresholds.xy, jump * .1) * _EdgeColor.a);
#endif
}
#endif
