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

    // Later changes of the fields leave it alone. It runs in unscaled time, so that a hit that stops the game's time
    // is felt.
    void Generate() const;

    // All that shake now, added up.
    static Shake Now();
};

}  // namespace engine
