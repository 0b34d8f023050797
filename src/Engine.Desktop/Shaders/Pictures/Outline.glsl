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
// On a plane these values lie on a line, however steeply one looks at it: how far something is for a flat camera, else one through that.
float level(vec2 at)
{
    float depth = texture(cameraDepth, at).r;
    return _Lens.z > .5 ? depth : (_Lens.y - depth * (_Lens.y - _Lens.x)) / _Lens.x;
}

// Where both thresholds are the same, cards may draw anything.
float share(vec2 thresholds, float value) { return smoothstep(thresholds.x, max(thresholds.y, thresholds.x + .000001), value); }

void main()
{
    result = texture(_MainTex, place);
    vec2 step = _Thickness / vec2(textureSize(_MainTex, 0));
    float here = level(place);
    vec2 bend = abs(vec2(level(place + vec2(step.x, 0)) + level(place - vec2(step.x, 0)), level(place + vec2(0, step.y)) + level(place - vec2(0, step.y))) - 2 * here);
    // As a share of how far it is here, and of the farthest.
    bend /= max(here, .000001);
    float away = _Lens.z > .5 ? here : 1 / here;
#ifdef OUTLINE_USE_NORMALS
    result.rgb = mix(result.rgb, _EdgeNormalColor.rgb, share(_NormalsThresholds.xy, (bend.x + bend.y) * 60) * _EdgeNormalColor.a);
#endif
#ifdef OUTLINE_USE_DEPTH
    result.rgb = mix(result.rgb, _EdgeColor.rgb, share(_DepthThresholds.xy, max(bend.x, bend.y) * away * .1) * _EdgeColor.a);
#endif
}
#endif
