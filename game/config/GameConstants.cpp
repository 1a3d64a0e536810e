#include "game/config/GameConstants.h"

#include "engine/scene/Layers.h"
#include "game/app/services/ResourceService.h"
#include "game/config/LaneObjectInfoAsset.h"

namespace game {

void GameConstants::NameLayers() {
    Layers::SetNames({"Default", "Object", "Enemy", "Enemy_ignore_raycast", "Terrain", "MainCharacter", "Projectile",
                      "InputLayer", "UI", "Trigger", "Obstacle", "Ramp", "Collectable", "AITrigger", "StuntTrigger"});
}

bool GameConstants::IsCollectableType(LaneObjectType type) {
    return ResourceService::Get().GetLaneObjectAssetType(type) == LaneObjectAssetType::Collectable;
}

}  // namespace game
