// BackgroundLoading: how much of each frame the reads beside it may take on the main thread.
#pragma once

#include <cstdint>

#include "engine/core/Enum.h"

namespace engine {

ENGINE_ENUM(LoadingPriority, uint8_t, Low, BelowNormal, Normal, High)

class BackgroundLoading {
public:
    // High while the player waits for what is read; low while each frame counts.
    static inline LoadingPriority priority = LoadingPriority::Normal;

    static constexpr double SecondsPerFrame(LoadingPriority priority) {
        constexpr double seconds[] = {0.001, 0.003, 0.004, 0.008};
        return seconds[static_cast<int>(priority)];
    }
};

}  // namespace engine
