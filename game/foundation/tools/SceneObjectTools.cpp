/*
 * Destroys the children of a node from an index on, or gives a node and all its descendants one
 * layer.
 */
#include "game/foundation/tools/SceneObjectTools.h"

#include "engine/scene/World.h"

namespace game {

void SceneObjectTools::DestroyChildrenFrom(Node* parent, int index) {
    // An index at or past the child count destroys nothing.
    for (int i = parent->ChildCount() - 1; i >= index; i--) Destroy(parent->Child(i));
}

void SceneObjectTools::SetLayerRecursively(Node* node, int layer) {
    node->SetLayer(layer);
    for (Node* child : node->Children()) SetLayerRecursively(child, layer);
}

}  // namespace game
