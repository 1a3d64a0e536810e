/*
 * Bends a mesh on the processor each time it is drawn. Draw first has Pose fill a private copy
 * with vertices in world space, then sets its bounds and hands each part to the draw list. The
 * shared mesh is only read, so several renderers can pose it differently.
 */
#include "engine/graphics/SkinnedMeshRenderer.h"

#include "engine/graphics/DrawList.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

void Add(const std::vector<Vector3>& ways, float share, std::vector<Vector3>& to) {
    for (size_t i = 0; i < std::min(ways.size(), to.size()); i++) to[i] += ways[i] * share;
}

}  // namespace

Bounds SkinnedMeshRenderer::WorldBounds() const {
    const Node* place = rootBone ? rootBone.Get() : node;
    if (!(localBounds == Bounds{})) return Moved(localBounds, place->ToWorld());
    if (!mesh) return {place->Position(), place->Position()};
    // At rest the mesh lies as its renderer does; limbs reach further.
    const Bounds& rest = mesh->GetBounds();
    // A quarter is added at both ends, so a mesh 2 wide gets a box 3 wide.
    Vector3 reach = rest.Size() * 0.25f;
    Bounds wide = Moved({rest.min - reach, rest.max + reach}, node->ToWorld());
    if (!rootBone) return wide;
    // The size comes from the renderer's node, but the box is centred on the root bone, which may
    // have walked away from that node.
    Vector3 way = place->Position() - wide.Center();
    return {wide.min + way, wide.max + way};
}

void SkinnedMeshRenderer::Pose() {
    const MeshData& rest = mesh->Data();
    // The copy is made only when the mesh is another one; later draws reuse it.
    if (source.lock() != mesh) {
        posed = std::make_shared<Mesh>(rest);
        source = mesh;
    }
    // Bones that are missing or unset leave their vertices moving with the node.
    places.assign(rest.bindPlaces.size(), node->ToWorld());
    for (size_t i = 0; i < places.size() && i < bones.size(); i++)
        if (bones[i]) places[i] = bones[i]->ToWorld() * rest.bindPlaces[i];

    // First the shapes at rest, then the bones.
    MeshData& now = posed->EditShape();
    // Starts from rest each time; otherwise the shapes would add up from draw to draw.
    now.positions = rest.positions;
    now.normals = rest.normals;
    for (size_t i = 0; i < rest.shapes.size() && i < shapeWeights.size(); i++) {
        float share = shapeWeights[i] / 100;
        if (share == 0) continue;
        Add(rest.shapes[i].positions, share, now.positions);
        Add(rest.shapes[i].normals, share, now.normals);
    }
    Matrix pull = node->ToWorld();
    for (size_t i = 0; i < now.positions.size(); i++) {
        if (!rest.weights.empty()) {
            const MeshData::Weights& weights = rest.weights[i];
            pull = Matrix(0);
            for (int k = 0; k < 4; k++)
                if (weights.shares[k] != 0) pull += places[weights.bones[static_cast<size_t>(k)]] * weights.shares[k];
        }
        // The 1 lets a point be shifted, the 0 keeps a normal to turning and scaling.
        now.positions[i] = pull * Vector4(now.positions[i], 1);
        if (!now.normals.empty()) now.normals[i] = pull * Vector4(now.normals[i], 0);
    }
}

void SkinnedMeshRenderer::Draw(DrawList& list) {
    if (!mesh || mesh->Data().positions.empty()) return;
    Pose();
    Bounds bounds = WorldBounds();
    posed->SetBounds(bounds);
    // The vertices are in the world already, hence no further matrix.
    for (int part = 0; part < posed->PartCount(); part++)
        list.AddMesh(*posed, part, *SharedMaterial(part), Matrix(1), bounds.Center());
}

}  // namespace engine
