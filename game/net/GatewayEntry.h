// GatewayEntry: a gateway through which the game can talk with its server.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "game/foundation/Namespace.h"

namespace game {

struct GatewayEntry {
    static constexpr int64_t SlowestPing = 20'000'000;

    std::string ip4, ip6;                 // either may be empty
    uint16_t port4 = 0, port6 = 0;        // of the game
    int16_t version = 0, minVersion = 0;  // of the protocol: the highest and the lowest that it speaks
    float usage = 0;                      // 1: it is full
    std::string host = {};                // whose certificate it shows; empty: that of the usual server
    int64_t pingTicks = SlowestPing;      // the best so far

    // Version 0 stands for any.
    bool Speaks(int16_t wanted) const { return wanted == 0 || (minVersion <= wanted && wanted <= version); }
};

using GatewayList = std::vector<std::shared_ptr<GatewayEntry>>;

}  // namespace game
