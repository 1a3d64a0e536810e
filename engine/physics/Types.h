#pragma once

namespace engine {

// Makes the colliders known to files.
void RegisterPhysicsTypes();

}  // namespace engine
