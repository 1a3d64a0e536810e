/*
 * Compares z alone: a runner level with the node has not passed it yet.
 */
#include "game/foundation/TempObject.h"

#include "game/foundation/CoreHooks.h"
#include "game/foundation/tools/SceneTools.h"

namespace game {

void TempObject::OnUpdate() {
    if (destroyAfterPlayerPasses && CoreHooks::Get().runnerZ() > node->Position().z) SceneTools::Destroy(node);
}

}  // namespace game
