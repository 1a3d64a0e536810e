// DrawList: what a camera is about to draw, brought into order and drawn with few calls.
#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "engine/graphics/Canvas2D.h"
#include "engine/graphics/GpuObject.h"
#include "engine/graphics/Mesh.h"

namespace engine {

class Material;
class Shader;
class Texture;

class DrawList {
public:
    // Starts anew. Distances are measured from the camera, or along its view.
    void Begin(const Matrix& worldToCamera, bool byDepth, bool turnsFronts);
    // The camera's axes, for what always faces it.
    const Vector3& Right() const { return right; }
    const Vector3& Up() const { return up; }
    const Vector3& Forward() const { return forward; }
    const Vector3& Eye() const { return eye; }

    // What is added from now on belongs to this object. Of see-through things at one spot, the older one's are drawn first.
    void SetOwner(const Object& object) { owner = object.Id(); }

    // `only`: not the whole part; empty for all of it.
    void AddMesh(Mesh& mesh, int part, Material& material, const Matrix& place, const Vector3& center,
                 const MeshData::Part& only = {});
    // Room for flat pictures, four corners each, in the world. Fill it before the next call. No texture: the material's.
    std::span<Vertex2D> AddQuads(size_t count, Material& material, Texture* texture, const Vector3& center);
    void AddCanvas(Canvas2D& canvas);
    size_t Count() const { return items.size(); }

    // By queue number; then solid things grouped by shader, material and mesh, the nearest first; then see-through ones
    // from far to near.
    void Draw();

    // At once, outside of a camera's list.
    static void DrawMesh(Mesh& mesh, Material& material, const Matrix& place);
    static void DrawCanvas(Canvas2D& canvas);

private:
    struct Item {
        int queue;
        bool seeThrough, mirrored;
        int part;
        float distance;
        uint32_t first, count;  // quads
        MeshData::Part only;
        Shader* shader;
        Material* material;
        Mesh* mesh;
        Texture* texture;
        Canvas2D* canvas;
        int order;  // of a canvas
        int owner;
        size_t number;  // in which it came
        uint32_t place;
    };
    struct Rows {  // of an object's matrix
        Vector4 x, y, z;
        Rows() = default;
        explicit Rows(const Matrix& matrix);
    };
    Item& Add(Material& material, const Vector3& center);
    static bool Before(const Item& a, const Item& b);
    static bool AreAlike(const Item& a, const Item& b);
    void Send();

    Vector3 eye{0}, right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1};
    bool byDepth = false, turnsFronts = false;
    int owner = 0;
    std::vector<Item> items;
    std::vector<Rows> places;
    std::vector<Vertex2D> quads;

    // In the order of drawing.
    std::vector<Rows> sentPlaces;
    std::vector<uint32_t> sentIndexes;
    GpuBuffer placeBuffer, quadBuffer, indexBuffer;
    GpuVertexArray quadArray;
};

}  // namespace engine
