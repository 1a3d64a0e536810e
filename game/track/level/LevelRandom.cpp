/*
 * Draws numbers and lanes from separately seeded streams, so draws from one do not shift another;
 * GetRandomLane without a stream uses the engine's own generator instead.
 */
#include "game/track/level/LevelRandom.h"

#include "engine/core/Random.h"

namespace game {

int LevelRandom::RandomInt(int min, int max, uint8_t stream) {
    return randGens.at(stream).Range(min, max);
}

float LevelRandom::RandomFloat(uint8_t stream) {
    return static_cast<float>(randGens.at(stream).NextDoubleClosed());
}

Lane LevelRandom::GetRandomLane(uint8_t stream) {
    return static_cast<Lane>(RandomInt(0, 2, stream) - 1);
}

Lane LevelRandom::GetRandomLane() {
    return static_cast<Lane>(engine::Random::Int(-1, 2));
}

void LevelRandom::SeedStreams(uint32_t seed) {
    // Neighbouring seeds keep the streams apart: seed 7 starts stream 2 from 9.
    for (uint32_t stream = 0; stream < RandomStream::Count; stream++) randGens[stream] = MTRandom(seed + stream);
}

}  // namespace game
