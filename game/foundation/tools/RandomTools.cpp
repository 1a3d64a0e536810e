/*
 * Picks by weight, and draws directions, points and names from the shared source, or from a given
 * generator.
 */
#include "game/foundation/tools/RandomTools.h"

#include "engine/core/Random.h"
#include "engine/scene/Node.h"
#include "game/foundation/MTRandom.h"

namespace game {

namespace {

float Total(std::span<const float> weights) {
    float total = 0;
    for (float weight : weights) total += weight;
    return total;
}

// Walks the weights, taking each off x until x falls inside one. For weights 1, 2, 1 and x = 2.5,
// 1.5 is left after the first, which is below 2, so the result is 1.
int Select(std::span<const float> weights, float x) {
    for (size_t i = 0; i < weights.size(); i++) {
        if (x < weights[i]) return static_cast<int>(i);
        x -= weights[i];
    }
    // Reached when x equals the total or rounding leaves a rest; gives the last position, or -1
    // without weights.
    return static_cast<int>(weights.size()) - 1;
}

}  // namespace

int RandomTools::doRandomSelect(std::span<const float> weights) {
    return Select(weights, Total(weights) * Random::Float());
}

int RandomTools::doRandomSelect(std::span<const float> weights, MTRandom& generator) {
    return Select(weights, static_cast<float>(generator.NextDoubleClosed() * Total(weights)));
}

bool RandomTools::randBool() {
    return Random::Int(0, 2) == 1;
}

Vector3 RandomTools::returnRandomDir() {
    Vector3 direction(0);
    // One of the six directions along an axis; the upper bound of Int is excluded.
    direction[Random::Int(0, 3)] = randBool() ? 1 : -1;
    return direction;
}

Vector3 RandomTools::returnRandomZXDir() {
    // Both parts are tenths from 0.1 to 1 with a common sign, so the length isn't 1.
    Vector3 direction(Random::Int(1, 11) / 10.0f, 0, Random::Int(1, 11) / 10.0f);
    return randBool() ? -direction : direction;
}

Vector3 RandomTools::returnRandomFloatinPointBasedDirection(const Vector3& extent) {
    return {Random::Float(-extent.x, extent.x), Random::Float(-extent.y, extent.y), Random::Float(-extent.z, extent.z)};
}

std::string RandomTools::GetRandomName() {
    static constexpr const char* first[] = {"Kuo", "Zap", "Hun", "Mat", "Tipi", "Anat", "Hil", "mon", "wino_", "argh"};
    static constexpr const char* second[] = {"_Ok", "Poks", "_10k", "Lab", "Ti", "ma", "PI", "mon", "_G8G", "_argh"};
    return std::string(first[Random::Int(0, 10)]) + second[Random::Int(0, 10)];
}

void RandomTools::RandomizeGridLayoutOrder(Node* grid) {
    // SetIndex shifts the siblings, so the child is looked up anew at each step.
    for (int i = 0, count = grid->ChildCount(); i < count; i++) grid->Child(i)->SetIndex(randBool() ? count - 1 : 0);
}

}  // namespace game
