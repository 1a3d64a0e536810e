// MeshCombiner: makes few large meshes of many small ones, while the game goes on. See CombineRequest.
#pragma once

#include <memory>

#include "game/foundation/jobs/FrameJobScheduler.h"
#include "game/render/combine/CombineRequest.h"

namespace game {

class MeshCombiner : public Component {
public:
    // What it may take of each frame: a share of it, within these seconds.
    float fractionOfDeltaTimeAllowed = 0.2f;
    float minSecondsPerFrame = 0.003f, maxSecondsPerFrame = 0.01f;
    FIELDS(fractionOfDeltaTimeAllowed, minSecondsPerFrame, maxSecondsPerFrame)

    // One request after the other.
    void CombineMeshes(const std::shared_ptr<CombineRequest>& request);
    // Adds what stands below the request's parent, if it is to take part.
    virtual void HandleMeshRenderer(MeshRenderer& renderer, CombineRequest& request) const { request.AddRenderer(renderer); }

    void OnUpdate() override;

private:
    FrameJobScheduler jobScheduler;
};

}  // namespace game
