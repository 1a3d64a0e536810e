// Things of the world that come and go: as opaque as _Color's alpha and _Fade together.
#pragma blend alpha
#pragma depth on

uniform vec4 _Color = vec4(1.0);
uniform float _Fade = 1.0;

#ifdef VERTEX

out float opaque;

void main() {
    opaque = color.a * _Color.a * _Fade;
    PlaceLit(Bend(ToWorld(position)), NormalToWorld(normal), ToLight(color.rgb * _Color.rgb));
}

#else

in float opaque;
out vec4 result;

void main() { result = vec4(Lit(), opaque); }

#endif
