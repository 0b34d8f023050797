// A fan on the ground that opens towards the lower edge of its picture. Angles are degrees, lengths shares of the picture's half.
uniform float _Alpha;
uniform float _DeltaAngle;
uniform float _RaderLengthRate;
uniform float _RaderInsideLengthRate;
varying vec2 place;
varying vec4 cover;

#ifdef VERTEX
void main()
{
    gl_Position = viewProjection * vec4(worldPosition(), 1);
    place = uv * 2 - 1;
    cover = color * tint();
}
#else
void main()
{
    float away = length(place), angle = abs(degrees(atan(place.x, -place.y)));
    // Edges are soft by a dot of the screen.
    float inside = smoothstep(0, fwidth(away) * 1.5, min(_RaderLengthRate - away, away - _RaderInsideLengthRate));
    inside *= smoothstep(0, 1.2, _DeltaAngle / 2 - angle);
    result = vec4(cover.rgb, 1) * (_Alpha * inside * (1 - .6 * away / _RaderLengthRate));
}
#endif
