/*
 * Numbers and queues requests, gives the queue its time in each frame, and decides how sources are
 * ordered and when a result is full.
 */
#include "game/render/combine/MeshCombiner.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "game/render/combine/MeshCombineJobs.h"

namespace game {

void MeshCombiner::CombineMeshes(const std::shared_ptr<CombineRequest>& request) {
    request->Id = ++lastRequestId;
    request->meshCombiner = this;
    jobScheduler.AddJob(std::make_shared<MeshCombineCollectJob>(request));
}

void MeshCombiner::SortCombineGroup(MaterialCombineGroup& group) const {
    std::ranges::stable_sort(group.ListObjectDatas, {}, [](const CombinedObjectData& source) { return source.place[3].z; });
}

bool MeshCombiner::BeginNewOutput_Threaded(const OutputMeshHolder& output, const CombinedObjectData& next) const {
    constexpr int MostVertices = 20'000;
    constexpr float LongestWay = 210;
    // With 12,000 vertices, a next mesh of 8,000 reaches the limit and begins a new result.
    return output.VertexCount + next.VertexCount() >= MostVertices || output.boundsCalculator.GetSize().z >= LongestWay;
}

void MeshCombiner::GoOn() {
    // By default a frame of 0.1 seconds would give 0.02, which is held to 0.01.
    jobScheduler.RunFrame(std::clamp(Time::UnscaledDelta() * fractionOfDeltaTimeAllowed, minSecondsPerFrame, maxSecondsPerFrame));
}

}  // namespace game
