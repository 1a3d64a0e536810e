/*
 * Builds the lane objects of a placed block that are made from templates, and the holder nodes of
 * its plain groups. The first Run starts the loads for the whole block; after that, entries are
 * handled in order, and Run returns AsyncLoad whenever the template it needs next is not ready.
 * State and Index let the next call resume at the same point. StartLoads and TakeTemplate must go
 * through the slots in the same order, because slotCursor is the only link between an entry and
 * its load. Group members are left to a separate job per group.
 */
#include "game/track/objects/LaneObjectPrefabSpawnJob.h"

#include "engine/core/Log.h"
#include "game/config/GameConstants.h"
#include "game/config/enums/BlockId.h"
#include "game/config/enums/SoundEffectId.h"
#include "game/foundation/BundleAssetLoad.h"
#include "game/foundation/jobs/FrameJobScheduler.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/objects/LaneObjectGroupMemberJob.h"

namespace game {

namespace {

// Templates that an entry needs. What comes from a pool needs none.
bool NeedsObject(const BlockTemplate::LaneObject& entry) {
    return entry.GroupType == LaneObjectGroupType::GroupWithParent ||
           (entry.GroupType == LaneObjectGroupType::SingleObject && !GameConstants::IsCollectableType(entry.ObjectType));
}

// A group whose members are collectables gets only its holder from this job; no template is loaded
// for them.
bool NeedsMembers(const BlockTemplate::LaneObject& entry) {
    return entry.GroupType == LaneObjectGroupType::GroupWithParent ||
           (entry.GroupType == LaneObjectGroupType::Group && !GameConstants::IsCollectableType(entry.ObjectType) &&
            !GameConstants::IsCollectableType(entry.ChildObjectType));
}

// Begin lasts until the loads are started, OwnObject covers the entry's own object or holder, and
// Members means that part is done and only the members remain.
enum Step : uint8_t { Begin, OwnObject, Members };

}  // namespace

// Two slots per entry are enough, as an entry needs at most one template for itself and one for
// its members.
LaneObjectPrefabSpawnJob::LaneObjectPrefabSpawnJob(std::shared_ptr<PlacedBlock> placed)
    : placed(std::move(placed)), templateLoader(2 * static_cast<int>(this->placed->Template.LaneObjects.size())) {}

JobStatus LaneObjectPrefabSpawnJob::Run(FrameJobScheduler& scheduler) {
    Block* block = placed->Block.Get();
    const std::vector<Entry>& entries = placed->Template.LaneObjects;
    if (!block || Index >= std::ssize(entries)) return JobStatus::Done;
    if (State == Begin) StartLoads();

    const Entry& entry = entries[Index];
    if (entry.RandomizeLane) block->ContainsRandomizedObjects = true;
    // After a wait for the member template, Run comes back with State at Members and skips this
    // part, so the entry's own object is not made twice.
    if (State != Members) {
        State = OwnObject;
        // Cleared so that an entry whose object could not be made does not pass the previous
        // entry's object to QueueMembers.
        currentObject = nullptr;
        if (NeedsObject(entry)) {
            if (IsTemplateLoading()) return JobStatus::AsyncLoad;
            MakeObject(*block, entry);
        } else if (entry.GroupType == LaneObjectGroupType::Group) {
            MakeGroupHolder(*block, entry);
        }
    }
    if (NeedsMembers(entry)) {
        State = Members;
        if (IsTemplateLoading()) return JobStatus::AsyncLoad;
        QueueMembers(scheduler, entry);
    }
    State = OwnObject;
    return ++Index < std::ssize(entries) ? JobStatus::CallAgain : JobStatus::Done;
}

// ------------------------------------------------------------------------------------------ templates

void LaneObjectPrefabSpawnJob::StartLoads() {
    SiteId site = placed->Template.Site;
    int slot = 0;
    // Slots are handed out without gaps. A GroupWithParent entry followed by a single
    // obstacle-like entry that needs only its own template uses slots 0 and 1 for the first and
    // slot 2 for the second.
    for (const Entry& entry : placed->Template.LaneObjects) {
        if (NeedsObject(entry))
            templateLoader.StartLoad(slot++, site, entry.ObjectType, entry.UsesSharedAsset, entry.ObjectAssetIndex);
        if (NeedsMembers(entry))
            templateLoader.StartLoad(slot++, site, entry.ChildObjectType, entry.ChildUsesSharedAsset,
                                     entry.ChildObjectAssetIndex);
    }
}

bool LaneObjectPrefabSpawnJob::IsTemplateLoading() const {
    const auto& load = templateLoader.resourceRequests[slotCursor];
    // A slot without a request counts as not loading, which lets Run go on to TakeTemplate.
    return load && !load->IsDone();
}

std::shared_ptr<Template> LaneObjectPrefabSpawnJob::TakeTemplate(LaneObjectType type, bool shared, int variant) {
    // The cursor moves on even if the template turns out to be missing, so later entries still
    // meet their own slots.
    int slot = slotCursor++;
    auto found = templateLoader.templates[slot];
    if (!found) found = templateLoader.FinishLoad(slot, placed->Template.Site, type, shared, variant);
    // Only a template with a LaneObject on its root is returned. MakeObject and the group member
    // job rely on this when they use the component without a check.
    if (found && found->root->Get<LaneObject>()) return found;
    engine::Log::Error("{} needs the lane object {}, number {}, of {}", NameOf(placed->Template.BlockIdentifier), NameOf(type),
                       variant + 1, shared ? "its theme" : NameOf(placed->Template.Site));
    return nullptr;
}

// ------------------------------------------------------------------------------------------ objects

// A missing one leaves an empty place: lanes are only drawn anew in a block that has all its objects.
void LaneObjectPrefabSpawnJob::MakeObject(Block& block, const Entry& entry) {
    auto source = TakeTemplate(entry.ObjectType, entry.UsesSharedAsset, entry.ObjectAssetIndex);
    if (source)
        SetUp(block, entry, *Instantiate(source, block.LaneObjectsHolder.Get())->Get<LaneObject>());
    else
        Node::Make("Missing", block.LaneObjectsHolder.Get());
}

void LaneObjectPrefabSpawnJob::MakeGroupHolder(Block& block, const Entry& entry) {
    const std::string name = fmt::format("Group_of_{} {}", NameOf(entry.ChildObjectType), ++Block::LaneObjectCounter);
    Node* node = Node::Make(name, block.LaneObjectsHolder.Get());
    auto* holder = node->Add<LaneObject>();
    holder->ObjectType = entry.ChildObjectType;
    // The holder has no graphics of its own, so one node serves as both parents that the member
    // job asks its group for.
    holder->MyColliderHolder = holder->LaneObjectGraphics = node;
    SetUp(block, entry, *holder);
}

void LaneObjectPrefabSpawnJob::SetUp(Block& block, const Entry& entry, LaneObject& object) {
    object.Setup(block, Index, entry);
    // The last argument is the member number; -1 marks an object that stands for the entry itself.
    block.SetupLaneObject(*object.node, entry, RandomIndex, placed->speed, -1);
    currentObject = &object;
}

void LaneObjectPrefabSpawnJob::QueueMembers(FrameJobScheduler& scheduler, const Entry& entry) {
    // The template is taken before currentObject is tested, because taking it also moves
    // slotCursor past this entry's member slot.
    auto source = TakeTemplate(entry.ChildObjectType, entry.ChildUsesSharedAsset, entry.ChildObjectAssetIndex);
    if (!source || !currentObject) return;
    // The job receives the entry's index, which it looks up in the block's design, and the same
    // RandomIndex that the group was set up with.
    scheduler.AddJob(std::make_shared<LaneObjectGroupMemberJob>(*currentObject, Index, source)->SetRandomIndex(RandomIndex),
                     true);
}

}  // namespace game
