/*
 * Follows GatewayFinder from its question to the load balancer, through the pings to the listed
 * gateways, to the order in which it offers them. Most tests replace the network by
 * GatewayPinger::answerForTests and pass made-up time to tick; one talks to real load balancers on
 * this machine. Start begins a search, Pass or a loop of ticks drives it and collects the events,
 * and Choose reads the result. The hooks and the network learned by Nat64 are static, so they are
 * put back afterwards.
 */
#include "game/net/GatewayFinder.h"

#include <gmock/gmock.h>

#include <list>
#include <map>

#include "engine/core/Log.h"
#include "engine/platform/Workers.h"
#include "game/foundation/DebugLog.h"
#include "game/net/Nat64.h"
#include "tests/game/net/GameServer.h"

namespace game {
namespace {

using testing::StartsWith;

constexpr const char* Host = "192.0.2.1";

// The lowest version allowed is the gateway's own, so a client of version 25 is too old for a
// gateway of 26.
GatewayEntry Gateway(const char* ip4, int16_t version = 25, float usage = 0) {
    return {.ip4 = ip4, .port4 = 9051, .version = version, .minVersion = version, .usage = usage};
}

// Its network is a list of who answers what.
struct GatewayFinderTest : testing::Test {
    engine::LogCapture log;
    std::map<std::string, Bytes> loadBalancers;  // what they say, by address and port
    std::map<std::string, int> delays;           // milliseconds until a gateway answers a ping; -1: it never does
    std::string asked, events;
    std::optional<GatewayFinder> finder;

    GatewayFinderTest() {
        DebugLog::SetEnabledLevels({});
        // Pings are told from questions for the list by their size alone. A ping is answered by
        // its echo, after a delay that is 0 for an address not in delays.
        GatewayPinger::answerForTests = [this](const std::string& ip, uint16_t port, const Bytes& question) {
            const bool isPing = question.size() == LoadBalancer::PingSize;
            const std::string place = fmt::format("{} {}", ip, port);
            asked += fmt::format("{}{}, ", isPing ? "ping " : "", place);
            if (isPing) {
                std::this_thread::sleep_for(std::chrono::milliseconds(std::max(delays[ip], 0)));
                return delays[ip] < 0 ? Bytes() : question;
            }
            // Signed with the same "key" that Start gives to the finder. An address and port not
            // in the map stay silent.
            return loadBalancers.contains(place) ? LoadBalancer::Reply(question, loadBalancers[place], "key") : Bytes();
        };
    }
    ~GatewayFinderTest() override {
        // Before the hooks go, since they refer to this fixture and workers may still be using
        // them.
        engine::Workers::Stop();
        GatewayPinger::answerForTests = nullptr;
        DnsResolver::answerForTests = nullptr;
    }

    void Start(const std::string& host = Host) {
        finder.emplace(GatewayFinder::Setup{25, host, 9051, "key", "test.example.org"});
        // Cleared before the first question, so that asked holds the whole of the new search.
        asked = events = "";
        finder->startCheckingLoadBalancer();
        finder->startDnsLookup();
    }
    void Pass(float seconds) {
        // No real time is waited for here: one second is about twenty ticks.
        for (float passed = 0; passed < seconds; passed += 0.05f)
            for (const GatewayEvent event : finder->tick(0.05f)) events += NameOf(event) + " ";
    }
    // All that can be had, the best first.
    std::string Choose() {
        std::string chosen;
        // Ends when chooseGateway has nothing more to offer. After that it begins again with the
        // best, so a second Choose gives the same list.
        while (const auto gateway = finder->chooseGateway())
            chosen += fmt::format("{}{} {}{}, ", gateway->ip4, gateway->ip6, gateway->port4, gateway->host);
        return chosen;
    }
};

TEST_F(GatewayFinderTest, NamesTheNearestFirst) {
    // The load balancer is asked on the port after the game's, 9051 + 1. A usage of 0.91 and
    // version 24 keep the last two gateways out of the result.
    loadBalancers["192.0.2.1 9052"] =
        LoadBalancer::List({Gateway("198.51.100.1"), Gateway("198.51.100.2"), Gateway("198.51.100.3"), Gateway("10.0.0.7"),
                            Gateway("198.51.100.4", 25, 0.91f), Gateway("198.51.100.5", 24)});
    // Sorted by delay this gives .3 with 0, the host with 30 and .1 with 60. The silent .2 comes
    // last but is still offered.
    delays = {{"198.51.100.1", 60}, {"198.51.100.2", -1}, {"198.51.100.3", 0}, {Host, 30}};
    Start();
    // Nothing can be chosen before the list is there.
    EXPECT_EQ(Choose(), "");
    Pass(2);
    EXPECT_EQ(events, "LoadBalancerDone FirstPingReceived AllPingsReceived ");
    // An address of its own house stands for the load balancer's.
    const char* all = "198.51.100.3 9051, 192.0.2.1 9051, 198.51.100.1 9051, 198.51.100.2 9051, ";
    EXPECT_EQ(Choose(), all);
    EXPECT_EQ(Choose(), all);
    EXPECT_FALSE(finder->IsCheckingLoadBalancer());

    delays = {{"198.51.100.1", -1}, {"198.51.100.3", -1}, {Host, -1}};  // then one is tried all the same
    Start();
    Pass(2);
    EXPECT_EQ(events, "LoadBalancerDone FirstPingReceived AllPingsReceived ");
}

TEST_F(GatewayFinderTest, AsksOnOtherPortsUntilSomebodyAnswers) {
    Start();
    // Each round asks the usual port again and one other: 123, 80, 443, 53, then 123 once more.
    // The seconds are chosen so that each row sees just one new round.
    const struct {
        float seconds;
        const char* asked;
    } rounds[] = {{1, "192.0.2.1 9052, "},
                  {5, "192.0.2.1 9052, 192.0.2.1 123, "},
                  {5.5f, "192.0.2.1 9052, 192.0.2.1 80, "},
                  {5.5f, "192.0.2.1 9052, 192.0.2.1 443, "},
                  {5.5f, "192.0.2.1 9052, 192.0.2.1 53, "}};
    for (const auto& [seconds, expected] : rounds) {
        Pass(seconds);
        // Emptied each time, so that a row shows its own questions only.
        EXPECT_EQ(std::exchange(asked, ""), expected);
    }
    // Who is heard there is reached by a port that is open, too.
    loadBalancers["192.0.2.1 123"] = LoadBalancer::List({Gateway("198.51.100.1")});
    Pass(6);
    EXPECT_EQ(events, "LoadBalancerDone FirstPingReceived AllPingsReceived ");
    // The load balancer's own address is pinged on its usual port, the listed gateway on 123,
    // where the answer came from.
    EXPECT_EQ(asked, "192.0.2.1 9052, 192.0.2.1 123, ping 192.0.2.1 9052, ping 198.51.100.1 123, ");
    EXPECT_EQ(Choose(), "192.0.2.1 9051, 198.51.100.1 443, ");
}

TEST_F(GatewayFinderTest, TellsThatTheGameIsTooOld) {
    loadBalancers["192.0.2.1 9052"] = LoadBalancer::List({Gateway("198.51.100.1", 26)});
    Start();
    // Long enough for several more rounds, yet the list is asked for once and nobody is pinged:
    // the search is over.
    Pass(20);
    EXPECT_EQ(events, "UpdateRequired ");
    EXPECT_EQ(asked, "192.0.2.1 9052, ");
    EXPECT_EQ(Choose(), "");
}

TEST_F(GatewayFinderTest, TriesOutGatewaysOfItsOwnHosts) {
    // Names that start with "gone" have no address, all others lead to 203.0.113.9.
    DnsResolver::answerForTests = [](const std::string& host) {
        return host.starts_with("gone") ? std::vector<std::string>() : std::vector<std::string>{"203.0.113.9"};
    };
    delays["203.0.113.9"] = 2;
    // A followed host is asked for a list of its own, again one port higher: 9061 + 1. Port 9071
    // would need an answer on 9072, where there is none.
    loadBalancers["203.0.113.9 9062"] = LoadBalancer::List({Gateway("203.0.113.10")});
    // A host is followed if it lies under test.example.org, in capitals or not. "eviltest" lacks
    // the dot before "test", and version 23 doesn't suit a client of 25.
    const struct {
        const char *host, *port;
        int version;
        bool isFollowed;
    } cases[] = {
        {"new.test.example.org", "9061", 25, true},   {"NEW.Test.example.org", "9061", 25, true},
        {"eviltest.example.org", "9061", 25, false},  {"new.test.example.org", "9061", 23, false},
        {"gone.test.example.org", "9061", 25, false}, {"new.test.example.org", "9071", 25, false},
    };
    for (const auto& [host, port, version, isFollowed] : cases) {
        // The "\1" stands apart because an octal escape takes up to three digits: joined to "198"
        // it would be read as "\11" and "98".
        const std::string list = fmt::format(
            "\1"
            "198.51.100.1\t9051\t0\t24\n{}\t{}\t0\t{}",
            host, port, version);
        loadBalancers["192.0.2.1 9052"] = {list.begin(), list.end()};
        Start();
        // The name is looked up by a worker, which needs real time. Soon gives it a millisecond
        // between the steps of half a made-up second.
        EXPECT_TRUE(Soon([&] {
            Pass(0.5f);
            return events.ends_with("AllPingsReceived ") || events.ends_with("UpdateRequired ");
        }));
        const std::string chosen = Choose();
        EXPECT_EQ(chosen, isFollowed ? fmt::format("203.0.113.10 9051{0}, 203.0.113.9 9061{0}, ", host) : "") << host << port;
    }
}

// Over the network of this machine, all at a time.
TEST_F(GatewayFinderTest, ComesThroughWhateverTheLoadBalancerDoesFirst) {
    // Without the hook the questions really go out.
    GatewayPinger::answerForTests = nullptr;
    const Bytes list = LoadBalancer::List({Gateway("198.51.100.1")}), lie{3, 127, 0, 0, 0, 0, 0, 0, 0, 0, 0};
    const struct {
        const char* what;
        bool isToPings;
        LoadBalancer::Change change;
    } cases[] = {
        {"nothing", false, [](auto&, auto&) { return Bytes(); }},
        {"too late", false,
         [](auto&, auto& answer) {
             std::this_thread::sleep_for(std::chrono::milliseconds(2100));
             return answer;
         }},
        {"to another question", false, [&](auto&, auto&) { return LoadBalancer::Reply(Bytes(18, 7), list, "key"); }},
        {"half", false, [](auto&, auto& answer) { return Bytes(answer.begin(), answer.begin() + answer.size() / 2); }},
        {"lengths that lie", false, [&](auto& question, auto&) { return LoadBalancer::Reply(question, lie, "key"); }},
        {"no echo", true, [](auto&, auto&) { return Bytes(); }},
        {"a longer echo", true, [](auto&, auto&) { return Bytes(LoadBalancer::PingSize + 1); }},
    };
    // The finder is declared after its load balancer and so is destroyed before it.
    struct Try {
        LoadBalancer balancer{engine::Listener().port};
        std::unique_ptr<GatewayFinder> finder;
        std::string events;
    };
    // A list, as its elements stay where they are while more are added.
    std::list<Try> tries;
    for (const auto& [what, isToPings, change] : cases) {
        Try& made = tries.emplace_back();
        made.balancer.key = "key";
        made.balancer.Misbehave([isToPings, change, isFirst = true](const Bytes& question, const Bytes& answer) mutable {
            const bool isPing = question.size() == LoadBalancer::PingSize;
            // The kind is compared first, so a packet of the other kind doesn't use up isFirst.
            // Only the first that fits is spoiled; the finder has to ask again to get further.
            return isPing == isToPings && std::exchange(isFirst, false) ? change(question, answer) : answer;
        });
        const GatewayEntry gateway = made.balancer.Gateways().front();
        made.finder = std::make_unique<GatewayFinder>(GatewayFinder::Setup{25, gateway.ip4, gateway.port4, "key"});
        made.finder->startCheckingLoadBalancer();
        made.finder->startDnsLookup();
    }
    // Each round sleeps for at least 1 ms but tells the finders that 50 have passed. Up to 4000
    // rounds make 200 seconds for them, enough for repeated questions.
    Soon([&] {
        for (Try& each : tries)
            for (const GatewayEvent event : each.finder->tick(0.05f)) each.events += NameOf(event) + " ";
        return std::ranges::all_of(tries, [](const Try& each) { return each.events.ends_with("AllPingsReceived "); });
    });
    auto each = tries.begin();
    // The tries were added in the order of the cases, so both can be walked side by side.
    for (const auto& [what, isToPings, change] : cases)
        EXPECT_EQ(each++->events, "LoadBalancerDone FirstPingReceived AllPingsReceived ") << what;
}

TEST_F(GatewayFinderTest, LearnsHowANetworkWithoutIPv4ReachesIt) {
    loadBalancers["64:ff9b::c633:6401 9052"] = LoadBalancer::List({Gateway("203.0.113.1"), Gateway("198.51.100.1")});
    Start("64:ff9b::c633:6401");
    Pass(1);
    EXPECT_EQ(Nat64::createIPv6_EmbeddedIPv4("192.0.2.33"), "64:ff9b::c000:221");
    // Makes Nat64 forget the prefix, which would otherwise stay for the tests that follow.
    Nat64::SetPossibleTranslatedIPv4("2001:db8::1");
}

}  // namespace
}  // namespace game
