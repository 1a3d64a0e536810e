// A round shadow on the ground: a flat mesh whose corners fade out. Drawn before all other see-through things.
// With _VanishesBehind it goes with a coin behind the runner.
#pragma blend alpha
#pragma queue 2500

uniform vec4 _Color = vec4(1.0);
uniform float _VanishesBehind = 0.0;

#ifdef VERTEX

out float dark;

void main() {
    float left = clamp(1.5 + ToWorld(vec3(0.0)).z - _ViewPoint.z, 0.0, 1.0);
    dark = color.a * _Color.a * mix(1.0, left, _VanishesBehind);
    PlaceLit(Bend(ToWorld(position)), vec3(0.0, 1.0, 0.0), ToLight(color.rgb * _Color.rgb));
}

#else

in float dark;
out vec4 result;

void main() { result = vec4(Lit(), dark); }

#endif
