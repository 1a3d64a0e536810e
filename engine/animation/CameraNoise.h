// CameraNoise: lets the virtual camera on its node tremble for as long as it is on.
#pragma once

#include <memory>

#include "engine/animation/ShakeSignal.h"
#include "engine/scene/Node.h"

namespace engine {

class CameraNoise final : public Component {
public:
    std::shared_ptr<ShakeSignal> signal;
    float gain = 1;  // 0 is still
    FIELDS(signal, gain)
};

}  // namespace engine
