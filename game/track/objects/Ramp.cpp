#include "game/track/objects/Ramp.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void Ramp::OnCreate() {}

}  // namespace game
