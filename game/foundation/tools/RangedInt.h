// A range of whole numbers that content can give.
#pragma once

#include <cstdint>

#include "engine/core/Fields.h"
#include "engine/core/Random.h"

namespace game {

struct RangedInt {
    int32_t MinValue = 0, MaxValue = 0;
    FIELDS(MinValue, MaxValue)

    int Range() const { return MaxValue - MinValue; }
    void SetRange(int range) { MaxValue = MinValue + range; }                  // moves the upper end
    int GetRandom() const { return engine::Random::Int(MinValue, MaxValue); }  // never the upper end
};

}  // namespace game
