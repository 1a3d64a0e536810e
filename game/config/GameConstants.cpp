/*
 * Names the layers, keeps the shared wait objects and asks the resource service about lane
 * objects.
 */
#include "game/config/GameConstants.h"

#include <map>

#include "engine/scene/Layers.h"
#include "game/app/services/ResourceService.h"
#include "game/config/LaneObjectInfoAsset.h"

namespace game {

void GameConstants::NameLayers() {
    // The position is the layer's number, so the order must follow the layer_ constants: "Ramp"
    // stands at 11, like layer_Ramp.
    Layers::SetNames({"Default", "Object", "Enemy", "Enemy_ignore_raycast", "Terrain", "MainCharacter", "Projectile",
                      "InputLayer", "UI", "Trigger", "Obstacle", "Ramp", "Collectable", "AITrigger", "StuntTrigger"});
}

const Wait& GameConstants::GetWaitForSeconds(float seconds) {
    static std::map<float, Wait> waits;
    // Adding to a std::map moves no entry, so references handed out earlier stay valid.
    return waits.try_emplace(seconds, Seconds(seconds)).first->second;
}

const Wait& GameConstants::GetWaitForSecondsRealtime(float seconds) {
    static std::map<float, Wait> waits;
    return waits.try_emplace(seconds, RealSeconds(seconds)).first->second;
}

bool GameConstants::IsCollectableType(LaneObjectType type) {
    return ResourceService::Get().GetLaneObjectAssetType(type) == LaneObjectAssetType::Collectable;
}

}  // namespace game
