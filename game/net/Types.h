// The component types of this folder.
#pragma once

namespace game {

// Before any content is read.
void RegisterNetTypes();

}  // namespace game
