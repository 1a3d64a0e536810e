// Value: so much of something, as a reward or a price. Rewards that unlock something carry its number as their amount; files
// may name it.
#pragma once

#include "engine/core/Fields.h"
#include "game/config/enums/GlobalType.h"
#include "game/foundation/Namespace.h"

namespace game {

// The names of all that a reward of this type may unlock. None when it unlocks nothing.
const EnumNames* NamesOfUnlocked(GlobalType reward);

struct Value {
    GlobalType Type = GlobalType::None;
    int32_t Amount = 0;
    FIELDS(Type, Amount)
    const EnumNames* NamesOfNumbers() const { return NamesOfUnlocked(Type); }

    bool operator==(const Value&) const = default;
};

}  // namespace game
