#pragma once

namespace game {

// The component and asset types of this folder, before any content is read.
void RegisterSdkTypes();

}  // namespace game
