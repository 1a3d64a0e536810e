#pragma once

namespace game {

// The component types of this folder, before any content is read. From then on the main object gets its debug window.
void RegisterDebugTypes();

}  // namespace game
