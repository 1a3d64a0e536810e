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

class NetworkClient;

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
    bool canSendPackets() const override { return session.encrypted && session.saveReceived; }
    // Ticks of 0 are the present ones. Clamped, they can't be taken for a command to the server.
    void sendPing(int64_t ticks, std::function<void(int64_t ticks)> onAnswer, bool clamp) override;
    void ApplyAllClientConfigs() override { clientConfigs.ApplyAll(); }
    void Disconnect() override;
    void ResetConnection() override;
    void SetOnHold(bool onHold) override;
    void SendSave(const SaveBlock& save) override;

    // UTC; that of this device until the server has told its own.
    int64_t getTicksServer() const;

    // ---- for those who speak for it
    struct PendingPing {
        int64_t ticks = 0;
        std::function<void(int64_t ticks)> finished;
    };
    struct PacketStats {
        int countSent = 0, bytesSent = 0, countReceived = 0, bytesReceived = 0;
    };
    struct Session {
        bool encrypted = false, saveReceived = false;
        int64_t ticksStartedConnecting = 0;
        int64_t sessionToken = 0;
        int64_t userId = 0;        // 0 until the login
        std::string userPassword;  // of an account that is being made
        std::string isoCountryCode;
        bool clientConfigsRequested = false, clientConfigsReceived = false;
        bool registeredNow = false, configLoadedNow = false;  // in this session
        std::optional<SaveDataPacket> unhandledSaveData;
        bool saveCompared = false;  // with that of the server
        std::vector<PendingPing> pendingPings;
        std::array<PacketStats, static_cast<size_t>(PacketId::MAX)> packetInfos;  // by id
    } session;
    CustomTimeoutList customTimeoutList;
    SocialEvents socialEvents{*this};

    // False when nobody is there to hear it.
    bool sendPacket(NetPacket& packet);
    void SetServerTime(int64_t ticksSinceEpoch);
    void AddInternetAccessFlags(InternetAccessFlags flag);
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
    void LookForServer();
    void ShowUpdateAvailable();
    bool setNewServer();
    void reset();
    void processConnectionEvents();
    void CheckTimeouts();
    void processPackets();
    void handlePacket(const NetPacket& packet);
    void handlePacket_Pong(int64_t ticks, int64_t ticksServer);
    void handleSaveData(const SaveDataPacket& packet);
    void ApplyServerSave();
    void ApplyNewClientConfigs();
    void printPacketStats() const;
    void ApplyTesting();

    Ref<NetworkClient> client;
    int usualTimeUntilPing = 0;                // of the client
    std::optional<GatewayFinder> gatewayList;  // none before startConnecting
    bool isGatewayNear = false;                // one to connect with
    float maintenanceTime = 0;                 // seconds until the server may be back
    bool isUpdateRequired = false, isUpdateShown = false;
    Flags<InternetAccessFlags> internetAccessFlags;
    GeneralEvents generalEvents{*this};
    ClientConfigDownload clientConfigs{*this};
    ByteBuffer writeBuffer{102'400};
    int64_t serverTime_ticksServer = 0;  // 0: unknown
    double serverTime_accumulator = 0;   // seconds since then
};

}  // namespace game
