// Stands in for a shader that does not compile.
#ifdef VERTEX
void main() { gl_Position = viewProjection * vec4(worldPosition(), 1); }
#else
void main() { result = vec4(1, 0, 1, 1); }
#endif
