/*
 * Registers three collider classes under text names; a further kind of collider needs its own line
 * and include here.
 */
#include "engine/physics/Types.h"

#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/SphereCollider.h"

namespace engine {

void RegisterPhysicsTypes() {
    ComponentType::Register<BoxCollider>("BoxCollider");
    ComponentType::Register<SphereCollider>("SphereCollider");
    ComponentType::Register<CapsuleCollider>("CapsuleCollider");
}

}  // namespace engine
