#pragma once

namespace game {

// All component types of this folder.
void RegisterMissionScreenTypes();

}  // namespace game
