// Value: so much of something, as a reward or a price. Rewards that unlock something carry its number as their amount.
#pragma once

#include "engine/core/Fields.h"
#include "game/config/enums/GlobalType.h"

namespace game {

struct Value {
    GlobalType Type = GlobalType::None;
    int32_t Amount = 0;
    FIELDS(Type, Amount)

    bool operator==(const Value&) const = default;
};

}  // namespace game
