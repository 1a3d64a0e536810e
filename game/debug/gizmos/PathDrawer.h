// PathDrawer: shows from its node on where a movement pattern leads.
#pragma once

#include <memory>

#include "engine/scene/Node.h"
#include "game/render/motion/MovementPattern.h"

namespace game {

class PathDrawer final : public Component {
public:
    std::shared_ptr<MovementPattern> pattern;
    int pathLength = 5;   // units
    int sampleRate = 10;  // lines a unit
    Vector3 forwadDirection = Forward, rightDirection = Right;
    bool drawMiddleLine = true, drawSampleLines = true;
    FIELDS(pattern, pathLength, sampleRate, forwadDirection, rightDirection, drawMiddleLine, drawSampleLines)

    void OnLateUpdate() override;
};

}  // namespace game
