#pragma once

namespace game {

// The component types of this folder, before any content is read.
void RegisterResourceTypes();

}  // namespace game
