// Background: what stands behind the whole track. The level keeps it ahead of the runner.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class Background final : public Component {
public:
    Ref<Node> cityBackgroundHolder, cloudsHolder;
    float cloudsMinHeight = 20, cloudsMaxHeight = 40;
    float backgroundYPos = -10;  // below its parent
    float backgroundZPos = 120;  // ahead of the runner
    FIELDS(cityBackgroundHolder, cloudsHolder, cloudsMinHeight, cloudsMaxHeight, backgroundYPos, backgroundZPos)
};

}  // namespace game
