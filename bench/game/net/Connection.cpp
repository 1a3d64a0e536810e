/*
 * Times the client's connection to a server of its own: a frame in which nothing is said, and the
 * longest frame while a lost connection comes back. A Session logs in when it is made and takes
 * everything down at its end. The benchmarks run the frames by hand and choose how much game time
 * passes in each.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/platform/Workers.h"
#include "engine/scene/ComponentType.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"
#include "game/app/MainBase.h"
#include "game/data/storage/AccountRecord.h"
#include "game/foundation/DebugLog.h"
#include "game/net/NetworkClient.h"
#include "game/net/PacketHandler.h"
#include "tests/game/net/AccountServer.h"

namespace game {
namespace {

// A player who is logged in at a server on this machine, and nothing else.
struct Session {
    engine::LogCapture log;
    AccountServer server;
    // The session plays with a fresh account; the one that was there before is kept and put back
    // by the destructor.
    const std::shared_ptr<AccountRecord> before = std::exchange(MainBase::account, std::make_shared<AccountRecord>());
    NetworkClient* client = Node::Make("network")->Add<NetworkClient>();
    PacketHandler* handler = Node::Make("packets")->Add<PacketHandler>();

    Session() {
        DebugLog::SetEnabledLevels({});
        client->GeneralAssets_NetworkClientChanges_2 = 2;
        client->trust = server.game.Trust();
        client->hostDNS = "127.0.0.1";
        client->hostGamePort = server.game.Port();
        handler->puzzleKey = AccountServer::PuzzleKey;
        RunFrame(0.01f);
        handler->startConnecting();
        Await(true);
    }
    ~Session() {
        World::Quit();
        engine::Workers::Stop();
        // Last, so that whatever still runs while the world quits sees the session's account.
        MainBase::account = before;
    }

    // Seconds of the main thread.
    static double RunFrame(float passed) {
        engine::Time::Advance(passed);
        const auto start = std::chrono::steady_clock::now();
        engine::Frame::Run();
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    }
    // The longest frame until then.
    double Await(bool canSendPackets) {
        double longest = 0;
        // Each check runs one frame of 0.01 seconds and then asks the handler.
        Soon([&] {
            longest = std::max(longest, RunFrame(0.01f));
            return handler->canSendPackets() == canSendPackets;
        });
        return longest;
    }
};

// A frame while nobody says anything.
void IdleConnection(benchmark::State& state) {
    Session session;
    // Game time almost stands still: a million of these frames make one second.
    for (auto _ : state) Session::RunFrame(1e-6f);
    if (!session.handler->canSendPackets()) state.SkipWithError("the connection is lost");
}
BENCHMARK(IdleConnection)->Unit(benchmark::kMicrosecond);

// The longest frame from the loss of the connection to the next login.
void Reconnect(benchmark::State& state) {
    Session session;
    for (auto _ : state) {
        session.handler->ResetConnection();
        const double lost = Session::RunFrame(6);
        // Twelve seconds of game time pass in two frames, without real waiting. The values in the
        // braces are evaluated from left to right, so the second long frame comes before Await.
        state.SetIterationTime(std::max({lost, Session::RunFrame(6), session.Await(true)}));
    }
    if (!session.handler->canSendPackets()) state.SkipWithError("it didn't come back");
}
BENCHMARK(Reconnect)->Unit(benchmark::kMicrosecond)->UseManualTime()->Iterations(50);

}  // namespace
}  // namespace game
