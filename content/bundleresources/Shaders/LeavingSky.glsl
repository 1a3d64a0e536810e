// A sky that gives way to the one behind it: see Background.glsl. SkyDepth.glsl hides what lies behind its clouds and hills.
#pragma blend alpha
#pragma cull off
#pragma queue 2402

#ifdef VERTEX

out vec3 paint;

void main() {
    paint = color.rgb;
    // At the same place on the screen, but nearer, and a hair nearer than SkyDepth.glsl.
    gl_Position = ToScreen(mix(Bend(ToWorld(position)), _Eye.xyz, 0.1003));
}

#else

in vec3 paint;
out vec4 result;

uniform vec4 _Color = vec4(1.0);

void main() { result = vec4(paint, _Color.a); }

#endif
