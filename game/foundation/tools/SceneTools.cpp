/*
 * Ends nodes and components, switches parts of a tree on or off, and searches or describes it. The
 * destroyChildren variants, apart from the immediate one, only work out a range of child indexes;
 * DetachChildren takes those children out at once and passes each to Destroy, which logs and
 * leaves the rest to the engine. Most loops over children run backwards, so that removing one
 * doesn't shift those still to come.
 */
#include "game/foundation/tools/SceneTools.h"

#include <algorithm>

#include "engine/animation/StateMachine.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/ClassName.h"

namespace game {

void SceneTools::Destroy(Node* node) {
    if (!node) return;
    // The level is checked first because the path is built by walking up all ancestors.
    if (DebugLog::IsLevelEnabled(DebugLevel::DLevel2))
        DebugLog::Log("Tools", DebugLevel::DLevel2, "destroy {}", getFullPath(node));
    // The qualifier is needed: a plain Destroy would find this function again and recurse without
    // end.
    engine::Destroy(node);
}

void SceneTools::Destroy(Component* component) {
    if (!component) return;
    if (DebugLog::IsLevelEnabled(DebugLevel::DLevel2))
        DebugLog::Log("Tools", DebugLevel::DLevel2, "destroy component {} from {}", ClassName(*component),
                      getFullPath(component->node));
    engine::Destroy(component);
}

// Takes the children from "from" up to, but not including, "to". With 5 children and 2 to keep,
// the range is 2 to 5 when keeping the start and 0 to 3 when keeping the end. An empty range does
// nothing, so a keep above the child count is harmless.
void SceneTools::DetachChildren(Node* parent, int from, int to) {
    for (int i = to - 1; i >= from; i--) {
        Node* child = parent->Child(i);
        if (!parent->IsActiveInTree()) child->SetActive(false);  // else it would come to life at the top
        // Destruction waits for the end of the frame, so leaving the parent now is what makes its
        // child count right immediately.
        child->SetParent(nullptr);
        Destroy(child);
    }
}

void SceneTools::destroyChildrenImmediate(Node* parent) {
    if (!parent) return;
    for (int i = parent->ChildCount() - 1; i >= 0; i--) DestroyNow(parent->Child(i));
}

void SceneTools::destroyChildrenExceptAmountFromStart(Node* parent, int keep) {
    if (parent) DetachChildren(parent, std::max(keep, 0), parent->ChildCount());
}

void SceneTools::destroyChildrenExceptAmountFromEnd(Node* parent, int keep) {
    if (parent) DetachChildren(parent, 0, parent->ChildCount() - std::max(keep, 0));
}

void SceneTools::deactivateChildren(Node* parent) {
    if (!parent) return;
    for (int i = parent->ChildCount() - 1; i >= 0; i--) parent->Child(i)->SetActive(false);
}

void SceneTools::StripDownTemplate(Node* node) {
    // Walks a copy of the list, so the loop doesn't depend on the node's own list while components
    // are being destroyed.
    for (Component* component : std::vector(node->Components())) {
        // typeid gives the most derived type, so a game class that extends an engine component
        // counts as the game's.
        bool isOfEngine = ClassName(typeid(*component), true).starts_with("engine::");
        if (!isOfEngine || As<Collider>(component)) Destroy(component);
    }
}

bool SceneTools::allInstancesDestroyed(std::span<const Ref<Node>> nodes) {
    // An empty list gives true.
    return std::ranges::none_of(nodes, [](const Ref<Node>& node) { return static_cast<bool>(node); });
}

std::string SceneTools::getFullPath(const Node* node) {
    if (!node) return "null";
    std::vector<const Node*> way;
    // Climbs from the node to the root; the names are then taken from the back, root first. The
    // limit also ends the walk if the parents form a loop.
    for (; node && way.size() <= 1000; node = node->Parent()) way.push_back(node);
    std::string path;
    while (!way.empty()) {
        path.append("/").append(way.back()->Name());
        way.pop_back();
    }
    return path;
}

Node* SceneTools::findChildWithTag(Node* node, std::string_view tag) {
    if (!node) return nullptr;
    for (Node* child : node->Children())
        if (Node* found = findChildWithTag(child, tag)) return found;
    // Checked after the children, at each level of the recursion, so a tagged descendant wins over
    // its tagged ancestor.
    return node->Tag() == tag ? node : nullptr;
}

float SceneTools::GetAnimationClipLength(const StateMachine* animator, std::string_view clipName) {
    return animator ? animator->ClipLength(clipName) : 0;
}

int SceneTools::setCollidersEnabled(std::span<Node* const> nodes, bool enabled) {
    int count = 0;
    for (Node* node : nodes) {
        auto* collider = node->Get<Collider>();
        if (!collider) continue;
        collider->SetEnabled(enabled);
        // Also counts colliders that were already in the wanted state.
        count++;
    }
    return count;
}

void SceneTools::changeAllObjectLayernamesBasedOnRenderComponent(Node* node, std::string_view layerName) {
    int layer = Layers::Find(layerName);
    if (layer < 0) return;
    for (Renderer* renderer : node->GetAllBelow<Renderer>(true)) renderer->node->SetLayer(layer);
}

void SceneTools::PlayEffectAsset(const Vector3& position, const std::shared_ptr<Template>& effect, Node* parent,
                                 int maxParticles) {
    Node* played = effect ? Instantiate(effect, position, effect->root->LocalRotation()) : nullptr;
    if (!played) return;
    auto* particles = played->Get<ParticleSystem>();
    // 0 or less leaves the effect's own limit.
    if (particles && maxParticles > 0) particles->limit = maxParticles;
    if (parent) played->SetParent(parent);
    engine::Destroy(played, 3);
}

}  // namespace game
