#include "game/runner/input/InputActions.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void InputActions::FollowTouch(TouchInfo&) {}

void InputActions::EndTouch(TouchInfo&) {}

bool InputActions::IsSwipe(const TouchInfo&) const {
    return {};
}

}  // namespace game
