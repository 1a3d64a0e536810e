// CameraFraming: the virtual camera on its node keeps a target in the picture, always at the same height of it.
#pragma once

#include "engine/animation/VirtualCamera.h"

namespace engine {

class CameraFraming final : public Component, public CameraPlacer {
public:
    Ref<Node> target;      // none: the camera looks from where its node is
    float distance = 10;   // from the target, along the view
    float screenY = 0.5f;  // of the target, from 0 (below) to 1
    FIELDS(target, distance, screenY)

    Vector3 Place(const VirtualCamera& camera, const Vector3& position) const override;
};

}  // namespace engine
