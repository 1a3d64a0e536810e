/*
 * Moves a trigger to the common trigger layer as it starts, unless it already has the stunt layer,
 * where a stunt trigger makes the runner controller load a scooter at a stand below its node.
 */
#include "game/track/objects/LevelTrigger.h"

#include "game/config/GameConstants.h"
#include "game/foundation/DebugLog.h"
#include "game/runner/MainCharacterController.h"
#include "game/track/LevelController.h"

namespace game {

void LevelTrigger::OnStart() {
    if (node->Layer() != GameConstants::layer_StuntTrigger) return node->SetLayer(GameConstants::layer_Trigger);
    if (GlobalType != GlobalType::StuntTrigger || !LevelController::instance) return;
    const Vector3 place = node->Position();
    DebugLog::Log("LevelTrigger", "滑板生成位置 ({}, {}, {})", place.x, place.y, place.z);
    // Without child 1 and its own child 0 no vehicle is loaded.
    Node* stand = node->Child(1) ? node->Child(1)->Child(0) : nullptr;
    if (!stand || !LevelController::instance->MainCharacterController) return;
    LevelController::instance->MainCharacterController->LoadVehicle(VehicleType::Scooter, stand, place);
}

}  // namespace game
