/*
 * Empties both registers in one go, singletons before nodes, and unloads unused content last.
 */
#include "game/foundation/tools/ObjectListPair.h"

#include <utility>

#include "engine/assets/Assets.h"
#include "engine/scene/World.h"

namespace game {

void ObjectListPair::Register(Node* node) {
    World::Persist(node);
    persistentObjects.push_back(node);
}

void ObjectListPair::ReleaseAll() {
    // The register is emptied first, so a registration during the release can't disturb this loop.
    for (auto& singleton : std::exchange(singletons, {})) singleton->Release();
    for (Ref<Node> node : std::exchange(persistentObjects, {}))
        if (node) Destroy(node.Get());
    UnloadUnused();
}

void ObjectListPair::UnloadUnused() {
    Assets::UnloadUnused();
}

}  // namespace game
