// MeshCombinerQuenby: combines the scenery of the track's blocks. What lies on the lanes stays as it is, for it moves, flies off
// or is collected. So does all scenery that has more to it than meshes.
//
// The results follow the way from its beginning to its end: what lies behind the runner or too far ahead isn't drawn.
#pragma once

#include "game/render/combine/MeshCombiner.h"

namespace game {

class LaneObject;

class MeshCombinerQuenby final : public MeshCombiner {
public:
    // Adds a template as if it stood there, below the request's parent; `hidden` is left out with all below it. False when it
    // needs an object of its own.
    static bool AddMeshToCombineList(CombineRequest& request, const Node& source, const Matrix& place,
                                     const Node* hidden = nullptr);

    void HandleMeshRenderer(MeshRenderer& renderer, CombineRequest& request) const override;
    void SortCombineGroup(MaterialCombineGroup& group) const override;
    bool BeginNewOutput_Threaded(const OutputMeshHolder& output, const CombinedObjectData& next) const override;
    void OutputDoneMeshDataSet(OutputMeshHolder& output, const CombineRequest& request) const override;

protected:
    void ConfigureScheduler(FrameJobScheduler& scheduler) const override { scheduler.DebugJobsTakingLong = 3000; }

private:
    static void AddMovingGroup(const LaneObject& group, CombineRequest& request);
};

}  // namespace game
