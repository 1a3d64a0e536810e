/*
 * Looks up the settings of a vehicle and the default speed steps of a star.
 */
#include "game/config/RunSettings.h"

namespace game {

// Returns a copy; the first entry wins when a type is listed twice.
VehicleInfo StuntVehicleSettings::GetVehicleInfo(VehicleType type) const {
    auto found = std::ranges::find(vehicleInfos, type, &VehicleInfo::vehicleType);
    return found == vehicleInfos.end() ? VehicleInfo() : *found;
}

int MissionSettings::GetDefaultMinSpeed(int star) const {
    return star == 0 ? defaultMinSpeed1 : star == 1 ? defaultMinSpeed2 : defaultMinSpeed3;
}

int MissionSettings::GetDefaultMaxSpeed(int star) const {
    return star == 0 ? defaultMaxSpeed1 : star == 1 ? defaultMaxSpeed2 : defaultMaxSpeed3;
}

}  // namespace game
