/*
 * Keeps how far each branch of a junction has been built. Routes are created without a position,
 * SetRoute lays them out once, and AdvanceRoute then moves them on by the length of what was
 * added. GetEndZ turns that sideways distance back into a z value.
 */
#include "game/track/blocks/BlockJunction.h"

#include <cmath>

namespace game {

BlockJunction::BlockJunction(const std::vector<TrackDirection>& directions) {
    for (TrackDirection direction : directions) AlternativeRoutes.push_back({.Direction = direction});
}

void BlockJunction::SetRoute(TrackDirection direction, float xOffset, float z) {
    JunctionRoute* route = FindRoute(direction);
    // A second call must not move a branch that may already have blocks on it.
    if (!route || route->IsLaidOut) return;
    // Directions other than Right count as left: an xOffset of 5 gives 5 and 90 degrees on the
    // right, -5 and -90 degrees on the left.
    float side = direction == TrackDirection::Right ? 1 : -1;
    route->DirectionAngle = side * 90;
    route->StartingXPos = side * xOffset;
    route->StartingZPos = z;
    route->IsLaidOut = true;
}

void BlockJunction::AdvanceRoute(TrackDirection direction, float length) {
    JunctionRoute* route = FindRoute(direction);
    if (route && route->IsLaidOut) route->XDistance += route->DirectionAngle > 0 ? length : -length;
}

// Reads the branch as if it ran straight ahead. With StartingZPos 100, StartingXPos 5 and
// XDistance 45 the end is at 140; on the left -5 and -45 give the same. An unknown direction gives
// 0.
float BlockJunction::GetEndZ(TrackDirection direction) const {
    const JunctionRoute* route = Find(direction);
    return route ? route->StartingZPos + std::abs(route->XDistance - route->StartingXPos) : 0;
}

void BlockJunction::SetBlockGenY(TrackDirection direction, float y) {
    if (JunctionRoute* route = FindRoute(direction)) route->BlockGenY = y;
}

const JunctionRoute* BlockJunction::Find(TrackDirection direction) const {
    auto found = std::ranges::find(AlternativeRoutes, direction, &JunctionRoute::Direction);
    return found == AlternativeRoutes.end() ? nullptr : &*found;
}

// The cast is sound because this method is not const, so the routes are not either. The pointer
// leads into AlternativeRoutes and holds only until that vector grows.
JunctionRoute* BlockJunction::FindRoute(TrackDirection direction) {
    return const_cast<JunctionRoute*>(Find(direction));
}

}  // namespace game
