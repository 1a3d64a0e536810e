#include "game/render/combine/MeshCombiner.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "game/render/combine/MeshCombineJob.h"

namespace game {

void MeshCombiner::CombineMeshes(const std::shared_ptr<CombineRequest>& request) {
    jobScheduler.AddJob(std::make_shared<MeshCombineJob>(*this, request));
}

void MeshCombiner::OnUpdate() {
    jobScheduler.RunFrame(std::clamp(Time::UnscaledDelta() * fractionOfDeltaTimeAllowed, minSecondsPerFrame, maxSecondsPerFrame));
}

}  // namespace game
