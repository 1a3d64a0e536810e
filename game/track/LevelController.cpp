#include "game/track/LevelController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

Node* LevelController::InstantiatePlayer(CharacterType, AccessoryType, bool) {
    return {};
}

void LevelController::ChangeGameMode(GameMode, float) {}

void LevelController::EndGameMode(float) {}

std::shared_ptr<FrameJob> LevelController::StartSuperHeroLanding() {
    return {};
}

void LevelController::RunJobQueue(float) {}

void LevelController::CheckEnablePathSliceBuilder() {}

void LevelController::DebugMe() const {}

std::string LevelController::GetCurrentBlockString() {
    return {};
}

void LevelController::OnCreate() {}

void LevelController::OnUpdate() {}

void LevelController::OnDestroy() {}

}  // namespace game
