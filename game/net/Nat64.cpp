/*
 * Learns how the network embeds IPv4 addresses in IPv6 ones, and then builds such addresses
 * itself. A candidate IPv6 address is stored first; checking it against an IPv4 address finds
 * where the four bytes stand and keeps what lies before and after them. Addresses can be composed
 * once that check has succeeded, until a new candidate clears the result. These three steps share
 * one state, and each holds its mutex while it touches it.
 */
#include "game/net/Nat64.h"

#include <fmt/format.h>

#include <algorithm>
#include <mutex>

#include "engine/platform/InternetAddress.h"
#include "game/foundation/ByteBuffer.h"

namespace game {

namespace {

constexpr uint8_t WellKnownIPv6Prefix[12] = {0x00, 0x64, 0xFF, 0x9B};
constexpr size_t Reserved = 8;  // this byte of an address is always 0 and belongs to no other part

struct Network {
    std::mutex lockIPv6;
    Bytes possibleTranslatedIPv4;
    Bytes networkIPv6Prefix, networkIPv6Suffix;  // no prefix: not known
};

Network& TheNetwork() {
    static auto* network = new Network;  // never freed: a lookup may still run while the program ends
    return *network;
}

// Where the bytes of the IPv4 address stand behind a prefix of that length.
std::array<size_t, 4> Places(size_t prefixLength) {
    // A prefix of 5 bytes gives the places 5, 6, 7 and 9, as byte 8 is skipped; a prefix of 8
    // gives 9 to 12.
    std::array<size_t, 4> places;
    size_t next = prefixLength;
    for (size_t& place : places) {
        if (next == Reserved) next++;
        place = next++;
    }
    return places;
}

Bytes ParseIPv4(const std::string& text) {
    Bytes bytes = engine::ParseAddress(text);
    return bytes.size() == 4 ? bytes : Bytes();
}

}  // namespace

void Nat64::SetPossibleTranslatedIPv4(const std::string& ipv6) {
    Bytes bytes = engine::ParseAddress(ipv6);
    // Text that is no IPv6 address leaves the earlier candidate and what was learned from it in
    // place.
    if (bytes.size() != 16) return;
    Network& network = TheNetwork();
    std::lock_guard guard(network.lockIPv6);
    network.possibleTranslatedIPv4 = std::move(bytes);
    network.networkIPv6Prefix.clear();
    network.networkIPv6Suffix.clear();
}

bool Nat64::checkIPv4EmbeddedInIPv6(const std::string& ipv4) {
    const Bytes known = ParseIPv4(ipv4);
    Network& network = TheNetwork();
    std::lock_guard guard(network.lockIPv6);
    const Bytes& ipv6 = network.possibleTranslatedIPv4;
    if (known.empty() || ipv6.empty() || ipv6[Reserved] != 0) return false;
    if (isIPv6WellKnownIPv4Translation(ipv6)) {
        network.networkIPv6Prefix.assign(std::begin(WellKnownIPv6Prefix), std::end(WellKnownIPv6Prefix));
        network.networkIPv6Suffix.clear();
        return true;
    }
    // The shortest prefix that fits wins.
    for (size_t prefixLength : {4, 5, 6, 7, 8, 12}) {
        const auto places = Places(prefixLength);
        if (!std::ranges::equal(places, known, {}, [&](size_t place) { return ipv6[place]; })) continue;
        // The suffix begins behind both the last IPv4 byte and the reserved one. Prefix 4 puts the
        // address at 4 to 7, so it begins at 9 and has 7 bytes; prefix 12 ends at 15 and leaves
        // none.
        const size_t end = std::max(places.back(), Reserved) + 1;
        network.networkIPv6Prefix.assign(ipv6.begin(), ipv6.begin() + static_cast<ptrdiff_t>(prefixLength));
        network.networkIPv6Suffix.assign(ipv6.begin() + static_cast<ptrdiff_t>(end), ipv6.end());
        return true;
    }
    return false;
}

std::string Nat64::createIPv6_EmbeddedIPv4(const std::string& ipv4) {
    const Bytes address = ParseIPv4(ipv4);
    Network& network = TheNetwork();
    std::lock_guard guard(network.lockIPv6);
    const Bytes& prefix = network.networkIPv6Prefix;
    const Bytes& suffix = network.networkIPv6Suffix;
    if (address.empty() || prefix.empty()) return "";
    // Zeroed, so that the reserved byte is 0 when neither part covers it.
    std::array<uint8_t, 16> bytes{};
    std::ranges::copy(prefix, bytes.begin());
    const auto places = Places(prefix.size());
    for (size_t i = 0; i < places.size(); i++) bytes[places[i]] = address[i];
    std::ranges::copy(suffix, bytes.end() - static_cast<ptrdiff_t>(suffix.size()));
    return engine::AddressText(bytes);
}

std::string Nat64::nat64WellKnownText(const std::string& ipv4) {
    const Bytes bytes = ParseIPv4(ipv4);
    return bytes.empty() ? "" : fmt::format("64:ff9b::{:x}{:02x}:{:x}{:02x}", bytes[0], bytes[1], bytes[2], bytes[3]);
}

bool Nat64::isIPv6WellKnownIPv4Translation(std::span<const uint8_t> ipv6) {
    // Needs at least 12 bytes, or first() goes beyond the span.
    return std::ranges::equal(ipv6.first(sizeof WellKnownIPv6Prefix), WellKnownIPv6Prefix);
}

}  // namespace game
