#include "game/render/combine/MaterialCombineGroup.h"

#include <algorithm>

namespace game {

namespace {

// A result begins anew before it gets that large: what nobody sees needn't be drawn. Ground and what has few corners may be
// longer, for each result is a call.
constexpr size_t MostVertices = 20'000, FewVertices = 1800;
constexpr float UsualWay = 20, LongestWay = 90;
// Wide ground has results of its own: what stands on it would count as seen wherever that is.
constexpr float Wide = 30;

using Sources = std::vector<const CombinedObjectData*>;

// A channel that one of them has. The others get what is drawn without it.
template <class T>
void Join(std::vector<T>& all, const Sources& sources, auto&& channelOf, const T& standard) {
    auto isThere = [&](const CombinedObjectData* source) {
        return channelOf(*source->data).size() == source->data->positions.size();
    };
    if (std::ranges::none_of(sources, isThere)) return;
    for (const CombinedObjectData* source : sources) {
        const std::vector<T>& own = channelOf(*source->data);
        if (isThere(source))
            all.insert(all.end(), own.begin(), own.end());
        else
            all.insert(all.end(), source->data->positions.size(), standard);
    }
}

// Puts the corners to their places, and with them the directions in which they face.
void Place(MeshData& all, const Sources& sources) {
    auto normal = all.normals.begin();
    auto tangent = all.tangents.begin();
    for (const CombinedObjectData* source : sources) {
        const glm::mat3 axes(source->place);
        const bool isMirrored = glm::determinant(axes) < 0;
        Vector3 squares;
        for (int i = 0; i < 3; i++) squares[i] = std::max(glm::dot(axes[i], axes[i]), 1e-12f);

        const auto first = static_cast<uint32_t>(all.positions.size());
        for (const Vector3& corner : source->data->positions) {
            all.positions.emplace_back(source->place * Vector4(corner, 1));
            if (normal != all.normals.end()) *normal = glm::normalize(axes * (*normal / squares)), ++normal;
            if (tangent != all.tangents.end())
                *tangent = Vector4(glm::normalize(axes * Vector3(*tangent)), isMirrored ? -tangent->w : tangent->w), ++tangent;
        }
        const std::vector<uint32_t>& triangles = source->data->triangles;
        for (size_t i = 0; i + 2 < triangles.size(); i += 3)
            for (size_t corner : {0, 1, 2}) all.triangles.push_back(first + triangles[i + (isMirrored ? 2 - corner : corner)]);
    }
}

MeshData CombineOutput(const Sources& sources) {
    MeshData all;
    Join(
        all.normals, sources, [](const MeshData& data) -> auto& { return data.normals; }, -Forward);
    Join(
        all.tangents, sources, [](const MeshData& data) -> auto& { return data.tangents; }, Vector4(1, 0, 0, 1));
    Join(
        all.colors, sources, [](const MeshData& data) -> auto& { return data.colors; }, Color32());
    for (size_t i = 0; i < all.texture.size(); i++)
        Join(
            all.texture[i], sources, [i](const MeshData& data) -> auto& { return data.texture[i]; }, Vector2(0));
    Place(all, sources);
    return all;
}

// Neighbours along the track share a result.
std::vector<Sources> AssignOutputs(const std::vector<CombinedObjectData>& all) {
    struct Piece {
        const CombinedObjectData* source;
        Bounds bounds;
        bool isWide;
    };
    std::vector<Piece> pieces;
    for (const CombinedObjectData& source : all) {
        if (!source.IsReadable()) continue;
        const Bounds bounds = Moved(BoundsOf(source.data->positions), source.place);
        pieces.push_back({&source, bounds, bounds.Size().x > Wide});
    }
    std::ranges::stable_sort(pieces, {}, [](const Piece& piece) { return std::pair(piece.isWide, piece.source->place[3].z); });

    std::vector<Sources> outputs;
    size_t vertices = 0;
    float from = 0, to = 0;
    bool isWide = false;
    for (const Piece& piece : pieces) {
        const size_t count = piece.source->data->positions.size();
        from = std::min(from, piece.bounds.min.z), to = std::max(to, piece.bounds.max.z);
        const float way = piece.isWide || vertices + count < FewVertices ? LongestWay : UsualWay;
        if (outputs.empty() || piece.isWide != isWide || vertices + count >= MostVertices || to - from >= way) {
            outputs.emplace_back();
            vertices = 0;
            from = piece.bounds.min.z, to = piece.bounds.max.z;
            isWide = piece.isWide;
        }
        outputs.back().push_back(piece.source);
        vertices += count;
    }
    return outputs;
}

}  // namespace

bool MaterialCombineGroup::Add(const std::shared_ptr<engine::Mesh>& mesh, const Matrix& place, engine::MeshRenderer* renderer) {
    if (!mesh || mesh->PartCount() > 1) return false;
    ListObjectDatas.push_back({.Mesh = mesh, .place = place, .MeshRenderer = renderer});
    return true;
}

bool MaterialCombineGroup::Add(engine::MeshRenderer& renderer) {
    return Add(renderer.mesh, ParentTransform->ToLocal() * renderer.node->ToWorld(), &renderer);
}

void MaterialCombineGroup::Combine() {
    std::vector<MeshData> outputs;
    for (const Sources& sources : AssignOutputs(ListObjectDatas)) outputs.push_back(CombineOutput(sources));
    ListOutput = std::move(outputs);
}

}  // namespace game
