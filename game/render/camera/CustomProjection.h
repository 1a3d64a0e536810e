// CustomProjection: lets its camera look down on the ground at a slant: what lies farther away in z appears lower.
#pragma once

#include "engine/graphics/Camera.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class CustomProjection final : public Component, public CameraListener {
public:
    Vector4 up{0, 1, 0, 0};  // how far down, and to the side, a unit in z goes
    FIELDS(up)

    // Pixels of the picture to x and y of the world.
    Vector2 ScreenToWorldPoint(Vector2 pixel) const;
    static Matrix ScreenToWorldMatrix(const Camera& camera);

    void OnStart() override;
    void OnDisable() override;
    void OnBeforeCull(Camera& camera) override;
};

}  // namespace game
