// A number that one side holds and another writes.
#pragma once

namespace game {

struct IntRef {
    int Value = 0;
};

}  // namespace game
