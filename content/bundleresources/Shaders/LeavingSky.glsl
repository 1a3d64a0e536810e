// A sky that gives way to the one behind it: see Background.glsl.
#pragma blend alpha
#pragma cull off
#pragma queue 2401

#ifdef VERTEX

out vec3 paint;

void main() {
    paint = color.rgb;
    gl_Position = ToScreen(mix(Bend(ToWorld(position)), _Eye.xyz, 0.1));  // at the same place on the screen, but nearer
}

#else

in vec3 paint;
out vec4 result;

uniform vec4 _Color = vec4(1.0);

void main() { result = vec4(paint, _Color.a); }

#endif
