// DrawDistance: leaves out what lies behind the sky of the run. It stands on the camera's node.
#pragma once

#include "engine/graphics/Camera.h"
#include "game/foundation/Namespace.h"

namespace game {

class DrawDistance final : public Component, public CameraListener {
public:
    void OnBeforeCull(Camera& camera) override;
};

}  // namespace game
