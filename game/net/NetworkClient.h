// NetworkClient: keeps the game connected with its server.
//
// It tries the server's IPv4 and IPv6 address in turns, in a round every 5 seconds. The first attempt that is encrypted becomes
// the live connection; the others end. A live one that fails, or is silent for a minute, is dropped, and the rounds go on. What
// the server says and what becomes of the connection is read from the inbox.
//
// It stands in the first scene; a second one ends itself. Main thread.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "game/net/ServerConnection.h"

namespace game {

class NetworkClient final : public Component {
public:
    static inline Ref<NetworkClient> instance;

    std::string hostDNS, hostDNS6;  // the server's addresses; at first the name of the usual one
    uint16_t hostGamePort = 9051;   // of both addresses
    uint16_t hostGamePort6 = 9053;  // kept for a server whose IPv6 address has a port of its own; so far there is none
    bool allowConnect = true;       // false: no new attempts
    bool tryIPv6First = false;      // else IPv4
    bool tryIPv4andIPv6Simultaneous = false;
    int simulateDelayMillis = 0;  // of new connections
    int timeUntilPing = 25000;    // milliseconds between two pings
    bool useTls = true;           // false counts only in development builds, with a server on the same machine
    // Connections have threads of their own. Else they borrow workers, and there is one attempt at a time.
    bool manualThreading = true;
    ServerTrust trust;
    int GeneralAssets_NetworkClientChanges_2 = 0;  // 2: these settings are up to date; with others the game doesn't start
    FIELDS(hostDNS, hostDNS6, hostGamePort, hostGamePort6, allowConnect, tryIPv6First, tryIPv4andIPv6Simultaneous,
           simulateDelayMillis, timeUntilPing, useTls, manualThreading, trust, GeneralAssets_NetworkClientChanges_2)

    // Whose certificate the server must show: the second one, unless it is empty.
    std::string hostDNSUnresolved, hostDNSUnresolvedOverride;
    bool onHold = false;                 // no rounds while it is
    int tried_ipv4 = 0, tried_ipv6 = 0;  // attempts with the present server

    const std::shared_ptr<ConnectionInbox> inbox = std::make_shared<ConnectionInbox>();
    // Set by whoever reads the inbox. The first one calls setNewServer if it knows another server, or returns false.
    std::function<bool()> findNewServer;
    std::function<void()> sendPing;

    // Begins with a round at once.
    void startCheckingNetwork();
    // Until then there are no rounds, and the server is forgotten.
    void stopCheckingNetwork();
    bool isCheckingNetwork() const { return checkingNetworkStatus; }

    // Either address may be empty.
    void setNewServer(const std::string& ip4, uint16_t port, const std::string& ip6);

    bool connected() const { return liveConnection != nullptr; }
    std::string getConnectedServerIp() const;  // empty when there is none
    // The live connection, if it has threads of its own.
    std::shared_ptr<ServerConnection> getThreadedCon() const { return manualThreading ? liveConnection : nullptr; }
    int timeSinceLastAlive() const;  // milliseconds since the server was heard, or since the start
    // Whole frames. False when nobody is there to hear them.
    bool sendData(std::span<const uint8_t> frames);
    // Ends the connection and all attempts.
    void shutdownSocket();
    // Loses the connection as when the network is gone: the server doesn't notice.
    void zombifySocket();

    // Whether the features allow them.
    static bool isIPv4Available();
    static bool isIPv6Available();

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    using Connection = std::shared_ptr<ServerConnection>;

    void UpdateLiveConnection();
    void DropLiveConnection();
    void ChooseAmongAttempts();
    bool IsRoundDue() const;
    bool IsAddressLeft() const;
    bool tryConnect();
    bool addConnection(const std::string& ip);

    bool serverSet = false, checkingNetworkStatus = false;
    float timeSinceLastConnectTry = 0;  // seconds
    Connection liveConnection;
    std::vector<Connection> attempts;
};

}  // namespace game
