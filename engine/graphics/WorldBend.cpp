/*
 * Turns the track's curves and hills, set as global shader values, into vectors that need no more
 * divisions, and works out the same bend here to widen bounds. Update has to run first: it fills
 * the variables that IsOn and Bent read, so both answer for the latest Update. The bend is an
 * offset in x and y that depends on z alone and is measured from the view point, where both offset
 * and slope are zero.
 */
#include "engine/graphics/WorldBend.h"

#include <numbers>

#include "engine/graphics/ShaderValues.h"

namespace engine {

namespace {

struct Stretch {
    PropertyId start, length, strength;
    explicit Stretch(const std::string& name) : start(name + "Start"), length(name + "Length"), strength(name + "Strength") {}
};

// The same sums as in the shader: Bend in ShaderPrelude.cpp.
struct Slope {
    float height = 0, slope = 0;
};
// Steepens over the first half, levels out over the second and keeps its offset from there on.
// With start 0, half 10 and strength 0.01 the height is 1 at z 10, 2 at z 20 and still 2 at z 30.
Slope CurveAt(float z, float start, float half, float strength) {
    float a = std::max(z - start, 0.0f), b = std::max(a - half, 0.0f), c = std::max(b - half, 0.0f);
    return {strength * (a * a - 2 * b * b + c * c), strength * 2 * (a - 2 * b + c)};
}
// One full cosine wave, back at zero at its end. `turns` is one divided by the length: with start
// 100 and turns 0.02, z 125 has share 0.5 and the full strength. Turns of 0 give share 0, thus no
// hill.
Slope HillAt(float z, float start, float turns, float strength) {
    constexpr float circle = 2 * std::numbers::pi_v<float>;
    float share = (z - start) * turns;
    if (share <= 0 || share >= 1) return {};
    return {strength * (0.5f - 0.5f * std::cos(circle * share)), strength * 0.5f * circle * turns * std::sin(circle * share)};
}

// What the shaders read at present.
bool isOn = false;
float viewZ = 0;
// In curve and hill the first index picks start, half length (for hills one divided by the length)
// or strength, the second picks which of the two it is.
Vector4 constantStrength, curve[3], hill[3], atViewPoint;

// What lies behind the view point is treated as if it were level with it. Taking off the offset
// and slope found there makes the bend begin at zero and flat.
Vector2 BendAt(float z) {
    float ahead = std::max(z - viewZ, 0.0f);
    z = viewZ + ahead;
    Vector2 bend = Vector2(constantStrength) * ahead * ahead;
    for (int i = 0; i < 2; i++) {
        bend.x += CurveAt(z, curve[0][i], curve[1][i], curve[2][i]).height;
        bend.y += HillAt(z, hill[0][i], hill[1][i], hill[2][i]).height;
    }
    return bend - Vector2(atViewPoint.x, atViewPoint.y) - Vector2(atViewPoint.z, atViewPoint.w) * ahead;
}

}  // namespace

void WorldBend::Update() {
    static const PropertyId sideways = "_ConstantHCurveStrength", upwards = "_ConstantVCurveStrength", viewPoint = "_ViewPoint",
                            flat = "EDITOR_EDIT_MODE", constant = "_BendConstant", curveStart = "_BendCurveStart",
                            curveHalf = "_BendCurveHalf", curveStrength = "_BendCurveStrength", hillStart = "_BendHillStart",
                            hillTurns = "_BendHillTurns", hillStrength = "_BendHillStrength", there = "_BendAtViewPoint";
    static const std::array<Stretch, 2> curves{Stretch("_Curve1"), Stretch("_Curve2")},
        hills{Stretch("_VCurve1"), Stretch("_VCurve2")};

    ShaderValues& global = ShaderValues::Global();
    // A factor instead of an early return: the vectors below are still written, so no earlier bend
    // stays in the shaders.
    float on = global.HasKeyword(flat) ? 0 : 1;
    viewZ = global.GetVector(viewPoint).z;
    constantStrength = Vector4(global.GetFloat(sideways), global.GetFloat(upwards), 0, 0) * on;
    atViewPoint = Vector4(0);
    isOn = constantStrength != Vector4(0);
    for (int i = 0; i < 2; i++) {
        float length = global.GetFloat(curves[i].length);
        curve[0][i] = global.GetFloat(curves[i].start);
        curve[1][i] = length / 2;
        curve[2][i] = length > 0 ? global.GetFloat(curves[i].strength) * on : 0;
        // Needs viewZ and this curve's three values from above. The constant bend adds nothing to
        // atViewPoint, as it grows with the square of the distance from there.
        Slope bend = CurveAt(viewZ, curve[0][i], curve[1][i], curve[2][i]);

        length = global.GetFloat(hills[i].length);
        hill[0][i] = global.GetFloat(hills[i].start);
        hill[1][i] = length > 0 ? 1 / length : 0;
        hill[2][i] = length > 0 ? global.GetFloat(hills[i].strength) * on : 0;
        Slope lift = HillAt(viewZ, hill[0][i], hill[1][i], hill[2][i]);
        atViewPoint += Vector4(bend.height, lift.height, bend.slope, lift.slope);
        isOn |= curve[2][i] != 0 || hill[2][i] != 0;
    }
    global.SetVector(constant, constantStrength);
    global.SetVector(curveStart, curve[0]);
    global.SetVector(curveHalf, curve[1]);
    global.SetVector(curveStrength, curve[2]);
    global.SetVector(hillStart, hill[0]);
    global.SetVector(hillTurns, hill[1]);
    global.SetVector(hillStrength, hill[2]);
    global.SetVector(there, atViewPoint);
}

bool WorldBend::IsOn() {
    return isOn;
}

// Samples the bend at both ends and the middle in z. If x is moved by 0, 3 and 4, the middle is 1
// off the mean of the ends, so a quarter of that is added and x widens by -0.25 and 4.25. The
// extent in z stays.
Bounds WorldBend::Bent(const Bounds& bounds) {
    Vector2 near = BendAt(bounds.min.z), middle = BendAt(bounds.Center().z), far = BendAt(bounds.max.z);
    // Between the three it may go on a little.
    Vector2 beyond = glm::abs(middle - (near + far) * 0.5f) * 0.25f;
    return {bounds.min + Vector3(glm::min(near, glm::min(middle, far)) - beyond, 0),
            bounds.max + Vector3(glm::max(near, glm::max(middle, far)) + beyond, 0)};
}

}  // namespace engine
