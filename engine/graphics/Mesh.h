// Mesh: corners and the triangles between them.
//
//     auto mesh = std::make_shared<Mesh>();
//     MeshData& data = mesh->Edit();
//     data.positions = {{0, 0, 0}, {0, 1, 0}, {1, 0, 0}};
//     data.triangles = {0, 1, 2};
//
// Fronts are clockwise. It lasts as long as anybody holds it.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/graphics/GpuObject.h"
#include "engine/graphics/Shapes.h"

namespace engine {

// Plain arrays, one element a corner; a channel that the mesh lacks is empty. May be copied, filled and read on any
// thread.
struct MeshData {
    static constexpr int TextureChannels = 5;

    std::vector<Vector3> positions, normals;
    std::vector<Vector4> tangents;
    std::vector<Color32> colors;                                // as the eye sees them
    std::array<std::vector<Vector2>, TextureChannels> texture;  // channels 1 to 5
    std::vector<uint32_t> triangles;                            // three corners each, all parts one after the other

    // Each part may wear a material of its own. None: all triangles are one part.
    struct Part {
        uint32_t first = 0, count = 0;  // in `triangles`
        bool operator==(const Part&) const = default;
    };
    std::vector<Part> parts;

    // For skinned meshes: the bones that pull at each corner, and the way from the mesh to each bone at rest.
    struct Weights {
        std::array<uint16_t, 4> bones{};
        Vector4 shares{0};
    };
    std::vector<Weights> weights;
    std::vector<Matrix> bindPlaces;

    // Other forms that the mesh can take on: how far each corner moves, and its normal.
    struct Shape {
        std::vector<Vector3> positions, normals;
    };
    std::vector<Shape> shapes;
};

class Mesh final : public Asset {
public:
    Mesh() = default;
    explicit Mesh(MeshData data) : data(std::move(data)) {}

    const MeshData& Data() const { return readable ? data : Nothing(); }
    // What is changed in it shows from the next draw on; ask anew for later changes. Bounds follow the positions.
    MeshData& Edit();
    // The same, quicker, when only positions and normals change, and not their number.
    MeshData& EditShape();

    const Bounds& GetBounds() const;
    // Holds until the next edit.
    void SetBounds(const Bounds& value);

    // Drops the copy in memory: reading gives empty arrays from then on.
    void Upload();
    // These are known also after Upload.
    int VertexCount() const { return static_cast<int>(changed == Change::All ? data.positions.size() : vertexCount); }
    int PartCount() const { return std::max(static_cast<int>(PartList().size()), 1); }

    // For the drawing code: what is changed goes to the graphics card, and the mesh is what it draws next.
    void Bind();
    // `first`: where the copies' places begin in their buffer. `only`: not the whole part; empty for all of it.
    void DrawPart(int part, int copies, uint32_t first = 0, const MeshData::Part& only = {});

    std::string KindName() const override { return "Mesh"; }

private:
    enum class Change : uint8_t { None, Shape, All };
    static const MeshData& Nothing();
    const std::vector<MeshData::Part>& PartList() const { return changed == Change::All ? data.parts : parts; }
    void SendAll();
    void SendShape();

    MeshData data;
    bool readable = true;
    Change changed = Change::All;  // since it went to the graphics card
    mutable Bounds bounds;
    mutable bool boundsKnown = false;

    // As it is on the graphics card.
    GpuVertexArray vertexArray;
    GpuBuffer vertices, indexes;
    size_t vertexCount = 0, indexCount = 0;
    std::vector<MeshData::Part> parts;
};

}  // namespace engine
