/*
 * Hands a request through three jobs, each of which queues the next and then returns Done. They
 * share the request: the first fills its groups, the second sorts them and gives the sources their
 * copies, its worker makes the outputs from these, and the third turns each output into a node.
 * Copying and showing are cut into small calls, and only the combining leaves the calling thread.
 */
#include "game/render/combine/MeshCombineJobs.h"

#include "engine/core/Log.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/ProfilingStopwatch.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/render/combine/MeshCombiner.h"

namespace game {

namespace {

constexpr std::string_view Name = "MeshCombiner";
// Of one call.
constexpr int MostCopies = 10, MostVerticesCopied = 4999;

// Those that begin with an empty triangle stay seen beside the result.
bool StaysSeen(const MeshData& data) {
    // The indices 0 0 0 1 2 3 count, but 0 0 0 alone does not, as more than three are needed.
    const std::vector<uint32_t>& triangles = data.triangles;
    return triangles.size() > 3 && triangles[0] == 0 && triangles[1] == 0 && triangles[2] == 0;
}

}  // namespace

JobStatus MeshCombineJob::Run(FrameJobScheduler& scheduler) {
    // Tested before the parent, so that a request whose parent goes away is not marked done while
    // the worker still reads its groups.
    if (IsWaiting()) return JobStatus::YieldFrame;
    try {
        if (request->Parent) return Step(scheduler);
    } catch (...) {
        request->MarkDone();
        throw;
    }
    request->MarkDone();
    return JobStatus::Done;
}

// ---------------------------------------------------------------------------------------------------- gathering

JobStatus MeshCombineCollectJob::Step(FrameJobScheduler& scheduler) {
    const ProfilingStopwatch watch;
    const bool withInactive = request->HasFlag(CombineFlags::IncludeInactiveMeshes);
    for (MeshRenderer* renderer : request->Parent->GetAllBelow<MeshRenderer>(withInactive))
        if (renderer->IsEnabled()) request->meshCombiner->HandleMeshRenderer(*renderer, *request);
    DebugLog::Log(Name, DebugLevel::DLevel2, "collect meshes elapsed {} ms. groups {}", watch.ElapsedMillisecondsFloat(),
                  request->listGroups.size());
    // The next job reads the first group without a test, so it is queued only when there is one.
    if (request->listGroups.empty())
        request->MarkDone();
    else
        scheduler.AddJob(std::make_shared<MeshCombineThreadJob>(request));
    return JobStatus::Done;
}

// ---------------------------------------------------------------------------------------------------- combining

JobStatus MeshCombineThreadJob::Step(FrameJobScheduler& scheduler) {
    // Run lets this step in again only after the worker is done, so its time and its outputs can
    // be read here.
    if (isCombining) {
        DebugLog::Log(Name, DebugLevel::DLevel3, "thread elapsed {} verts {} id {}", workerThread.milliseconds,
                      request->totalVertsAllGroups, request->Id);
        scheduler.AddJob(std::make_shared<MeshCombineApplyJob>(request));
        return JobStatus::Done;
    }
    MaterialCombineGroup& group = request->listGroups[groupIndex];
    // The index is 0 only when a group begins, since a call that stops early has copied at least
    // one mesh. Sorting any later would move the sources under the index, and some would be left
    // without a copy.
    if (objectIndex == 0) Prepare(group);
    const int copiedBefore = request->totalVertsAllGroups;
    // Ends the call after ten sources, or once they pass 4,999 vertices together. With meshes of
    // 2,000 vertices the third makes 6,000, and the fourth waits for the next call. A single large
    // mesh is still copied whole.
    for (int copied = 0; objectIndex < group.ListObjectDatas.size(); copied++, objectIndex++) {
        if (copied == MostCopies || request->totalVertsAllGroups - copiedBefore > MostVerticesCopied) return JobStatus::CallAgain;
        Copy(group.ListObjectDatas[objectIndex]);
    }
    objectIndex = 0;
    if (++groupIndex < request->listGroups.size()) return JobStatus::CallAgain;
    isCombining = true;
    workerThread.Launch();
    return JobStatus::YieldFrame;
}

void MeshCombineThreadJob::Prepare(MaterialCombineGroup& group) const {
    if (DebugLog::IsLevelEnabled(DebugLevel::DLevel4))
        DebugLog::Log(Name, DebugLevel::DLevel4, "MeshCombineObjects {} {} id {} groupIndex {}", request->listGroups.size(),
                      SceneTools::getFullPath(request->Parent.Get()), request->Id, groupIndex);
    request->meshCombiner->SortCombineGroup(group);
}

void MeshCombineThreadJob::Copy(CombinedObjectData& source) {
    std::shared_ptr<const MeshData>& copy = copies[source.Mesh.get()];
    if (!copy) copy = std::make_shared<MeshData>(source.Mesh->Data());
    source.data = copy;
    // Must follow the line above, as VertexCount reads the copy. A shared mesh counts again for
    // each source that uses it, though it is copied once.
    request->totalVertsAllGroups += source.VertexCount();
    // Show passes over a source without a renderer, which leaves the real one as it is.
    if (StaysSeen(*copy)) source.MeshRenderer = nullptr;
}

// A group that fails has no results, and stays as it was.
void MeshCombineThreadJob::Worker::ThreadFunction() {
    const ProfilingStopwatch watch;
    for (MaterialCombineGroup& group : request.listGroups) {
        if (IsAborted()) return;
        try {
            group.CombineGroup_Threaded(request);
        } catch (...) {
            Log::CurrentException("combining meshes");
            // Drops results that were made before the failure. The apply job then finds nothing to
            // show for this group, and its sources are not replaced.
            group.ListOutput.clear();
        }
    }
    milliseconds = watch.ElapsedMillisecondsFloat();
}

// ---------------------------------------------------------------------------------------------------- showing

// One result a call.
JobStatus MeshCombineApplyJob::Step(FrameJobScheduler&) {
    // The loop below skips groups that have no outputs, or none left. With 2, 0 and 1 outputs,
    // three calls show one each, and the fourth finishes the request.
    std::vector<MaterialCombineGroup>& groups = request->listGroups;
    while (groupIndex < groups.size() && outputIndex == groups[groupIndex].ListOutput.size()) groupIndex++, outputIndex = 0;
    if (groupIndex < groups.size()) {
        MaterialCombineGroup& group = groups[groupIndex];
        // When the group's parent is gone, its outputs are still counted past, so that the job
        // comes to an end.
        if (group.ParentTransform) Show(group.ListOutput[outputIndex], group);
        outputIndex++;
        return JobStatus::CallAgain;
    }
    if (DebugLog::IsLevelEnabled(DebugLevel::DLevel2))
        DebugLog::Log(Name, DebugLevel::DLevel2, "finished combining {} verts {} id {}",
                      SceneTools::getFullPath(request->Parent.Get()), request->totalVertsAllGroups, request->Id);
    request->MarkDone();
    return JobStatus::Done;
}

void MeshCombineApplyJob::Show(OutputMeshHolder& output, const MaterialCombineGroup& group) const {
    Node* node = Node::Make("MeshCombineGroup", group.ParentTransform.Get());
    auto* renderer = node->Add<MeshRenderer>();
    renderer->SetSharedMaterial(group.Material);
    renderer->mesh = output.GeneratedMesh = std::make_shared<Mesh>(std::move(output.data));
    renderer->sections = std::move(output.sections);
    output.GeneratedMesh->SetBounds(output.boundsCalculator.ToBounds());
    output.ParentTransform = node;
    // Replaces only the sources of this result. Those of later results stay until their own is
    // shown, so nothing vanishes in the calls between.
    for (const CombinedObjectData* source : output.ListMeshesToCombine)
        if (source->MeshRenderer) Replace(*source->MeshRenderer);
    // Called before the upload, while the mesh can still be read. The sources have been switched
    // off or destroyed by now, unless the flags keep them.
    request->meshCombiner->OutputDoneMeshDataSet(output, *request);
    output.GeneratedMesh->Upload();
}

// Destroying wins when both flags are set.
void MeshCombineApplyJob::Replace(MeshRenderer& renderer) const {
    if (request->HasFlag(CombineFlags::DestroyRenderersAfterCombine))
        SceneTools::Destroy(&renderer);
    else if (!request->HasFlag(CombineFlags::KeepRenderersEnabledAfterCombine))
        renderer.SetEnabled(false);
}

}  // namespace game
