/*
 * Puts the props of a block in place, one per call, after the first call has requested their
 * templates. Each prop is offered to the block's combine request first and becomes a node of its
 * own if it is not taken there.
 */
#include "game/track/blocks/BlockPropsSpawnJob.h"

#include "game/track/blocks/Block.h"
#include "game/track/blocks/MeshCombinerQuenby.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/objects/Prop.h"

namespace game {

BlockPropsSpawnJob::BlockPropsSpawnJob(std::shared_ptr<PlacedBlock> placed)
    : placed(std::move(placed)), templates(SiteTemplateKind::Prop, this->placed->Template.Site) {}

JobStatus BlockPropsSpawnJob::Run(FrameJobScheduler&) {
    Block* block = placed->Block.Get();
    const std::vector<BlockTemplate::Prop>& props = placed->Template.Props;
    if (!block || Index >= static_cast<int>(props.size())) return JobStatus::Done;
    // Asking for everything up front lets the templates load side by side, while the placing below
    // waits for them in order.
    if (State == 0) {
        for (const BlockTemplate::Prop& prop : props) templates.Request(static_cast<int>(prop.PropType));
        State = 1;
        return JobStatus::CallAgain;
    }

    const BlockTemplate::Prop& entry = props[Index];
    int type = static_cast<int>(entry.PropType);
    if (templates.IsLoading(type)) return JobStatus::AsyncLoad;
    if (auto source = templates.Get(type); source && !IsCombined(*block, *source->root, entry)) {
        Node* node = Instantiate(source, block->PropsHolder.Get());
        node->SetLocalPosition(entry.LocalPosition);
        node->SetLocalAngles(entry.LocalRotation);
        node->SetLocalScale(entry.LocalScale);
        // Just props with their own node get Init. A combined prop has no component, so IsCombined
        // must deal with its shadow setting itself.
        if (auto* prop = node->Get<Prop>()) prop->Init(entry);
    }
    return ++Index < static_cast<int>(props.size()) ? JobStatus::CallAgain : JobStatus::Done;
}

bool BlockPropsSpawnJob::IsCombined(const Block& block, const Node& source, const BlockTemplate::Prop& entry) {
    if (!block.meshCombineGroupList) return false;
    Matrix place = glm::translate(Matrix(1), entry.LocalPosition) * glm::mat4_cast(FromAngles(entry.LocalRotation));
    // The order is scale, then turn, then move, the same result as the three local values set on a
    // node.
    place = glm::scale(place, entry.LocalScale);
    auto* prop = source.Get<Prop>();
    const Node* shadow = prop ? prop->Shadow.Get() : nullptr;
    CombineRequest& request = *block.meshCombineGroupList;
    // The shadow is named separately because it needs a turn of its own and may be switched off by
    // the entry.
    if (!MeshCombinerQuenby::AddMeshToCombineList(request, source, place, shadow)) return false;
    if (!shadow || entry.DisableShadow) return true;
    // The shadow's offset passes through the prop's matrix, scale included: at scale 2 and without
    // a turn, an offset of 0.1 in height becomes 0.2.
    const Matrix foot = glm::translate(place, shadow->LocalPosition()) * Prop::ShadowTurn(entry);
    return MeshCombinerQuenby::AddMeshToCombineList(request, *shadow, foot);
}

}  // namespace game
