// WXTouchInputAdapter: adds the touch input of the WeChat container to its node, in builds for that container.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class WXTouchInputAdapter final : public Component {
public:
    void OnCreate() override;
};

}  // namespace game
