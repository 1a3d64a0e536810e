/*
 * Turns a load balancer's datagram into gateway entries, in two steps. Unscramble checks the
 * digest and undoes the scrambling with a key made from the question, four bytes of the reply and
 * the shared key. Parse then looks at the first byte of the list and reads the rest as text or as
 * binary. Whatever fails in either step gives an empty result, never a part of the list.
 */
#include "game/net/LoadBalancerReply.h"

#include <charconv>

#include "engine/core/Hash.h"
#include "engine/platform/InternetAddress.h"
#include "game/foundation/BinarySerializer.h"
#include "game/foundation/tools/NumberTextUtils.h"
#include "game/foundation/tools/StringSplitTools.h"

namespace game {

namespace {

// The header is the digest and 4 bytes that go into the key; with the smallest list, a reply has
// at least 25 bytes.
constexpr size_t DigestSize = 16, HeaderSize = 20, SmallestList = 5;

// The whole text must be a number that fits, otherwise it is 0: as uint16_t, both "70000" and
// "90x" give 0.
template <class Number>
Number ParseNumber(std::string_view text) {
    Number number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

// Each line: IPv4 address, IPv6 address (if they have some), port, usage in percent, version; with tabs between them.
std::vector<GatewayEntry> ParseText(std::string_view text, bool hasIPv6) {
    std::vector<GatewayEntry> gateways;
    bool isValid = true;
    StringSplitTools::Split(text, '\n', [&](StringSegment line) {
        if (line.Length == 0) return;
        std::vector<std::string_view> fields;
        StringSplitTools::Split(line.View(), '\t', [&](StringSegment field) { fields.push_back(field.View()); });
        if (fields.size() != (hasIPv6 ? 5 : 4)) return void(isValid = false);
        GatewayEntry& gateway = gateways.emplace_back();
        gateway.ip4 = fields[0];
        if (hasIPv6) gateway.ip6 = fields[1];
        // Counted from the end, so that the same indexes fit with and without the IPv6 column.
        const auto numbers = std::span(fields).last(3);
        gateway.port4 = gateway.port6 = ParseNumber<uint16_t>(numbers[0]);
        gateway.usage = static_cast<float>(ParseNumber<int32_t>(numbers[1])) / 100;
        gateway.version = gateway.minVersion = ParseNumber<int16_t>(numbers[2]);
        if (gateway.port4 == 0 || gateway.version == 0 || gateway.ip4.size() < 7) isValid = false;
    });
    return isValid ? gateways : std::vector<GatewayEntry>();
}

// Of the wanted length, or none: any other length stands for "none", but must fit in.
Bytes ReadAddress(BinarySerializer& list, int wanted) {
    // A length of 0 reads nothing more; a negative one also gives none.
    const int length = list.ReadSByte();
    if (length > list.m_length - list.m_pos) list.m_valid = false;
    return length == wanted ? list.ReadBytes(length) : Bytes();
}

std::vector<GatewayEntry> ParseBinary(std::span<const uint8_t> bytes) {
    BinarySerializer list;
    list.m_readData = bytes;
    list.m_length = static_cast<int>(bytes.size());
    std::vector<GatewayEntry> gateways;
    // The smallest entry has 9 bytes: two lengths, port, usage and two versions. A shorter rest is
    // ignored.
    while (list.m_length - list.m_pos > 8) {
        GatewayEntry& gateway = gateways.emplace_back();
        Bytes ipv4 = ReadAddress(list, 4);  // last byte first
        std::ranges::reverse(ipv4);
        if (ipv4 != Bytes(4)) gateway.ip4 = engine::AddressText(ipv4);
        gateway.ip6 = engine::AddressText(ReadAddress(list, 16));
        // Port 40000 is read as -25536; the cast brings it back.
        gateway.port4 = gateway.port6 = static_cast<uint16_t>(list.ReadShort());
        gateway.usage = static_cast<float>(list.ReadSByte()) / 100;
        gateway.minVersion = list.ReadShort();
        gateway.version = list.ReadShort();
        if (!list.m_valid) return {};
    }
    return gateways;
}

}  // namespace

Bytes LoadBalancerReply::Unscramble(std::span<const uint8_t> reply, std::span<const uint8_t> question, std::string_view key) {
    if (reply.size() < HeaderSize + SmallestList) return {};
    const auto list = reply.subspan(HeaderSize);
    // The digest covers the list as it was sent, so it is compared before unscrambling.
    if (!std::ranges::equal(engine::Md5(list), reply.first(DigestSize))) return {};
    ByteBuffer secret(64);
    // The order matters for the digest, and the question must be the very bytes that were sent.
    secret.Append(question);
    secret.Append(reply.subspan(DigestSize, HeaderSize - DigestSize));
    secret.Append(engine::BytesOf(key));
    return NumberTextUtils::XorRepeatingKey(list, engine::Md5(std::span(secret.arr).first(static_cast<size_t>(secret.count))));
}

// Accepts the empty result of a failed Unscramble, so the two can be chained. Kinds 0 and 1 are
// text without IPv6.
std::vector<GatewayEntry> LoadBalancerReply::Parse(std::span<const uint8_t> list) {
    if (list.empty()) return {};
    const uint8_t kind = list[0];
    list = list.subspan(1);
    if (kind == 3) return ParseBinary(list);
    if (kind > 3) return {};
    return ParseText({reinterpret_cast<const char*>(list.data()), list.size()}, kind == 2);
}

}  // namespace game
