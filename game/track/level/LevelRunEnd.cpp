#include "game/track/level/LevelRunEnd.h"

#include "game/track/LevelController.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void LevelRunEnd::RunEnded(RunEndReason) {}

int LevelRunEnd::CurrentRunScore() {
    return {};
}

LevelController& LevelRunEnd::Controller() {
    return static_cast<LevelController&>(*this);
}

void LevelRunEnd::NoteMission(RunEndReason) {}

}  // namespace game
