/*
 * Builds the holes of a block, one per call, each as a trigger box with a cover from the
 * Prop_AntiShadow template. Index remembers the next hole between calls, and the job pauses while
 * the template loads.
 */
#include "game/track/blocks/BlockLevelTriggersJob.h"

#include "engine/physics/BoxCollider.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/objects/LevelTrigger.h"

namespace game {

// The parameter has been moved from by the time templates is set up, so the site is read from the
// member. For this, placed must be declared before templates.
BlockLevelTriggersJob::BlockLevelTriggersJob(std::shared_ptr<PlacedBlock> placed)
    : placed(std::move(placed)), templates(SiteTemplateKind::Prop, this->placed->Template.Site) {}

JobStatus BlockLevelTriggersJob::Run(FrameJobScheduler&) {
    Block* block = placed->Block.Get();
    const std::vector<BlockTemplate::LaneTrigger>& holes = placed->Template.LevelTriggers;
    if (!block || Index >= static_cast<int>(holes.size())) return JobStatus::Done;
    constexpr int antiShadow = static_cast<int>(LaneObjectType::Prop_AntiShadow);
    templates.Request(antiShadow);
    // Waiting comes before the node is made. The job runs again with the same Index, so a node
    // made earlier would be there twice.
    if (templates.IsLoading(antiShadow)) return JobStatus::AsyncLoad;

    const BlockTemplate::LaneTrigger& hole = holes[Index];
    Node* node = Node::Make("Hole", block->LevelTriggersHolder.Get());
    node->SetLocalPosition(block->ModifyLaneobjectPosition(hole.center));
    auto* box = node->Add<BoxCollider>();
    box->isTrigger = true;
    box->SetSize(hole.size);
    auto* trigger = node->Add<LevelTrigger>();
    trigger->GlobalType = GlobalType::Hole;
    if (placed->Template.Site == SiteId::MiniScene_FossilMuseum)
        trigger->effectType = EffectId::Effect_Collide_LiquidSplash_Green;
    // The hole works without its cover, so a template that could not be had just leaves it out.
    // The cover takes the size of the box as its scale, and a template of unit size therefore fits
    // it.
    if (auto source = templates.Get(antiShadow)) {
        Node* cover = Instantiate(source, node);
        cover->SetLocalPosition(Vector3(0));
        cover->SetLocalRotation(NoRotation);
        cover->SetLocalScale(hole.size);
    }
    // With three holes the first two calls ask for another one and the third ends the job. An
    // empty list has already ended at the top.
    return ++Index < static_cast<int>(holes.size()) ? JobStatus::CallAgain : JobStatus::Done;
}

}  // namespace game
