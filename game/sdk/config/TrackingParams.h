// TrackingParams: with what the second publisher finds out which advertisement has brought a player.
#pragma once

#include <string>

namespace game {

struct TrackingParams {
    static inline bool trackSwitch = false;
    static inline std::string trackChannelId, trackAppKey, trackParams, trackDeviceId, trackOpenId, deviceSource, trackToken;
};

}  // namespace game
