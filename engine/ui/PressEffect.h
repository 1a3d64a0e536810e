// PressEffect: a button goes down under the finger and springs up again. Under the mouse it grows a little. It stands beside
// whatever takes the click.
#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Rectangle.h"

namespace engine {

class PressEffect final : public Component, public PressTaker, public HoverTaker {
public:
    std::shared_ptr<Sprite> downSprite;  // the image on its node wears it meanwhile
    Ref<Rectangle> content;              // what lies on the button
    float depth = 8;                     // by which the content sinks
    FIELDS(downSprite, content, depth)

    void OnPointerDown(const PointerEvent&) override { down = true; }
    void OnPointerUp(const PointerEvent&) override { down = false; }
    void OnHover(bool over) override { isHovered = over; }
    void OnUpdate() override;
    void OnDisable() override;

private:
    void Show(float newSink, float newSwing, float newGrowth);

    bool down = false, isHovered = false;
    float sink = 0;    // 1: all the way down
    float swing = 1;   // 0 to 1: springing up
    float growth = 0;  // 1: as large as it gets under the mouse
    float scale = 1;   // by which the node is enlarged
    std::shared_ptr<Sprite> upSprite;
};

}  // namespace engine
