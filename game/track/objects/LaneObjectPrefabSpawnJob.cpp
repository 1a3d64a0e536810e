#include "game/track/objects/LaneObjectPrefabSpawnJob.h"

#include "game/resources/LaneObjectTemplateLoader.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

LaneObjectPrefabSpawnJob::LaneObjectPrefabSpawnJob(std::shared_ptr<PlacedBlock>) {}

LaneObjectPrefabSpawnJob::~LaneObjectPrefabSpawnJob() {}

JobStatus LaneObjectPrefabSpawnJob::Run(FrameJobScheduler&) {
    return {};
}

int LaneObjectPrefabSpawnJob::CountSlots(const Entry&) {
    return {};
}

void LaneObjectPrefabSpawnJob::StartLoads() {}

JobStatus LaneObjectPrefabSpawnJob::MakeObject(Block&, const Entry&) {
    return {};
}

void LaneObjectPrefabSpawnJob::MakeGroupHolder(Block&, const Entry&) {}

JobStatus LaneObjectPrefabSpawnJob::QueueMembers(FrameJobScheduler&, Block&, const Entry&) {
    return {};
}

}  // namespace game
