/*
 * Sets single coordinates by reading the whole vector and writing it back, and walks the tree
 * below a node. The search by name rests on the breadth-first walk, which stops as soon as its
 * callback says true.
 */
#include "game/foundation/tools/TransformExtensions.h"

#include "engine/scene/World.h"

namespace game {

void TransformExtensions::SetPositionX(Node* node, float x) {
    Vector3 position = node->Position();
    node->SetPosition({x, position.y, position.z});
}

void TransformExtensions::SetPositionY(Node* node, float y) {
    Vector3 position = node->Position();
    node->SetPosition({position.x, y, position.z});
}

void TransformExtensions::SetPositionZ(Node* node, float z) {
    Vector3 position = node->Position();
    node->SetPosition({position.x, position.y, z});
}

void TransformExtensions::SetLocalPositionY(Node* node, float y) {
    Vector3 position = node->LocalPosition();
    node->SetLocalPosition({position.x, y, position.z});
}

void TransformExtensions::ResetLocal(Node* node) {
    node->SetLocalPosition(Vector3(0));
    node->SetLocalRotation(NoRotation);
    node->SetLocalScale(Vector3(1));
}

void TransformExtensions::DestroyChildrenImmediate(Node* node) {
    // Backwards, so that a child leaving the list does not shift those still to come.
    for (int i = node->ChildCount() - 1; i >= 0; i--) DestroyNow(node->Child(i));
}

// When a name occurs twice, the one on the higher level wins; without a match the result is null.
Node* TransformExtensions::FindDeepChild(Node* node, std::string_view name) {
    Node* found = nullptr;
    VisitBreadthFirst(node, [&](Node* visited, int) {
        if (visited->Name() == name) found = visited;
        return found != nullptr;
    });
    return found;
}

void TransformExtensions::VisitBreadthFirst(Node* node, const VisitCallback& callback) {
    std::vector<Node*> queue{node};
    // The queue grows while it is read, so it is walked by index: an insert may move its storage.
    // Children are read after the callback, so it may change them first.
    for (size_t i = 0; i < queue.size(); i++) {
        if (callback(queue[i], static_cast<int>(i))) return;
        queue.insert(queue.end(), queue[i]->Children().begin(), queue[i]->Children().end());
    }
}

}  // namespace game
