#pragma once

namespace game {

// The component types of this folder and its channel, before any content is read.
void RegisterPeloTypes();

}  // namespace game
