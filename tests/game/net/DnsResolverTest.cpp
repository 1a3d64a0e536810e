/*
 * Checks how host names become addresses, and how IPv4 addresses are carried over to IPv6-only
 * networks. The resolver's lookups run on worker threads and are collected with pollFinished,
 * while answerForTests stands in for the system's DNS. That hook and the network learned by Nat64
 * are static, so they outlast a single resolver or call and have to be set anew where a test
 * depends on them.
 */
#include "game/net/DnsResolver.h"

#include <gmock/gmock.h>

#include <set>
#include <thread>

#include "engine/platform/ManualEvent.h"
#include "engine/platform/Workers.h"
#include "game/foundation/DebugLog.h"
#include "game/net/Nat64.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Texts = std::vector<std::string>;

struct Resolver : testing::Test {
    DnsResolver resolver;
    Resolver() { DebugLog::SetEnabledLevels({}); }
    ~Resolver() override {
        // Must come before the hook is cleared, since a worker may still be calling it.
        engine::Workers::Stop();  // no lookup outlives its answer
        DnsResolver::answerForTests = nullptr;
    }

    std::shared_ptr<DnsLookup> Find(const Texts& answer) {
        // The answer is captured by value, as the hook stays in place after this call returns.
        DnsResolver::answerForTests = [answer](const std::string&) { return answer; };
        // The hook has to be set before this. Nothing else may be pending, or the loop below could
        // pick up another lookup.
        resolver.lookup("game.example", 9051, true);
        std::shared_ptr<DnsLookup> found;
        while (!(found = resolver.pollFinished())) std::this_thread::yield();
        return found;
    }
};

TEST_F(Resolver, KeepsTheGoodAnswers) {
    // Loopback, empty and certain IPv6 answers are dropped, the others keep their order. The
    // single fields differ: ipv4 is the first of its list, ipv6 the last.
    struct {
        Texts answer, ipv4, ipv6;
        std::string firstIpv4, lastIpv6;
    } cases[] = {
        {{}, {}, {}, "", ""},
        {{"127.0.0.1"}, {}, {}, "", ""},
        {{"127.0.0.1", "", "192.0.2.1", "::80:8888:83d", "192.0.2.2"}, {"192.0.2.1", "192.0.2.2"}, {}, "192.0.2.1", ""},
        {{"2001:db8::1", "192.0.2.1", "2001:db8::2"}, {"192.0.2.1"}, {"2001:db8::1", "2001:db8::2"}, "192.0.2.1", "2001:db8::2"},
    };
    for (auto& [answer, ipv4, ipv6, firstIpv4, lastIpv6] : cases) {
        auto found = Find(answer);
        EXPECT_EQ(found->listIpv4, ipv4);
        EXPECT_EQ(found->listIpv6, ipv6);
        EXPECT_EQ(found->ipv4, firstIpv4);
        EXPECT_EQ(found->ipv6, lastIpv6);
        EXPECT_EQ(found->port, 9051);
        EXPECT_TRUE(found->isTestGateway);
        EXPECT_EQ(resolver.pendingCount(), 0);
    }
}

TEST_F(Resolver, SpreadsThePlayersOverAllAnswers) {
    auto found = Find({"192.0.2.1", "192.0.2.2", "192.0.2.3"});
    std::set<std::string> here, elsewhere;
    // 200 draws make it practically certain that each of three equally likely addresses turns up.
    for (int i = 0; i < 200; i++) here.insert(found->getIPv4());
    // On a thread other than the one that made the lookup, the first address is expected each
    // time. The join lets the set be read without a lock.
    std::thread([&] {
        for (int i = 0; i < 200; i++) elsewhere.insert(found->getIPv4());
    }).join();
    EXPECT_EQ(here.size(), 3u);
    EXPECT_THAT(elsewhere, ElementsAre("192.0.2.1"));
}

TEST_F(Resolver, WaitsForNobody) {
    engine::ManualEvent mayAnswer;
    DnsResolver::answerForTests = [&](const std::string&) {
        mayAnswer.WaitFor(10);
        return Texts{"192.0.2.1"};
    };
    auto slow = resolver.lookup("slow.example", 1, false);
    // Already an address, so it is finished at once, although the lookup before it is still held
    // up.
    auto known = resolver.lookup("10.0.0.1", 1, false);
    EXPECT_EQ(resolver.pollFinished(), known);
    EXPECT_EQ(known->getIPv4(), "10.0.0.1");
    EXPECT_EQ(resolver.pollFinished(), nullptr);
    EXPECT_EQ(slow->getIPv4(), "");
    EXPECT_EQ(resolver.pendingCount(), 1);
    resolver = DnsResolver();  // the lookup goes on alone
    slow = nullptr;
    mayAnswer.Set();
    // The hook refers to mayAnswer, a local that is gone before the fixture's destructor runs, so
    // the workers have to end here.
    engine::Workers::Stop();
}

TEST_F(Resolver, AsksTheSystem) {
    for (const char* host : {"localhost", "no such host"}) {
        // No hook is set in this test, so the system is really asked.
        resolver.lookup(host, 1, false);
        std::shared_ptr<DnsLookup> found;
        while (!(found = resolver.pollFinished())) std::this_thread::yield();
        EXPECT_THAT(found->listIpv4, IsEmpty()) << host;  // 127.0.0.1 is nobody's server
    }
}

TEST(Addresses, TellTheirKind) {
    using enum HostAddressKind;
    // Four numbers with dots make IPv4 and any colon makes IPv6, even in "host:80". The rest, the
    // empty text included, counts as a name.
    struct {
        const char* text;
        HostAddressKind kind;
    } cases[] = {{"10.0.0.1", IPv4},    {"10.0.0", Dns},   {"1.2.3.4.5", Dns}, {"a.b.c.d", Dns},
                 {"2001:db8::1", IPv6}, {"host:80", IPv6}, {"", Dns},          {"play.example.org", Dns}};
    for (auto& [text, kind] : cases) EXPECT_EQ(DnsResolver::addressKind(text), kind) << text;
}

// The addresses of 192.0.2.33 in RFC 6052, and those that the same network gives 198.51.100.7.
TEST(Nat64Networks, AreLearnedFromOneHost) {
    struct {
        const char *known, *other;
    } cases[] = {
        {"2001:db8:c000:221::", "2001:db8:c633:6407::"},
        {"2001:db8:1c0:2:21::", "2001:db8:1c6:3364:7::"},
        {"2001:db8:122:c000:2:2100::", "2001:db8:122:c633:64:700::"},
        {"2001:db8:122:3c0:0:221::", "2001:db8:122:3c6:33:6407::"},
        {"2001:db8:122:344:c0:2:2100:0", "2001:db8:122:344:c6:3364:700:0"},
        {"2001:db8:122:344:c0:2:2112:3456", "2001:db8:122:344:c6:3364:712:3456"},
        {"2001:db8:122:344::c000:221", "2001:db8:122:344::c633:6407"},
        {"64:ff9b::c000:221", "64:ff9b::c633:6407"},
    };
    for (auto& [known, other] : cases) {
        Nat64::SetPossibleTranslatedIPv4(known);
        // Setting an address forgets the network learned before. Nothing is translated until the
        // check below finds the known IPv4 address in it.
        EXPECT_EQ(Nat64::createIPv6_EmbeddedIPv4("198.51.100.7"), "") << known;
        EXPECT_TRUE(Nat64::checkIPv4EmbeddedInIPv6("192.0.2.33")) << known;
        EXPECT_EQ(Nat64::createIPv6_EmbeddedIPv4("192.0.2.33"), known);
        EXPECT_EQ(Nat64::createIPv6_EmbeddedIPv4("198.51.100.7"), other);
    }
    EXPECT_EQ(Nat64::createIPv6_EmbeddedIPv4("play.example.org"), "");
    EXPECT_EQ(Nat64::nat64WellKnownText("192.0.2.33"), "64:ff9b::c000:221");
    EXPECT_EQ(Nat64::nat64WellKnownText("::1"), "");

    // The second has the right bytes for a 32-bit prefix, but its ninth byte is 1 where zero is
    // required.
    for (const char* foreign : {"2001:db8::1", "2001:db8:c000:221:100::"}) {
        Nat64::SetPossibleTranslatedIPv4(foreign);
        EXPECT_FALSE(Nat64::checkIPv4EmbeddedInIPv6("192.0.2.33")) << foreign;
    }
    Nat64::SetPossibleTranslatedIPv4("2001:db8:c000:221::");
    EXPECT_FALSE(Nat64::checkIPv4EmbeddedInIPv6("no address"));
}

}  // namespace
}  // namespace game
