// The jobs that do a request, one after the other, each at the end of the combiner's queue: gather the meshes, copy them and have
// them combined on a thread of its own, and show the results. While one waits for its thread, the others wait too.
#pragma once

#include <map>

#include "game/foundation/jobs/FrameJob.h"
#include "game/foundation/jobs/WorkerThreadHandle.h"
#include "game/render/combine/CombineRequest.h"

namespace game {

// The request is done, too, when its parent is gone or something is thrown.
class MeshCombineJob : public FrameJob {
public:
    explicit MeshCombineJob(std::shared_ptr<CombineRequest> request) : request(std::move(request)) {}
    JobStatus Run(FrameJobScheduler& scheduler) final;

protected:
    virtual bool IsWaiting() const { return false; }
    virtual JobStatus Step(FrameJobScheduler& scheduler) = 0;

    std::shared_ptr<CombineRequest> request;
};

class MeshCombineCollectJob final : public MeshCombineJob {
    using MeshCombineJob::MeshCombineJob;
    JobStatus Step(FrameJobScheduler& scheduler) override;
};

class MeshCombineThreadJob final : public MeshCombineJob {
    using MeshCombineJob::MeshCombineJob;

    class Worker final : public WorkerThreadHandle {
    public:
        explicit Worker(CombineRequest& request) : request(request) {}
        ~Worker() override { Abort(); }
        void ThreadFunction() override;
        float milliseconds = 0;

    private:
        CombineRequest& request;
    };

    bool IsWaiting() const override { return isCombining && !workerThread.IsDone(); }
    JobStatus Step(FrameJobScheduler& scheduler) override;
    void Prepare(MaterialCombineGroup& group) const;
    void Copy(CombinedObjectData& source);

    std::map<const Mesh*, std::shared_ptr<const MeshData>> copies;  // a mesh that stands there several times has one
    size_t groupIndex = 0, objectIndex = 0;                         // at hand
    bool isCombining = false;
    Worker workerThread{*request};
};

class MeshCombineApplyJob final : public MeshCombineJob {
    using MeshCombineJob::MeshCombineJob;
    JobStatus Step(FrameJobScheduler& scheduler) override;
    void Show(OutputMeshHolder& output, const MaterialCombineGroup& group) const;
    void Replace(MeshRenderer& renderer) const;

    size_t groupIndex = 0, outputIndex = 0;  // at hand
};

}  // namespace game
