/*
 * Runs a client against servers on this machine and checks how it connects, notices silence or a
 * lost connection, and chooses between IPv4 and IPv6 addresses. The client works in frames: a test
 * changes its settings, lets frames with made-up durations pass, and then looks at the events in
 * its inbox, its counts of attempts or the log. Handshakes take real time, so what depends on them
 * is awaited with Soon or Await and not counted in frames.
 */
#include "game/net/NetworkClient.h"

#include <gmock/gmock.h>

#include "engine/core/Log.h"
#include "engine/platform/Workers.h"
#include "engine/scene/ComponentType.h"
#include "engine/scene/Node.h"
#include "game/foundation/DebugLog.h"
#include "game/net/Types.h"
#include "tests/engine/scene/SceneTest.h"
#include "tests/game/net/GameServer.h"

namespace game {
namespace {

using testing::ElementsAre;

struct NetworkClientTest : engine::SceneTest {
    engine::LogCapture log;
    NetworkClient& client = MakeClient();

    NetworkClientTest() { DebugLog::SetEnabledLevels(DebugLevel::DNetwork); }
    ~NetworkClientTest() override {
        engine::World::Quit();
        engine::Workers::Stop();
    }

    static NetworkClient& MakeClient() {
        [[maybe_unused]] static const bool isRegistered = (RegisterNetTypes(), true);
        return *Node::Make("network")->Add<NetworkClient>();
    }
    // One frame each, until the client has such an event. Its data, or -1 when none comes.
    int64_t Await(ConnectionEventType type) {
        int64_t data = -1;
        Soon([&] {
            RunFrames();
            // This empties the inbox, so events of other kinds are lost to a later Await.
            for (const ConnectionEvent& event : client.inbox->TakeEvents())
                if (event.myType == type) data = event.data;
            return data >= 0;
        });
        return data;
    }
};

struct ConnectedClientTest : NetworkClientTest, testing::WithParamInterface<bool> {};
// Each of these tests runs twice, with manualThreading off and on.
INSTANTIATE_TEST_SUITE_P(ManualThreading, ConnectedClientTest, testing::Bool());

TEST_P(ConnectedClientTest, StaysConnected) {
    GameServer server;
    client.manualThreading = GetParam();
    client.trust = server.Trust();
    client.hostDNSUnresolved = GameServer::Host;
    client.findNewServer = [&] {
        client.setNewServer("127.0.0.1", server.Port(), "");
        return true;
    };
    int pings = 0;
    client.sendPing = [&] { pings++; };
    // Refused data isn't kept for later: the server hears 3 bytes in the end, not 6.
    EXPECT_FALSE(client.sendData(Bytes(3)));
    client.startCheckingNetwork();
    EXPECT_GT(Await(ConnectionEventType::Encrypted), 0);
    EXPECT_EQ(client.getConnectedServerIp(), "127.0.0.1");
    EXPECT_TRUE(client.sendData(Bytes(3)));
    EXPECT_TRUE(Soon([&] {
        RunFrames();
        return server.Heard().size() == 3;
    }));

    // 48 seconds of silence bring one ping and no break; the next 13 make it 61.
    RunFrames(2, 24);
    EXPECT_EQ(pings, 1);
    EXPECT_TRUE(client.connected());
    RunFrames(1, 13);  // a minute without a word
    EXPECT_FALSE(client.connected());
    EXPECT_EQ(Await(ConnectionEventType::Disconnected), 0);

    // Checking is still on, so the client comes back by itself. Further down it is stopped before
    // the socket is shut, or it could come back there too.
    RunFrames(1, 6);
    EXPECT_GT(Await(ConnectionEventType::Encrypted), 0);
    client.stopCheckingNetwork();
    client.shutdownSocket();
    EXPECT_EQ(Await(ConnectionEventType::Disconnected), 0);
    EXPECT_FALSE(client.connected());
    EXPECT_TRUE(Soon([&] { return server.CountPresent() == 0; }));

    client.startCheckingNetwork();
    EXPECT_GT(Await(ConnectionEventType::Encrypted), 0);
    EXPECT_TRUE(Soon([&] { return server.CountPresent() == 1; }));
    // The client counts itself as disconnected, but the server still has its guest. The wait below
    // gives a goodbye sent by mistake the time to arrive.
    client.zombifySocket();
    EXPECT_EQ(Await(ConnectionEventType::Disconnected), 0);
    engine::Workers::Finish(true);
    usleep(20'000);
    EXPECT_EQ(server.CountPresent(), 1u);  // as it believes
    server.HangUp();
}

TEST_F(NetworkClientTest, KeepsTheLastOfThoseThatWin) {
    GameServer server;
    client.trust = server.Trust();
    client.hostDNSUnresolved = "old.test";
    client.hostDNSUnresolvedOverride = GameServer::Host;
    client.tryIPv4andIPv6Simultaneous = true;
    client.setNewServer("127.0.0.1", server.Port(), "::ffff:127.0.0.1");
    client.startCheckingNetwork();
    // The client looks when both are through.
    EXPECT_TRUE(Soon([&] { return server.guests == 2; }));
    // No frame has run yet, so at its next look the client finds both handshakes done and has to
    // choose one.
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    EXPECT_GT(Await(ConnectionEventType::Encrypted), 0);
    EXPECT_EQ(client.getConnectedServerIp(), "127.0.0.1");
    EXPECT_EQ(log.Count("another connection encrypted before ::ffff:127.0.0.1"), 1);
    client.shutdownSocket();
}

TEST_F(NetworkClientTest, TriesTheAddressesInTurns) {
    const struct {
        bool isIPv6First, isSimultaneous;
        const char *ip4, *ip6;
        // Attempts by IPv4 and by IPv6. In turns they go 1|0, 1|1, 2|1. Both at once start with
        // 1|1, but when IPv6 comes first it has the first round alone: 0|1, then 1|2. An empty
        // address is passed over, and the other gets every round.
        std::vector<std::pair<int, int>> tried;  // after each round
    } cases[] = {
        {false, false, "a", "b", {{1, 0}, {1, 1}, {2, 1}}}, {true, false, "a", "b", {{0, 1}, {1, 1}, {1, 2}}},
        {false, true, "a", "b", {{1, 1}, {2, 2}, {3, 3}}},  {true, true, "a", "b", {{0, 1}, {1, 2}, {2, 3}}},
        {true, true, "a", "", {{1, 0}, {2, 0}, {3, 0}}},    {false, false, "", "b", {{0, 1}, {0, 2}, {0, 3}}},
    };
    for (const auto& [isIPv6First, isSimultaneous, ip4, ip6, expected] : cases) {
        client.stopCheckingNetwork();
        client.tryIPv6First = isIPv6First;
        client.tryIPv4andIPv6Simultaneous = isSimultaneous;
        client.setNewServer(ip4, 1, ip6);  // no addresses, so that nobody is called
        client.startCheckingNetwork();
        std::vector<std::pair<int, int>> tried;
        for (size_t round = 0; round < expected.size(); round++) {
            tried.emplace_back(client.tried_ipv4, client.tried_ipv6);
            RunFrames(2, 3);
        }
        EXPECT_EQ(tried, expected) << isIPv6First << isSimultaneous << ip4 << ip6;
    }
}

// Without threads of their own there is one at a time, and a server's other address follows at once.
TEST_F(NetworkClientTest, GoesOnWithTheOtherAddress) {
    // The listener is gone at the end of this line, so nobody listens at its port any more.
    const uint16_t closed = engine::Listener().port;
    client.manualThreading = false;
    client.setNewServer("127.0.0.1", closed, "::ffff:127.0.0.1");
    client.startCheckingNetwork();
    std::string tried;
    for (int i = 0; i < 14; i++) {
        tried += std::to_string(client.tried_ipv4 + client.tried_ipv6);
        RunFrames(1, 0.5f);
    }
    // One digit for each half second. The second address follows after a single frame, the third
    // attempt only after 12 of them, which is 6 seconds from the start.
    EXPECT_EQ(tried, "12222222222233");
}

TEST_F(NetworkClientTest, WaitsForThoseThatHang) {
    engine::Listener silent;
    client.setNewServer("127.0.0.1", silent.port, "");
    // On hold, 18 seconds pass without an attempt.
    client.onHold = true;
    client.startCheckingNetwork();
    RunFrames(3, 6);
    EXPECT_EQ(client.tried_ipv4, 0);
    client.onHold = false;
    // Four frames of 6 seconds would do for four attempts, but three are still open by then, so
    // the fourth becomes a line in the log.
    RunFrames(4, 6);
    EXPECT_EQ(client.tried_ipv4, 3);
    EXPECT_EQ(log.Count("too many connection attempts open 3"), 1);
}

}  // namespace
}  // namespace game
