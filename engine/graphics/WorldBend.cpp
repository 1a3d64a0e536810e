#include "engine/graphics/WorldBend.h"

#include <numbers>

#include "engine/graphics/ShaderValues.h"

namespace engine {

namespace {

struct Stretch {
    PropertyId start, length, strength;
    explicit Stretch(const std::string& name) : start(name + "Start"), length(name + "Length"), strength(name + "Strength") {}
};

bool isOn = false;

// The same sums as in the shader: Bend in ShaderPrelude.cpp.
struct Slope {
    float height = 0, slope = 0;
};
Slope CurveAt(float z, float start, float half, float strength) {
    float a = std::max(z - start, 0.0f), b = std::max(a - half, 0.0f), c = std::max(b - half, 0.0f);
    return {strength * (a * a - 2 * b * b + c * c), strength * 2 * (a - 2 * b + c)};
}
Slope HillAt(float z, float start, float turns, float strength) {
    constexpr float circle = 2 * std::numbers::pi_v<float>;
    float share = (z - start) * turns;
    if (share <= 0 || share >= 1) return {};
    return {strength * (0.5f - 0.5f * std::cos(circle * share)), strength * 0.5f * circle * turns * std::sin(circle * share)};
}

}  // namespace

void WorldBend::Update() {
    static const PropertyId sideways = "_ConstantHCurveStrength", upwards = "_ConstantVCurveStrength", viewPoint = "_ViewPoint",
                            flat = "EDITOR_EDIT_MODE", constant = "_BendConstant", curveStart = "_BendCurveStart",
                            curveHalf = "_BendCurveHalf", curveStrength = "_BendCurveStrength", hillStart = "_BendHillStart",
                            hillTurns = "_BendHillTurns", hillStrength = "_BendHillStrength", atViewPoint = "_BendAtViewPoint";
    static const std::array<Stretch, 2> curves{Stretch("_Curve1"), Stretch("_Curve2")},
        hills{Stretch("_VCurve1"), Stretch("_VCurve2")};

    ShaderValues& global = ShaderValues::Global();
    float on = global.HasKeyword(flat) ? 0 : 1, z = global.GetVector(viewPoint).z;
    Vector4 strength = Vector4(global.GetFloat(sideways), global.GetFloat(upwards), 0, 0) * on;
    Vector4 curve[3]{}, hill[3]{}, there(0);
    isOn = strength != Vector4(0);
    for (int i = 0; i < 2; i++) {
        float length = global.GetFloat(curves[i].length);
        curve[0][i] = global.GetFloat(curves[i].start);
        curve[1][i] = length / 2;
        curve[2][i] = length > 0 ? global.GetFloat(curves[i].strength) * on : 0;
        Slope bend = CurveAt(z, curve[0][i], curve[1][i], curve[2][i]);

        length = global.GetFloat(hills[i].length);
        hill[0][i] = global.GetFloat(hills[i].start);
        hill[1][i] = length > 0 ? 1 / length : 0;
        hill[2][i] = length > 0 ? global.GetFloat(hills[i].strength) * on : 0;
        Slope lift = HillAt(z, hill[0][i], hill[1][i], hill[2][i]);
        there += Vector4(bend.height, lift.height, bend.slope, lift.slope);
        isOn |= curve[2][i] != 0 || hill[2][i] != 0;
    }
    global.SetVector(constant, strength);
    global.SetVector(curveStart, curve[0]);
    global.SetVector(curveHalf, curve[1]);
    global.SetVector(curveStrength, curve[2]);
    global.SetVector(hillStart, hill[0]);
    global.SetVector(hillTurns, hill[1]);
    global.SetVector(hillStrength, hill[2]);
    global.SetVector(atViewPoint, there);
}

bool WorldBend::IsOn() {
    return isOn;
}

}  // namespace engine
