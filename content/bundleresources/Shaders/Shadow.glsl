// A round shadow on the ground: a flat mesh whose corners fade out. Drawn before all other see-through things.
#pragma blend alpha
#pragma queue 2500

uniform vec4 _Color = vec4(1.0);

#ifdef VERTEX

out float dark;

void main() {
    dark = color.a * _Color.a;
    PlaceLit(Bend(ToWorld(position)), vec3(0.0, 1.0, 0.0), ToLight(color.rgb * _Color.rgb));
}

#else

in float dark;
out vec4 result;

void main() { result = vec4(Lit(), dark); }

#endif
