#include "game/track/level/LevelGeometry.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

float LevelGeometry::LaneWidth() {
    return {};
}

float LevelGeometry::LayerHeight() {
    return {};
}

float LevelGeometry::GetLaneXPos(Lane, int) {
    return {};
}

Lane LevelGeometry::GetClosestLane(float) {
    return {};
}

HeightLayer LevelGeometry::GetLayer(float) {
    return {};
}

float LevelGeometry::GetLayerYPos(HeightLayer) {
    return {};
}

float LevelGeometry::GetObjectYPos(HeightLayer) {
    return {};
}

}  // namespace game
