// A skin over all that is soft. Each soft thing draws a round spot into two pictures seen from above: how high it is, and its colour.
// Where spots meet they add up, so the skin, which is as high as the first picture says, flows from one to the other.
#ifdef SPOT
varying vec2 place;
varying vec4 cover;

#ifdef VERTEX
void main()
{
    gl_Position = viewProjection * vec4(worldPosition(), 1);
    place = uv * 2 - 1;
#ifdef THREAD
    place.x = 0;
#endif
    cover = weightedColor();
}
#else
void main()
{
    float left = max(0, 1 - dot(place, place));
    left *= left * left;
#ifdef SHARP
    // Colours mix only where the spots are as strong as each other.
    left *= left;
#endif
    result = cover * left;
}
#endif
#else
varying vec3 around;
varying vec3 upright;
varying vec3 paint;
// From the edge of the skin, 0, to the top of a lonely spot, 1.
varying float high;

#ifdef VERTEX
// All that is to be found out is found out for the corners: looking into the pictures for each dot would double the work of a frame.
uniform sampler2D _HeightTex;
uniform sampler2D _ColorTex;

// What a lonely spot has at the edge of its skin: the spot is half as wide again.
const float rim = .5556;
const float cell = 1. / 128;

// Strength from edge to top, and the square of the height: that is smooth at the edge, where the skin itself stands upright.
vec2 look(vec2 at)
{
    vec4 spots = textureLod(_HeightTex, at, 0);
    float strength = (pow(spots.a, 1. / 3) - rim) / (1 - rim);
    float tall = 20 * spots.r * spots.g / max(spots.a * spots.a, .00001);
    return vec2(strength, tall * tall * strength);
}

void main()
{
    vec2 place = position.xy * .5 + .5;
    vec2 here = look(place);
    const float step = cell * .5;
    vec2 right = look(place + vec2(step, 0)) - look(place - vec2(step, 0));
    vec2 ahead = look(place + vec2(0, step)) - look(place - vec2(0, step));
    float height = here.x > 0 ? sqrt(here.y) : -.3;
    // Corners next to the edge go to it, or it would be a saw.
    vec2 up = vec2(right.x, ahead.x) / (2 * step);
    float steep = length(up);
    float away = here.x / max(steep, .0001);
    if (steep > 1 && away < cell * .4 && away > -cell * 1.1)
    {
        place -= up / steep * away;
        height = -.01;
    }

    high = here.x;
    upright = normalize(vec3(-right.y, 4 * step * 2 * placeX.x * max(height, 0), -ahead.y) + vec3(0, .00001, 0));
    vec4 color = textureLod(_ColorTex, place, 0);
    paint = color.rgb / max(color.a, .0001);
    vec4 local = vec4(place * 2 - 1, 0, 1);
    around = vec3(dot(placeX, local), dot(placeY, local) + height, dot(placeZ, local));
    gl_Position = viewProjection * vec4(around, 1);
}
#else
void main()
{
    vec3 up = normalize(upright);
    vec3 sight = sightOf(around);
    float lit = clamp((dot(up, toSun.xyz) + .3) / 1.1, 0, 1);
    vec3 light = mix(mix(bounce.rgb, shade.rgb, up.y * .5 + .5), sunColor.rgb, lit);
    // In folds there is less light.
    vec3 seen = paint * light * (.72 + .28 * smoothstep(0, .7, high));
    vec3 halfWay = normalize(toSun.xyz - sight);
    float shine = max(0, dot(up, halfWay));
    shine *= shine * shine;
    shine *= shine * shine;
    shine *= shine;
    seen += sunColor.rgb * (.55 * shine);
    float facing = 1 - clamp(-dot(up, sight), 0, 1);
    seen += (paint + .4) * (.4 * facing * facing * facing);
    // The window, once on each hill.
    vec2 pane = (up.xz - vec2(.3, .42)) * mat2(.9, .43, -.43, .9) * vec2(4.5, 9);
    seen = mix(seen, vec3(1), .95 * (1 - smoothstep(.8, 1.1, length(pane))) * smoothstep(.45, .6, high));
    result = vec4(withFog(seen, distance(around, eye.xyz)), 1);
}
#endif
#endif
