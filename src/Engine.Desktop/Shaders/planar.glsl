// The shadow that a lamp throws onto a flat ground: the thing itself, pressed flat.
uniform mat4 PlanarProjectMT;
uniform float _ShadowPlaneY;
varying vec4 dark;

#ifdef VERTEX
void main()
{
    vec4 pressed = PlanarProjectMT * vec4(worldPosition(), 1);
    gl_Position = viewProjection * vec4(pressed.x / pressed.w, _ShadowPlaneY + .02, pressed.z / pressed.w, 1);
    dark = tint();
}
#else
void main() { result = vec4(dark.rgb * dark.a, dark.a); }
#endif
