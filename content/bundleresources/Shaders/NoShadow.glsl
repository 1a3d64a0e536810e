// Nothing that one sees, but no shadow falls through it: it lies over holes. Drawn just before the shadows.
#pragma blend alpha
#pragma depth on
#pragma queue 2490

#ifdef VERTEX

void main() { gl_Position = ToScreen(Bend(ToWorld(position))); }

#else

out vec4 result;

void main() { result = vec4(0.0); }

#endif
