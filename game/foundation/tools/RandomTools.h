// Random choices. Part of Tools.
#pragma once

#include <span>
#include <string>

#include "engine/core/Math.h"
#include "game/foundation/Namespace.h"

namespace engine {
class Node;
}

namespace game {

class MTRandom;

class RandomTools {
public:
    // An index, each as likely as its weight says: from the shared random source, or from a generator of the track. A last
    // weight of 0 can still be chosen. -1 without weights.
    static int doRandomSelect(std::span<const float> weights);
    static int doRandomSelect(std::span<const float> weights, MTRandom& generator);

    static bool randBool();
    static Vector3 returnRandomDir();    // along an axis
    static Vector3 returnRandomZXDir();  // on the ground
    // Within a box of that half size.
    static Vector3 returnRandomFloatinPointBasedDirection(const Vector3& extent);
    static std::string GetRandomName();
    static void RandomizeGridLayoutOrder(Node* grid);
};

}  // namespace game
