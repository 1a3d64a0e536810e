// Short forms for what is often done to a node.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class TransformExtensions {
public:
    // One coordinate of the world position; the others stay.
    static void SetPositionX(Node* node, float x);
    static void SetPositionY(Node* node, float y);
    static void SetPositionZ(Node* node, float z);
    static void SetLocalPositionY(Node* node, float y);
    // To the place of its parent.
    static void ResetLocal(Node* node);

    // A copy, so that the children may be moved elsewhere meanwhile.
    static std::vector<Node*> GetChildren(const Node* node) { return node->Children(); }
    template <class T>
    static bool HasComponent(const Node* node) {
        return node->Get<T>() != nullptr;
    }

    static void DestroyChildrenImmediate(Node* node);  // last child first
    // The node itself counts.
    static Node* FindDeepChild(Node* node, std::string_view name);
    // Calls for the node, its children, their children and so on, with a running number, until the callback says true.
    using VisitCallback = std::function<bool(Node*, int)>;
    static void VisitBreadthFirst(Node* node, const VisitCallback& callback);
};

}  // namespace game
