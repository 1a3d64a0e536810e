// MissionWay: how far the runner has come on the way to the three stars of his mission, and how near the next one was.
#pragma once

#include <vector>

#include "engine/ui/Label.h"
#include "game/foundation/Namespace.h"
#include "game/ui/run/MissionStars.h"
#include "game/ui/run/WayBar.h"

namespace game {

class MissionWay final : public Component {
public:
    Ref<WayBar> Bar;
    Ref<Label> Reached;  // beside the runner at the bar's end
    Ref<MissionStars> Stars;
    std::vector<Ref<Label>> Targets;  // by star; the parent of each is moved to its place on the bar
    FIELDS(Bar, Reached, Stars, Targets)

    // The run's mission.
    void ShowMission();
};

}  // namespace game
