#include "engine/animation/CameraFraming.h"

namespace engine {

Vector3 CameraFraming::Place(const VirtualCamera& camera, const Vector3& position) const {
    if (!target) return position;
    const float halfHeight = distance * std::tan(glm::radians(camera.fieldOfView / 2));  // of the picture, where the target is
    return target->Position() - node->Rotation() * Vector3(0, (2 * screenY - 1) * halfHeight, distance);
}

}  // namespace engine
