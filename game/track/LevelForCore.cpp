/*
 * Forwards questions and orders to the level controller, so that callers needn't touch its
 * members. Nothing is kept here: each answer is read from the level, its runner or static track
 * state at the moment of the call. What may not exist, such as the runner or a mission object,
 * gives null, false or no action.
 */
#include "game/track/LevelForCore.h"

#include "game/data/MissionObject.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/energy/EnergyController.h"
#include "game/track/LevelController.h"
#include "game/track/sites/SiteTemplate.h"
#include "game/track/ways/SiteChangeJob.h"

namespace game {

// The routine is killed before the clean-up, so it can't take another step after Abort has
// restored time and cameras. Once it has ended by itself, this does nothing, and the game keeps
// its time scale.
void LevelForCore::StopInitialization() {
    if (!level.initializeRoutine.IsRunning()) return;
    level.initializeRoutine.Kill();
    level.initialization.Abort();
}

bool LevelForCore::IsInitialized() const {
    return level.InitializeDone();
}

Node* LevelForCore::GetRunner() const {
    return level.MainCharacterController ? level.MainCharacterController->node : nullptr;
}

float LevelForCore::GetGroundYPos() const {
    return LevelController::GetGroundYPos();
}

Node* LevelForCore::GetMissionObject() const {
    return level.missionObject ? level.missionObject->node : nullptr;
}

void LevelForCore::BackgroundFollow() {
    level.BackgroundFollow();
}

const SiteFog* LevelForCore::GetSiteFog() const {
    return level.SiteTemplateForFog;
}

const SiteFog* LevelForCore::GetNextSiteFog() const {
    return level.NextSiteTemplateForFog;
}

float LevelForCore::GetSiteCustomColorEffect() const {
    return level.SiteCustomColorEffect;
}

void LevelForCore::InitMission(MissionType type) {
    if (level.energyController) level.energyController->InitMission(type);
}

// The count is shared by all site change jobs, not kept per level.
int LevelForCore::SiteChangesInProgress() const {
    return SiteChangeJob::ChangeSiteOngoingCount;
}

bool LevelForCore::IsHeightChangeOngoing() const {
    return level.MainCharacterController && level.MainCharacterController->IsLaneHeightChangeOngoing();
}

void LevelForCore::GiveUp() {
    level.RunEnded(RunEndReason::give_up);
}

bool LevelForCore::IsRunEnding() const {
    return level.RunEnding;
}

std::string LevelForCore::DescribeCurrentBlock() const {
    return LevelController::GetCurrentBlockString();
}

float LevelForCore::NextBlockZ() const {
    return level.zPosForNextBlock;
}

int LevelForCore::RunEndingState() const {
    return level.RunEnding ? 1 : 0;
}

int LevelForCore::InitializationState() const {
    return level.InitializeState;
}

}  // namespace game
