// SaveValueLimitsAsset: between which bounds saved numbers stay. Those without an entry may have any value.
#pragma once

#include <limits>
#include <string>
#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/config/enums/IntValueKey.h"
#include "game/foundation/Namespace.h"

namespace game {

struct SaveValueLimit {
    IntValueKey Key = IntValueKey::None;
    int Min = std::numeric_limits<int>::min();
    int Max = std::numeric_limits<int>::max();
    FIELDS(Key, Min, Max)
};

class SaveValueLimitsAsset final : public Asset {
public:
    std::vector<SaveValueLimit> Limits;
    FIELDS(Limits)

    std::string KindName() const override { return "SaveValueLimitsAsset"; }
};

}  // namespace game
