// PacketHandler: the game's talk with its server. Each session goes through the same steps:
//
//     encrypted, versions, login (see GeneralEvents), the server's save, its configuration (see ClientConfigDownload)
//
// From the save on, others may send. When the server is late with an answer the session ends, and the client connects anew.
//
// It stands in the first scene, together with the NetworkClient. Main thread.
#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/FieldTypes.h"
#include "engine/scene/Component.h"
#include "game/app/services/NetworkService.h"
#include "game/net/ClientConfigDownload.h"
#include "game/net/CustomTimeoutList.h"
#include "game/net/GatewayFinder.h"
#include "game/net/GeneralEvents.h"
#include "game/net/NetPacket.h"
#include "game/net/SocialEvents.h"
#include "game/net/packets/SaveDataPacket.h"

namespace game {

class BossPassedPacket;
class NetworkClient;
class SaveChangesPacket;
class SaveDataItemsPacket;
class StageValuesPacket;
class UserData;

// How far the network has let us through.
ENGINE_ENUM(InternetAccessFlags, uint8_t, None = 0, DNS = 1, UDP = 2, TCP = 4, TLS = 8, Login = 16)

class PacketHandler final : public Component, public NetworkService {
public:
    static inline Ref<PacketHandler> instance;

    static constexpr int16_t NETWORK_VERSION = 25;
    static constexpr int64_t ProjectUniqueId = 1669593195;
    // Accounts with smaller ids are unknown to the server.
    static constexpr int64_t VALID_USERID = 10;
    static constexpr int PasswordLength = 20;  // of those that we make

    std::string puzzleKey;          // what the server's puzzles begin with
    std::string loadBalancerKey;    // that the load balancer shares with the game
    std::string testGatewayDomain;  // where the hosts of new gateways lie that are tried out
    FIELDS(puzzleKey, loadBalancerKey, testGatewayDomain)

    // ---- what others want of it
    Node* GetNode() const override { return node; }
    void startConnecting() override;
    void RetryAtOnce() override;
    bool canSendPackets() const override;
    // Ticks of 0 are the present ones. Clamped, they can't be taken for a command to the server.
    bool sendPing(int64_t ticks, std::function<void(int64_t ticks)> onAnswer, bool clamp) override;
    void ApplyAllClientConfigs() override { clientConfigs.ApplyAll(); }
    void Disconnect() override;
    void ResetConnection() override;
    void SetOnHold(bool onHold) override;
    void SendSave(const SaveBlock& save) override;

    // UTC; that of this device until the server has told its own.
    int64_t getTicksServer() const;
    int GetServerTimeInIntFormatMinusEpoch() const;  // seconds
    float elapsedSinceServerTicks(int64_t ticks) const;

    // Also has the server's configuration.
    bool isLoggedIn() const { return canSendPackets() && session.clientConfigsReceived; }
    // No gateway speaks our version any more.
    bool needToUpdate() const { return server_versionLast != 0 && server_versionLast != NETWORK_VERSION; }
    // From 1, when it looks for the server, to 10, when it has all from it.
    int connectingToServerProgress() const;

    // False while the server doesn't want to hear of us. Without `flush` it leaves together with the next one that has it.
    bool sendPacket_SaveData(SaveDataPacket& save, bool flush);
    bool sendPacket_SaveChanges(SaveChangesPacket& changes, bool flush);
    bool sendPacket_SaveDataItems(SaveDataItemsPacket& items, bool flush);
    bool sendPacket_BossPassed(BossPassedPacket& stage, bool flush);
    bool sendPacket_GetBossDifficulty(StageValuesPacket& stage, bool flush);
    static SaveDataPacket MakeSaveDataPacket(const UserData& player);

    // What is done with the packets of each kind, and how many there were since the last connection.
    using PacketHook = std::function<void(const NetPacket& packet)>;
    struct PacketStats {
        bool disableReceive = false;  // they are dropped. Of pings: none are sent
        PacketHook handlerBefore;     // in the place of what is done usually
        PacketHook handlerAfter;      // after that
        int countSent = 0, countReceived = 0;
        int64_t bytesSent = 0, bytesReceived = 0;
    };
    std::array<PacketStats, static_cast<size_t>(PacketId::MAX)> packetInfos;  // by PacketId

    // ---- for those who speak for it
    struct PendingPing {
        int64_t ticks = 0;
        std::function<void(int64_t ticks)> finished;
    };
    struct Session {
        bool handshakeStarted = false, encrypted = false, firstPacketReceived = false, saveReceived = false;
        int64_t ticksStartedConnecting = 0, ticksSaveDataReceived = 0;
        int16_t server_version = 0;
        int64_t sessionToken = 0;
        int64_t userId = 0;                    // 0 until the login
        int64_t facebookId = 0, googleId = 0;  // the player's in other networks, as far as the server knows them
        std::string userNick;
        std::string userPassword;  // of an account that is being made
        std::string isoCountryCode;
        bool clientConfigsRequested = false, clientConfigsReceived = false;
        int clientConfigsWaitingForData = 0;                  // bytes that are still to come
        bool registeredNow = false, configLoadedNow = false;  // in this session
        std::optional<SaveDataPacket> unhandledSaveData;
        bool saveCompared = false;  // with that of the server
        std::vector<PendingPing> pendingPings;
        int64_t pingTotalMillis = 0;  // of all answers
        int pingTotalCount = 0;
    } session;
    std::string lastConnectedServerIp;  // also when the session is over
    CustomTimeoutList customTimeoutList;
    SocialEvents socialEvents{*this};

    // False when nobody is there to hear it.
    bool sendPacket(NetPacket& packet, bool flush = true);
    void SetServerTime(int64_t ticksSinceEpoch);
    void LoggedIn();
    // The last step: nothing new is to come.
    void ClientConfigsReceived();
    // Leaves, and comes back after a while.
    void serverInMaintenanceMode();
    // No connection any more until the program starts anew.
    void EndForGood();

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void AddInternetAccessFlags(InternetAccessFlags flag);
    void startCheckingLoadBalancer();
    void LookForServer();
    void ShowUpdateAvailable();
    bool setNewServer();
    void reset();
    void processConnectionEvents();
    void CheckTimeouts();
    void InstallHooks();
    PacketStats& InfoOf(PacketId id) { return packetInfos.at(static_cast<size_t>(id)); }
    bool flushData();
    void processPackets();
    void handlePacket(const NetPacket& packet);
    void handlePacket_Pong(int64_t ticks, int64_t ticksServer);
    void handleSaveData(const SaveDataPacket& packet);
    void ApplyServerSave();
    void ApplyNewClientConfigs();
    void printPacketStats();
    void ApplyTesting();

    Ref<NetworkClient> client;
    int usualTimeUntilPing = 0;                // of the client
    std::optional<GatewayFinder> gatewayList;  // none before startConnecting
    bool isGatewayNear = false;                // one to connect with
    float maintenanceTime = 0;                 // seconds until the server may be back
    int16_t server_versionLast = 0;            // that the gateways ask for; 0: they haven't
    bool isUpdateRequired = false;             // and the player doesn't know yet
    Flags<InternetAccessFlags> internetAccessFlags;
    GeneralEvents generalEvents{*this};
    ClientConfigDownload clientConfigs{*this};
    ByteBuffer writeBuffer{102'400};
    int64_t serverTime_ticksServer = 0;  // 0: unknown
    double serverTime_accumulator = 0;   // seconds since then
};

}  // namespace game
