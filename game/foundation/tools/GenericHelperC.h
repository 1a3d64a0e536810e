// Guards operations that only make sense for sets of flags.
#pragma once

#include <fmt/format.h>

#include <algorithm>
#include <bit>
#include <stdexcept>

#include "engine/core/Enum.h"
#include "game/foundation/tools/ClassName.h"

namespace game {

class GenericHelperC {
public:
    // Throws unless T is an enumeration, and each of its values a single bit or none.
    template <class T>
    static void RequireFlagsEnum() {
        std::string name = ClassName(typeid(T), true);
        if constexpr (engine::NamedEnum<T>) {
            auto isFlag = [](const engine::EnumNames::Entry& entry) {
                return std::popcount(static_cast<uint64_t>(entry.value)) <= 1;
            };
            if (!std::ranges::all_of(NamesOf(T{}).Entries(), isFlag))
                throw std::invalid_argument(fmt::format("Type '{}' doesn't have the 'Flags' attribute", name));
        } else {
            throw std::invalid_argument(fmt::format("Type '{}' is not an enum", name));
        }
    }
};

}  // namespace game
