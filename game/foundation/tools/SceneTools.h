// Finds, describes and ends objects of the scene. Part of Tools.
#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "engine/scene/Node.h"
#include "engine/scene/Template.h"
#include "game/foundation/Namespace.h"

namespace engine {
class Collider;
class StateMachine;
}  // namespace engine

namespace game {

class SceneTools {
public:
    // At the end of the frame, with a line in the log at DLevel2.
    static void Destroy(Node* node);
    static void Destroy(Component* component);
    // The parent has no children from now on.
    static void destroyChildren(Node* parent) { DetachChildren(parent, 0, parent ? parent->ChildCount() : 0); }
    static void destroyChildrenImmediate(Node* parent);
    static void destroyChildrenExceptAmountFromStart(Node* parent, int keep);
    static void destroyChildrenExceptAmountFromEnd(Node* parent, int keep);
    static void deactivateChildren(Node* parent);
    // Leaves only what can be seen: without the game's own components and without colliders.
    static void StripDownTemplate(Node* node);
    static bool allInstancesDestroyed(std::span<const Ref<Node>> nodes);

    // "/Root/Arm", with at most 1000 ancestors. "null" for none.
    static std::string getFullPath(const Node* node);

    // On the node, or at most so many steps above it.
    template <class T>
    static T* FindComponentInParentHierarchy(Node* start, int maxDepth) {
        for (Node* node = start; node && maxDepth >= 0; node = node->Parent(), maxDepth--)
            if (T* found = node->Get<T>()) return found;
        return nullptr;
    }
    // The first one below, depth first; else the node itself, or none.
    static Node* findChildWithTag(Node* node, std::string_view tag);

    // Seconds; 0 when there is no such clip.
    static float GetAnimationClipLength(const StateMachine* animator, std::string_view clipName);
    // How many there were.
    static int setCollidersEnabled(std::span<Node* const> nodes, bool enabled);
    static void changeAllObjectLayernamesBasedOnRenderComponent(Node* node, std::string_view layerName);
    // For 3 seconds. 0 particles: as many as the effect wants.
    static void PlayEffectAsset(const Vector3& position, const std::shared_ptr<Template>& effect, Node* parent = nullptr,
                                int maxParticles = 0);

private:
    static void DetachChildren(Node* parent, int from, int to);
};

}  // namespace game
