/*
 * Holds the GLSL text that Program puts between the keyword defines and a shader's own source. A
 * vertex stage takes a point through ToWorld, Bend and ToScreen; the colour, light and fog
 * functions serve both stages. For lit surfaces the first stage calls PlaceLit, which sets
 * gl_Position and the interpolated values, and the second calls Lit, which lights the paint and
 * mixes in the fog. The input locations must agree with Channel in the header: Texture1 is 4, so
 * Object is 4 + 5 = 9, and its rows take 9 to 11.
 */
#include "engine/graphics/ShaderPrelude.h"

namespace engine {

// Defaults written here become each uniform's `standard` in Program. In Bend, a * a - 2.0 * b * b
// + c * c rises, eases off and then stays level: with start 0 and half 10 it gives 100 at z = 10,
// 400 - 200 = 200 at 20, and 900 - 800 + 100 = 200 at 30. NormalToWorld divides by the squared
// stretch and multiplies by the stretch: (1, 0, 0) on an object twice as long in x gives 1 / 4 * 2
// = 0.5, so Lit normalizes before LightOn. With the default fog, FogAt is 0 up to 30 and about
// 0.59 at 80.
const std::string_view ShaderPrelude = R"glsl(
#ifdef VERTEX

// ---- the corner, as its mesh has it
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 tangent;
layout(location = 3) in vec4 color;  // as the eye sees it; white when the mesh has none
layout(location = 4) in vec2 texture1;
layout(location = 5) in vec2 texture2;
layout(location = 6) in vec2 texture3;
layout(location = 7) in vec2 texture4;
layout(location = 8) in vec2 texture5;

// ---- the object's place
layout(location = 9) in vec4 objectX;
layout(location = 10) in vec4 objectY;
layout(location = 11) in vec4 objectZ;

vec3 ToWorld(vec3 point) {
    vec4 whole = vec4(point, 1.0);
    return vec3(dot(objectX, whole), dot(objectY, whole), dot(objectZ, whole));
}

// A normal, also of an object that is stretched along an axis. Not of length 1.
vec3 NormalToWorld(vec3 direction) {
    mat3 axes = mat3(objectX.xyz, objectY.xyz, objectZ.xyz);  // rows, so the product comes first
    vec3 squares = objectX.xyz * objectX.xyz + objectY.xyz * objectY.xyz + objectZ.xyz * objectZ.xyz;
    return (direction / max(squares, vec3(1e-12))) * axes;
}

// ---- the bend of the world: sideways in x, up and down in y, none at and behind the view point
uniform vec4 _ViewPoint;
uniform vec2 _BendConstant;                                       // strengths of both directions
uniform vec2 _BendCurveStart, _BendCurveHalf, _BendCurveStrength;  // two bends sideways; half: of the length
uniform vec2 _BendHillStart, _BendHillTurns, _BendHillStrength;    // two hills; turns: 1 by the length
uniform vec4 _BendAtViewPoint;                                     // x, y and their slopes there

vec3 Bend(vec3 world) {
    float ahead = max(world.z - _ViewPoint.z, 0.0);
    float z = _ViewPoint.z + ahead;
    vec2 a = max(z - _BendCurveStart, 0.0);
    vec2 b = max(a - _BendCurveHalf, 0.0);
    vec2 c = max(b - _BendCurveHalf, 0.0);
    float sideways = dot(_BendCurveStrength, a * a - 2.0 * b * b + c * c);
    vec2 hill = clamp((z - _BendHillStart) * _BendHillTurns, 0.0, 1.0);
    float up = dot(_BendHillStrength, 0.5 - 0.5 * cos(6.2831853 * hill));
    vec2 bend = _BendConstant * ahead * ahead + vec2(sideways, up) - _BendAtViewPoint.xy - _BendAtViewPoint.zw * ahead;
    return vec3(world.xy + bend, world.z);
}

// ---- the camera
uniform mat4 _WorldToCamera, _Projection;
uniform vec4 _Eye, _EyeSeen;  // where the camera stands, and that point as it sees it

// Far along the track only the way from the camera is exact.
vec4 ToCamera(vec3 world) {
    return vec4(mat3(_WorldToCamera) * (world - _Eye.xyz) + _EyeSeen.xyz, 1.0);
}
vec4 ToScreen(vec3 world) {
    return _Projection * ToCamera(world);
}

#endif

// ---- colours: as the eye sees them, and as linear light
vec3 ToLight(vec3 colour) { return pow(colour, vec3(2.2)); }
vec3 ToEye(vec3 light) { return pow(max(light, 0.0), vec3(1.0 / 2.2)); }  // black may be rounded to less than that

// ---- one sun, cool light from above, rosy light from below. The values given here are those of the first site
uniform vec3 _LightDirection = vec3(-0.40, 0.76, -0.52);  // towards the sun, over the player's left shoulder
uniform vec3 _LightColor = vec3(0.66, 0.56, 0.40), _LightAmbient = vec3(1.0);
uniform vec3 _TopLightColor = vec3(0.55, 0.62, 0.78), _BottomLightColor = vec3(0.58, 0.48, 0.50);

// The light that falls on a surface. `facing` of length 1.
vec3 LightOn(vec3 facing) {
    float sun = clamp((dot(facing, _LightDirection) + 0.2) / 1.2, 0.0, 1.0);
    return mix(_BottomLightColor, _TopLightColor, facing.y * 0.5 + 0.5) * _LightAmbient + _LightColor * sun;
}

// ---- fog
uniform vec3 _FogColor = vec3(0.800, 0.925, 0.982);
uniform float _FogOffset = 30.0, _FogDensity = 0.018;

float FogAt(float distance) {
    return 1.0 - exp(-_FogDensity * max(distance - _FogOffset, 0.0));
}

// ---- a lit surface: the first stage places it, the second asks for its colour
#ifdef VERTEX

// `centroid`: the middle of a pixel at an edge may lie beside the triangle, where the paint can be darker than black.
centroid out vec3 litFacing, litPaint;
flat out vec3 litFogColor;
centroid out float litFog;

// `facing` of any length, `paint` as light.
void PlaceLit(vec3 world, vec3 facing, vec3 paint) {
    vec4 seen = ToCamera(world);
    litFacing = facing;
    litPaint = paint;
    litFogColor = ToLight(_FogColor);
    litFog = FogAt(length(seen.xyz));
    gl_Position = _Projection * seen;
}

#else

centroid in vec3 litFacing, litPaint;
flat in vec3 litFogColor;
centroid in float litFog;

// As the eye sees it.
vec3 Lit() {
    return ToEye(mix(litPaint * LightOn(normalize(litFacing)), litFogColor, litFog));
}

// ---- letters: how much of a pixel one covers
float Cover(sampler2D atlas, vec2 place, float edge) {
    vec2 texels = fwidth(place) * vec2(textureSize(atlas, 0));  // by pixel
    float soft = max(texels.x, texels.y) / 20.0;                // the atlas tells distances up to 10 texels both ways
    return clamp((texture(atlas, place).r - edge) / soft + 0.5, 0.0, 1.0);
}
#endif
)glsl";

}  // namespace engine
