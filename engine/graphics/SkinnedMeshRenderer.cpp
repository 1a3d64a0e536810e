#include "engine/graphics/SkinnedMeshRenderer.h"

#include "engine/graphics/DrawList.h"
#include "engine/scene/Node.h"

namespace engine {

Bounds SkinnedMeshRenderer::WorldBounds() const {
    const Node* place = rootBone ? rootBone.Get() : node;
    if (!(localBounds == Bounds{})) return Moved(localBounds, place->ToWorld());
    if (!mesh) return {place->Position(), place->Position()};
    // At rest the mesh lies as its renderer does; limbs reach further.
    const Bounds& rest = mesh->GetBounds();
    Vector3 reach = rest.Size() * 0.25f;
    Bounds wide = Moved({rest.min - reach, rest.max + reach}, node->ToWorld());
    if (!rootBone) return wide;
    Vector3 way = place->Position() - wide.Center();
    return {wide.min + way, wide.max + way};
}

void SkinnedMeshRenderer::Pose() {
    const MeshData& rest = mesh->Data();
    if (source.lock() != mesh) {
        posed = std::make_shared<Mesh>(rest);
        source = mesh;
    }
    places.assign(rest.bindPlaces.size(), node->ToWorld());
    for (size_t i = 0; i < places.size() && i < bones.size(); i++)
        if (bones[i]) places[i] = bones[i]->ToWorld() * rest.bindPlaces[i];

    MeshData& shape = posed->EditShape();
    for (size_t i = 0; i < rest.positions.size(); i++) {
        const MeshData::Weights& weights = rest.weights[i];
        Matrix pull(0);
        for (int k = 0; k < 4; k++)
            if (weights.shares[k] != 0) pull += places[weights.bones[static_cast<size_t>(k)]] * weights.shares[k];
        shape.positions[i] = pull * Vector4(rest.positions[i], 1);
        if (!rest.normals.empty()) shape.normals[i] = pull * Vector4(rest.normals[i], 0);
    }
}

void SkinnedMeshRenderer::Draw(DrawList& list) {
    if (!mesh || mesh->Data().weights.empty()) return;
    Pose();
    Bounds bounds = WorldBounds();
    posed->SetBounds(bounds);
    for (int part = 0; part < posed->PartCount(); part++)
        list.AddMesh(*posed, part, MaterialFor(part), Matrix(1), bounds.Center());
}

}  // namespace engine
