/*
 * Finds a gateway to connect to, driven by tick. A DNS lookup of the host gives the first entries
 * of listGateways; through these the load balancer is asked, one gateway after the other, and its
 * first answer replaces the list; then the gateways are pinged and sorted by their times. Rounds
 * without an answer start over from the host's addresses. A test gateway takes the same path with
 * its own host and falls back to the usual one when it fails. Progress is queued in listEvents,
 * which tick hands out.
 */
#include "game/net/GatewayFinder.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "engine/platform/InternetAddress.h"
#include "game/foundation/DebugLog.h"
#include "game/net/Nat64.h"

namespace game {

namespace {

constexpr float TimeBetweenLookups = 5, LongAgo = 1e6;        // seconds
constexpr float FullestUsage = 0.9f;                          // of a gateway that takes us
// In ticks of 100 nanoseconds: 200 milliseconds.
constexpr int64_t NearTicks = 2'000'000;                      // a gateway that answers sooner is good enough
constexpr uint16_t AlternatePortsUdp[] = {53, 123, 80, 443};  // that hardly any network blocks
constexpr uint16_t AlternatePortTcp = 443;

template <class... Parts>
void Log(fmt::format_string<Parts...> format, Parts&&... parts) {
    DebugLog::Log("GatewayFinder", DebugLevel::DNetwork, format, std::forward<Parts>(parts)...);
}

bool IsAddress(const std::string& text) {
    return !engine::ParseAddress(text).empty();
}

std::string InLowerCase(std::string text) {
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return static_cast<char>(std::tolower(letter)); });
    return text;
}

bool IsInThisHouse(const std::string& ip4) {
    // An empty address counts as well, so that onLoadBalancerReply fills in a missing one too.
    return ip4.empty() || ip4 == "127.0.0.1" || ip4.starts_with("192.168.") || ip4.starts_with("10.");
}

}  // namespace

GatewayFinder::GatewayFinder(Setup given) : setup(std::move(given)), alternatePortUdp(setup.alternatePortUdp) {}

// ---------------------------------------------------------------------------------------------------- the host

void GatewayFinder::startDnsLookup() {
    // A new resolver drops the lookups that still run, so a late answer for the old host can't
    // reach onDnsReply.
    dnsResolver = {};
    isHostFound = false;
    LookUp();
}

void GatewayFinder::LookUp() {
    timeSinceLookup = 0;
    if (testGateway)
        dnsResolver.lookup(testGateway->ip4, testGateway->port4, true);
    else
        dnsResolver.lookup(setup.hostDns, setup.hostPort, false);
}

void GatewayFinder::PollDnsLookup() {
    if (isHostFound || !timeSinceLookup) return;
    if (const std::shared_ptr<DnsLookup> found = dnsResolver.pollFinished()) onDnsReply(*found);
    // A lookup without addresses leaves isHostFound false. If it fails after 1 second, the next
    // begins 5 seconds after its start; if it hangs for 30, nothing new begins until it ends.
    if (isHostFound || dnsResolver.pendingCount() > 0 || *timeSinceLookup < TimeBetweenLookups) return;
    if (testGateway) return GiveUpTestGateway();
    Log("trying dns lookup again {}", setup.hostDns);
    LookUp();
}

void GatewayFinder::onDnsReply(const DnsLookup& lookup) {
    std::string ipv4 = lookup.getIPv4(), ipv6 = lookup.getIPv6();
    if (ipv4.empty() && ipv6.empty()) return;
    isHostFound = true;
    Log("dns lookup done");
    (lookup.isTestGateway ? testGatewayAnswer : hostAnswer) = {ipv4, lookup.listIpv6};

    const auto port = static_cast<uint16_t>(lookup.port);
    const int16_t version = setup.networkVersion;
    auto make = [&](const std::string& ip4, const std::string& ip6) {
        return std::make_shared<GatewayEntry>(
            GatewayEntry{ip4, ip6, port, port, version, version, 0, lookup.isTestGateway ? lookup.host : ""});
    };
    listGateways.insert(listGateways.begin(), make(ipv4, ipv6));
    for (const std::string& other : lookup.listIpv6)
        if (std::ranges::none_of(listGateways, [&](const auto& gateway) { return gateway->ip6 == other; }))
            listGateways.push_back(make("", other));

    if (testGatewayState == GatewayFinderState::WaitingForDnsReply) {
        Log("getting load balancer data from test gateway");
        // BeginRound needs the load balancer. It exists in this state, because
        // stopCheckingLoadBalancer gives up an unfinished test gateway when it drops it.
        testGatewayState = GatewayFinderState::WaitingForLoadBalancer;
        BeginRound();
    }
    timeSinceLastTry = LongAgo;
}

// The host itself is a gateway, too.
void GatewayFinder::addDnsGateways(uint16_t port, int16_t version, const DnsAnswer& found, const std::string& host) {
    auto isListed = [&](std::string GatewayEntry::*ip, const std::string& address) {
        return address.empty() || std::ranges::any_of(listGateways, [&](const auto& gateway) {
                   return (*gateway).*ip == address && gateway->port4 == port;
               });
    };
    std::vector<std::string> listIpv6 = found.listIpv6;
    // Without IPv6 one empty entry keeps the loop going once, for the IPv4 address. With IPv4 A
    // and IPv6 B and C, none of them listed, the first turn adds A with B and the second only C,
    // since A is listed by then; C ends up in front.
    if (listIpv6.empty()) listIpv6.emplace_back();
    for (const std::string& ipv6 : listIpv6) {
        GatewayEntry gateway{"", "", port, port, version, version, 0, host};
        if (!isListed(&GatewayEntry::ip4, found.ipv4)) gateway.ip4 = found.ipv4;
        if (!isListed(&GatewayEntry::ip6, ipv6)) gateway.ip6 = ipv6;
        if (gateway.ip4.empty() && gateway.ip6.empty()) continue;
        Log("add gw from dns {} {} port {}", gateway.ip4, gateway.ip6, port);
        listGateways.insert(listGateways.begin(), std::make_shared<GatewayEntry>(std::move(gateway)));
    }
}

// ---------------------------------------------------------------------------------------------------- its life

void GatewayFinder::startCheckingLoadBalancer() {
    Log("startCheckingLoadBalancer old instance null {}", !loadBalancer);
    loadBalancer.emplace(setup.loadBalancerKey);
    pingSweep = false;
    BeginRound();
    if (testGateway) GiveUpTestGateway();  // the usual load balancer knows whether it is still there
    // Must follow GiveUpTestGateway, which sets it: a fresh start may try a test gateway again.
    isTestGatewayLost = false;
}

void GatewayFinder::stopCheckingLoadBalancer() {
    Log("stopCheckingLoadBalancer old instance null {}", !loadBalancer);
    if (!loadBalancer) return;
    if (pingSweep) listEvents.push_back(GatewayEvent::AllPingsReceived);
    if (testGateway && testGatewayState != GatewayFinderState::Done) GiveUpTestGateway();
    loadBalancer.reset();
    pingSweep = false;
}

int GatewayFinder::Progress() const {
    // 1 and 2 are the lookups of the usual and the test host, 3 the wait for the load balancer, 4
    // the pings, or no load balancer at work.
    if (!isHostFound) return testGateway ? 2 : 1;
    return loadBalancer && !pingSweep ? 3 : 4;
}

void GatewayFinder::applicationResumed() {
    // Without a test gateway the known addresses serve for one more round, and RestartRound looks
    // the host up anew only if nobody answers. numLoops 0 makes that round short.
    isLookupOutdated = true;
    numLoops = 0;
    startCheckingLoadBalancer();
}

std::vector<GatewayEvent> GatewayFinder::tick(float deltaTime) {
    if (timeSinceLookup) *timeSinceLookup += deltaTime;
    timeSinceLastTry += deltaTime;
    PollDnsLookup();
    if (loadBalancer && isHostFound) tickLoadBalancer();
    return std::exchange(listEvents, {});
}

// ---------------------------------------------------------------------------------------------------- the load balancer

void GatewayFinder::BeginRound() {
    // waitingForData means that the usual ports have been tried, waitingForDataAlternatePorts that
    // the second pass is through too. In a ping sweep both are set together.
    waitingForData = waitingForDataAlternatePorts = false;
    numSent = 0;
    listGatewaysTriedLoadBalancer.clear();
    listGatewaysTriedLoadBalancerFallback.clear();
    loadBalancer->GiveUp();
}

void GatewayFinder::tickLoadBalancer() {
    // A local list: the reply may end in loadBalancer.reset(), and the answer must outlive it.
    // Further answers are dropped.
    const std::vector<LoadBalancerAnswer> answers = loadBalancer->TakeAnswers();
    if (!answers.empty()) return onLoadBalancerReply(answers.front());
    if (pingSweep) checkFirstPing();
    if (waitingForData && waitingForDataAlternatePorts) {
        if (loadBalancer->IsWaiting()) return;
        if (pingSweep) return FinishPingSweep();
        // The first round waits 1 second after its last request. Later ones wait longer with the
        // number sent: 1 gives 5 seconds, 4 give 10, 8 give 15.
        const float wait = numLoops == 0 ? 1 : std::clamp(static_cast<float>(numSent) * 2.5f, 5.0f, 15.0f);
        if (timeSinceLastTry >= wait) RestartRound();
        return;
    }
    // numSent counts addresses, not gateways. Requests are spaced 250 ms apart at first, 450 after
    // 4, and 1000 from 15 on; the pings pause only once more than 4 are out.
    const int millis = pingSweep ? (numSent <= 4 ? 0 : 100) : std::min(250 + 50 * numSent, 1000);
    if (timeSinceLastTry * 1000 >= static_cast<float>(millis)) SendNext();
}

// Nobody has answered: the next round begins with what the host's name has told, and takes another alternate port.
void GatewayFinder::RestartRound() {
    BeginRound();
    numLoops++;
    const auto present = std::ranges::find(AlternatePortsUdp, alternatePortUdp);
    // From 53 to 123, 80, 443 and back to 53. A port that isn't in the table makes find return the
    // end, which also leads to the first.
    alternatePortUdp = present >= std::end(AlternatePortsUdp) - 1 ? AlternatePortsUdp[0] : present[1];
    if (testGateway) return GiveUpTestGateway();
    listGateways.clear();
    addDnsGateways(setup.hostPort, setup.networkVersion, hostAnswer, "");
    if (std::exchange(isLookupOutdated, false)) startDnsLookup();
}

void GatewayFinder::SendNext() {
    // Version 0 lets requests go to gateways of any version; pings go only to those that speak
    // ours.
    const int16_t version = pingSweep ? setup.networkVersion : int16_t{0};
    const bool isAlternatePort = waitingForData;
    std::shared_ptr<GatewayEntry> gateway;
    // The first round makes no second pass over alternate ports: gateway stays empty, and the
    // round counts as fully sent.
    if (!isAlternatePort || numLoops > 0)
        gateway = chooseGateway(version, isAlternatePort ? listGatewaysTriedLoadBalancerFallback : listGatewaysTriedLoadBalancer);
    if (!gateway) {
        if (!pingSweep) Log("lb request sent to all gateways {}", numSent);
        // Uses isAlternatePort as it was before this call, so the end of the first pass sets only
        // waitingForData and the next call begins the second.
        waitingForDataAlternatePorts = isAlternatePort || pingSweep;
        waitingForData = true;
        return;
    }
    SendTo(gateway, gateway->ip4, gateway->port4, isAlternatePort);
    SendTo(gateway, gateway->ip6, gateway->port6, isAlternatePort);
    timeSinceLastTry = 0;
}

void GatewayFinder::SendTo(const std::shared_ptr<GatewayEntry>& gateway, const std::string& ip, uint16_t port,
                           bool isAlternatePort) {
    if (ip.empty()) return;
    // A gateway on TCP 443 is treated as an alternate one, whatever the pass. Otherwise UDP uses
    // the next port: 9051 gives 9052.
    isAlternatePort |= port == AlternatePortTcp;
    const auto portUdp = static_cast<uint16_t>(isAlternatePort ? alternatePortUdp : port + 1);
    if (pingSweep)
        loadBalancer->sendPing(ip, portUdp, gateway, isAlternatePort);
    else
        loadBalancer->sendRequest(ip, portUdp);
    numSent++;
}

void GatewayFinder::onLoadBalancerReply(const LoadBalancerAnswer& answer) {
    const bool isTestGateway = testGatewayState == GatewayFinderState::WaitingForLoadBalancer;
    const DnsAnswer& asked = isTestGateway ? testGatewayAnswer : hostAnswer;
    const std::string host = isTestGateway ? testGateway->ip4 : "";
    const bool isIPv6 = DnsResolver::addressKind(answer.ip) == HostAddressKind::IPv6;

    // The answer must hold at least one gateway, because back() and min below need one.
    std::vector<GatewayEntry> gateways = answer.gateways;
    for (GatewayEntry& gateway : gateways) {
        gateway.host = host;
        if (answer.port == alternatePortUdp) gateway.port4 = gateway.port6 = AlternatePortTcp;
        if (!IsInThisHouse(gateway.ip4)) continue;
        // A local address is of no use from outside, so the one that answered takes its place; an
        // IPv6 answer can't fill ip4, so the host's IPv4 address does.
        const std::string& ip4 = isIPv6 ? asked.ipv4 : answer.ip;
        Log("try fix4 local gw ip from '{}' to '{}'", gateway.ip4, ip4);
        gateway.ip4 = ip4;
    }
    if (isIPv6) {
        Nat64::SetPossibleTranslatedIPv4(answer.ip);
        for (const GatewayEntry& gateway : gateways)
            if (Nat64::checkIPv4EmbeddedInIPv6(gateway.ip4)) break;
    }
    if (IsTestGateway(gateways)) return FollowTestGateway(gateways.back());

    // Taken before the entries are moved away. The host's own entry gets just this version: with
    // 12 and 14 listed it speaks 12 only.
    const int16_t oldestVersion = std::ranges::min(gateways, {}, &GatewayEntry::version).version;
    listGateways.clear();
    for (GatewayEntry& gateway : gateways) {
        if (!IsAddress(gateway.ip4)) gateway.ip4.clear();
        if (!IsAddress(gateway.ip6)) gateway.ip6.clear();
        if (!gateway.ip4.empty() || !gateway.ip6.empty())
            listGateways.push_back(std::make_shared<GatewayEntry>(std::move(gateway)));
    }
    addDnsGateways(isTestGateway ? testGateway->port4 : setup.hostPort, oldestVersion, asked, host);
    if (isTestGateway) testGatewayState = GatewayFinderState::Done;

    if (std::ranges::none_of(listGateways, [&](const auto& gateway) { return gateway->Speaks(setup.networkVersion); })) {
        listEvents.push_back(GatewayEvent::UpdateRequired);
        return stopCheckingLoadBalancer();
    }
    listEvents.push_back(GatewayEvent::LoadBalancerDone);
    startPingSweep();
}

// ---------------------------------------------------------------------------------------------------- a gateway to try out

// The last one of the list, if it alone speaks our version, and has a host of ours in the place of an address.
bool GatewayFinder::IsTestGateway(const std::vector<GatewayEntry>& gateways) const {
    const auto [oldest, newest] = std::ranges::minmax(gateways, {}, &GatewayEntry::version);
    const GatewayEntry& last = gateways.back();
    // Not from one test gateway to the next, and not again after a failure until
    // startCheckingLoadBalancer clears the mark.
    if (testGateway || isTestGatewayLost || oldest.version == newest.version || last.version != newest.version ||
        last.version != setup.networkVersion || DnsResolver::addressKind(last.ip4) != HostAddressKind::Dns)
        return false;
    // Whole labels: "evilexample.org" isn't in "example.org".
    const std::string host = InLowerCase(last.ip4), domain = InLowerCase(setup.testGatewayDomain);
    // An empty domain must be ruled out: it would turn into "." and match a name that ends with a
    // dot.
    const bool isBelow = !domain.empty() && host.ends_with(domain.starts_with('.') ? domain : "." + domain);
    return isBelow || host == InLowerCase(setup.hostDns);
}

void GatewayFinder::FollowTestGateway(const GatewayEntry& gateway) {
    Log("resolving DNS of test gateway {}", gateway.ip4);
    // Must be set before startDnsLookup, since LookUp picks the host by it. Until that is found,
    // tick leaves the load balancer alone.
    testGateway = gateway;
    testGatewayState = GatewayFinderState::WaitingForDnsReply;
    listGateways.clear();
    startDnsLookup();
}

// Back to the usual load balancer.
void GatewayFinder::GiveUpTestGateway() {
    Log("giving up test gateway {} at {}", testGateway->ip4, NameOf(testGatewayState));
    if (testGatewayState != GatewayFinderState::Done) listGateways.clear();  // there is nothing but its host
    testGateway.reset();
    testGatewayState = GatewayFinderState::None;
    isTestGatewayLost = true;
    if (loadBalancer) BeginRound();
    startDnsLookup();
}

// ---------------------------------------------------------------------------------------------------- pings

void GatewayFinder::startPingSweep() {
    BeginRound();
    pingSweep = true;
    firstPingSignalled = false;
    loadBalancer->pingsReceived = pingsReceivedSeen = 0;
    Log("start pinging gateways {}", listGateways.size());
}

void GatewayFinder::checkFirstPing() {
    if (loadBalancer->pingsReceived == pingsReceivedSeen) return;
    pingsReceivedSeen = loadBalancer->pingsReceived;
    // Gateways still at SlowestPing sink to the end, and equal ones keep their order. Sorting in
    // mid-sweep loses none, because chooseGateway remembers entries and not positions.
    std::ranges::stable_sort(listGateways, {}, [](const auto& gateway) { return gateway->pingTicks; });
    if (firstPingSignalled || listGateways.front()->pingTicks >= NearTicks) return;
    firstPingSignalled = true;
    listEvents.push_back(GatewayEvent::FirstPingReceived);
    Log("good gateway found before all pings were finished. Starting to connect");
}

void GatewayFinder::FinishPingSweep() {
    // If no near gateway was found, the event comes now, so that it still precedes
    // AllPingsReceived.
    if (!std::exchange(firstPingSignalled, true)) listEvents.push_back(GatewayEvent::FirstPingReceived);
    stopCheckingLoadBalancer();
}

// ---------------------------------------------------------------------------------------------------- choosing

std::shared_ptr<GatewayEntry> GatewayFinder::chooseGateway(int16_t version, GatewayList& tried) {
    for (const auto& gateway : listGateways) {
        if (gateway->usage > FullestUsage || !gateway->Speaks(version) || std::ranges::find(tried, gateway) != tried.end())
            continue;
        tried.push_back(gateway);
        return gateway;
    }
    // Emptied so that the next call starts from the front again; the null result marks the end of
    // a pass.
    tried.clear();
    return nullptr;
}

void GatewayFinder::logGatewayList() const {
    if (!DebugLog::IsLevelEnabled(DebugLevel::DNetwork)) return;
    std::string lines;
    for (const auto& gateway : listGateways) {
        lines += fmt::format("\n{} {} port {} minVer {} maxVer {} ping {}", gateway->ip4, gateway->ip6, gateway->port4,
                             gateway->minVersion, gateway->version, gateway->pingTicks / 10'000);
        if (gateway->usage > 0.1f) lines += fmt::format(" usage {}", gateway->usage * 100);
    }
    Log("gateway list{}", lines);
}

}  // namespace game
