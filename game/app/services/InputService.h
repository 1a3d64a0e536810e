// InputService: the input handler.
#pragma once

#include "game/app/services/Service.h"

namespace game {

class InputService : public Service<InputService> {
public:
    virtual ~InputService() = default;

    // Whether somebody acted on input a moment ago; then the back key waits.
    virtual bool WasInputUsed() const { return false; }
    virtual void UseInput() {}
    // Those that are down, until they end.
    virtual void IgnoreAllCurrentTouches() {}
    // Takes the ways of a first touch, so that the player's own isn't slow.
    virtual void Warmup() {}
};

}  // namespace game
