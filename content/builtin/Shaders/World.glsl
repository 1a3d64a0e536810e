// The world: painted corners in the light of the sun, fog, the bend of the track.
//
// Things that react shake and blink under ANIMATED_OBJECT. All of it repeats a whole number of times in 100 seconds.
#pragma keywords ANIMATED_OBJECT

#ifdef VERTEX

out vec3 facing, paint;
out float far;

#ifdef ANIMATED_OBJECT
uniform vec4 _ShakeStrength;    // x, y, z: units to both sides
uniform vec4 _ShakeFrequency;   // x, y, z: times a second
uniform vec4 _AnimatedLights;   // x: share of the brightness that comes and goes, y: times a second
uniform float _CustomTime;      // 0 to 100 s

vec4 Swing(vec4 frequency) {
    return sin(6.2831853 * round(frequency * 100.0) * (_CustomTime / 100.0));
}
#endif

void main() {
    vec3 world = ToWorld(position);
    paint = ToLight(color.rgb);
#ifdef ANIMATED_OBJECT
    world += _ShakeStrength.xyz * Swing(_ShakeFrequency).xyz;
    paint *= 1.0 + _AnimatedLights.x * Swing(_AnimatedLights).y;
#endif
    vec4 seen = _WorldToCamera * vec4(Bend(world), 1.0);
    facing = NormalToWorld(normal);
    far = length(seen.xyz);
    gl_Position = _Projection * seen;
}

#else

in vec3 facing, paint;
in float far;
out vec4 result;

void main() {
    vec3 light = paint * LightOn(normalize(facing));
    result = vec4(ToEye(mix(light, ToLight(_FogColor), FogAt(far))), 1.0);
}

#endif
