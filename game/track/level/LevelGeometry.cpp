/*
 * Converts between lanes or height layers and world coordinates, in units of the configured lane
 * width and layer height. A lane or layer becomes a coordinate, and a coordinate becomes the
 * closest lane or layer. The ground-relative methods read the shared CurrentGroundY, so their
 * results move whenever other code moves the ground.
 */
#include "game/track/level/LevelGeometry.h"

#include <algorithm>
#include <cmath>

#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"

namespace game {

// A configuration from the server may leave these out, and others divide by them.
static constexpr float Least = 0.001f;

float LevelGeometry::LaneWidth() {
    return std::max(Configs().LaneWidth, Least);
}

float LevelGeometry::LayerHeight() {
    return std::max(Configs().LayerHeight, Least);
}

// Wide objects are centred over the lanes they cover. With a lane width of 2, an object two lanes
// wide lands at -1 for Left and at 1 for both Middle and Right.
float LevelGeometry::GetLaneXPos(Lane lane, int width) {
    float x = lane == Lane::Left ? -LaneWidth() : lane == Lane::Right ? LaneWidth() : 0;
    if (width <= 1) return x;
    if (width >= 3) return 0;
    return x == 0 ? LaneWidth() / 2 : x / 2;
}

Lane LevelGeometry::GetClosestLane(float x) {
    if (std::abs(x) <= LaneWidth() / 2) return Lane::Middle;
    return x < 0 ? Lane::Left : Lane::Right;
}

HeightLayer LevelGeometry::GetLayer(float y) {
    // Adding a half before truncating picks the closest layer: 3 above ground with a layer height
    // of 2 gives 1.5 + 0.5, so layer 2.
    float layer = std::trunc((y - CurrentGroundY) / LayerHeight() + 0.5f);
    return static_cast<HeightLayer>(std::clamp(layer, 0.0f, 2.0f));
}

float LevelGeometry::GetLayerYPos(HeightLayer layer) {
    return layer <= HeightLayer::Top ? CurrentGroundY + GetObjectYPos(layer) : GetObjectYPos(layer);
}

float LevelGeometry::GetObjectYPos(HeightLayer layer) {
    switch (layer) {
        case HeightLayer::Middle:
            return LayerHeight();
        case HeightLayer::Top:
            return 2 * LayerHeight();
        case HeightLayer::LevelBelow:
            return -8 * LayerHeight();
        case HeightLayer::LevelAbove:
            return 8 * LayerHeight();
        case HeightLayer::H4:
            return 4 * LayerHeight();
        case HeightLayer::H5:
            return 5 * LayerHeight();
        case HeightLayer::Collectable_H4:
            return 6.5f;
        case HeightLayer::Collectable_H5:
            return 9;
        default:
            return 0;
    }
}

}  // namespace game
