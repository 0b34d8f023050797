// From the horizon up; below it the colour of the fog goes on.
varying vec3 sight;

#ifdef VERTEX
uniform mat4 _ToWorld;

void main()
{
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 4 - 1;
    gl_Position = vec4(corner, 1, 1);
    vec4 far = _ToWorld * vec4(corner, 1, 1);
    sight = far.xyz / far.w - eye.xyz;
}
#else
void main()
{
    float height = normalize(sight).y;
    result = vec4(mix(skyLow.rgb, skyTop.rgb, smoothstep(0, .4, height)), 1);
}
#endif
