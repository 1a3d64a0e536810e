/*
 * Completes a block after the other building jobs have filled it. It starts the mesh combining and
 * yields frames until that is done, then settles random lanes, initialises the lane objects and
 * marks the block Active. A failure is logged and kept in HasFailed, so it stays with this block.
 * Transition blocks on the way also stop further generation at their end, and a teleport
 * transition gets its portal picture and effect through jobs of their own.
 */
#include "game/track/blocks/BlockFinishJob.h"

#include "engine/core/Log.h"
#include "engine/graphics/MeshRenderer.h"
#include "game/config/enums/BlockId.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/ResLoadBase.h"
#include "game/foundation/jobs/TemplateInstantiateJob.h"
#include "game/foundation/jobs/TextureAssignJob.h"
#include "game/resources/ResLoad.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/MeshCombinerQuenby.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/objects/LevelTrigger.h"

namespace game {

JobStatus BlockFinishJob::Run(FrameJobScheduler& scheduler) {
    Block* block = placed->Block.Get();
    if (block && IsCombining(*block)) return JobStatus::YieldFrame;
    if (block && !placed->IsActivated()) {
        try {
            Finish(*block, scheduler);
        } catch (...) {
            // Swallowing the exception lets the job end as Done, so one broken block does not stop
            // the scheduler's run.
            Log::CurrentException(fmt::format("finishing the block {}", NameOf(placed->Template.BlockIdentifier)));
            placed->HasFailed = true;
        }
    }
    // BlockInstantiateJob can also have set HasFailed, and then there is no block to finish, yet
    // the hold may still be needed. If Finish had already set the hold before it threw, the same
    // values are written again.
    if (placed->HasFailed) HoldBehindTransition();
    return JobStatus::Done;
}

// Combining starts here and not earlier because the pieces and props jobs add their meshes to the
// same request first. State keeps it from starting again on later frames. request refers to the
// block's own field, so clearing it also lets go of the finished request there.
bool BlockFinishJob::IsCombining(Block& block) {
    std::shared_ptr<CombineRequest>& request = block.meshCombineGroupList;
    if (!request) return false;
    if (State == 0) LevelController::instance->MyMeshCombiner->CombineMeshes(request);
    State = 1;
    if (!request->IsDone()) return true;
    request = nullptr;
    return false;
}

void BlockFinishJob::Finish(Block& block, FrameJobScheduler& scheduler) {
    LevelController& level = *LevelController::instance;
    // Lanes are settled before Init, so that Init meets the objects at their final x.
    RandomizeLaneObjectLanes(block);
    // Entries with coins as children are left out of this Init. On an alternative route the others
    // get false, until SetAsDefaultRoute repeats Init with true.
    for (size_t i = 0; i < block.MyLaneObjects.size(); i++)
        if (block.MyLaneObjects[i] && placed->Template.LaneObjects[i].ChildObjectType != LaneObjectType::Collectable_Coin)
            block.MyLaneObjects[i]->Init(!block.AlternativeRoute);
    HoldBehindTransition();
    if (placed->Template.BlockType == BlockType::TeleportTransition) OpenPortal(block, scheduler);
    // Branches that are not on the way must not push the activated distance forward.
    if (placed->IsOnWay()) level.zPosFarActivated = std::max(level.zPosFarActivated, placed->EndZ());
    block.ChangeHidableCollectablesVisibility(nullptr);
    // Set last, so a block whose finishing threw does not become Active.
    block.MyStatus = BlockStatus::Active;
}

void BlockFinishJob::RandomizeLaneObjectLanes(Block& block) const {
    const std::vector<BlockTemplate::LaneObject>& entries = placed->Template.LaneObjects;
    Node* holder = block.LaneObjectsHolder.Get();
    // An entry without a LaneObject is looked up as the holder's child of the same index. That is
    // right only while the holder has exactly one child per entry, hence the count check.
    if (!block.ContainsRandomizedObjects || !holder || holder->ChildCount() != static_cast<int>(entries.size())) return;
    for (size_t i = 0; i < entries.size(); i++) {
        if (!entries[i].RandomizeLane) continue;
        const Ref<LaneObject>& object = block.MyLaneObjects[i];
        Node* node = object ? object->node : holder->Child(static_cast<int>(i));
        Vector3 place = node->LocalPosition();
        // RandomIndex is the Building stream, which BlockInstantiateJob seeded for this block.
        // Only x changes; height and z stay as they were set.
        place.x = LevelController::GetLaneXPos(LevelRandom::GetRandomLane(RandomIndex), entries[i].Width);
        node->SetLocalPosition(place);
    }
}

// Generation waits at the end of a transition that can be run through, or at a junction that
// failed. An intact junction that ends the road sets no hold here, since the way goes on through
// its branches.
void BlockFinishJob::HoldBehindTransition() const {
    const BlockTemplate& design = placed->Template;
    if (!design.TransitionBlock || !placed->IsOnWay()) return;
    bool canBePassed = !design.EndOfRoad || design.BlockType == BlockType::TeleportTransition;
    // Nobody can turn where the junction is missing.
    if (!canBePassed && !(placed->HasFailed && design.IsJunction())) return;
    LevelController::instance->BlockGenerationOnHoldUntil = placed->EndZ();
    LevelController::instance->nextOptionalSiteEntrance = design.TargetSite;
}

// Looks for the teleport trigger among the lane objects, and passes over those without graphics,
// trigger or picture. Both assets load asynchronously, so jobs are queued to apply them and this
// call does not wait.
void BlockFinishJob::OpenPortal(Block& block, FrameJobScheduler& scheduler) {
    static const PropertyId portalTexture("_PortalThemeTex");
    for (const Ref<LaneObject>& object : block.MyLaneObjects) {
        if (!object || object->ObjectType != LaneObjectType::Obstacle_Trigger || !object->LaneObjectGraphics) continue;
        auto* trigger = object->node->GetBelow<LevelTrigger>(true);
        Node* gate = object->LaneObjectGraphics->Child(0);
        auto* picture = gate ? gate->Get<MeshRenderer>() : nullptr;
        if (!trigger || trigger->GlobalType != GlobalType::Trigger_SiteChangeTeleport || !picture) continue;

        std::string path = "textures/portal images/" + NameOf(block.Design().TargetSite);
        auto texture = ResLoadBase::GetSpriteAsync(path, 1);
        scheduler.AddJob(std::make_shared<TextureAssignJob>(texture, picture->OwnMaterial(), portalTexture, nullptr), true);
        auto hole =
            ResLoadBase::LoadBundleAssetAsync(ResLoad::GetEffectTemplatePath(EffectId::WormholeCanvas), TemplateEnding, 0, 1);
        scheduler.AddJob(
            TemplateInstantiateJob::Create(hole, object->node, false, false, object->node->Position(), NoRotation, Vector3(1)),
            true);
    }
}

}  // namespace game
