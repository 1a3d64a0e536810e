// Flight: how something flies to a place on the screen: what the runner has collected, and his points.
#pragma once

#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "game/foundation/Namespace.h"

namespace game {

// Each but Random has a clip of its own; that takes any of them.
ENGINE_ENUM(FlightCurveType, uint8_t, Random, CollectableFlyStraight, NearMissAppearAndFloat, COUNT)

// As collected things fly, unless told otherwise.
struct Flight {
    bool allowChangingParent = true;  // it leaves its parent before it starts
    bool viewportPosition = true;     // it is in the world, and flies where the camera sees its target; else both are on a canvas
    Vector3 startPositionOffset{0};   // first it moves aside, in the world by shares of the screen
    float startPositionOffsetDuration = 0;  // seconds
    FlightCurveType curve = FlightCurveType::CollectableFlyStraight;
    bool useDummyObject = true;  // the clip is the way to the target; else it moves the object itself, and there is no target
    bool destroyAtEnd = true;    // what comes from a pool returns there instead
};

}  // namespace game
