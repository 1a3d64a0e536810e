/*
 * Computes where somebody is after a distance along the pattern, relative to the start and in the
 * caller's forward and side directions. The straight and swaying kinds go ahead by the whole
 * distance, while the curve kinds look the place up on one curve or on a row of them.
 */
#include "game/render/motion/MovementPattern.h"

#include <glm/gtc/noise.hpp>

#include <numbers>

namespace game {

Vector3 MovementPattern::GetOffset(float way, const Vector3& forward, const Vector3& side) const {
    // The phase counts swings: with Frequency 0.5 and Offset 0, a way of 0.5 gives 0.25, where the
    // sine has its peak of 1.
    const float phase = Offset + Frequency * way;
    float aside = 0;
    switch (Type) {
        case MovementPatternType::None:
            return Vector3(0);
        case MovementPatternType::StraightLine:
            break;
        case MovementPatternType::PerlinNoise:
            aside = glm::perlin(Vector2(phase, static_cast<float>(Seed) * 10)) / 2;
            break;
        case MovementPatternType::SineWave:
            aside = std::sin(2 * std::numbers::pi_v<float> * phase);
            break;
        case MovementPatternType::AnimationCurve:
            aside = AnimationCurve.At(phase);
            break;
        case MovementPatternType::BezierCurve:
        case MovementPatternType::BezierCurveGroup: {
            if (SizeMultiplier == 0) return Vector3(0);
            // With a size of 2, a way of 10 is looked up at 5 and the place is doubled, so the
            // distance covered is still 10.
            way /= SizeMultiplier;
            const Vector3 place =
                (Type == MovementPatternType::BezierCurve ? AlongCurve(way) : AlongCurves(way)) * SizeMultiplier;
            return forward * place.y + side * place.x;
        }
    }
    return forward * way + side * (aside * Amplitude);
}

Vector3 MovementPattern::AlongCurve(float way) const {
    if (!BezierCurve) return Vector3(0);
    const float length = BezierCurve->length();
    if (way < length) return BezierCurve->GetPointAtDistance(way);
    return BezierCurve->GetPointAtFraction(1) + BezierCurve->GetPointAtDistance(way - length);
}

Vector3 MovementPattern::AlongCurves(float way) const {
    Vector3 passed(0);
    size_t withoutLength = 0;  // in a row; when all are, there is nowhere to go
    // With curves of lengths 4 and 6, a way of 12 passes both and ends 2 units into the first
    // again, moved by both end points. An empty list never enters the loop, so there is no modulo
    // by 0.
    for (size_t i = 0; withoutLength < BezierCurveArray.size(); i = (i + 1) % BezierCurveArray.size()) {
        const auto& curve = BezierCurveArray[i];
        const float length = curve ? curve->length() : 0;
        if (curve && way <= length) return passed + curve->GetPointAtDistance(way);
        withoutLength = length > 0 ? 0 : withoutLength + 1;
        if (curve) passed += curve->GetEndPoint();
        way -= length;
    }
    return passed;
}

}  // namespace game
