// BlendShapeDriver: gives the mesh on its node another shape as a bone moves or turns.
#pragma once

#include "engine/core/Enum.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

// What is read of the bone. All three rotations are the same: by how many degrees it is turned, about whatever axis.
ENGINE_ENUM(BlendShapeDriveMode, uint8_t, LocalPositionZ, LocalPositionY, LocalPositionX, LocalRotationZ, LocalRotationY,
            LocalRotationX)

class BlendShapeDriver final : public Component {
public:
    BlendShapeDriveMode driveMode = BlendShapeDriveMode::LocalPositionZ;
    Ref<Node> bone;
    int shapeIndex = 0;
    float minValue = 0, maxValue = 1;  // where the shape has none and all of its weight; beyond it goes on
    FIELDS(driveMode, bone, shapeIndex, minValue, maxValue)

    float debug = 0;  // what was read last

    void OnUpdate() override;

private:
    float Read() const;
};

}  // namespace game
