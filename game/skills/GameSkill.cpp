#include "game/skills/GameSkill.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

void GameSkill::Start() {}

bool GameSkill::Step(float) {
    return {};
}

void GameSkill::Stop() {}

float GameSkill::Duration() const {
    return {};
}

}  // namespace game
