#include "game/track/objects/LevelTrigger.h"

#include "game/config/GameConstants.h"
#include "game/runner/MainCharacterController.h"
#include "game/track/LevelController.h"

namespace game {

void LevelTrigger::OnStart() {
    if (node->Layer() != GameConstants::layer_StuntTrigger) return node->SetLayer(GameConstants::layer_Trigger);
    if (GlobalType != GlobalType::StuntTrigger || !LevelController::instance) return;
    Node* stand = node->Child(1) ? node->Child(1)->Child(0) : nullptr;
    if (!stand || !LevelController::instance->MainCharacterController) return;
    LevelController::instance->MainCharacterController->LoadVehicle(VehicleType::Scooter, stand, node->Position());
}

}  // namespace game
