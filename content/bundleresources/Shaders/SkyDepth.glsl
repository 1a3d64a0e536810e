// Nothing that one sees, but only the foremost pieces of a leaving sky show through it: see LeavingSky.glsl. Drawn just before it.
#pragma blend alpha
#pragma depth on
#pragma cull off
#pragma queue 2401

#ifdef VERTEX

void main() { gl_Position = ToScreen(mix(Bend(ToWorld(position)), _Eye.xyz, 0.1)); }

#else

out vec4 result;

void main() { result = vec4(0.0); }

#endif
