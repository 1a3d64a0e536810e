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
    // Happens in each frame. Who waits behind a dark picture may do it more often.
    void GoOn();

    // ---- what takes part, and how. Those with _Threaded are called on another thread.
    // Adds what stands below the request's parent, if it is to take part.
    virtual void HandleMeshRenderer(MeshRenderer& renderer, CombineRequest& request) const { request.AddRenderer(renderer); }
    // Neighbours share a result: by z.
    virtual void SortCombineGroup(MaterialCombineGroup& group) const;
    // Whether the result is large enough without the next mesh. Its bounds hold that already.
    virtual bool BeginNewOutput_Threaded(const OutputMeshHolder& output, const CombinedObjectData& next) const;
    // For a mesh without a texture channel that others have; `source` is its number in the result.
    virtual Vector2 GetDefaultUv_Threaded(const OutputMeshHolder& /*output*/, size_t /*source*/) const { return Vector2(-1); }
    // The data of a result is complete.
    virtual void OutputDone_Threaded(OutputMeshHolder& /*output*/, const CombineRequest& /*request*/) const {}
    // The result is there, and can still be read.
    virtual void OutputDoneMeshDataSet(OutputMeshHolder& /*output*/, const CombineRequest& /*request*/) const {}

    void OnCreate() override { ConfigureScheduler(jobScheduler); }
    void OnUpdate() override { GoOn(); }
    // The thread calls this object, so it ends first.
    void OnDestroy() override { jobScheduler = {}; }

protected:
    virtual void ConfigureScheduler(FrameJobScheduler& /*scheduler*/) const {}

private:
    FrameJobScheduler jobScheduler;
    int lastRequestId = 0;
};

}  // namespace game
