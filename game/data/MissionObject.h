// MissionObject: what a mission puts on the track to be run after.
#pragma once

#include <vector>

#include "engine/scene/Node.h"
#include "game/config/enums/TimelineType.h"

namespace game {

class MissionObject final : public Component {
public:
    TimelineType missionEndTimeline = TimelineType::None;
    int8_t currentLane = 0;  // -1 left, 0 in the middle, 1 right

    // Its entrance, before the runner may run.
    float startAnimDuration = 0;        // seconds; 0: it has none
    std::vector<Ref<Node>> startProps;  // that are only there for it
    Ref<Node> prop;                     // gets to its place then
    FIELDS(missionEndTimeline, currentLane, startAnimDuration, startProps, prop)

    // All that is drawn of it.
    void EnableVisuals(bool on);
};

}  // namespace game
