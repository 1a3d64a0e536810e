// For texts that are built piece by piece in one string that is used again.
#pragma once

#include <string>

namespace game {

class StringBuilderExtensions {
public:
    // The builder keeps its memory.
    static std::string ToStringAndClear(std::string& builder) {
        std::string text = builder;
        builder.clear();
        return text;
    }
};

}  // namespace game
