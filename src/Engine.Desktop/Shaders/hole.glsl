// Darkens all but a soft round hole. Its middle and radius are shares of the screen, the radius of its width.
uniform float _TargetPositionX;
uniform float _TargetPositionY;
uniform float _Size;
// How dark it is outside, and how far the edge reaches.
uniform float _Power;
uniform float _Power2;
varying vec2 place;
varying vec4 cover;

#ifdef VERTEX
void main()
{
    gl_Position = viewProjection * vec4(worldPosition(), 1);
    place = gl_Position.xy / gl_Position.w * .5 + .5;
    cover = color * tint();
}
#else
void main()
{
    vec2 way = place - vec2(_TargetPositionX, _TargetPositionY);
    way.y *= dFdx(place.x) / dFdy(place.y);
    // A closed hole has an edge, too: without one, cards may draw anything.
    float size = max(_Size, .0001);
    float share = smoothstep(size, size * (1 + 2 * max(_Power2, .01)), length(way)) * _Power;
    result = vec4(cover.rgb, 1) * cover.a * share;
}
#endif
