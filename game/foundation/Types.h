// The component and asset types of this folder.
#pragma once

namespace game {

// Before any content is read.
void RegisterFoundationTypes();

}  // namespace game
