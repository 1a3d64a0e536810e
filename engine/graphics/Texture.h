// Texture: a picture that can be drawn, the content of a ".png" file.
//
// (0, 0) is its lower left corner, (1, 1) its upper right one. Colours are kept multiplied by their alpha, so that
// soft edges stay clean: shaders that blend textures say "#pragma blend premultiplied".
//
// A file may carry text entries (tEXt) for its use: "border" with the left, top, right and bottom border of its
// sprite in pixels, "repeats" when the picture goes on beyond its edges.
#pragma once

#include <memory>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/graphics/GpuObject.h"
#include "engine/graphics/Picture.h"

namespace engine {

class Sprite;

class Texture : public Asset, public std::enable_shared_from_this<Texture> {
public:
    // Any thread. Colours as in a file, not yet multiplied.
    explicit Texture(Picture picture);

    int Width() const { return width; }
    int Height() const { return height; }
    Vector2 Size() const { return {width, height}; }

    // Set before the first use.
    bool repeats = false;  // beyond its edges; otherwise the edge goes on
    Vector4 border{0};     // of its sprite: left, top, right, bottom in pixels

    // For the drawing code: what is new goes to the graphics card first.
    virtual uint32_t OpenGlName();

    std::string KindName() const override { return "Texture"; }
    // As Sprite: the whole picture.
    std::shared_ptr<Asset> View(const std::type_info& wanted) override;

protected:
    Texture(int width, int height) : width(width), height(height) {}

    int width, height;
    GpuTexture gpu;

private:
    std::vector<Picture> waiting;  // itself and its smaller copies, until the first use
    std::weak_ptr<Sprite> sprite;
};

}  // namespace engine
