/*
 * Fills a lane object group with its members, building one per call of Run so that a large group
 * is spread over several calls. Each member is instantiated from the shared template, set up from
 * the entry in the block's design and registered with the group under its number.
 */
#include "game/track/objects/LaneObjectGroupMemberJob.h"

#include "game/track/blocks/Block.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/objects/LaneObject.h"

namespace game {

LaneObjectGroupMemberJob::LaneObjectGroupMemberJob(LaneObject& group, int entryIndex, std::shared_ptr<Template> memberTemplate)
    : group(&group), entryIndex(entryIndex), memberTemplate(std::move(memberTemplate)) {}

JobStatus LaneObjectGroupMemberJob::Run(FrameJobScheduler&) {
    Block* block = group ? group->MyBlock.Get() : nullptr;
    if (!block) return JobStatus::Done;
    const BlockTemplate::LaneObject& entry = block->Design().LaneObjects[entryIndex];
    // Index counts the finished members: with a ChildObjectCount of 3, three calls make members 0,
    // 1 and 2, and the third returns Done. A count of 0 makes none.
    if (Index >= entry.ChildObjectCount) return JobStatus::Done;

    // Members that move do so with the graphics of their group.
    auto* member = Instantiate(memberTemplate, group->MyColliderHolder.Get())->Get<LaneObject>();
    member->Setup(*block, Index, entry, group.Get());
    block->SetupLaneObject(*member->node, entry, RandomIndex, block->MyBlockPromise->speed, Index);
    group->SetChild(Index, member);
    if (member->LaneObjectGraphics) member->LaneObjectGraphics->SetParent(group->LaneObjectGraphics.Get());
    return ++Index < entry.ChildObjectCount ? JobStatus::CallAgain : JobStatus::Done;
}

}  // namespace game
