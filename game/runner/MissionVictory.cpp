#include "game/runner/MissionVictory.h"

#include "game/runner/MainCharacterController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void MissionVictory::PlayMissionVictorySequence() {}

MainCharacterController& MissionVictory::Controller() {
    return static_cast<MainCharacterController&>(*this);
}

Routine MissionVictory::MissionVictoryRoutine() {
    co_return;
}

Vector3 MissionVictory::ClearFinalPosition(Lane&) {
    return {};
}

}  // namespace game
