#include "game/net/ServerConnection.h"

#include <gmock/gmock.h>

#include <climits>

#include "engine/core/Log.h"
#include "engine/platform/Workers.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/net/AsyncConnection.h"
#include "game/net/ThreadedConnection.h"
#include "game/net/packets/DataChunkPacket.h"
#include "game/net/packets/PingPacket.h"
#include "game/net/packets/PongPacket.h"
#include "game/net/packets/SaveDataPacket.h"
#include "tests/game/net/GameServer.h"

namespace game {
namespace {

Bytes operator+(Bytes first, const Bytes& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

template <class Packet>
Bytes Times(int64_t ticks, int64_t ticksServer = 0) {
    Packet packet;
    packet.ticks = ticks;
    packet.ticksServer = ticksServer;
    return Written(packet);
}

Bytes Save(size_t size) {
    SaveDataPacket packet;
    packet.saveData.resize(size);
    return Written(packet);
}

Bytes Part(int remaining, Bytes data) {
    DataChunkPacket packet;
    packet.dataRemaining = remaining;
    packet._data = std::move(data);
    return Written(packet);
}

enum class Kind { Threaded, Async };

struct ServerConnectionTest : testing::TestWithParam<Kind> {
    engine::LogCapture log;
    const std::shared_ptr<ConnectionInbox> inbox = std::make_shared<ConnectionInbox>();
    std::string packets, events;  // names
    std::shared_ptr<ServerConnection> connection;

    ~ServerConnectionTest() override {
        connection = nullptr;
        engine::Workers::Stop();
    }

    void Start(uint16_t port, ServerTrust trust, const std::string& host = GameServer::Host) {
        Start({.ip = "127.0.0.1", .port = port, .host = host}, std::move(trust));
    }
    void Start(const ServerConnection::Target& target, ServerTrust trust) {
        if (GetParam() == Kind::Threaded)
            connection = ThreadedConnection::Start(target, std::move(trust), inbox);
        else
            connection = AsyncConnection::Start(target, std::move(trust), inbox);
    }
    // An AsyncConnection ends with its last owner.
    void End() {
        connection->stop();
        connection = nullptr;
    }
    bool TicksUntil(const std::function<bool()>& isDone) {
        return Soon([&] {
            connection->tick(0.0001f);
            return isDone();
        });
    }
    bool TicksUntil(ConnectionState state) {
        return TicksUntil([&] { return connection->state == state; });
    }
    void Read() {
        for (const auto& packet : inbox->TakePackets()) packets += NameOf(packet->m_id) + " ";
        for (const ConnectionEvent& event : inbox->TakeEvents()) {
            const std::string name = NameOf(event.myType) + " ";
            if (!events.ends_with(name)) events += name;
        }
    }
};

TEST_P(ServerConnectionTest, HandsOnWhatTheServerSays) {
    const bool isThreaded = GetParam() == Kind::Threaded;
    const Bytes last = Frame(PacketId::Version, Bytes(18));
    const Bytes inside = Times<PingPacket>(1) + Times<PongPacket>(2);
    const Bytes more = Times<PingPacket>(1, 10240);
    const Bytes tooLong{0, 0xa0, 0, 0, 0, 1};  // 10,485,760
    auto piece = [&](int from, int to) { return Bytes(inside.begin() + from, inside.begin() + to); };
    const struct {
        const char* what;
        Bytes greeting;
        std::string packets, events;
        Bytes answer;
        bool isKept = true;
    } cases[] = {
        {"answers to pings and to commands", Times<PongPacket>(TimeTools::getTicks()) + Times<PongPacket>(9'999'999),
         "Pong Pong ", "Ping "},
        {"more than the buffer holds",
         Save(400'000),
         isThreaded ? "SaveDataQuenby " : "",
         isThreaded ? "WaitingForMoreData " : "",
         {},
         isThreaded},
        {"parts", Part(34, piece(0, 10)) + Part(14, piece(10, 30)) + Part(0, piece(30, 44)), "Ping Pong ", "WaitingForMoreData ",
         more + more},
        {"parts within parts", Part(0, Part(0, inside)), "", "", {}, false},
        {"parts of too much", Part(10'485'759, piece(0, 1)), "", "", {}, false},
        {"parts of less than nothing", Part(-1, piece(0, 10)), "", "", {}, false},
        {"parts without an end", Part(44, {}) + Part(44, {}), "", "WaitingForMoreData ", more, false},
        {"a frame that is too long", tooLong, "", "", {}, false},
    };
    for (const auto& [what, greeting, expectedPackets, expectedEvents, answer, isKept] : cases) {
        SCOPED_TRACE(what);
        packets = events = "";
        inbox->canSendPackets = true;
        inbox->countDownloadsLost = 1;
        GameServer server(greeting + last);
        Start(server.Port(), server.Trust());
        EXPECT_TRUE(TicksUntil([&] {
            Read();
            return packets.ends_with("Version ") || connection->state == ConnectionState::Stopped;
        }));
        EXPECT_EQ(connection->state == ConnectionState::Encrypted, isKept);
        EXPECT_EQ(packets, expectedPackets + (isKept ? "Version " : ""));
        EXPECT_EQ(events, "ConnectOkStartHandshake " + expectedEvents);
        EXPECT_TRUE(TicksUntil([&] { return server.Heard().size() >= answer.size(); }));
        EXPECT_EQ(server.Heard(), answer);
        End();
    }
}

TEST_P(ServerConnectionTest, WaitsForItsReader) {
    constexpr size_t Count = 50'000;
    Bytes greeting;
    for (size_t i = 0; i < Count; i++) greeting = std::move(greeting) + Times<PongPacket>(1);
    GameServer server(greeting);
    Start(server.Port(), server.Trust());
    EXPECT_TRUE(TicksUntil([&] { return inbox->IsFull(); }));
    for (int i = 0; i < 50; i++) TicksUntil([] { return true; }), usleep(1000);
    size_t read = inbox->TakePackets().size();
    EXPECT_LT(read, 5000u);
    EXPECT_TRUE(TicksUntil([&] { return (read += inbox->TakePackets().size()) == Count; }));
    End();
}

TEST_P(ServerConnectionTest, TalksOpenlyIfWanted) {
    const Bytes greeting = Frame(PacketId::Version, Bytes(18)), answer = Times<PingPacket>(7);
    engine::Listener listener;
    Bytes heard(answer.size());
    std::thread server([&] {
        const int guest = accept(listener.handle, nullptr, nullptr);
        write(guest, greeting.data(), greeting.size());
        recv(guest, heard.data(), heard.size(), MSG_WAITALL);
        close(guest);
    });
    const ServerConnection::Target target{.ip = "127.0.0.1", .port = listener.port, .useTls = false};
    Start(target, {});
    EXPECT_TRUE(TicksUntil(ConnectionState::Encrypted));
    EXPECT_TRUE(TicksUntil([&] {
        Read();
        return packets == "Version ";
    }));
    EXPECT_TRUE(connection->send(answer));
    EXPECT_TRUE(TicksUntil(ConnectionState::Stopped));
    server.join();
    EXPECT_EQ(heard, answer);
    End();
}

TEST_P(ServerConnectionTest, SendsInOrder) {
    GameServer server;
    Start(server.Port(), server.Trust());
    EXPECT_FALSE(connection->send(Bytes(10)));
    ASSERT_TRUE(TicksUntil(ConnectionState::Encrypted));
    Bytes all;
    for (int i = 0; i < 100; i++) {
        const Bytes frames(static_cast<size_t>(i) * 50, static_cast<uint8_t>(i));
        EXPECT_TRUE(connection->send(frames));
        all = all + frames;
    }
    EXPECT_TRUE(TicksUntil([&] { return server.Heard().size() >= all.size(); }));
    const Bytes goodbye(1000, 200);
    EXPECT_TRUE(connection->send(goodbye));
    connection->stop();
    EXPECT_FALSE(connection->send(Bytes(10)));
    all = all + goodbye;
    EXPECT_TRUE(Soon([&] { return server.Heard().size() >= all.size(); }));
    EXPECT_EQ(server.Heard(), all);
    End();
}

TEST_P(ServerConnectionTest, TalksOnlyWithTheServer) {
#ifdef NDEBUG
    constexpr ConnectionState Unchecked = ConnectionState::Stopped;
#else
    constexpr ConnectionState Unchecked = ConnectionState::Encrypted;
#endif
    GameServer server, other;
    const struct {
        const char* what;
        const char* host;
        ServerTrust trust;
        ConnectionState end;
    } cases[] = {
        {"pinned", GameServer::Host, server.Trust(), ConnectionState::Encrypted},
        {"for tests", GameServer::Host, {other.Authorities(), server.Authorities()}, ConnectionState::Encrypted},
        {"another name", "other.test", server.Trust(), ConnectionState::Stopped},
        {"no name", "", server.Trust(), ConnectionState::Stopped},
        {"another authority", GameServer::Host, other.Trust(), ConnectionState::Stopped},
        {"only the root", GameServer::Host, {{server.Authorities()[1]}}, ConnectionState::Stopped},
        {"nobody to trust", GameServer::Host, {}, ConnectionState::Stopped},
        {"no check, for developers", "other.test", {.certCheck_IgnoreAllErrors = true}, Unchecked},
    };
    for (const auto& [what, host, trust, end] : cases) {
        Start(server.Port(), trust, host);
        EXPECT_TRUE(TicksUntil(end)) << what;
        End();
    }
}

TEST_P(ServerConnectionTest, EndsAtOnceWhereverItIs) {
    engine::Listener silent;
    GameServer server, rude({}, true);
    const struct {
        uint16_t port;
        ConnectionState reached;
    } cases[] = {
        {silent.port, ConnectionState::NotConnected},
        {silent.port, ConnectionState::Handshake},
        {server.Port(), ConnectionState::Encrypted},
        {rude.Port(), ConnectionState::Stopped},  // by itself
    };
    for (const auto& [port, reached] : cases) {
        Start(port, port == rude.Port() ? rude.Trust() : server.Trust());
        EXPECT_TRUE(reached == ConnectionState::NotConnected || TicksUntil(reached));
        connection->stop();
        EXPECT_TRUE(TicksUntil(ConnectionState::Stopped)) << NameOf(reached);
        End();
    }
}

INSTANTIATE_TEST_SUITE_P(Kinds, ServerConnectionTest, testing::Values(Kind::Threaded, Kind::Async));

}  // namespace
}  // namespace game
