/*
 * Pulls coins to the runner while the skill is active. Each step finds the coins up to
 * MagnetPullRange ahead and sends them towards his node. Coins behind him are included, as there
 * is no lower limit.
 */
#include "game/skills/MagnetSkill.h"

#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/ObjectPool.h"
#include "game/runner/MainCharacterController.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/objects/LaneObjectMover.h"

namespace game {

// What there is to pull is noted where somebody looks for it.
void MagnetSkill::OnSkillStarted() {
    MagnetActive = true;
    if (LevelController::instance && DebugLog::IsLevelEnabled(DebugLevel::DLevel3))
        LevelController::instance->DebugObjectPools(LaneObjectType::Collectable_Coin);
}

void MagnetSkill::OnSkillStep() {
    const auto coins = Block::GetObjectPool(LaneObjectType::Collectable_Coin);
    if (!coins) return;
    const GeneralConfigsAsset& configs = Configs();
    const MainCharacterController& runner = *LevelController::instance->MainCharacterController;
    const float reach = runner.node->Position().z + configs.MagnetPullRange;
    // Added to his own base speed so that coins gain on him: at 10 and 5 they fly at 15.
    const float speed = runner.GetBaseMovementSpeed() + configs.MagnetPullSpeedMoreThanPlayerSpeed;
    for (const std::shared_ptr<PooledObject>& coin : coins->AliveObjects) {
        const Node* place = coin->ObjectTransform.Get();
        if (!place) continue;
        // Ends the walk, which is right only while the list is sorted by z.
        if (place->Position().z > reach) break;  // they are in the order of the way
        auto* object = place->Get<LaneObject>();
        // A coin without a block counts as on the way here, whereas DoubleCoinsSkill passes it
        // over.
        const bool isOnWay = object && (!object->MyBlock || object->MyBlock->IsOnWay());
        if (isOnWay && place->IsActiveInTree()) object->Mover().MoveToTransform(runner.node, speed);
    }
}

}  // namespace game
