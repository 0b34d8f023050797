// A field of high grass seen from above, and the ground where a mask says that it was mown. The far edge shows how high it stands.
uniform sampler2D _MainTex;
uniform sampler2D _Mask;
// The part of the texture that is grass, and where the field lies.
uniform vec4 _Rect;
uniform vec4 _Field;
// Of the far edge, the ground, and the middle of a way.
uniform vec4 _Wall;
uniform vec4 _Ground;
uniform vec4 _Track;
varying vec2 place;

#ifdef VERTEX
void main()
{
    vec3 world = worldPosition();
    gl_Position = viewProjection * vec4(world, 1);
    place = world.xy;
}
#else
float mown(vec2 point) { return texture(_Mask, (point - _Field.xy) / _Field.zw).a; }

void main()
{
    vec3 grass = textureLod(_MainTex, _Rect.xy + fract(place / 480) * _Rect.zw, 0).rgb;
    // The middle of a way is where everything around is mown, too.
    float inner = 1;
    for (int i = 0; i < 8; i++) inner = min(inner, mown(place + 44 * vec2(cos(i * .7854), sin(i * .7854)) - vec2(0, 6)));
    vec3 ground = mix(_Ground.rgb, _Track.rgb, smoothstep(.3, .7, inner));
    ground = mix(_Wall.rgb, ground, smoothstep(.35, .65, mown(place + vec2(0, 20))));
    result = vec4(mix(grass, ground, smoothstep(.35, .65, mown(place))), 1);
}
#endif
