// LoadBalancerReply: reads what a load balancer has sent.
//
//     16 bytes MD5 of the list | 4 random bytes | the list, scrambled
//
// The list begins with its kind. 0 to 2 are lines of text, 3 is binary.
#pragma once

#include <span>
#include <string_view>

#include "game/foundation/ByteBuffer.h"
#include "game/net/GatewayEntry.h"

namespace game {

class LoadBalancerReply {
public:
    // The list in clear; empty when the reply is damaged. Who asked another question, or has another key, reads nonsense.
    static Bytes Unscramble(std::span<const uint8_t> reply, std::span<const uint8_t> question, std::string_view key);
    // Empty when anything in the list is wrong.
    static std::vector<GatewayEntry> Parse(std::span<const uint8_t> list);
};

}  // namespace game
