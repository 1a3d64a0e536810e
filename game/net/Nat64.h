// Nat64: how a network without IPv4 reaches IPv4 addresses. It has an IPv6 address for each, which holds its bytes between a
// prefix and a suffix of the network's own (RFC 6052). These are learned from a host whose address is known in both forms.
// Any thread.
#pragma once

#include <cstdint>
#include <span>
#include <string>

namespace game {

class Nat64 {
public:
    // An IPv6 address that may stand for an IPv4 one. What was learned before is forgotten.
    static void SetPossibleTranslatedIPv4(const std::string& ipv6);
    // True when that address stands for this one: then the network is known.
    static bool checkIPv4EmbeddedInIPv6(const std::string& ipv4);
    // The IPv6 address by which this network reaches an IPv4 one. Empty when the network isn't known, or the text is no IPv4
    // address.
    static std::string createIPv6_EmbeddedIPv4(const std::string& ipv4);

    // The same in a network with the common prefix 64:ff9b::/96.
    static std::string nat64WellKnownText(const std::string& ipv4);
    // Whether the 16 bytes begin with that prefix.
    static bool isIPv6WellKnownIPv4Translation(std::span<const uint8_t> ipv6);
};

}  // namespace game
