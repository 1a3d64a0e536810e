// MovementPattern: a way to move on, as an asset: straight, in waves, or along curves.
#pragma once

#include <memory>
#include <vector>

#include "engine/core/Curve.h"
#include "game/render/motion/BezierCurveData.h"

namespace game {

ENGINE_ENUM(MovementPatternType, int32_t, None, StraightLine, PerlinNoise, SineWave, AnimationCurve, BezierCurve,
            BezierCurveGroup)

class MovementPattern final : public Asset {
public:
    MovementPatternType Type = MovementPatternType::None;
    // ---- of all that sways to the sides: swings by unit, how far, where in a swing it begins
    float Frequency = 1, Amplitude = 1, Offset = 0;
    int Seed = 0;  // of the noise
    Curve AnimationCurve;
    // ---- of the curves: x goes to the side, y ahead
    float SizeMultiplier = 1;
    std::shared_ptr<Bezier::BezierCurveData> BezierCurve;
    std::vector<std::shared_ptr<Bezier::BezierCurveData>> BezierCurveArray;  // one after the other, then again from the first
    FIELDS(Type, Frequency, Amplitude, Offset, Seed, AnimationCurve, SizeMultiplier, BezierCurve, BezierCurveArray)

    // How far from its start somebody is who has gone `way` units.
    Vector3 GetOffset(float way, const Vector3& forward, const Vector3& side) const;

    std::string KindName() const override { return "MovementPattern"; }

private:
    Vector3 AlongCurve(float way) const;
    Vector3 AlongCurves(float way) const;
};

}  // namespace game
