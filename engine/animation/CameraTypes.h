#pragma once

namespace engine {

// Virtual cameras with all that belongs to them.
void RegisterCameraTypes();

}  // namespace engine
