// MissionObject: what a mission puts on the track to be run after.
#pragma once

#include "engine/scene/Component.h"
#include "game/config/TimelineType.h"

namespace game {

class MissionObject final : public Component {
public:
    TimelineType missionEndTimeline = TimelineType::None;
    int8_t currentLane = 0;  // -1 left, 0 in the middle, 1 right
    FIELDS(missionEndTimeline, currentLane)

    // All that is drawn of it.
    void EnableVisuals(bool on);
};

}  // namespace game
