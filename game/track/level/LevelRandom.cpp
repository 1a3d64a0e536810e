#include "game/track/level/LevelRandom.h"

#pragma clang diagnostic ignored "-Wunused-private-field"

namespace game {

int LevelRandom::RandomInt(int, int, uint8_t) {
    return {};
}

float LevelRandom::RandomFloat(uint8_t) {
    return {};
}

Lane LevelRandom::GetRandomLane(uint8_t) {
    return {};
}

Lane LevelRandom::GetRandomLane() {
    return {};
}

void LevelRandom::SeedStreams(uint32_t) {}

}  // namespace game
