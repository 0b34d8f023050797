// Only the depth, as the sun sees it.
#ifdef VERTEX
void main() { gl_Position = shadowPlace * vec4(worldPosition(), 1); }
#else
void main() { }
#endif
