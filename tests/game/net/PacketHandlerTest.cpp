/*
 * Plays the whole game against an account server on this machine and checks what the two say to
 * each other, from the first version packet through puzzle, registration and login to saves,
 * configurations and social requests. A test connects, waits for a session, often breaks it on
 * purpose, and then compares the words the server has heard, the player's coins or the log. The
 * server answers on threads of its own, so its state is changed under its lock where it may be in
 * use, and results are awaited. Time in the game passes only by frames, which lets a test step
 * right up to a timeout.
 */
#include "game/net/PacketHandler.h"

#include <random>

#include "engine/platform/Workers.h"
#include "game/data/storage/AccountRecord.h"
#include "game/data/storage/LoadSaveDataQuery.h"
#include "game/data/storage/WriteAccountJob.h"
#include "game/foundation/tools/StringSplitTools.h"
#include "game/net/NetworkClient.h"
#include "game/net/packets/BossPassedPacket.h"
#include "game/net/packets/ClaimPromoCodeResponse.h"
#include "game/net/packets/HighscoresPacket.h"
#include "game/net/packets/SaveChangesPacket.h"
#include "game/net/packets/SaveDataItemsPacket.h"
#include "game/net/packets/StageValuesPacket.h"
#include "game/texts/LocalizationTexts.h"
#include "tests/game/data/PlayerTest.cpp"  // the fixture belongs to another test program
#include "tests/game/net/AccountServer.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

// A player at home.
class PacketHandlerTest : public PlayerTest {
protected:
    // The hook is shared by the whole program and holds this fixture, so the destructor has to
    // take it out again.
    PacketHandlerTest() {
        features->networking = true;
        // It isn't found at the first try.
        DnsResolver::answerForTests = [this](const std::string& host) {
            // The count rises only for the right host: the first lookup sees 0 and fails, and
            // later ones succeed.
            const bool isKnown = host == GameServer::Host && lookups++ > 0;
            return isKnown ? std::vector<std::string>{"::ffff:127.0.0.1"} : std::vector<std::string>();
        };
    }
    ~PacketHandlerTest() override {
        // The game and the workers stop first, since a lookup that is still under way would use
        // the hook and this fixture's count.
        Leave();
        engine::Workers::Stop();
        DnsResolver::answerForTests = nullptr;
    }

    void Connect() { ConnectTo(server.game.Port(), server.game.Trust()); }
    void ConnectTo(uint16_t port, const ServerTrust& trust) {
        Play();
        // With all levels on, the tests can wait for lines in the log, and a secret written at any
        // level would be found there.
        DebugLog::SetEnabledLevels(static_cast<DebugLevel>(-1));
        MainBase::_instance->SetGameState(GameState::MainMenu);
        Find(port, trust);
        // The first lookup fails, so it takes some frames of half a second until the client has an
        // address and begins to call.
        WaitUntil([&] {
            RunFrames(1, 0.5f);
            return client->isCheckingNetwork();
        });
    }
    // Makes a fresh client and handler and points them at the server. Tests that need another game
    // state or other features call this directly instead of ConnectTo.
    void Find(uint16_t port, const ServerTrust& trust) {
        client = Node::Make("network")->Add<NetworkClient>();
        handler = Node::Make("packets")->Add<PacketHandler>();
        handler->puzzleKey = AccountServer::PuzzleKey;
        client->GeneralAssets_NetworkClientChanges_2 = 2;
        client->manualThreading = manualThreading;
        client->trust = trust;
        client->hostDNS = GameServer::Host;
        client->hostGamePort = port;
        RunFrames();
        handler->startConnecting();
    }
    // What the server has heard is thrown away after the break and before the 6 seconds that bring
    // the next attempt. So the words that a test reads afterwards belong to the new connection
    // alone.
    void ConnectAgain() {
        handler->ResetConnection();
        RunFrames(2);
        server.TakeHeard();
        RunFrames(1, 6);
    }
    void AwaitSession() {
        WaitUntil([&] { return handler->canSendPackets(); });
        // Two more frames, for what the game does once packets may be sent.
        RunFrames(2);
    }
    // Through all that breaks meanwhile.
    void AwaitSameSave() {
        // Stays true once it has been seen: the connection may break again right afterwards, and
        // no further frame is run that could change the save. Equal generations alone aren't
        // enough, as there must be a session too.
        bool isSame = false;
        WaitUntil([&] {
            if (!isSame) RunFrames(1, 0.02f);
            return isSame = isSame || (handler->canSendPackets() && server.Save().generationCount == Values().generationCount);
        });
    }
    // From now on he plays in the installation that has its data there, with the same account.
    void MoveTo(const std::string& data) {
        // A copy, because leaving and launching replace the account of the running game.
        const AccountRecord account = *MainBase::account;
        Leave();
        setenv("XDG_DATA_HOME", data.c_str(), true);
        Application::SetName("program", "1.2");
        MainBase::account = nullptr;
        Launch();
        // An installation that is new here starts with an account of its own. It is overwritten
        // both in memory and in the database, and the jobs are awaited, so that the next start
        // finds the shared account on the disk.
        if (MainBase::account->accountId != account.accountId)
            Database::instance->executeAsync(std::make_shared<WriteAccountJob>(*MainBase::account = account));
        WaitForJobs();
        Leave();
    }
    void Present(const SaveDataPacket& save) {
        const std::lock_guard guard(server.lock);
        server.save = save;
    }

    // A save from another device.
    SaveDataPacket SaveWith(int coins, int generation) {
        UserDataValues values;
        // Goes through the serialized form to get a copy of the present values, so the player's
        // own stay as they are.
        EXPECT_TRUE(values.Deserialize(Values().Serialize()));
        values.SetInt(IntValueKey::Coins, coins);
        SaveDataPacket made;
        made.version = 1;
        made.generationCount = generation;
        made.saveData = values.Serialize();
        // The hash covers the data, so it comes after the last change to it. A test that wants a
        // damaged save changes the hash afterwards.
        const SaveHash hash = SaveBlock::ComputeHash(made.saveData, 1);
        made.hash.assign(hash.begin(), hash.end());
        return made;
    }

    AccountServer server;
    std::atomic<int> lookups = 0;
    bool manualThreading = true;  // of the next client
    NetworkClient* client = nullptr;
    PacketHandler* handler = nullptr;
};

TEST_F(PacketHandlerTest, MakesAnAccountAndLogsInWithIt) {
    Connect();
    AwaitSession();
    // The puzzle belongs to the registration: the second connection has an account and goes from
    // version straight to login.
    EXPECT_EQ(server.TakeHeard(), "version puzzle register login ");
    EXPECT_TRUE(handler->isLoggedIn());
    const AccountRecord account = *MainBase::account;
    EXPECT_EQ(account.accountId, AccountServer::FirstId);
    EXPECT_EQ(account.name, "Zoe");
    EXPECT_EQ(account.password.size(), 20u);

    ConnectAgain();
    EXPECT_FALSE(handler->canSendPackets());
    AwaitSession();
    EXPECT_EQ(server.TakeHeard(), "version login ");

    // The server has lost it.
    server.accounts[AccountServer::FirstId] = "another";
    ConnectAgain();
    WaitUntil([&] { return MainBase::account->accountId == 1; });
    EXPECT_EQ(MainBase::account->password, "");
    RunFrames(2);
    RunFrames(1, 6);
    AwaitSession();
    EXPECT_EQ(server.TakeHeard(), "version login version puzzle register login ");
    EXPECT_EQ(MainBase::account->accountId, AccountServer::FirstId + 1);
    // Both passwords, the session's token and the first id; the log has been written at all levels
    // since the start.
    for (const std::string& secret : {account.password, MainBase::account->password, std::to_string(AccountServer::Token),
                                      std::to_string(AccountServer::FirstId)})
        EXPECT_THAT(log.Text(), Not(HasSubstr(secret)));
}

// The features, which are read when it already stands there, send it to another server.
TEST_F(PacketHandlerTest, GoesWhereTheFeaturesSay) {
    // Only the test office's name is known here. The first call in Find therefore leads nowhere,
    // and a session shows that the second startConnecting has read the features again.
    DnsResolver::answerForTests = [](const std::string& host) {
        return host == "office.test" ? std::vector<std::string>{"::ffff:127.0.0.1"} : std::vector<std::string>();
    };
    Play();
    Find(server.game.Port(), server.game.Trust());
    features->officeServerTest = true;
    Settings::instance->generalAssetsSettings = std::make_shared<GeneralAssetsSettings>();
    Settings::instance->generalAssetsSettings->officeTestServerDns = "office.test";
    handler->startConnecting();
    AwaitSession();
}

TEST_F(PacketHandlerTest, EndsSessionsThatHang) {
    // One configuration on offer, so that after the login there is a download which can hang as
    // well.
    server.offer.configs = {{.version = 1, ._id = 1, .configType = 4}};
    server.offer.numConfigs = 1;
    const struct {
        const char* silentAfter;
        float seconds;
        int progress;
    } cases[] = {{"version ", 5, 6}, {"puzzle ", 5, 7}, {"register ", 5, 7}, {"login ", 10, 7}, {"configs:4 ", 5, 9}};
    // Set before the first connection too. If that one got through, there would be an account
    // already, and neither puzzle nor register would be heard in their turn.
    server.silentAfter = cases[0].silentAfter;
    Connect();
    for (const auto& [last, seconds, progress] : cases) {
        {
            const std::lock_guard guard(server.lock);
            server.silentAfter = last;
        }
        ConnectAgain();
        WaitUntil([&] { return server.HasHeard(last); });
        // Half a second before the limit it still waits, and a tenth after it the connection is
        // gone: 4.5 and 5.1 seconds, or 9.5 and 10.1 for the login.
        RunFrames(1, seconds - 0.5f);
        EXPECT_TRUE(client->connected()) << last;
        EXPECT_EQ(handler->connectingToServerProgress(), progress);
        RunFrames(1, 0.6f);
        RunFrames(2);
        EXPECT_FALSE(client->connected()) << last;
    }
    // Only the last case was cut off in the middle of a download.
    EXPECT_EQ(client->inbox->countDownloadsLost, 1);
}

// It hangs up together with its "no" to the password.
TEST_F(PacketHandlerTest, HearsTheLastWord) {
    Connect();
    AwaitSameSave();
    server.accounts[AccountServer::FirstId] = "another";
    // 48 bytes of versions and 81 of login make 129, so the cut comes 41 bytes later, with the end
    // of the answer. The client must read what has arrived before it deals with the closed
    // connection.
    server.game.bytesUntilCut = 170;  // two versions of 24, the login of 81, the answer
    ConnectAgain();
    WaitUntil([&] { return MainBase::account->accountId == 1; });
}

TEST_F(PacketHandlerTest, LogsInOnlyWithAServerOfItsVersion) {
    server.version = 26;
    Connect();
    WaitUntil([&] { return log.Count("server version not ok 26") == 1; });
    // Twelve more seconds bring neither a login nor a second attempt.
    RunFrames(2, 6);
    EXPECT_EQ(server.TakeHeard(), "version ");
}

TEST_F(PacketHandlerTest, PlaysOnWithoutAServerThatItTrusts) {
    // Each case has one thing wrong. Both certificates are pinned, so the one issued by root
    // directly fails although root itself is known: the server's must come from between.
    const engine::Identity root = engine::Issue("root"), between = engine::Issue("between", &root);
    const struct {
        const char* what;
        engine::Identity identity;
        int newestVersion = TLS1_3_VERSION;
    } cases[] = {{"another host", engine::Issue("other.test", &between)},
                 {"another authority", engine::Issue(GameServer::Host, &root)},
                 {"expired", engine::Issue(GameServer::Host, &between, -9, -3)},
                 {"an old version", engine::Issue(GameServer::Host, &between), TLS1_1_VERSION}};
    for (const auto& [what, identity, newestVersion] : cases) {
        std::atomic<int> talks = 0;
        engine::TlsServer stranger(
            identity, {between}, [&](SSL*) { talks++; }, newestVersion);
        // The client asks for gateways at the port after the game's, so each stranger needs a
        // balancer of its own that names it.
        LoadBalancer balancer(stranger.Port());
        // The log goes on through all cases, so each waits for a line beyond those already there.
        const int refused = log.Count("no encryption with");
        ConnectTo(stranger.Port(), {.pinnedCertificates = {between.Pem(), root.Pem()}});
        WaitUntil([&] { return log.Count("no encryption with") > refused; });
        const int coins = Player().CurrentCoinAmount();
        Player().CoinsGiven(5, CurrencyGainReason::none, false);
        RunFrames(3, 1);
        EXPECT_FALSE(client->connected()) << what;
        // The handshake itself must fail: the stranger doesn't get to talk with the client even
        // once.
        EXPECT_EQ(talks, 0) << what;
        // The coins were earned without a server, and they must come back from the disk.
        PlayAgain();
        EXPECT_EQ(Player().CurrentCoinAmount(), coins + 5) << what;
        // Ends the client before its stranger and balancer go out of scope.
        Leave();
    }
}

TEST_F(PacketHandlerTest, PingsAndKnowsTheServersTime) {
    Connect();
    // Without a server's time the handler falls back on the clock of this machine. 10,000,000
    // ticks are one second.
    EXPECT_NEAR(static_cast<double>(handler->getTicksServer()), static_cast<double>(TimeTools::getTicks()), 1e7);
    std::vector<int> answered;
    auto note = [&](int ping) { return [&answered, ping](int64_t) { answered.push_back(ping); }; };
    // Its callback must not be called later either: only 1 and 2 turn up among the answers.
    handler->sendPing(5, note(0), false);  // nobody is there yet
    AwaitSession();
    server.TakeHeard();
    handler->sendPing(1, nullptr, true);
    handler->sendPing(1, nullptr, false);
    handler->sendPing(20'000'000, note(1), true);
    handler->sendPing(20'000'000, note(2), true);
    WaitUntil([&] { return answered.size() == 2; });
    // Both pings carry the same number, and the callback of the later one is called first.
    EXPECT_THAT(answered, ElementsAre(2, 1));
    EXPECT_EQ(server.TakeHeard(), "ping10000000 ping1 ping20000000 ping20000000 ");
    RunFrames(1, 3);
    // The server counts its ticks from the epoch, the handler from the start of its own calendar,
    // hence the difference. Three seconds of frames have moved the time on by 3e7 ticks.
    EXPECT_NEAR(static_cast<double>(handler->getTicksServer() - TimeTools::TicksEpoch - AccountServer::Ticks), 3e7, 1e6);
    // Times at the ends of the range are turned down, and the clock below still shows three
    // seconds.
    for (const int64_t lie : {INT64_MIN, INT64_MAX}) handler->SetServerTime(lie);
    EXPECT_NEAR(handler->elapsedSinceServerTicks(AccountServer::Ticks + TimeTools::TicksEpoch), 3, 0.1);
    EXPECT_NEAR(handler->GetServerTimeInIntFormatMinusEpoch(), AccountServer::Ticks / 10'000'000 + 3, 1);
}

// Whoever wants takes packets instead of the game, or after it.
TEST_F(PacketHandlerTest, LetsOthersListen) {
    server.answerOthers = [](NetPacket& packet) { return Written(packet); };
    Connect();
    AwaitSession();
    // A reference into the handler's table, so the changes below work at once on the next pong.
    PacketHandler::PacketStats& pongs = handler->packetInfos[static_cast<size_t>(PacketId::Pong)];
    std::string heard;
    auto note = [&](const char* what) { return [&heard, what](auto&&) { heard += what; }; };
    auto ping = [&] {
        heard = "";
        EXPECT_TRUE(handler->sendPing(0, note("game "), true));
        EXPECT_TRUE(handler->socialEvents.tryClaimPromoCode("a"));  // the answer to that comes later
        // The promo code's answer follows the pong. Once it is there, the pong has been dealt
        // with, even in the case where nothing is heard of it.
        WaitUntil([&] { return handler->socialEvents.canTryToClaimPromoCode(); });
        return heard;
    };
    EXPECT_EQ(ping(), "game ");
    pongs.handlerAfter = note("after ");
    EXPECT_EQ(ping(), "game after ");
    pongs.handlerBefore = note("before ");
    // A handler before takes the game's place, while the one after still runs.
    EXPECT_EQ(ping(), "before after ");
    pongs.disableReceive = true;
    EXPECT_EQ(ping(), "");
    // The fourth pong was dropped before it was counted.
    EXPECT_EQ(pongs.countReceived, 3);
    // The same switch also stops a packet from being sent.
    handler->packetInfos[static_cast<size_t>(PacketId::Ping)].disableReceive = true;
    EXPECT_FALSE(handler->sendPing(0, nullptr, true));
}

TEST_F(PacketHandlerTest, SendsSeveralPacketsTogether) {
    SaveChangesPacket changes;
    SaveDataItemsPacket items;
    BossPassedPacket passed;
    StageValuesPacket stage;
    Connect();
    EXPECT_FALSE(handler->sendPacket_SaveChanges(changes, true));
    AwaitSession();
    SaveDataPacket save = PacketHandler::MakeSaveDataPacket(Values());
    EXPECT_TRUE(LoadSaveDataQuery::VerifyHash(save.version, save.saveData, save.hash));
    Bytes all;
    // The packets stand here in the order in which they are sent below, since their bytes are
    // compared as one piece.
    for (NetPacket* packet : std::initializer_list<NetPacket*>{&changes, &items, &passed, &save, &stage}) {
        const Bytes frame = Written(*packet);
        all.insert(all.end(), frame.begin(), frame.end());
    }
    // The first four ask to wait, and the last one sends them all. The server has to find the five
    // frames side by side, somewhere behind those of the login.
    EXPECT_TRUE(handler->sendPacket_SaveChanges(changes, false));
    EXPECT_TRUE(handler->sendPacket_SaveDataItems(items, false));
    EXPECT_TRUE(handler->sendPacket_BossPassed(passed, false));
    EXPECT_TRUE(handler->sendPacket_SaveData(save, false));
    EXPECT_TRUE(handler->sendPacket_GetBossDifficulty(stage, true));
    WaitUntil([&] {
        const Bytes heard = server.game.Heard();
        return !std::ranges::search(heard, all).empty();
    });
}

// The server says again what it has said before.
TEST_F(PacketHandlerTest, AnswersOnlyOnce) {
    // Shared, because the server keeps the function beyond the end of this test's body.
    const auto saves = std::make_shared<std::atomic<int>>(0);
    server.answerOthers = [saves](NetPacket& packet) {
        if (packet.m_id == PacketId::SaveDataQuenby) {
            ++*saves;
            // An empty save is older than the player's. Each such answer could make the client
            // send its own again, and so on without end; the test allows fewer than five rounds.
            SaveDataPacket old;
            return Written(old);
        }
        SessionInfoPacket version;
        version.version = 25;
        version.sessionToken = AccountServer::Token;
        AccountActionPacket puzzle;
        puzzle.action = 1;
        Bytes all = Written(packet);
        for (NetPacket* next : std::initializer_list<NetPacket*>{&version, &puzzle}) {
            const Bytes frame = Written(*next);
            // Each goes to the front, so the client gets puzzle, version and then the real answer.
            // When that has arrived, the repeated ones have been read.
            all.insert(all.begin(), frame.begin(), frame.end());
        }
        return all;
    };
    Connect();
    AwaitSession();
    server.TakeHeard();
    EXPECT_TRUE(handler->socialEvents.tryClaimPromoCode("a"));
    WaitUntil([&] { return handler->socialEvents.canTryToClaimPromoCode() && *saves > 0; });
    for (int i = 0; i < 50; i++) RunFrames(), usleep(1000);
    EXPECT_LT(*saves, 5);
    EXPECT_TRUE(client->connected());
    // Neither a second login nor a second registration has followed.
    EXPECT_EQ(server.TakeHeard(), "");
}

TEST_F(PacketHandlerTest, KeepsTheNewestSaveOnBothSides) {
    Connect();
    AwaitSession();
    const int present = Values().generationCount;
    // Newer than all the others by its generation, so only the wrong hash can keep it out.
    auto damaged = SaveWith(70, present + 9);
    damaged.hash[5]++;
    const struct {
        SaveDataPacket sent;
        int coins;
    } cases[] = {{SaveWith(90, present + 5), 90}, {SaveWith(80, present + 5), 90}, {damaged, 90}, {SaveWith(60, INT32_MAX), 90}};
    for (const auto& [sent, coins] : cases) {
        Present(sent);
        ConnectAgain();
        AwaitSession();
        EXPECT_EQ(Player().CurrentCoinAmount(), coins);
    }
    // With an empty save on the server it is the client's turn to bring its own, and its
    // generation has to pass that of the save it took over.
    Present({});
    Player().SetInt(IntValueKey::Coins, 100);
    Player().SaveAndSend();
    AwaitSameSave();
    const SaveDataPacket save = server.Save();
    EXPECT_GT(save.generationCount, present + 5);
    EXPECT_TRUE(LoadSaveDataQuery::VerifyHash(save.version, save.saveData, save.hash));

    // Without a connection the send fails with one line in the log.
    handler->ResetConnection();
    Player().SetInt(IntValueKey::Coins, 110);
    Player().SaveAndSend();
    EXPECT_EQ(log.Count("cannot send save data!"), 1);
}

TEST_F(PacketHandlerTest, ObeysTheDebugWindow) {
    Connect();
    AwaitSession();
    server.TakeHeard();
    auto countPings = [&](bool isAnyDue) {
        RunFrames();
        RunFrames(1, 3.1f);
        RunFrames(20);
        // Each word ends with a space, so one space is one ping. After the first has come, a short
        // pause lets surplus ones arrive, so that they are counted too.
        if (isAnyDue) Soon([&] { return server.HasHeard(" "); });
        usleep(20'000);
        const std::string heard = server.TakeHeard();
        return StringSplitTools::CountChar(heard, ' ');
    };
    EXPECT_EQ(countPings(false), 0);
    handler->testing.pingsOften = true;
    EXPECT_EQ(countPings(true), 1);
    handler->testing.pingsOften = false;
    EXPECT_EQ(countPings(false), 0);
    // One ping for one click: more than three seconds pass in the count, and there is no second.
    handler->testing.pingsNow = true;
    EXPECT_EQ(countPings(true), 1);
    handler->testing.delayMillis = 70;
    RunFrames();
    EXPECT_EQ(client->simulateDelayMillis, 70);
}

TEST_F(PacketHandlerTest, TellsEachTimeThatTheGameIsTooOld) {
    // The one gateway asks for 26 at least, which is too new for this client, so it has nowhere to
    // go.
    server.game.Balancer().SetGateways({{.ip4 = "192.0.2.1", .port4 = 9051, .version = 26, .minVersion = 26}});
    Play();
    // ConnectTo would enter the main menu and then wait for a call that doesn't come here. During
    // a run no screen may appear; it is held back until the menu is open.
    MainBase::_instance->SetGameState(GameState::Game);
    Find(server.game.Port(), server.game.Trust());
    auto awaitRequests = [&](int count) {
        WaitUntil([&] {
            RunFrames(1, 0.5f);
            // Counts from the start of the balancer, so the second wait asks for 2 and not for
            // another 1.
            return server.game.Balancer().requests >= count;
        });
        for (int i = 0; i < 20; i++) RunFrames(), usleep(1000);  // until the answer has come
    };
    awaitRequests(1);
    EXPECT_EQ(screens.Take(), "");
    MainBase::_instance->SetGameState(GameState::MainMenu);
    WaitUntil([&] { return !screens.seen.empty(); });
    RunFrames(3);
    EXPECT_EQ(screens.Take(), "update ");
    handler->RetryAtOnce();
    awaitRequests(2);
    EXPECT_TRUE(handler->needToUpdate());
    EXPECT_EQ(screens.Take(), "update ");
    // Nobody has called the game server itself.
    EXPECT_EQ(server.game.guests, 0);
}

// Wherever the connection breaks, the next one brings what this one owed.
TEST_F(PacketHandlerTest, LosesNothingWithTheConnection) {
    for (const bool isThreaded : {true, false}) {
        manualThreading = isThreaded;
        Connect();
        AwaitSameSave();  // or the end of this connection, which still brings it, is taken for that of the next one
        int coins = Player().CurrentCoinAmount();
        // Each version takes 24 bytes, the login 122; then comes the save.
        for (const int cut : {1, 24, 47, 48, 100, 128, 150, 400}) {
            // One generation more than the present save, so that the client has to take it over,
            // with one coin more to tell it by.
            Present(SaveWith(++coins, Values().generationCount + 1));
            server.game.bytesUntilCut = cut;
            const int guests = server.game.guests;
            ConnectAgain();
            WaitUntil([&] {
                RunFrames(1, 0.02f);
                // One guest for the connection that is cut and one for the next, which has to
                // reach a session.
                return server.game.guests == guests + 2 && handler->canSendPackets();
            });
            RunFrames(2);
            EXPECT_EQ(Player().CurrentCoinAmount(), coins) << cut;
            AwaitSameSave();  // taken over, and confirmed
        }
        Leave();
    }
}

TEST_F(PacketHandlerTest, PlaysInTurnsWithAnotherInstallation) {
    Connect();
    AwaitSession();
    int coins = Player().CurrentCoinAmount();
    WaitForJobs();
    const engine::DataFolder other;
    // A fixed seed, so that a failure can be repeated with the same cuts and coins.
    std::mt19937 chance(5);
    auto upTo = [&](int most) { return std::uniform_int_distribution(1, most)(chance); };
    for (int turn = 0; turn < 12; turn++) {
        // Even turns are played in the other installation and odd ones in the fixture's own. What
        // one has earned reaches the other only by way of the server.
        MoveTo(turn % 2 == 0 ? other.path : folder.path);
        server.game.bytesUntilCut = upTo(6000);
        Connect();
        AwaitSameSave();
        EXPECT_EQ(Player().CurrentCoinAmount(), coins) << turn;
        for (int run = 0; run < 3; run++) {
            const int found = upTo(50);
            coins += found;
            Player().CoinsGiven(found, CurrencyGainReason::none, false);
            server.game.bytesUntilCut = upTo(6000);
            // Up to 100 frames of 0.02 seconds, so at most two seconds between finds: a cut may
            // fall before, during or after the sending of a save.
            RunFrames(upTo(100), 0.02f);
        }
        AwaitSameSave();
        EXPECT_EQ(Player().CurrentCoinAmount(), coins) << turn;

        // He leaves at once with the last ones.
        server.game.bytesUntilCut = 0;
        // Leaving has to bring this last save to the server, since the next turn starts in the
        // other installation, which would otherwise play on without the 7 coins.
        Player().CoinsGiven(7, CurrencyGainReason::none, false);
        coins += 7;
        Leave();
        UserDataValues values;
        EXPECT_TRUE(
            Soon([&] { return values.Deserialize(server.Save().saveData) && values.GetInt(IntValueKey::Coins) == coins; }));
    }
    // Back to the fixture's own folder before the other one goes out of scope.
    MoveTo(folder.path);
}

TEST_F(PacketHandlerTest, ComesBackOrStaysAway) {
    // The order counts: what comes after Later doesn't return by itself, and the test asks for it.
    enum Return { AtOnce, Later, WhenAsked, Never };
    Connect();
    AwaitSession();
    const std::pair<std::function<void()>, Return> cases[] = {{[&] { handler->ResetConnection(); }, AtOnce},
                                                              {[&] { handler->serverInMaintenanceMode(); }, Later},
                                                              {[&] { handler->Disconnect(); }, WhenAsked},
                                                              {[&] { handler->EndForGood(); }, Never}};
    for (const auto& [leave, isBack] : cases) {
        const int guests = server.game.guests;
        leave();
        // After 25 seconds only the plain reset is calling again. Maintenance needs the 10 more
        // below, 35 in all.
        RunFrames(5, 5);
        EXPECT_EQ(client->isCheckingNetwork(), isBack == AtOnce);
        if (isBack == Later) RunFrames(2, 5);
        if (isBack > Later) handler->RetryAtOnce();
        // Stands last in the list, because no session is possible after it. The 25 seconds at the
        // end show that asking didn't help.
        if (isBack == Never) break;
        AwaitSession();
        EXPECT_GT(server.game.guests, guests);
    }
    RunFrames(5, 5);
    EXPECT_FALSE(client->isCheckingNetwork());
}

TEST_F(PacketHandlerTest, AsksForFriendsUntilTheServerKnowsThem) {
    int timesAsked = 0;
    server.answerOthers = [&](NetPacket& packet) {
        if (packet.m_id == PacketId::ResolveSomeId) {
            auto& ids = static_cast<SomeIdResolvePacket&>(packet);
            server.heard += fmt::format("who{}{} ", ids.countAccounts, std::string(ids.someIds.begin(), ids.someIds.end()));
            // Twice the server doesn't know the friends yet, and the client has to ask again by
            // itself; the third answer counts.
            ids.status = ++timesAsked < 3 ? 11 : 1;
            ids.accounts[0].userId = 77;
            // The ids lie in one text, abcdefg. The second friend's four letters start at 3, and
            // from 6 they would run past its seven letters.
            ids.accounts[1].offsetSomeId = 6;  // outside
            return Written(ids);
        }
        if (packet.m_id == PacketId::GetHighscores) {
            const auto& page = static_cast<HighscoresPacket&>(packet);
            server.heard += fmt::format("scores{}:{}", page.friendsOnly, page.extraUserId);
            for (const HighscoreEntry& entry : page.highscores) server.heard += fmt::format(",{}", entry.userId);
            server.heard += " ";
        }
        return Bytes();
    };
    Connect();
    SocialEvents& social = handler->socialEvents;
    social.listFacebookFriends = {{"abc", "Zoe", ""}, {"defg", "Kim", ""}};
    EXPECT_FALSE(social.sendGetHighscores(true, true));
    AwaitSession();
    server.TakeHeard();
    // The friends' ids are needed before the scores, so this call first sends the question about
    // them and the page follows by itself. Until then a second question about ids is refused.
    EXPECT_TRUE(social.sendGetHighscores(true, true));
    EXPECT_FALSE(social.resolveSomeIds(SocialNetwork::Facebook, {"h"}));
    WaitUntil([&] {
        RunFrames(1, 0.01f);
        return server.HasHeard(",77,0 ");
    });
    EXPECT_EQ(server.TakeHeard(), "who2abcdefg who2abcdefg who2abcdefg scores1:0,77,0 ");
    EXPECT_EQ(social.getDatabaseIdOfSomeAccout(SocialNetwork::Facebook, "abc"), 77);
    EXPECT_FALSE(social.isSomeAccountResolved(SocialNetwork::GooglePlay, "abc"));
    EXPECT_EQ(social.getFriend(77, SocialNetwork::Facebook)->name, "Zoe");

    EXPECT_TRUE(social.sendGetHighscores(false, true));
    WaitUntil([&] { return server.HasHeard(" "); });
    // For the scores of everybody the page carries the player's own id and no list of friends.
    EXPECT_EQ(server.TakeHeard(), fmt::format("scores0:{} ", AccountServer::FirstId));
}

TEST_F(PacketHandlerTest, WaitsForOneAnswerOfEachKind) {
    bool isSilent = false;
    server.answerOthers = [&](NetPacket& packet) {
        if (packet.m_id == PacketId::SomeLogin) static_cast<SomeLoginPacket&>(packet).newAccRowid = 88;
        if (packet.m_id == PacketId::ClaimPromoCode) server.heard += static_cast<ClaimPromoCodeResponse&>(packet).code + " ";
        return isSilent ? Bytes() : Written(packet);
    };
    Connect();
    AwaitSession();
    server.TakeHeard();
    SocialEvents& social = handler->socialEvents;
    std::string password;
    int64_t account = 0;
    auto note = [&](const SomeLoginPacket& sent, const SomeLoginPacket& reply) {
        password = sent.newPass;
        account = reply.newAccRowid;
    };
    EXPECT_TRUE(social.sendSomeLogin(SocialNetwork::GooglePlay, "token", note));
    // Refused while the first login waits for its answer. A promo code is another kind and isn't
    // held up by it.
    EXPECT_FALSE(social.sendSomeLogin(SocialNetwork::GooglePlay, "token", note));
    EXPECT_TRUE(social.tryClaimPromoCode("first"));
    EXPECT_FALSE(social.tryClaimPromoCode("second"));
    WaitUntil([&] { return account != 0 && social.canTryToClaimPromoCode(); });
    EXPECT_EQ(account, 88);
    // The callback gets the packet that was sent along with the reply, and so learns the password
    // made up for the new account.
    EXPECT_EQ(password.size(), 20u);
    {
        // The function above reads this on the server's side, where it runs under the same lock.
        const std::lock_guard guard(server.lock);
        isSilent = true;
    }
    EXPECT_TRUE(social.tryClaimPromoCode("third"));
    // There is no second in between: what was refused isn't sent later.
    WaitUntil([&] { return server.HasHeard("first third "); });
    // 9.5 seconds without an answer are still fine, and at ten the whole connection is given up.
    RunFrames(1, 9.5f);
    EXPECT_TRUE(client->connected());
    RunFrames(1, 0.5f);
    RunFrames(2);
    EXPECT_FALSE(client->connected());
}

TEST_F(PacketHandlerTest, TakesNewConfigurations) {
    LocalizationTexts::Create("");
    // Whole numbers, texts of an unknown version, a kind that is switched off, and one that nobody knows.
    server.offer.configs = {{1, 3, 4, 0, {}}, {2, 1, 1, 0, {}}, {0, 1, 5, 0, {}}, {1, 1, 99, 0, {}}};
    server.offer.numConfigs = 4;
    // Four bytes each, highest first: 7 and -1. The two bytes left over are no whole number and
    // are dropped.
    server.configData[4] = {0, 0, 0, 7, 255, 255, 255, 255, 1, 2};
    server.configData[1] = {'x'};
    Connect();
    MainBase::_instance->SetGameState(GameState::Game);
    AwaitSession();
    WaitUntil([&] { return handler->session.clientConfigsReceived; });
    // Types 4 and 1 are asked for together, while 5 and 99 are passed over.
    EXPECT_EQ(server.TakeHeard(), "version puzzle register login configs:4:1 ");
    EXPECT_TRUE(Main::instance->ccIntValues.values.empty());  // not during a run
    MainBase::_instance->SetGameState(GameState::MainMenu);
    RunFrames();
    EXPECT_THAT(Main::instance->ccIntValues.values, ElementsAre(7, -1));

    ConnectAgain();
    WaitUntil([&] { return handler->session.clientConfigsReceived; });
    // The offer is the same as before, so nothing is fetched a second time.
    EXPECT_EQ(server.TakeHeard(), "version login ");
    {
        const std::lock_guard guard(server.lock);
        // A new id is what makes the client fetch it again; the 8 in the data then shows that the
        // new content is in use.
        server.offer.configs[0]._id = 4;
        server.configData[4][3] = 8;
    }
    ConnectAgain();
    WaitUntil([&] { return Main::instance->ccIntValues.values.at(0) == 8; });
    EXPECT_EQ(server.TakeHeard(), "version login configs:4 ");

    // One that has been damaged on the disk comes again.
    const auto stored = Database::instance->findClientConfig("IntValues");
    stored->data = "no Base64";
    // Marked as not applied, so that the next line reads the damaged data and finds out. The id
    // hasn't changed, so only that discovery can lead to the new download.
    stored->_applied = false;
    handler->ApplyAllClientConfigs();
    ConnectAgain();
    WaitUntil([&] { return handler->session.clientConfigsReceived; });
    EXPECT_EQ(server.TakeHeard(), "version login configs:4 ");

    // Of many at once the last one counts.
    ClientConfigDownload download(*handler);
    ClientConfigsPacket changes;
    changes.numConfigs = 1;
    for (int16_t i = 10; i <= 30; i++) {
        changes.configs = {{1, i, 4, 4, {0, 0, 0, 0}}};
        for (int step = 0; step < 2; step++) download.handlePacket(changes);  // it is offered, and comes
    }
    PlayAgain();
    // 21 configurations have come in quick succession. The restart reads what is on the disk, and
    // an older one written late would show here.
    EXPECT_EQ(Database::instance->findClientConfig("IntValues")->id, 30);
}

}  // namespace
}  // namespace game
