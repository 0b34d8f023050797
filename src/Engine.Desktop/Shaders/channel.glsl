// Water that runs through a channel: it spreads from the place where it came in.
uniform float _MidPosX;
uniform float _MidPosZ;
uniform float _Radius;
varying vec3 around;
varying vec4 paint;

#ifdef VERTEX
void main()
{
    around = worldPosition();
    paint = tint();
    gl_Position = viewProjection * vec4(around, 1);
}
#else
void main()
{
    vec2 way = around.xz - vec2(_MidPosX, _MidPosZ);
    float left = _Radius - length(way) + .03 * sin(way.x * 31 + way.y * 27 + time.x * 9);
    if (left <= 0) discard;
    float wave = roughness(around.xz * 5 + vec2(time.x * .7, time.x * -.5)) + roughness(around.xz * 9 - vec2(time.x * .6, 0));
    vec3 seen = paint.rgb * (.86 + .14 * wave);
    seen = mix(seen, vec3(1), .5 * smoothstep(1.36, 1.5, wave));
    // Foam at the front.
    seen = mix(seen, vec3(1), .8 * (1 - smoothstep(.02, .14, left)));
    result = vec4(withFog(seen, distance(around, eye.xyz)), 1);
}
#endif
