/*
 * Chooses what of the track is merged into shared meshes, then orders, splits and bounds the
 * results. Templates enter through AddMeshToCombineList, which refuses a whole template if some
 * part of it needs an object of its own. Renderers that already stand in the scene go through
 * HandleMeshRenderer, which passes still scenery on to the base class and turns a switched-off
 * moving group into one set. SortCombineGroup and BeginNewOutput_Threaded depend on each other:
 * the sort puts narrow pieces before wide ones, so the split between them need come only once.
 */
#include "game/track/blocks/MeshCombinerQuenby.h"

#include <algorithm>

#include "engine/graphics/Shader.h"
#include "game/foundation/DebugLog.h"
#include "game/track/objects/LaneAsset.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/objects/LevelTrigger.h"
#include "game/track/objects/Prop.h"

namespace game {

namespace {

constexpr const char* NeverCombined = "NoAtlas";  // a tag

// Wide ground has results of its own: what stands on it would count as seen wherever that is.
bool IsWide(const CombinedObjectData& source) {
    constexpr float Wide = 30;
    return Moved(source.bounds, source.place).Size().x > Wide;
}

bool AreShadows(const MeshRenderer& renderer) {
    const auto& shader = renderer.SharedMaterial()->GetShader();
    return shader && shader->IsSeeThrough() && renderer.mesh->GetBounds().Size().y < 0.5f;
}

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
    // Hidden and inactive nodes count as success with nothing found. This comes before the tag
    // test, so a tagged node that is switched off doesn't spoil the template.
    if (&node == hidden || !node.IsActive()) return true;
    if (node.Tag() == NeverCombined) return false;
    for (Component* component : node.Components()) {
        // A refusal can leave `found` partly filled, so the caller must drop it on false.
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
    // Each mesh goes in with one material, so a mesh of several parts is refused. The request is
    // still untouched here, so false leaves it unchanged.
    if (std::ranges::any_of(renderers, [](const MeshRenderer* renderer) { return renderer->mesh->PartCount() > 1; }))
        return false;
    // Takes the source's own place out and puts `place` in. With the source at z 5, a child at z 7
    // and `place` at z 100, none of them turned, the child's mesh ends up at z 102.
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
        // Matches just the group's own graphics node, so the group goes in once and not again for
        // its children's renderers.
        if (object->GroupParent && object->LaneObjectGraphics == &node) AddMovingGroup(*object, request);
        return;
    }
    for (const Node* above = &node; above && above != request.Parent.Get(); above = above->Parent())
        if (!std::ranges::all_of(above->Components(), StandsStill)) return;
    MeshCombiner::HandleMeshRenderer(renderer, request);
}

// All of it or nothing.
void MeshCombinerQuenby::AddMovingGroup(const LaneObject& group, CombineRequest& request) {
    DebugLog::Log(group.node, "MeshCombinerQuenby", DebugLevel::DLevel3, "moving object group parent type {}",
                  NameOf(group.ObjectType));
    Node* graphics = group.LaneObjectGraphics.Get();
    MaterialCombineGroup whole(graphics, graphics->Get<MeshRenderer>()->SharedMaterial());
    whole.FirstOneIsParent = true;
    // `whole` stays local until the last child fits: another material, a missing renderer or a
    // refused Add drops the group and leaves the request as it was.
    auto add = [&whole](const Ref<Node>& node) {
        auto* renderer = node ? node->Get<MeshRenderer>() : nullptr;
        return renderer && renderer->SharedMaterial() == whole.Material && whole.Add(*renderer);
    };
    if (!add(graphics)) return;
    for (const Ref<LaneObject>& child : group.Children)
        if (child && !add(child->LaneObjectGraphics)) return;
    request.listGroups.push_back(std::move(whole));
}

void MeshCombinerQuenby::SortCombineGroup(MaterialCombineGroup& group) const {
    // False sorts before true: narrow pieces at z 5 and 40 come before a wide one at z 0. The sort
    // is stable, so pieces at the same z keep their order.
    std::ranges::stable_sort(group.ListObjectDatas, {},
                             [](const CombinedObjectData& source) { return std::pair(IsWide(source), source.place[3].z); });
}

bool MeshCombinerQuenby::BeginNewOutput_Threaded(const OutputMeshHolder& output, const CombinedObjectData& next) const {
    return IsWide(next) != IsWide(*output.ListMeshesToCombine.back()) || MeshCombiner::BeginNewOutput_Threaded(output, next);
}

void MeshCombinerQuenby::OutputDoneMeshDataSet(OutputMeshHolder& output, const CombineRequest&) const {
    constexpr float ShadowsSeenTo = 90;  // units from the camera: there they are two pixels high
    static const auto nothing = std::make_shared<Mesh>();

    auto& renderer = *output.ParentTransform->Get<MeshRenderer>();
    // Asked before the bounds are stretched below, since AreShadows judges by the mesh's height.
    if (AreShadows(renderer)) renderer.farMesh = nothing, renderer.farFrom = ShadowsSeenTo;
    // What bends the world may move them far aside. Cameras reckon with that by themselves: for them the same room would be too
    // much, above all where a road turns off.
    const Bounds bounds = output.GeneratedMesh->GetBounds();
    renderer.ownBounds = bounds;
    // Used to either side of the centre, so 6 makes 12 times the width and height, while 0.5 keeps
    // the length. A result 10 wide reaches 60 each way.
    const Vector3 reach = bounds.Size() * Vector3(6, 6, 0.5f);
    output.GeneratedMesh->SetBounds({bounds.Center() - reach, bounds.Center() + reach});
}

}  // namespace game
