// A thing in one colour, as much larger on the screen as its line is wide.
uniform float _Width;
varying vec4 paint;

#ifdef VERTEX
void main()
{
    vec3 place = worldPosition();
    gl_Position = viewProjection * vec4(place, 1);
    // Along the surface's direction as one sees it, as far each way: the picture is not as wide as it is high.
    vec3 across = vec3(viewProjection[0][0], viewProjection[1][0], viewProjection[2][0]);
    vec3 along = vec3(viewProjection[0][1], viewProjection[1][1], viewProjection[2][1]);
    vec2 shape = vec2(length(along) / length(across), 1);
    vec2 outward = (viewProjection * vec4(worldNormal(), 0)).xy * shape;
    gl_Position.xy += outward / max(length(outward), .0001) / shape * _Width * gl_Position.w;
    // A little nearer, so that nothing hides itself.
    gl_Position.z -= .0002 * gl_Position.w;
    paint = tint();
}
#else
void main() { result = vec4(paint.rgb * paint.a, paint.a); }
#endif
