/*
 * Checks how a balancer's reply is read in two steps: Unscramble gives back the list if the reply
 * belongs to question and key, and Parse turns the list into gateways. Both tests judge by the
 * text that Read makes of the gateways, which is empty when nothing was accepted. The first test
 * has its lists written out by hand, the second has them built by the balancer of the tests.
 */
#include "game/net/LoadBalancerReply.h"

#include <gtest/gtest.h>

#include "tests/game/net/LoadBalancer.h"

namespace game {
namespace {

Bytes ToBytes(std::string_view text) {
    return {text.begin(), text.end()};
}

std::string Read(std::span<const uint8_t> list) {
    std::string text;
    for (const GatewayEntry& gateway : LoadBalancerReply::Parse(list))
        text += fmt::format("{}|{}|{}|{}|{}-{} ", gateway.ip4, gateway.ip6, gateway.port4, gateway.usage, gateway.minVersion,
                            gateway.version);
    return text;
}

TEST(LoadBalancerReplyTest, ReadsListsOfAllKinds) {
    using namespace std::string_view_literals;
    // The kind stands in a literal of its own, since \1 followed by 192 would be read as \11 and
    // 92. Lists of kind 3 need sv, or they would end at their first zero byte. One bad line, such
    // as that with port 65536, costs the whole list, while a usage that is no number just counts
    // as 0.
    const struct {
        std::string_view list;
        const char* gateways;
    } cases[] = {
        {"\1"
         "192.0.2.1\t9051\t50\t25\n\n192.0.2.2\t65535\tmuch\t24",
         "192.0.2.1||9051|0.5|25-25 192.0.2.2||65535|0|24-24 "},
        {"\2"
         "192.0.2.1\t2001:db8::1\t9051\t50\t25\n192.0.2.2\t\t9051\t0\t25",
         "192.0.2.1|2001:db8::1|9051|0.5|25-25 192.0.2.2||9051|0|25-25 "},
        {"\2"
         "192.0.2.1\t9051\t50\t25",
         ""},
        {"\1"
         "192.0.2.1\t9051\t50\t25\n192.0.2.2\t65536\t50\t25",
         ""},
        {"\1"
         "192.0.2.1\t9051\t50\t0",
         ""},
        {"\1"
         "0.0.0\t9051\t50\t25",
         ""},
        {"\4"
         "192.0.2.1\t9051\t50\t25",
         ""},
        {"\3\4\1\2\0\300\0\x23\x5b\x32\0\x18\0\x19"sv, "192.0.2.1||9051|0.5|24-25 "},
        {"\3\4\0\0\0\0\7\x23\x5b\x32\0\x18\0\x19"sv, "||9051|0.5|24-25 "},  // no address counts as none
        {"\3\4\1\2\0\300\x7f\x23\x5b\x32\0\x18\0\x19"sv, ""},               // an address of 127 bytes
        {"\3\4\1\2\0\300\x10\x23\x5b\x32\0\x18\0\x19"sv, ""},               // one that is cut off
        {"\3\0\0\0\0\0\0\0\0"sv, ""},
        {""sv, ""},
    };
    for (const auto& [list, gateways] : cases) EXPECT_EQ(Read(ToBytes(list)), gateways) << list;
}

TEST(LoadBalancerReplyTest, TakesOnlyTheAnswerToItsQuestion) {
    // A list of one IPv4 gateway takes 14 bytes with its kind, so the reply has 16 + 4 + 14 = 34.
    const Bytes question(18, 1), list = LoadBalancer::List({{.ip4 = "192.0.2.1", .port4 = 9051, .version = 25}});
    const Bytes reply = LoadBalancer::Reply(question, list, "key");
    auto changed = [&](size_t at) {
        Bytes bytes = reply;
        bytes[at]++;
        return bytes;
    };
    auto isTaken = [](const Bytes& reply, const Bytes& question, const char* key) {
        return !Read(LoadBalancerReply::Unscramble(reply, question, key)).empty();
    };
    EXPECT_TRUE(isTaken(reply, question, "key"));
    EXPECT_FALSE(isTaken(reply, question, "kez"));
    EXPECT_FALSE(isTaken(reply, Bytes(18, 2), "key"));
    // One byte each of the digest, the salt and the list. The digest covers only the scrambled
    // list, so it still fits when salt, question or key are wrong; those show themselves by a list
    // that makes no sense.
    for (const size_t at : {size_t{0}, size_t{16}, reply.size() - 1}) EXPECT_FALSE(isTaken(changed(at), question, "key")) << at;
    for (size_t length = 0; length < reply.size(); length++)
        EXPECT_FALSE(isTaken({reply.begin(), reply.begin() + static_cast<ptrdiff_t>(length)}, question, "key")) << length;
}

}  // namespace
}  // namespace game
