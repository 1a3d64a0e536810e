// A round shadow on the ground: a flat mesh whose corners fade out. Drawn before all other see-through things.
#pragma blend alpha
#pragma queue 2500

#ifdef VERTEX

out vec4 paint;
out float far;

void main() {
    vec4 seen = _WorldToCamera * vec4(Bend(ToWorld(position)), 1.0);
    paint = vec4(ToLight(color.rgb), color.a);
    far = length(seen.xyz);
    gl_Position = _Projection * seen;
}

#else

in vec4 paint;
in float far;
out vec4 result;

uniform vec4 _Color = vec4(1.0);

void main() {
    vec3 light = paint.rgb * _Color.rgb * LightOn(vec3(0.0, 1.0, 0.0));
    result = vec4(ToEye(mix(light, ToLight(_FogColor), FogAt(far))), paint.a * _Color.a);
}

#endif
