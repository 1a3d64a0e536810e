// SwitchButton: turns a button on or off, and gives it the look that goes with it. One that is off doesn't yield under the
// finger.
#pragma once

#include <memory>

#include "engine/graphics/Sprite.h"
#include "game/ui/events/InputListener.h"

namespace game {

void SwitchButton(const Ref<InputListener>& button, bool on, const std::shared_ptr<Sprite>& look);

}  // namespace game
