// MissionsAsset: all missions, in the order in which they are played.
#pragma once

#include <string>
#include <vector>

#include "game/config/Mission.h"
#include "game/config/SerializedConfigAsset.h"

namespace game {

class MissionsAsset final : public SerializedConfigAsset {
public:
    int targetCountPerMission = 0;
    std::string missionAssetsPath;  // what stands before the names of mission objects
    std::vector<Mission> Missions;  // whole chapters of ten
    FIELDS_OF(SerializedConfigAsset, targetCountPerMission, missionAssetsPath, Missions)

    std::string KindName() const override { return "MissionsAsset"; }
};

}  // namespace game
