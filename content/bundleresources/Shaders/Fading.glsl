// Things of the world that come and go: as opaque as _Color's alpha and _Fade together.
//
// With UNTIL_PASSED they go once the runner has left them behind, so that they don't hide him.
#pragma keywords UNTIL_PASSED
#pragma blend alpha
#pragma depth on

uniform vec4 _Color = vec4(1.0);
uniform float _Fade = 1.0;

#ifdef VERTEX

out float opaque;

void main() {
    opaque = color.a * _Color.a * _Fade;
#ifdef UNTIL_PASSED
    opaque *= 1.0 - smoothstep(0.3, 1.1, _ViewPoint.z - objectZ.w);
#endif
    PlaceLit(Bend(ToWorld(position)), NormalToWorld(normal), ToLight(color.rgb * _Color.rgb));
}

#else

in float opaque;
out vec4 result;

void main() { result = vec4(Lit(), opaque); }

#endif
