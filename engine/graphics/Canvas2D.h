// Canvas2D: flat pictures and texts, which look as if they were drawn in the order in which they were added.
//
// It is seen as long as it lives: over everything, or by one camera, among the things in the world. Fill it when
// something has changed, at the latest in Graphics::BeforeCameras; what stays the same costs nothing more.
//
//     Canvas2D canvas;
//     canvas.place = glm::scale(Matrix(1), Vector3(scale));       // its units to pixels of the picture
//     canvas.Clear();
//     canvas.transform = element.ToCanvas();
//     canvas.AddSprite(button, {{0, 0}, {400, 144}}, color);
//     canvas.AddText(label, {200, 96}, {.outlineColor = ink, .outlineWidth = 0.08f});
#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/core/Object.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/GpuObject.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/TextLayout.h"

namespace engine {

struct Vertex2D {
    Vector3 position{0};
    Vector2 texture{0};  // shaders: texture1
    Vector2 inside{0};   // shaders: texture2. From 0 to 1 over the whole piece, also when its texture is only a part
    Color32 color;
};

class Canvas2D {
public:
    Canvas2D();
    ~Canvas2D();
    Canvas2D(const Canvas2D&) = delete;
    Canvas2D& operator=(const Canvas2D&) = delete;

    // ---- where it is seen
    bool visible = true;
    // Only this camera draws it, into its see-through things: solid ones that are nearer cover it. `place` then leads
    // into the world. Without a camera it is drawn after all cameras, and `place` leads to pixels of the picture,
    // (0, 0) left below.
    bool byCamera = false;
    Ref<Camera> camera;
    Matrix place{1};
    // The higher one lies on top: of all over everything, or of those that a camera sees at one distance. Give each its
    // own number; of equals the one made later is on top.
    int order = 0;

    // ---- how the next pieces are added
    Matrix transform{1};                 // their units to the canvas's
    float opacity = 1;                   // of all that is added
    std::shared_ptr<Material> material;  // none: the usual one for pictures and for texts
    // Only what lies in the rectangle shows, and in those pushed before. In the units of `transform`; when that is
    // turned, the upright box around it counts.
    void PushClip(const Rect& area);
    void PopClip();

    // ---- what lies on it
    void Clear();  // also sets back transform, opacity, material and clips
    // No texture: plain colour. `part` is a part of the texture, from 0 to 1.
    void AddPicture(const std::shared_ptr<Texture>& texture, const Rect& area, const Color& color = {},
                    const Rect& part = {{0, 0}, {1, 1}});
    // Borders keep their size times `borderScale`, or less where the area is too small. None: plain colour.
    void AddSprite(const std::shared_ptr<Sprite>& sprite, const Rect& area, const Color& color = {}, float borderScale = 1);
    struct TextLook {
        Color color;  // multiplied with that of the runs
        Color outlineColor{0, 0, 0, 0};
        float outlineWidth = 0;  // share of the text's size, up to 0.1
    };
    void AddText(const TextLayout& text, Vector2 position, const TextLook& look);
    void AddText(const TextLayout& text, Vector2 position) { AddText(text, position, TextLook()); }
    // Anything else: three indexes a triangle, both sides show.
    void Add(const std::shared_ptr<Texture>& texture, std::span<const Vertex2D> vertices, std::span<const uint32_t> triangles);

private:
    friend class DrawList;
    struct Piece {  // what one call draws
        std::shared_ptr<Material> material;
        std::shared_ptr<Texture> texture;
        int clip;
        uint32_t first, count;
        bool IsLike(const Piece& other) const {
            return material == other.material && texture == other.texture && clip == other.clip;
        }
    };
    // Draws a piece with an earlier one of its kind when it covers nothing of those between them. Before the canvas is drawn.
    void JoinPieces();
    Rect AreaOf(const Piece& piece) const;
    void Begin(const std::shared_ptr<Material>& usual, const std::shared_ptr<Texture>& texture);
    Color32 Faded(Color color) const;
    void AddQuad(const Rect& area, const Rect& part, const Rect& inside, Color32 color);

    std::vector<Vertex2D> vertices;
    std::vector<uint32_t> triangles;
    std::vector<Piece> pieces;
    std::vector<Rect> clips;  // in the canvas's units
    std::vector<int> openClips;
    bool changed = false;
    GpuVertexArray vertexArray;
    GpuBuffer vertexBuffer, indexBuffer;
};

}  // namespace engine
