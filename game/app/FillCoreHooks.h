#pragma once

namespace game {

// Answers what the foundation asks of the layers above it: see CoreHooks.
void FillCoreHooks();

}  // namespace game
