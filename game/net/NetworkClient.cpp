/*
 * Drives the connection from the frame update: first the live connection is served, then the open
 * attempts, and last a new round begins if one is due. A round asks findNewServer when no server
 * is set or no address is left untried, then picks IPv4, IPv6 or both by how often each was tried.
 * Gaining and losing the live connection are reported through the inbox, which is also handed to
 * each connection that is started.
 */
#include "game/net/NetworkClient.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/core/Time.h"
#include "engine/platform/InternetAddress.h"
#include "engine/scene/Node.h"
#include "engine/scene/World.h"
#include "game/app/Settings.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/net/AsyncConnection.h"
#include "game/net/Nat64.h"
#include "game/net/ThreadedConnection.h"

namespace game {

namespace {

constexpr float TimeBetweenRounds = 5, LongestSilence = 60;  // seconds
constexpr size_t MostAttempts = 2;                           // with which a round may begin

template <class... Parts>
void Log(DebugLevel level, fmt::format_string<Parts...> format, Parts&&... parts) {
    DebugLog::Log("NetworkClient", level, format, std::forward<Parts>(parts)...);
}

std::string Describe(const ServerConnection& connection) {
    return fmt::format("{} {} conId {}", connection.target.ip, connection.target.port, connection.id);
}

// With NDEBUG this is false for every address, so addConnection asks for TLS whatever useTls says.
// Otherwise loopback addresses pass, also in the IPv6 form that wraps an IPv4 one.
bool MayTalkOpenly([[maybe_unused]] const std::string& ip) {
#ifdef NDEBUG
    return false;
#else
    return ip == "::1" || ip.starts_with("127.") || ip.starts_with("::ffff:127.");
#endif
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
    // A second call while checking is on neither restarts the clock nor adds an attempt.
    if (std::exchange(checkingNetworkStatus, true)) return;
    timeSinceLastConnectTry = 0;
    if (!onHold) tryConnect();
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
    // An IPv6 address is made up only for a server that has IPv4 alone. It stays empty while Nat64
    // knows no prefix, and IsAddressLeft then passes over it.
    if (!ip6.empty() || ip4.empty()) return;
    hostDNS6 = Nat64::createIPv6_EmbeddedIPv4(ip4);
    if (!hostDNS6.empty())
        Log(DebugLevel::DNetwork, "created embedded IPv6 address from network suffix. IPv4 {} IPv6 {}", ip4, hostDNS6);
}

std::string NetworkClient::getConnectedServerIp() const {
    return connected() ? liveConnection->target.ip : "";
}

int NetworkClient::timeSinceLastAlive() const {
    // A tick is 100 nanoseconds: 25,000,000 ticks are 2500 milliseconds. The cap keeps a very long
    // time within an int.
    const int64_t millis = std::abs(TimeTools::getTicks() - inbox->ticksLastAliveClient) / 10'000;
    return static_cast<int>(std::min<int64_t>(millis, std::numeric_limits<int>::max()));
}

bool NetworkClient::isIPv4Available() {
    return !Settings::features().disable_ipv4;
}

bool NetworkClient::isIPv6Available() {
    return !Settings::features().disable_ipv6;
}

bool NetworkClient::sendData(std::span<const uint8_t> frames) {
    return connected() && liveConnection->send(frames);
}

void NetworkClient::shutdownSocket() {
    for (const Connection& attempt : attempts) attempt->stop();
    attempts.clear();
    // The pointer stays until UpdateLiveConnection sees the changed state, so connected() may
    // still be true right after this.
    if (connected()) liveConnection->stop();  // the next frame tells of it
}

void NetworkClient::zombifySocket() {
    if (connected()) liveConnection->zombify();  // the next frame tells of it
}

void NetworkClient::OnUpdate() {
    UpdateLiveConnection();
    ChooseAmongAttempts();
    if (!checkingNetworkStatus) return;
    // The time also runs on hold, so a round may follow at once when a long hold ends.
    timeSinceLastConnectTry += Time::UnscaledDelta();
    if (onHold || connected() || !IsRoundDue()) return;
    timeSinceLastConnectTry = 0;
    if (attempts.size() > MostAttempts) {
        Log(DebugLevel::DNetwork, "too many connection attempts open {}", attempts.size());
    } else {
        tryConnect();
    }
}

bool NetworkClient::IsRoundDue() const {
    const bool isLate = timeSinceLastConnectTry > TimeBetweenRounds;
    if (manualThreading) return isLate;
    // One attempt at a time, but the server's other address follows at once.
    const bool isOneTried = (tried_ipv4 > 0) != (tried_ipv6 > 0);
    // After one IPv4 attempt the counts are 1 and 0, so an untried IPv6 address is due as soon as
    // no attempt is open. At 1 and 1 the five seconds must pass.
    return attempts.empty() && (isLate || (isOneTried && IsAddressLeft()));
}

bool NetworkClient::IsAddressLeft() const {
    return (isIPv6Available() && !hostDNS6.empty() && tried_ipv6 == 0) ||
           (isIPv4Available() && !hostDNS.empty() && tried_ipv4 == 0);
}

void NetworkClient::UpdateLiveConnection() {
    if (!connected()) return;
    ServerConnection& live = *liveConnection;
    live.tick(Time::UnscaledDelta());
    if (live.state != ConnectionState::Encrypted) {
        Log(DebugLevel::DMultiplayer, "server connection disconnected {}", Describe(live));
        return DropLiveConnection();
    }
    const float passed = Time::UnscaledDelta();
    live.timeSinceLastPingAttempt += passed;
    // fetch_add returns the value from before the addition, so this frame's time is added once
    // more.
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
    // The pointer is empty before stop() runs, so connected() is already false by then.
    std::exchange(liveConnection, nullptr)->stop();
    inbox->addMessage(ConnectionEventType::Disconnected);
}

void NetworkClient::ChooseAmongAttempts() {
    // Backwards, so that erasing doesn't shift the attempts still to be visited. If two are
    // encrypted in the same frame, the newer one wins.
    for (size_t i = attempts.size(); i-- > 0;) {
        // A copy of the pointer, which keeps the attempt alive after it is erased from the list.
        const Connection attempt = attempts[i];
        attempt->tick(Time::UnscaledDelta());
        const ConnectionState state = attempt->state;
        const bool isOver = state == ConnectionState::Stopped || state == ConnectionState::Disconnected;
        if (!isOver && state != ConnectionState::Encrypted) continue;
        attempts.erase(attempts.begin() + static_cast<ptrdiff_t>(i));
        if (isOver) continue;
        if (connected()) {
            Log(DebugLevel::DNetwork, "another connection encrypted before {}", Describe(*attempt));
            attempt->stop();
            continue;
        }
        liveConnection = attempt;
        inbox->addMessage(ConnectionEventType::Encrypted, attempt->ticksStart);
        Log(DebugLevel::DNetwork, "connected to server {}", Describe(*attempt));
    }
}

bool NetworkClient::tryConnect() {
    if (!serverSet || !IsAddressLeft()) {
        const bool isFound = findNewServer && findNewServer();
        // If no other server is found, the round goes on with the addresses it has. serverSet is
        // read again below because findNewServer may have set it.
        if (!isFound && hostDNS.empty() && hostDNS6.empty()) return false;
    }
    if (!serverSet || !allowConnect) return false;

    bool isIPv6Next = isIPv6Available() && !hostDNS6.empty();
    bool isIPv4Next = isIPv4Available() && !hostDNS.empty();
    // One after the other, with tryIPv6First off: counts 0 and 0 give IPv4, then 1 IPv4 try
    // against 0 gives IPv6, then 1 and 1 give IPv4 again. Simultaneous means both in each round,
    // except that tryIPv6First sends IPv6 alone as long as it wasn't tried more often than IPv4.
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
    // The count rises even if addConnection refuses the text, so a bad address can't hold up the
    // other one.
    if (isIPv6Next) tried_ipv6++, isStarted |= addConnection(hostDNS6);
    if (isIPv4Next) tried_ipv4++, isStarted |= addConnection(hostDNS);
    return isStarted;
}

bool NetworkClient::addConnection(const std::string& ip) {
    if (engine::ParseAddress(ip).empty()) return false;
    const auto same = std::ranges::count_if(
        attempts, [&](const Connection& attempt) { return attempt->target.ip == ip && attempt->target.port == hostGamePort; });
    // Three open attempts to the same address and port stop a fourth. That still returns true,
    // since attempts are under way.
    if (std::cmp_greater(same, MostAttempts)) {
        Log(DebugLevel::DNetwork, "too many connection attempts to ip {} {} count {}", ip, hostGamePort, same);
        return true;
    }
    Log(DebugLevel::DNetwork, "addConnection {}:{} delay {}", ip, hostGamePort, simulateDelayMillis);
    const std::string& host = hostDNSUnresolvedOverride.empty() ? hostDNSUnresolved : hostDNSUnresolvedOverride;
    const ServerConnection::Target target{ip, hostGamePort, host, simulateDelayMillis, useTls || !MayTalkOpenly(ip)};
    if (manualThreading) {
        attempts.push_back(ThreadedConnection::Start(target, trust, inbox));
    } else {
        // The count of this address has already risen, so IsAddressLeft speaks of the other one.
        // With both set and allowed, the first to be tried gets 4 and the second 2.
        const bool isOnlyOne = IsAddressLeft() || hostDNS.empty() || hostDNS6.empty();
        attempts.push_back(AsyncConnection::Start(target, trust, inbox, isOnlyOne ? 4 : 2));
    }
    return true;
}

}  // namespace game
