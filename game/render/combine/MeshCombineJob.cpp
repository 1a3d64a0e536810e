/*
 * Takes one request through gathering, copying, combining and showing, a slice in each call. Run
 * picks the step by State, which Collect and Copy move on when they are through. Copy gives the
 * sources the data that the worker reads and then launches it; Apply touches the groups again once
 * the worker is done. End closes the request whether it finishes, loses its parent or throws.
 */
#include "game/render/combine/MeshCombineJob.h"

#include "engine/core/Log.h"
#include "engine/graphics/Shader.h"
#include "game/render/combine/MeshCombiner.h"

namespace game {

namespace {

// Tested before each mesh, so a call can go past it: after 4,990 vertices a mesh of 3,000 is still
// copied, and the call stops at 7,990.
constexpr size_t MostVerticesInCall = 5000;  // that are copied
constexpr float ShadowsSeenTo = 90;          // units from the camera: there they are two pixels high

// Reads the material and the mesh without a test, so both must be set first.
bool AreShadows(const MeshRenderer& renderer) {
    const auto& shader = renderer.SharedMaterial()->GetShader();
    return shader && shader->IsSeeThrough() && renderer.mesh->GetBounds().Size().y < 0.5f;
}

}  // namespace

JobStatus MeshCombineJob::Run(FrameJobScheduler&) {
    constexpr std::array steps{&MeshCombineJob::Collect, &MeshCombineJob::Copy, &MeshCombineJob::Apply};
    // Comes before the look at the parent, because End clears the groups and the worker reads them
    // until it is done.
    if (isCombining && !worker.IsDone()) return JobStatus::YieldFrame;
    try {
        JobStatus status = request->Parent ? (this->*steps.at(State))() : JobStatus::Done;
        if (status == JobStatus::Done) End();
        return status;
    } catch (...) {
        End();
        throw;
    }
}

void MeshCombineJob::End() {
    request->listGroups.clear();
    request->Done = true;
}

JobStatus MeshCombineJob::Collect() {
    for (MeshRenderer* renderer : request->Parent->GetAllBelow<MeshRenderer>(request->IncludeInactiveMeshes))
        if (renderer->IsEnabled()) combiner.HandleMeshRenderer(*renderer, *request);
    State++;
    // Ends here without groups, since Apply reads the first one without a test.
    return request->listGroups.empty() ? JobStatus::Done : JobStatus::CallAgain;
}

// A mesh that stands there several times is copied once.
JobStatus MeshCombineJob::Copy() {
    // Counts this call alone, while group and Index keep the place between calls.
    size_t vertices = 0;
    for (; group < request->listGroups.size(); group++, Index = 0) {
        std::vector<CombinedObjectData>& sources = request->listGroups[group].ListObjectDatas;
        for (; Index < std::ssize(sources); Index++) {
            if (vertices >= MostVerticesInCall) return JobStatus::CallAgain;
            std::shared_ptr<const MeshData>& copy = copies[sources[Index].Mesh.get()];
            if (!copy) {
                copy = std::make_shared<MeshData>(sources[Index].Mesh->Data());
                vertices += copy->positions.size();
            }
            sources[Index].data = copy;
        }
    }
    // Apply goes through the groups with the same counter.
    group = 0;
    State++;
    isCombining = true;
    worker.Launch();
    return JobStatus::YieldFrame;
}

void MeshCombineJob::Worker::ThreadFunction() {
    for (MaterialCombineGroup& combined : request.listGroups) {
        if (IsAborted()) return;
        // Caught inside the loop, so that the groups after a failed one still get their turn.
        try {
            combined.Combine();
        } catch (...) {
            Log::CurrentException("combining meshes");
        }
    }
}

// One group a call. Without a result it stays as it was.
JobStatus MeshCombineJob::Apply() {
    static const auto nothing = std::make_shared<Mesh>();
    MaterialCombineGroup& combined = request->listGroups[group];
    if (combined.ParentTransform && !combined.ListOutput.empty()) {
        for (MeshData& data : combined.ListOutput) {
            auto* renderer = Node::Make("MeshCombineGroup", combined.ParentTransform.Get())->Add<MeshRenderer>();
            renderer->SetSharedMaterial(combined.Material);
            renderer->mesh = std::make_shared<Mesh>(std::move(data));
            renderer->mesh->Upload();
            if (AreShadows(*renderer)) renderer->farMesh = nothing, renderer->farFrom = ShadowsSeenTo;
        }
        // A source whose copy has no triangles stays enabled.
        for (const CombinedObjectData& source : combined.ListObjectDatas)
            if (source.MeshRenderer && source.IsReadable()) source.MeshRenderer->SetEnabled(false);
    }
    return ++group < request->listGroups.size() ? JobStatus::CallAgain : JobStatus::Done;
}

}  // namespace game
