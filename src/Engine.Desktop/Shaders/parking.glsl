// Marks of parking spaces on one strip of a car park: a cross between each two of them.
uniform vec4 _Tiling;
uniform float _BlendCoef;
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
    float count = max(_Tiling.x, 1);
    vec2 away = abs(vec2(fract(place.x * count + .5) - .5, place.y - .5));
    // The outermost ones would lie on the edge.
    float inside = step(.5 / count, min(place.x, 1 - place.x));
    vec2 soft = fwidth(place) * vec2(count, 1);
    vec2 arm = 1 - smoothstep(vec2(.085, .055), vec2(.085, .055) + soft, away);
    vec2 line = 1 - smoothstep(vec2(.014, .009), vec2(.014, .009) + soft, away);
    float mark = max(arm.x * line.y, arm.y * line.x) * inside;
    result = vec4(1) * mark * .55 * (1 - _BlendCoef);
}
#endif
