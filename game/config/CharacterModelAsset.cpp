/*
 * Answers for one vehicle which clips and trigger names a character has, both through the same
 * search by vehicle type.
 */
#include "game/config/CharacterModelAsset.h"

namespace game {

const std::vector<std::shared_ptr<AnimationClip>>* CharacterModelAsset::GetStuntClips(VehicleType vehicle) const {
    const StuntVehicleClips* clips = FindVehicle(vehicle);
    return clips ? &clips->stuntClipOverrides : nullptr;
}

std::string CharacterModelAsset::GetStuntClipName(VehicleType vehicle, int stuntIndex) const {
    const StuntVehicleClips* clips = FindVehicle(vehicle);
    // With two triggers, index 1 gives the last name and index 2 the empty string.
    if (!clips || stuntIndex >= static_cast<int>(clips->stuntTriggers.size())) return "";
    return clips->stuntTriggers.at(stuntIndex);
}

const StuntVehicleClips* CharacterModelAsset::FindVehicle(VehicleType vehicle) const {
    auto found = std::ranges::find(stuntClipOverrides, vehicle, &StuntVehicleClips::vehicleType);
    // Points into the asset's own list, so it holds only while that list stays unchanged.
    return found == stuntClipOverrides.end() ? nullptr : &*found;
}

}  // namespace game
