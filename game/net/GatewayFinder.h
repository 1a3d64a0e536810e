// GatewayFinder: chooses the gateway through which the game talks with its server.
//
//     GatewayFinder finder({.networkVersion = 25, .hostDns = "play.example.org", .hostPort = 9051});
//     finder.startCheckingLoadBalancer();
//     finder.startDnsLookup();
//     ...
//     for (GatewayEvent event : finder.tick(seconds))  // each frame
//         if (event == GatewayEvent::FirstPingReceived) Connect(*finder.chooseGateway());
//
// It finds the host, asks the load balancer there for the gateways, and pings them all. Who gets no answer asks again, each time
// on another port. The list may end with a newer gateway that is tried out: its host has a load balancer of its own, which is
// asked in its turn.
//
// What the load balancer says is a hint and no more: only the certificate tells who a gateway is.
#pragma once

#include <optional>

#include "engine/core/Enum.h"
#include "game/net/DnsResolver.h"
#include "game/net/GatewayEntry.h"
#include "game/net/GatewayPinger.h"

namespace game {

// How far the gateway that is tried out has come.
ENGINE_ENUM(GatewayFinderState, int32_t, None = 0, WantToStart, WaitingForDnsReply, WaitingForLoadBalancer, Done)

// FirstPingReceived: a gateway is near, or there are no nearer ones; once for each list. UpdateRequired: none speaks our version.
ENGINE_ENUM(GatewayEvent, int32_t, None = 0, LoadBalancerDone, UpdateRequired, FirstPingReceived, AllPingsReceived, MAX)

class GatewayFinder {
public:
    struct Setup {
        int16_t networkVersion = 0;
        std::string hostDns;
        uint16_t hostPort = 0;           // of the game; the load balancer listens at the next one
        std::string loadBalancerKey;     // that it shares with the game
        std::string testGatewayDomain;   // where the host of a gateway that is tried out must lie; empty: nowhere else
        uint16_t alternatePortUdp = 53;  // where load balancers listen, too, in case that their own port is blocked
    };
    explicit GatewayFinder(Setup setup);

    void startDnsLookup();
    // From the beginning. Nothing is sent before the host is found.
    void startCheckingLoadBalancer();
    void stopCheckingLoadBalancer();
    bool IsHostFound() const { return isHostFound; }
    bool IsCheckingLoadBalancer() const { return loadBalancer.has_value(); }
    // 1: it looks for the host, 2: for that of a gateway that is tried out, 3: it asks the load balancer, 4: it has the gateways.
    int Progress() const;
    // The network may be another one.
    void applicationResumed();
    // What has happened since the last call. Seconds.
    std::vector<GatewayEvent> tick(float deltaTime);

    // The nearest gateway that speaks our version and wasn't chosen before. None when there are no more; then it begins again.
    std::shared_ptr<const GatewayEntry> chooseGateway() { return chooseGateway(setup.networkVersion, listGatewaysTried); }
    // A session has begun or ended.
    void ForgetTriedGateways() { listGatewaysTried.clear(); }
    void logGatewayList() const;

    int numLoops = 0;  // rounds without an answer since the last login

private:
    struct DnsAnswer {
        std::string ipv4;
        std::vector<std::string> listIpv6;
    };

    void LookUp();
    void PollDnsLookup();
    void onDnsReply(const DnsLookup& lookup);
    void addDnsGateways(uint16_t port, int16_t version, const DnsAnswer& found, const std::string& host);

    void tickLoadBalancer();
    void BeginRound();
    void RestartRound();
    void SendNext();
    void SendTo(const std::shared_ptr<GatewayEntry>& gateway, const std::string& ip, uint16_t port, bool isAlternatePort);
    void onLoadBalancerReply(const LoadBalancerAnswer& answer);

    bool IsTestGateway(const std::vector<GatewayEntry>& gateways) const;
    void FollowTestGateway(const GatewayEntry& gateway);
    void GiveUpTestGateway();

    void startPingSweep();
    void checkFirstPing();
    void FinishPingSweep();

    std::shared_ptr<GatewayEntry> chooseGateway(int16_t version, GatewayList& tried);

    const Setup setup;
    DnsResolver dnsResolver;
    bool isHostFound = false, isLookupOutdated = false;
    std::optional<float> timeSinceLookup;  // seconds; none: nobody has asked for it yet
    DnsAnswer hostAnswer, testGatewayAnswer;

    std::optional<GatewayPinger> loadBalancer;
    float timeSinceLastTry = 0;                                         // seconds
    bool waitingForData = false, waitingForDataAlternatePorts = false;  // this round has sent all that it has to send there
    int numSent = 0;
    bool pingSweep = false, firstPingSignalled = false;
    int pingsReceivedSeen = 0;
    uint16_t alternatePortUdp;

    std::optional<GatewayEntry> testGateway;  // its ip4 is the name of its host
    GatewayFinderState testGatewayState = GatewayFinderState::None;
    bool isTestGatewayLost = false;  // it didn't answer, and isn't followed again

    GatewayList listGateways;  // the nearest first, once they are pinged
    GatewayList listGatewaysTried, listGatewaysTriedLoadBalancer, listGatewaysTriedLoadBalancerFallback;
    std::vector<GatewayEvent> listEvents;
};

}  // namespace game
