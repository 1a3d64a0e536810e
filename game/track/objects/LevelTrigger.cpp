#include "game/track/objects/LevelTrigger.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void LevelTrigger::OnStart() {}

}  // namespace game
