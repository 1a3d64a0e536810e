// Image: shows a sprite, or plain colour without one.
#pragma once

#include "engine/core/Enum.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Graphic.h"

namespace engine {

// How an image is cut when it is filled in part: from the left, from below, like a timer that runs out clockwise, or like a
// rainbow that grows from its left foot.
ENGINE_ENUM(ImageFill, int32_t, Horizontal, Vertical, Radial, Rainbow)

class Image final : public Graphic {
public:
    std::shared_ptr<Sprite> sprite;
    ImageFill fill = ImageFill::Horizontal;
    float fillAmount = 1;   // 0 to 1
    float borderScale = 1;  // of a sprite with borders
    FIELDS_OF(Graphic, sprite, fill, fillAmount, borderScale)

    // Takes the sprite's size in pixels.
    void SetNativeSize();

    void Draw(Canvas2D& canvas, const Rectangle& rectangle) override;

private:
    void DrawSector(Canvas2D& canvas, const Rect& area) const;
};

}  // namespace engine
