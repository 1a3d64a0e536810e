// FlipCameraProjection: mirrors the picture of its camera.
#pragma once

#include "engine/graphics/Camera.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class FlipCameraProjection final : public Component, public CameraListener {
public:
    Vector3 flipAxis{1};  // -1 mirrors an axis
    FIELDS(flipAxis)

    void OnDisable() override;
    void OnBeforeCull(Camera& camera) override;
};

}  // namespace game
