// Limits for integers.
#pragma once

#include <algorithm>

namespace game {

class IntTools {
public:
    // Raises the number to at least the value: 3 with 5 becomes 5.
    static void RaiseTo(int& number, int value) { number = std::max(number, value); }
    static void LowerTo(int& number, int value) { number = std::min(number, value); }
};

}  // namespace game
