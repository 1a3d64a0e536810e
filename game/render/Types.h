#pragma once

namespace game {

// Cameras and what moves them, the shadow, and what shaders are told.
void RegisterRenderTypes();

}  // namespace game
