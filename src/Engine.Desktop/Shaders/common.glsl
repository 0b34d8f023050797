// Stands before every shader. A file is compiled twice, once with VERTEX defined, and again for each set of keywords.
// What the vertex half hands to the other is declared once, as "varying".

layout(std140) uniform View
{
    mat4 viewProjection;
    mat4 shadowPlace;
    vec4 eye;
    // And whether the camera is flat.
    vec4 forward;
    vec4 toSun;
    vec4 sunColor;
    vec4 shade;
    vec4 bounce;
    vec4 skyTop;
    vec4 skyLow;
    vec4 fogColor;
    // Where it begins, where it hides everything, density for the exponential kind, share.
    vec4 fog;
    // Strength, and the size of a texel of the shadow map.
    vec4 shadowLook;
    // Seconds since the last full 7100, last step.
    vec4 time;
};

#ifdef VERTEX
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 color;
layout(location = 3) in vec2 uv;
layout(location = 4) in vec2 uv2;
layout(location = 6) in vec4 placeX;
layout(location = 7) in vec4 placeY;
layout(location = 8) in vec4 placeZ;
layout(location = 9) in vec4 placeColor;

// FLAT is set for triangles of one frame: their corners are in the world already.
#ifdef FLAT
uniform vec4 _Color;

vec3 worldPosition() { return position; }

vec3 worldNormal() { return -forward.xyz; }

vec4 tint() { return _Color; }
#else
vec3 worldPosition()
{
    vec4 place = vec4(position, 1);
    return vec3(dot(placeX, place), dot(placeY, place), dot(placeZ, place));
}

// By the cofactors, so that it stays upright on unevenly scaled things.
vec3 worldNormal()
{
    vec3 x = cross(placeY.xyz, placeZ.xyz);
    vec3 turned = vec3(dot(x, normal), dot(cross(placeZ.xyz, placeX.xyz), normal), dot(cross(placeX.xyz, placeY.xyz), normal));
    // What is pressed quite flat has no inside, and corners that look nowhere.
    if (dot(turned, turned) == 0) return -forward.xyz;
    return normalize(dot(x, placeX.xyz) < 0 ? -turned : turned);
}

vec4 tint() { return placeColor; }
#endif

// The corner's colour, weighted with its opacity as all pictures are.
vec4 weightedColor()
{
    vec4 seen = color * tint();
    return vec4(seen.rgb * seen.a, seen.a);
}
#else
out vec4 result;

// A flat camera sees all places from the same side, or its picture would shine in one corner only.
vec3 sightOf(vec3 place) { return forward.w > 0 ? forward.xyz : normalize(place - eye.xyz); }

vec3 withFog(vec3 seen, float distance)
{
    float share = fog.z > 0 ? 1 - exp(-distance * fog.z) : clamp((distance - fog.x) / max(fog.y - fog.x, .001), 0, 1);
    return mix(seen, fogColor.rgb, share * fog.w);
}

vec3 grayed(vec3 seen, float share) { return mix(seen, vec3(dot(seen, vec3(.3, .59, .11))), share); }

float roughness(vec2 place)
{
    vec2 cell = floor(place);
    vec2 within = place - cell;
    within *= within * (3 - 2 * within);
    vec4 corners = fract(sin(vec4(0, 1, 57, 58) + dot(cell, vec2(1, 57))) * 43758.5453);
    return mix(mix(corners.x, corners.y, within.x), mix(corners.z, corners.w, within.x), within.y);
}

// Eats holes with glowing edges into a weighted colour: nothing at 0, all at 1.
vec4 dissolved(vec4 seen, vec2 place, float share)
{
    float left = roughness(place * 7) * .7 + roughness(place * 19) * .3 - share;
    if (left < 0 || share >= 1) discard;
    float ember = share > 0 ? 1 - smoothstep(0, .09, left) : 0;
    return vec4(mix(seen.rgb, vec3(1, .62, .15) * seen.a, ember), seen.a);
}
#endif
