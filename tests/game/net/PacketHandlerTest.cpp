#include "game/net/PacketHandler.h"

#include <map>

#include "engine/core/Hash.h"
#include "engine/platform/Workers.h"
#include "game/data/AccountRecord.h"
#include "game/data/LoadSaveDataQuery.h"
#include "game/net/NetworkClient.h"
#include "game/net/packets/AccountActionPacket.h"
#include "game/net/packets/ClientConfigsPacket.h"
#include "game/net/packets/PingPacket.h"
#include "game/net/packets/PongPacket.h"
#include "game/net/packets/SessionInfoPacket.h"
#include "game/texts/LocalizationTexts.h"
#include "tests/game/data/PlayerTest.cpp"  // the fixture belongs to another test program
#include "tests/game/net/GameServer.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

constexpr int64_t Token = 7'654'321, FirstId = 5'550'123;
constexpr int64_t ServerTicks = 17'000'000'000'000'000;  // in 2023

// A player at home, and a server that knows accounts, one save and some configurations.
class PacketHandlerTest : public PlayerTest {
protected:
    PacketHandlerTest() {
        features->networking = true;
        // It isn't found at the first try.
        DnsResolver::answerForTests = [this](const std::string& host) {
            const bool isKnown = host == GameServer::Host && lookups++ > 0;
            return isKnown ? std::vector<std::string>{"::ffff:127.0.0.1"} : std::vector<std::string>();
        };
    }
    ~PacketHandlerTest() override {
        Leave();
        engine::Workers::Stop();
        DnsResolver::answerForTests = nullptr;
    }

    void Connect() {
        Play();
        DebugLog::SetEnabledLevels(static_cast<DebugLevel>(-1));
        MainBase::_instance->SetGameState(GameState::MainMenu);
        client = Node::Make("network")->Add<NetworkClient>();
        handler = Node::Make("packets")->Add<PacketHandler>();
        handler->puzzleKey = "key";
        client->trust = server.Trust();
        client->hostDNS = GameServer::Host;
        client->hostGamePort = server.Port();
        RunFrames();
        handler->startConnecting();
        WaitUntil([&] {
            RunFrames(1, 0.5f);
            return client->isCheckingNetwork();
        });
    }
    void ConnectAgain() {
        handler->ResetConnection();
        RunFrames(2);
        TakeHeard();
        RunFrames(1, 6);
    }
    void AwaitSession() {
        WaitUntil([&] { return handler->canSendPackets(); });
        RunFrames(2);
    }
    void AwaitHeard(const std::string& end) {
        WaitUntil([&] {
            const std::lock_guard guard(lock);
            return heard.ends_with(end);
        });
    }
    std::string TakeHeard() {
        const std::lock_guard guard(lock);
        return std::exchange(heard, "");
    }

    Bytes Answer(NetPacket& packet) {
        const std::lock_guard guard(lock);
        const Bytes answer =
            packet.m_id == PacketId::LoginClient ? AnswerLogin(static_cast<AccountActionPacket&>(packet)) : AnswerOther(packet);
        return silentAfter.empty() || !heard.ends_with(silentAfter) ? answer : Bytes();
    }
    Bytes AnswerLogin(const AccountActionPacket& request) {
        AccountActionPacket reply;
        if (request.action == 1) {
            heard += "puzzle ";
            reply.action = 1;
            reply.puzzleId = 7;
            reply.pass = engine::ToBase64(engine::Sha512(engine::BytesOf("key7_31")));
        } else if (request.action == 2) {
            heard += request.puzzleId == 31 ? "register " : "cheat ";
            reply.action = 10;
            reply.userId = FirstId + static_cast<int64_t>(accounts.size());
            reply.pass = "Zoe";
            accounts[reply.userId] = request.pass;
        } else {
            heard += "login ";
            const bool isRight =
                request.puzzleId == Token && accounts.contains(request.userId) && accounts[request.userId] == request.pass;
            reply.action = isRight ? 11 : 12;
            reply.puzzleId = isRight ? 0 : 8;
            reply.userId = request.userId;
            if (isRight) {
                Bytes all = Written(reply);
                for (NetPacket* next : std::initializer_list<NetPacket*>{&save, &offer}) {
                    const Bytes frame = Written(*next);
                    all.insert(all.end(), frame.begin(), frame.end());
                }
                return all;
            }
        }
        return Written(reply);
    }
    Bytes AnswerOther(NetPacket& packet) {
        if (packet.m_id == PacketId::Version) {
            const auto& info = static_cast<SessionInfoPacket&>(packet);
            heard += info.version == 25 && info.ticksServer == 1669593195 && info.sessionToken == 1 ? "version " : "stranger ";
            SessionInfoPacket reply;
            reply.version = version;
            reply.ticksServer = ServerTicks;
            reply.sessionToken = Token;
            return Written(reply);
        }
        if (packet.m_id == PacketId::Ping) {
            PongPacket reply;
            reply.ticks = static_cast<PingPacket&>(packet).ticks;
            reply.ticksServer = ServerTicks;
            heard += fmt::format("ping{} ", reply.ticks);
            return Written(reply);
        }
        if (packet.m_id == PacketId::SaveDataQuenby) {
            save = static_cast<SaveDataPacket&>(packet);
            heard += "save ";
        }
        if (packet.m_id == PacketId::ClientConfigs) {
            auto& wanted = static_cast<ClientConfigsPacket&>(packet);
            heard += "configs";
            for (ClientConfigEntry& entry : wanted.configs) {
                heard += fmt::format(":{}", entry.configType);
                entry._data = configData[entry.configType];
            }
            heard += " ";
            return Written(wanted);
        }
        return {};
    }

    // A save from another device.
    SaveDataPacket SaveWith(int coins, int generation) {
        UserDataValues values;
        EXPECT_TRUE(values.Deserialize(Values().Serialize()));
        values.SetInt(IntValueKey::Coins, coins);
        SaveDataPacket made;
        made.version = 1;
        made.generationCount = generation;
        made.saveData = values.Serialize();
        const SaveHash hash = SaveBlock::ComputeHash(made.saveData, 1);
        made.hash.assign(hash.begin(), hash.end());
        return made;
    }

    std::mutex lock;  // for all that the server knows
    std::string heard, silentAfter;
    std::map<int64_t, std::string> accounts;
    int16_t version = 25;
    SaveDataPacket save;
    ClientConfigsPacket offer;
    std::map<int, Bytes> configData;
    GameServer server{[this](NetPacket& packet) { return Answer(packet); }};

    std::atomic<int> lookups = 0;
    NetworkClient* client = nullptr;
    PacketHandler* handler = nullptr;
};

TEST_F(PacketHandlerTest, MakesAnAccountAndLogsInWithIt) {
    Connect();
    AwaitSession();
    EXPECT_EQ(TakeHeard(), "version puzzle register login ");
    const AccountRecord account = *MainBase::account;
    EXPECT_EQ(account.accountId, FirstId);
    EXPECT_EQ(account.name, "Zoe");
    EXPECT_EQ(account.password.size(), 20u);

    ConnectAgain();
    EXPECT_FALSE(handler->canSendPackets());
    AwaitSession();
    EXPECT_EQ(TakeHeard(), "version login ");

    // The server has lost it.
    accounts[FirstId] = "another";
    ConnectAgain();
    WaitUntil([&] { return MainBase::account->accountId == 1; });
    EXPECT_EQ(MainBase::account->password, "");
    RunFrames(2);
    RunFrames(1, 6);
    AwaitSession();
    EXPECT_EQ(TakeHeard(), "version login version puzzle register login ");
    EXPECT_EQ(MainBase::account->accountId, FirstId + 1);
    for (const std::string& secret :
         {account.password, MainBase::account->password, std::to_string(Token), std::to_string(FirstId)})
        EXPECT_THAT(log.Text(), Not(HasSubstr(secret)));
}

TEST_F(PacketHandlerTest, EndsSessionsThatHang) {
    offer.configs = {{.version = 1, ._id = 1, .configType = 4}};
    offer.numConfigs = 1;
    const struct {
        const char* silentAfter;
        float seconds;
    } cases[] = {{"version ", 5}, {"puzzle ", 5}, {"register ", 5}, {"login ", 10}, {"configs:4 ", 5}};
    silentAfter = cases[0].silentAfter;
    Connect();
    for (const auto& [last, seconds] : cases) {
        {
            const std::lock_guard guard(lock);
            silentAfter = last;
        }
        ConnectAgain();
        AwaitHeard(last);
        RunFrames(1, seconds - 0.5f);
        EXPECT_TRUE(client->connected()) << last;
        RunFrames(1, 0.6f);
        RunFrames(2);
        EXPECT_FALSE(client->connected()) << last;
    }
    EXPECT_EQ(client->inbox->countDownloadsLost, 1);
}

TEST_F(PacketHandlerTest, LogsInOnlyWithAServerOfItsVersion) {
    version = 26;
    Connect();
    WaitUntil([&] { return log.Count("server version 26 not ok") == 1; });
    RunFrames(2, 6);
    EXPECT_EQ(TakeHeard(), "version ");
}

TEST_F(PacketHandlerTest, PingsAndKnowsTheServersTime) {
    Connect();
    EXPECT_NEAR(static_cast<double>(handler->getTicksServer()), static_cast<double>(TimeTools::getTicks()), 1e7);
    std::vector<int> answered;
    auto note = [&](int ping) { return [&answered, ping](int64_t) { answered.push_back(ping); }; };
    handler->sendPing(5, note(0), false);  // nobody is there yet
    AwaitSession();
    TakeHeard();
    handler->sendPing(1, nullptr, true);
    handler->sendPing(1, nullptr, false);
    handler->sendPing(20'000'000, note(1), true);
    handler->sendPing(20'000'000, note(2), true);
    WaitUntil([&] { return answered.size() == 2; });
    EXPECT_THAT(answered, ElementsAre(2, 1));
    EXPECT_EQ(TakeHeard(), "ping10000000 ping1 ping20000000 ping20000000 ");
    RunFrames(1, 3);
    EXPECT_NEAR(static_cast<double>(handler->getTicksServer() - TimeTools::TicksEpoch - ServerTicks), 3e7, 1e6);
}

TEST_F(PacketHandlerTest, KeepsTheNewestSaveOnBothSides) {
    Connect();
    AwaitSession();
    const int present = Values().generationCount;
    auto damaged = SaveWith(70, present + 9);
    damaged.hash[5]++;
    const struct {
        SaveDataPacket sent;
        int coins;
    } cases[] = {{SaveWith(90, present + 5), 90}, {SaveWith(80, present + 5), 90}, {damaged, 90}};
    for (const auto& [sent, coins] : cases) {
        {
            const std::lock_guard guard(lock);
            save = sent;
        }
        ConnectAgain();
        AwaitSession();
        EXPECT_EQ(Player().CurrentCoinAmount(), coins);
    }
    TakeHeard();
    Player().SetInt(IntValueKey::Coins, 100);
    Player().SaveAndSend();
    AwaitHeard("save ");
    EXPECT_EQ(save.generationCount, Values().generationCount);
    EXPECT_GT(save.generationCount, present + 5);
    EXPECT_TRUE(LoadSaveDataQuery::VerifyHash(save.version, save.saveData, save.hash));

    handler->ResetConnection();
    Player().SetInt(IntValueKey::Coins, 110);
    Player().SaveAndSend();
    EXPECT_EQ(log.Count("cannot send save data!"), 1);
}

// Wherever the connection breaks, the next one brings what this one owed.
TEST_F(PacketHandlerTest, LosesNothingWithTheConnection) {
    Connect();
    AwaitSession();
    int coins = Player().CurrentCoinAmount();
    for (const int cut : {1, 23, 24, 30, 80, 90, 300}) {  // the versions take 24 bytes, the login some 60, then comes the save
        {
            const std::lock_guard guard(lock);
            save = SaveWith(++coins, Values().generationCount + 1);
        }
        server.bytesUntilCut = cut;
        const int guests = server.guests;
        ConnectAgain();
        WaitUntil([&] {
            RunFrames(1, 0.02f);
            return server.guests == guests + 2 && handler->canSendPackets();
        });
        RunFrames(2);
        EXPECT_EQ(Player().CurrentCoinAmount(), coins) << cut;
        AwaitHeard("save ");  // taken over, and confirmed
    }
}

TEST_F(PacketHandlerTest, ComesBackOrStaysAway) {
    Connect();
    AwaitSession();
    const struct {
        std::function<void()> leave;
        bool isBackByItself, isBackWhenAsked;
    } cases[] = {{[&] { handler->ResetConnection(); }, true, true},
                 {[&] { handler->Disconnect(); }, false, true},
                 {[&] { handler->EndForGood(); }, false, false}};
    for (const auto& [leave, isBackByItself, isBackWhenAsked] : cases) {
        const int guests = server.guests;
        leave();
        RunFrames(3, 6);
        EXPECT_EQ(client->isCheckingNetwork(), isBackByItself);
        handler->RetryAtOnce();
        EXPECT_EQ(client->isCheckingNetwork(), isBackWhenAsked);
        if (!isBackWhenAsked) break;
        AwaitSession();
        EXPECT_GT(server.guests, guests);
    }
}

TEST_F(PacketHandlerTest, TakesNewConfigurations) {
    LocalizationTexts::Create("");
    // Whole numbers, texts of an unknown version, a kind that is switched off, and one that nobody knows.
    offer.configs = {{1, 3, 4, 0, {}}, {2, 1, 1, 0, {}}, {0, 1, 5, 0, {}}, {1, 1, 99, 0, {}}};
    offer.numConfigs = 4;
    configData[4] = {0, 0, 0, 7, 255, 255, 255, 255, 1, 2};
    configData[1] = {'x'};
    Connect();
    MainBase::_instance->SetGameState(GameState::Game);
    AwaitSession();
    WaitUntil([&] { return handler->session.clientConfigsReceived; });
    EXPECT_EQ(TakeHeard(), "version puzzle register login configs:4:1 ");
    EXPECT_TRUE(Main::instance->ccIntValues.values.empty());  // not during a run
    MainBase::_instance->SetGameState(GameState::MainMenu);
    RunFrames();
    EXPECT_THAT(Main::instance->ccIntValues.values, ElementsAre(7, -1));

    ConnectAgain();
    WaitUntil([&] { return handler->session.clientConfigsReceived; });
    EXPECT_EQ(TakeHeard(), "version login ");
    {
        const std::lock_guard guard(lock);
        offer.configs[0]._id = 4;
        configData[4][3] = 8;
    }
    ConnectAgain();
    WaitUntil([&] { return Main::instance->ccIntValues.values.at(0) == 8; });
    EXPECT_EQ(TakeHeard(), "version login configs:4 ");
}

}  // namespace
}  // namespace game
