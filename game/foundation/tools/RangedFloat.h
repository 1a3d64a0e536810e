// A range of numbers that content can give.
#pragma once

#include "engine/core/Fields.h"
#include "engine/core/Random.h"

namespace game {

struct RangedFloat {
    float MinValue = 0, MaxValue = 0;
    FIELDS(MinValue, MaxValue)

    float Range() const { return MaxValue - MinValue; }
    void SetRange(float range) { MaxValue = MinValue + range; }                    // moves the upper end
    float GetRandom() const { return engine::Random::Float(MinValue, MaxValue); }  // both ends included
};

}  // namespace game
