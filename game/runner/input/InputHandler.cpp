#include "game/runner/input/InputHandler.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void InputHandler::IgnoreAllCurrentTouches() {}

void InputHandler::Warmup() {}

void InputHandler::OnCreate() {}

void InputHandler::OnUpdate() {}

void InputHandler::OnLateUpdate() {}

void InputHandler::FollowTouches() {}

}  // namespace game
