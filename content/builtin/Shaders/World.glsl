// The world: painted corners in the light of the sun, fog, the bend of the track.
//
// Things that react shake and blink under ANIMATED_OBJECT. All of it repeats a whole number of times in 100 seconds.
#pragma keywords ANIMATED_OBJECT
#pragma detail 200

#ifdef VERTEX

uniform vec4 _ShakeStrength;   // x, y, z: units to both sides
uniform vec4 _ShakeFrequency;  // x, y, z: times a second
uniform vec4 _AnimatedLights;  // x: share of the brightness that comes and goes, y: times a second
uniform float _CustomTime;     // 0 to 100 s

vec3 Swing(vec3 frequency) {
    return sin(6.2831853 * round(frequency * 100.0) * (_CustomTime / 100.0));
}

void main() {
    vec3 world = ToWorld(position), paint = ToLight(color.rgb);
#ifdef ANIMATED_OBJECT
    world += _ShakeStrength.xyz * Swing(_ShakeFrequency.xyz);
    paint *= 1.0 + _AnimatedLights.x * Swing(_AnimatedLights.xyz).y;
#endif
    PlaceLit(Bend(world), NormalToWorld(normal), paint);
}

#else

out vec4 result;

void main() { result = vec4(Lit(), 1.0); }

#endif
