// RandomWeight: the chance of something that grows while it isn't chosen. Who picks adds WeightAdd to the accumulated weight
// each time, and multiplies that of the chosen one.
#pragma once

#include "engine/core/Fields.h"

namespace game {

struct RandomWeight {
    float WeightAdd = 0;
    float WeightMultOnChoose = 0;
    float WeightAccumulated = 0;
    FIELDS(WeightAdd, WeightMultOnChoose, WeightAccumulated)

    RandomWeight() = default;
    RandomWeight(float add, float multiplier) : WeightAdd(add), WeightMultOnChoose(multiplier) {}
};

}  // namespace game
