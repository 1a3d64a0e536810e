#include "game/track/blocks/MeshCombinerQuenby.h"

#include "game/track/objects/LaneAsset.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/objects/LevelTrigger.h"
#include "game/track/objects/Prop.h"

namespace game {

namespace {

constexpr const char* NeverCombined = "NoAtlas";  // a tag

// It has nothing to it but what is seen.
bool IsPlain(Component* component) {
    if (auto* lane = As<LaneAsset>(component)) return !lane->CannotOptimizeInstantiate;
    if (auto* prop = As<Prop>(component)) return prop->CanSkipInstantiate();
    return As<MeshRenderer>(component) != nullptr;
}

bool StandsStill(Component* component) {
    return As<MeshRenderer>(component) || As<LaneAsset>(component) || As<Prop>(component) || As<Collider>(component) ||
           As<LevelTrigger>(component) || As<LaneObject>(component);
}

bool GatherMeshes(const Node& node, const Node* hidden, std::vector<MeshRenderer*>& found) {
    if (&node == hidden || !node.IsActive()) return true;
    if (node.Tag() == NeverCombined) return false;
    for (Component* component : node.Components()) {
        if (!IsPlain(component)) return false;
        auto* renderer = As<MeshRenderer>(component);
        if (renderer && renderer->mesh && renderer->IsEnabled()) found.push_back(renderer);
    }
    return std::ranges::all_of(node.Children(), [&](const Node* child) { return GatherMeshes(*child, hidden, found); });
}

}  // namespace

bool MeshCombinerQuenby::AddMeshToCombineList(CombineRequest& request, const Node& source, const Matrix& place,
                                              const Node* hidden) {
    std::vector<MeshRenderer*> renderers;
    if (!GatherMeshes(source, hidden, renderers)) return false;
    if (std::ranges::any_of(renderers, [](const MeshRenderer* renderer) { return renderer->mesh->PartCount() > 1; }))
        return false;
    const Matrix fromWorld = place * source.ToLocal();
    for (const MeshRenderer* renderer : renderers)
        request.AddMesh(renderer->mesh, renderer->SharedMaterial(), fromWorld * renderer->node->ToWorld());
    return true;
}

void MeshCombinerQuenby::HandleMeshRenderer(MeshRenderer& renderer, CombineRequest& request) const {
    const Node& node = *renderer.node;
    if (node.Tag() == NeverCombined || node.Get<LaneObject>() || node.GetAbove<LaneObject>()) return;
    auto* object = node.GetAbove<LaneObject>(true);  // one that is switched off
    if (object && object->IsMovingObject()) {
        if (object->GroupParent && object->LaneObjectGraphics == &node) AddMovingGroup(*object, request);
        return;
    }
    for (const Node* above = &node; above && above != request.Parent.Get(); above = above->Parent())
        if (!std::ranges::all_of(above->Components(), StandsStill)) return;
    MeshCombiner::HandleMeshRenderer(renderer, request);
}

// All of it or nothing.
void MeshCombinerQuenby::AddMovingGroup(const LaneObject& group, CombineRequest& request) {
    Node* graphics = group.LaneObjectGraphics.Get();
    MaterialCombineGroup whole(graphics, graphics->Get<MeshRenderer>()->SharedMaterial());
    whole.FirstOneIsParent = true;
    auto add = [&whole](const Ref<Node>& node) {
        auto* renderer = node ? node->Get<MeshRenderer>() : nullptr;
        return renderer && renderer->SharedMaterial() == whole.Material && whole.Add(*renderer);
    };
    if (!add(graphics)) return;
    for (const Ref<LaneObject>& child : group.Children)
        if (child && !add(child->LaneObjectGraphics)) return;
    request.listGroups.push_back(std::move(whole));
}

}  // namespace game
