// Operations on whole subtrees.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class SceneObjectTools {
public:
    template <IsComponent T>
    static T* GetOrAddComponent(Node* node) {
        return node->GetOrAdd<T>();
    }
    // At the end of the frame, last child first. Until then they stay where they are.
    static void DestroyChildren(Node* parent) { DestroyChildrenFrom(parent, 0); }
    static void DestroyChildrenFrom(Node* parent, int index);
    static void SetLayerRecursively(Node* node, int layer);
};

}  // namespace game
