#include "game/net/NetworkClient.h"

#include <algorithm>
#include <utility>

#include "engine/core/Time.h"
#include "engine/platform/InternetAddress.h"
#include "engine/scene/Node.h"
#include "engine/scene/World.h"
#include "game/app/Settings.h"
#include "game/foundation/DebugLog.h"
#include "game/net/Nat64.h"

namespace game {

namespace {

constexpr float TimeBetweenRounds = 5, LongestSilence = 60;  // seconds
constexpr size_t MostAttempts = 2;                           // with which a round may begin

template <class... Parts>
void Log(DebugLevel level, fmt::format_string<Parts...> format, Parts&&... parts) {
    DebugLog::Log("NetworkClient", level, format, std::forward<Parts>(parts)...);
}

std::string Describe(const ThreadedConnection& connection) {
    return fmt::format("{} {} conId {}", connection.target.ip, connection.target.port, connection.id);
}

}  // namespace

void NetworkClient::OnCreate() {
    if (instance) return Destroy(node);
    instance = this;
    World::Persist(node);
}

void NetworkClient::OnDestroy() {
    shutdownSocket();
}

void NetworkClient::startCheckingNetwork() {
    if (std::exchange(checkingNetworkStatus, true)) return;
    timeSinceLastConnectTry = 0;
    tryConnect();
}

void NetworkClient::stopCheckingNetwork() {
    checkingNetworkStatus = serverSet = false;
}

void NetworkClient::setNewServer(const std::string& ip4, uint16_t port, const std::string& ip6) {
    hostDNS = ip4;
    hostDNS6 = ip6;
    hostGamePort = port;
    serverSet = true;
    tried_ipv4 = tried_ipv6 = 0;
    Log(DebugLevel::DNetwork, "set new server {} {} {}", ip4, port, ip6);
    if (!ip6.empty() || ip4.empty()) return;
    hostDNS6 = Nat64::createIPv6_EmbeddedIPv4(ip4);
    if (!hostDNS6.empty())
        Log(DebugLevel::DNetwork, "created embedded IPv6 address from network suffix. IPv4 {} IPv6 {}", ip4, hostDNS6);
}

std::string NetworkClient::getConnectedServerIp() const {
    return connected() ? liveThreadedConnection->target.ip : "";
}

bool NetworkClient::sendData(std::span<const uint8_t> frames) {
    return connected() && liveThreadedConnection->send(frames);
}

void NetworkClient::shutdownSocket() {
    for (const Connection& attempt : threadedAttempts) attempt->stop();
    threadedAttempts.clear();
    if (connected()) liveThreadedConnection->stop();  // the next frame tells of it
}

void NetworkClient::OnUpdate() {
    UpdateLiveConnection();
    ChooseAmongAttempts();
    if (!checkingNetworkStatus) return;
    timeSinceLastConnectTry += Time::UnscaledDelta();
    if (onHold || connected() || timeSinceLastConnectTry <= TimeBetweenRounds) return;
    timeSinceLastConnectTry = 0;
    if (threadedAttempts.size() > MostAttempts) {
        Log(DebugLevel::DNetwork, "too many connection attempts open {}", threadedAttempts.size());
    } else {
        tryConnect();
    }
}

void NetworkClient::UpdateLiveConnection() {
    if (!connected()) return;
    ThreadedConnection& live = *liveThreadedConnection;
    if (live.state != ConnectionState::Encrypted) {
        Log(DebugLevel::DMultiplayer, "server connection disconnected {}", Describe(live));
        return DropLiveConnection();
    }
    const float passed = Time::UnscaledDelta();
    live.timeSinceLastPingAttempt += passed;
    const float silence = live.timeSinceLastAlive.fetch_add(passed) + passed;
    if (live.timeSinceLastPingAttempt * 1000 >= static_cast<float>(timeUntilPing)) {
        live.timeSinceLastPingAttempt = 0;
        if (sendPing) sendPing();
    } else if (silence >= LongestSilence) {
        Log(DebugLevel::DMultiplayer, "server connection timeout {} udt {} conId {}", silence, passed, live.id);
        DropLiveConnection();
    }
}

void NetworkClient::DropLiveConnection() {
    std::exchange(liveThreadedConnection, nullptr)->stop();
    inbox->addMessage(ConnectionEventType::Disconnected);
}

void NetworkClient::ChooseAmongAttempts() {
    for (size_t i = threadedAttempts.size(); i-- > 0;) {
        const Connection attempt = threadedAttempts[i];
        const ConnectionState state = attempt->state;
        const bool isOver = state == ConnectionState::Stopped || state == ConnectionState::Disconnected;
        if (!isOver && state != ConnectionState::Encrypted) continue;
        threadedAttempts.erase(threadedAttempts.begin() + static_cast<ptrdiff_t>(i));
        if (isOver) continue;
        if (connected()) {
            Log(DebugLevel::DNetwork, "another connection encrypted before {}", Describe(*attempt));
            attempt->stop();
            continue;
        }
        liveThreadedConnection = attempt;
        inbox->addMessage(ConnectionEventType::Encrypted, attempt->ticksStart);
        Log(DebugLevel::DNetwork, "connected to server {}", Describe(*attempt));
    }
}

bool NetworkClient::tryConnect() {
    const bool hasIPv6 = !Settings::features().disable_ipv6, hasIPv4 = !Settings::features().disable_ipv4;
    const bool isOneLeft = (hasIPv6 && !hostDNS6.empty() && tried_ipv6 == 0) || (hasIPv4 && !hostDNS.empty() && tried_ipv4 == 0);
    if (!serverSet || !isOneLeft) {
        const bool isFound = findNewServer && findNewServer();
        if (!isFound && hostDNS.empty() && hostDNS6.empty()) return false;
    }
    if (!serverSet || !allowConnect) return false;

    bool isIPv6Next = hasIPv6 && !hostDNS6.empty(), isIPv4Next = hasIPv4 && !hostDNS.empty();
    if (isIPv6Next && isIPv4Next) {
        const bool isIPv6First = tryIPv6First && tried_ipv6 <= tried_ipv4;
        if (tryIPv4andIPv6Simultaneous) {
            isIPv4Next = !isIPv6First;
        } else {
            isIPv6Next = isIPv6First || tried_ipv6 < tried_ipv4;
            isIPv4Next = !isIPv6Next;
        }
    }
    bool isStarted = false;
    if (isIPv6Next) tried_ipv6++, isStarted |= addConnection(hostDNS6);
    if (isIPv4Next) tried_ipv4++, isStarted |= addConnection(hostDNS);
    return isStarted;
}

bool NetworkClient::addConnection(const std::string& ip) {
    if (engine::ParseAddress(ip).empty()) return false;
    const auto same = std::ranges::count_if(threadedAttempts, [&](const Connection& attempt) {
        return attempt->target.ip == ip && attempt->target.port == hostGamePort;
    });
    if (std::cmp_greater(same, MostAttempts)) {
        Log(DebugLevel::DNetwork, "too many connection attempts to ip {} {} count {}", ip, hostGamePort, same);
        return true;
    }
    Log(DebugLevel::DNetwork, "addConnection {}:{} delay {}", ip, hostGamePort, simulateDelayMillis);
    const std::string& host = hostDNSUnresolvedOverride.empty() ? hostDNSUnresolved : hostDNSUnresolvedOverride;
    threadedAttempts.push_back(ThreadedConnection::Start({ip, hostGamePort, host, simulateDelayMillis}, trust, inbox));
    return true;
}

}  // namespace game
