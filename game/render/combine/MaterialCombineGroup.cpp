/*
 * Merges the meshes of one material into as few outputs as the combiner allows. Add only records a
 * mesh and its place; CombineGroup_Threaded then spreads the readable ones over outputs, joins
 * their channels, moves the corners to their places and hands each output to the combiner. Outputs
 * point into ListObjectDatas, so nothing may be added to the group once they are assigned.
 */
#include "game/render/combine/MaterialCombineGroup.h"

#include <algorithm>

#include "game/render/combine/MeshCombiner.h"

namespace game {

namespace {

using Sources = std::vector<const CombinedObjectData*>;

// A channel that one of them has, or that every mesh has to have. `standard` gives what the others get.
template <class T>
void Join(std::vector<T>& all, const Sources& sources, bool isNeeded, auto&& channelOf, auto&& standard) {
    // A channel counts only with exactly one value for each corner; a partly filled one is
    // replaced as a whole.
    auto isThere = [&](const CombinedObjectData* source) {
        return channelOf(*source->data).size() == source->data->positions.size();
    };
    // An optional channel that no source has stays empty, which Place relies on for the tangents.
    if (!isNeeded && std::ranges::none_of(sources, isThere)) return;
    // All channels must stay in step with the corners: if a source of 4 corners has colours and
    // the next, of 3, has none, 4 own values are followed by 3 standard ones.
    for (size_t i = 0; i < sources.size(); i++) {
        const std::vector<T>& own = channelOf(*sources[i]->data);
        if (isThere(sources[i]))
            all.insert(all.end(), own.begin(), own.end());
        else
            all.insert(all.end(), sources[i]->data->positions.size(), standard(i));
    }
}

// Puts the corners to their places, and with them the directions in which they face.
void Place(OutputMeshHolder& output) {
    MeshData& all = output.data;
    // Normals and tangents have to be joined by now: they are changed in place, one for each
    // corner, while only positions and triangles grow.
    auto normal = all.normals.begin();
    auto tangent = all.tangents.begin();
    // Drops the estimate made while outputs were assigned; the bounds now come from the placed
    // corners.
    output.boundsCalculator.Reset();
    for (const CombinedObjectData* source : output.ListMeshesToCombine) {
        MeshBoundsUtil::MinMaxBounds own;
        const glm::mat3 axes(source->place);
        const bool isMirrored = glm::determinant(axes) < 0;
        Vector3 squares;
        // Dividing a normal by the squared axis lengths before turning it keeps it upright on a
        // stretched surface: at scale 2 in x, (1, 1, 0) turns to (0.5, 1, 0) before it is
        // normalized. The lower bound avoids a division by zero for an axis scaled to nothing.
        for (int i = 0; i < 3; i++) squares[i] = std::max(glm::dot(axes[i], axes[i]), 1e-12f);

        const auto first = static_cast<uint32_t>(all.positions.size());
        for (const Vector3& corner : source->data->positions) {
            all.positions.emplace_back(source->place * Vector4(corner, 1));
            own.AddPoint(all.positions.back());
            *normal = glm::normalize(axes * (*normal / squares)), ++normal;
            if (tangent != all.tangents.end()) *tangent = Vector4(glm::normalize(axes * Vector3(*tangent)), 0), ++tangent;
        }
        const std::vector<uint32_t>& triangles = source->data->triangles;
        // Indices move up by the corners already there, and a mirrored place swaps the outer two
        // to keep the front in front: after 4 corners, 0 1 2 becomes 4 5 6, or 6 5 4 when
        // mirrored.
        for (size_t i = 0; i + 2 < triangles.size(); i += 3)
            for (size_t corner : {0, 1, 2}) all.triangles.push_back(first + triangles[i + (isMirrored ? 2 - corner : corner)]);
        output.boundsCalculator.AddPoint(own.BoundsMin), output.boundsCalculator.AddPoint(own.BoundsMax);
        // The end counts indices over the whole output, so each section begins where the one
        // before it ended.
        output.sections.push_back({.end = static_cast<uint32_t>(all.triangles.size()), .bounds = own.ToBounds()});
    }
}

void CombineOutput(OutputMeshHolder& output, const MeshCombiner& combiner) {
    const Sources& sources = output.ListMeshesToCombine;
    MeshData& all = output.data;
    Join(
        all.normals, sources, true, [](const MeshData& data) -> auto& { return data.normals; }, [](size_t) { return Up; });
    Join(
        all.tangents, sources, false, [](const MeshData& data) -> auto& { return data.tangents; },
        [](size_t) { return Vector4(Forward, 0); });
    Join(
        all.colors, sources, false, [](const MeshData& data) -> auto& { return data.colors; }, [](size_t) { return Color32(); });
    // Only the first set of texture coordinates is required; the combiner supplies it for sources
    // that lack it.
    for (size_t i = 0; i < all.texture.size(); i++)
        Join(
            all.texture[i], sources, i == 0, [i](const MeshData& data) -> auto& { return data.texture[i]; },
            [&](size_t source) { return combiner.GetDefaultUv_Threaded(output, source); });
    Place(output);
}

}  // namespace

bool MaterialCombineGroup::Add(const std::shared_ptr<engine::Mesh>& mesh, const Matrix& place, engine::MeshRenderer* renderer) {
    // A group stands for a single material, so a mesh of several parts is refused.
    if (!mesh || mesh->PartCount() > 1) return false;
    ListObjectDatas.push_back({.Mesh = mesh, .place = place, .MeshRenderer = renderer, .bounds = mesh->GetBounds()});
    return true;
}

bool MaterialCombineGroup::Add(engine::MeshRenderer& renderer) {
    return Add(renderer.mesh, ParentTransform->ToLocal() * renderer.node->ToWorld(), &renderer);
}

// In their order.
void MaterialCombineGroup::AssignOutputs_Threaded(const MeshCombiner& combiner) {
    for (const CombinedObjectData& source : ListObjectDatas) {
        if (!source.IsReadable()) continue;
        // The bounds grow before the combiner is asked, so it judges the output as it would be
        // with this source. If a new output begins, the old one keeps the surplus until Place
        // measures again.
        if (!ListOutput.empty()) ListOutput.back().boundsCalculator.EncapsulateBounds(source.place, source.bounds);
        if (ListOutput.empty() || combiner.BeginNewOutput_Threaded(ListOutput.back(), source)) {
            ListOutput.emplace_back();
            ListOutput.back().boundsCalculator.EncapsulateBounds(source.place, source.bounds);
        }
        ListOutput.back().ListMeshesToCombine.push_back(&source);
        // Counted after the question, so the combiner sees the number of corners without this
        // source.
        ListOutput.back().VertexCount += source.VertexCount();
    }
}

void MaterialCombineGroup::CombineGroup_Threaded(const CombineRequest& request) {
    const MeshCombiner& combiner = *request.meshCombiner;
    AssignOutputs_Threaded(combiner);
    for (OutputMeshHolder& output : ListOutput) {
        CombineOutput(output, combiner);
        combiner.OutputDone_Threaded(output, request);
    }
}

}  // namespace game
