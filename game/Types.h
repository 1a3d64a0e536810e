#pragma once

namespace game {

// All component types and asset classes of the game and the engine, and the names of the layers.
void RegisterGameTypes();

}  // namespace game
