// In squares, _Size of them across.
uniform sampler2D _MainTex;
uniform float _Size;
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
    vec2 size = vec2(textureSize(_MainTex, 0));
    vec2 cells = vec2(_Size, floor(_Size * size.y / size.x));
    result = texture(_MainTex, (floor(place * cells) + .5) / cells);
}
#endif
