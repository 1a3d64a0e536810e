// BillboardSprite: turns a flat picture to the camera and plays the frames of its texture, which lie in rows and columns.
// Neighbours along the track begin with different frames.
#pragma once

#include <memory>

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace engine {
class Material;
}

namespace game {

class BillboardSprite final : public Component {
public:
    float AnimDuration = 1 / 30.0f;        // seconds of a frame
    int AnimationImages = 36;              // with 1 it only turns
    int TilingX = 1, TilingY = 1;          // columns and rows
    float AnimationLengthWorldSpaceZ = 5;  // over this way the first frame runs through all of them
    FIELDS(AnimDuration, AnimationImages, TilingX, TilingY, AnimationLengthWorldSpaceZ)

    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void ChooseFrame();
    void AdvanceFrame(float seconds);

    std::shared_ptr<Material> MyMaterial;
    float Elapsed = 0;
    int Row = 0, Col = 0, Index = 0;
    int ResetIndex = 0;  // frames until the first picture is chosen: by then it stands where it belongs
};

}  // namespace game
