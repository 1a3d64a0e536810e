// ImpulseSource: shakes the view of all live virtual cameras, once each time that it is told to.
#pragma once

#include <memory>

#include "engine/animation/ShakeSignal.h"
#include "engine/scene/Node.h"

namespace engine {

class ImpulseSource final : public Component {
public:
    std::shared_ptr<ShakeSignal> signal;
    float sustainTime = 0.2f;  // seconds at full strength
    float decayTime = 0.7f;    // seconds from there down to nothing
    float gain = 1;
    FIELDS(signal, sustainTime, decayTime, gain)

    // Later changes of the fields leave it alone. It stands still with the game's time, and ends with its source.
    void Generate();

    // All that shake now, added up.
    static Shake Now();
};

}  // namespace engine
