/*
 * Reads one measure of a bone in each update and maps it linearly to the weight of one blend
 * shape, in percent.
 */
#include "game/render/BlendShapeDriver.h"

#include "engine/graphics/SkinnedMeshRenderer.h"

namespace game {

float BlendShapeDriver::Read() const {
    switch (driveMode) {
        case BlendShapeDriveMode::LocalPositionZ:
            return bone->LocalPosition().z;
        case BlendShapeDriveMode::LocalPositionY:
            return bone->LocalPosition().y;
        case BlendShapeDriveMode::LocalPositionX:
            return bone->LocalPosition().x;
        default:
            return Angle(bone->LocalRotation(), NoRotation);
    }
}

void BlendShapeDriver::OnUpdate() {
    auto* renderer = Get<SkinnedMeshRenderer>();
    // Equal bounds would divide by zero below.
    if (!renderer || !bone || shapeIndex < 0 || minValue == maxValue) return;
    const auto index = static_cast<size_t>(shapeIndex);
    if (index >= renderer->shapeWeights.size()) renderer->shapeWeights.resize(index + 1);
    debug = Read();
    // Bounds may be reversed: from 10 to 0, a reading of 2.5 gives 75.
    renderer->shapeWeights[index] = (debug - minValue) / (maxValue - minValue) * 100;
}

}  // namespace game
