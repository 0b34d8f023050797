// Darkens all but a soft round hole. The middle counts from that of the picture, in the units it is laid out in.
uniform float _TargetPositionX;
uniform float _TargetPositionY;
uniform float _Size;
uniform float _Power;
uniform float _Power2;
varying vec3 around;
varying vec4 cover;

#ifdef VERTEX
void main()
{
    around = worldPosition();
    gl_Position = viewProjection * vec4(around, 1);
    cover = color * tint();
}
#else
void main()
{
    float distance = length(around.xy - vec2(_TargetPositionX, _TargetPositionY)) / max(_Size, .0001);
    float share = smoothstep(1, 1 + 1 / max(_Power, .5), distance);
    share = pow(share, max(_Power2, .1));
    result = vec4(cover.rgb, 1) * cover.a * share;
}
#endif
