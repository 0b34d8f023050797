// A round spot without an edge.
varying vec2 place;
varying vec4 cover;

#ifdef VERTEX
void main()
{
    gl_Position = viewProjection * vec4(worldPosition(), 1);
    place = uv * 2 - 1;
    cover = weightedColor();
}
#else
void main()
{
    float left = max(0, 1 - dot(place, place));
    result = cover * left * left * (3 - 2 * left);
}
#endif
