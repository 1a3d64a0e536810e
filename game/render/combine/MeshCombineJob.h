// Does one request: gathers the meshes, copies them, has them combined on a thread of its own, and shows the results. The
// combiner's jobs run one after the other, so there is never more than one such thread.
#pragma once

#include <map>

#include "game/foundation/jobs/FrameJob.h"
#include "game/foundation/jobs/WorkerThreadHandle.h"
#include "game/render/combine/CombineRequest.h"

namespace game {

class MeshCombiner;

class MeshCombineJob final : public FrameJob {
public:
    // The combiner owns the queue in which the job stands.
    MeshCombineJob(MeshCombiner& combiner, std::shared_ptr<CombineRequest> request)
        : combiner(combiner), request(std::move(request)) {}
    // The request is done at the end, also when something is thrown.
    JobStatus Run(FrameJobScheduler& scheduler) override;

private:
    class Worker final : public WorkerThreadHandle {
    public:
        explicit Worker(CombineRequest& request) : request(request) {}
        ~Worker() override { Abort(); }
        void ThreadFunction() override;

    private:
        CombineRequest& request;
    };

    JobStatus Collect();
    JobStatus Copy();
    JobStatus Apply();
    void End();

    MeshCombiner& combiner;
    std::shared_ptr<CombineRequest> request;
    std::map<const Mesh*, std::shared_ptr<const MeshData>> copies;
    size_t group = 0;  // at hand
    bool isCombining = false;
    Worker worker{*request};
};

}  // namespace game
