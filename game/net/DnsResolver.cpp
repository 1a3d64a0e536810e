/*
 * Runs each name lookup on a detached thread that fills a shared DnsLookup and raises its done
 * flag when the answers are complete. The caller polls for finished ones; hosts that are addresses
 * already skip the thread. The flag is the handover between the threads, so the answers must not
 * be read before it is set.
 */
#include "game/net/DnsResolver.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/platform/InternetAddress.h"
#include "engine/platform/Workers.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/StringSplitTools.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/net/Nat64.h"

namespace game {

std::string DnsLookup::Choose(const std::vector<std::string>& list, const std::string& first) {
    if (list.empty() || !engine::IsMainThread()) return first;
    return list[static_cast<size_t>(engine::Random::Int(0, static_cast<int>(list.size())))];
}

int64_t DnsLookup::elapsedMillis() const {
    // A tick is 100 nanoseconds, so 10,000 make a millisecond. The count stops once the lookup is
    // done.
    return ((done ? ticksEnd : TimeTools::getTicks()) - ticksStart) / 10'000;
}

void DnsLookup::Resolve() {
    const auto answers = DnsResolver::answerForTests ? DnsResolver::answerForTests(host) : engine::FindAddresses(host);
    ticksEnd = TimeTools::getTicks();
    for (const std::string& address : answers) {
        const HostAddressKind kind = DnsResolver::addressKind(address);
        DebugLog::Log("DnsResolver", DebugLevel::DLevel2, "{} {}", NameOf(kind), StringSplitTools::QuoteOrNull(address));
        if (address.empty() || DnsResolver::isInvalidAnswer(address)) continue;
        if (kind == HostAddressKind::IPv6) {
            ipv6 = address;
            listIpv6.push_back(address);
            Nat64::SetPossibleTranslatedIPv4(address);
        } else {
            if (ipv4.empty()) ipv4 = address;
            listIpv4.push_back(address);
        }
    }
}

std::shared_ptr<DnsLookup> DnsResolver::lookup(const std::string& host, int port, bool isTestGateway) {
    static int nextId = 1;
    auto lookup = std::make_shared<DnsLookup>();
    lookup->host = host;
    lookup->port = port;
    lookup->isTestGateway = isTestGateway;
    lookup->id = nextId++;
    // Equal times let a host that is an address report 0 milliseconds.
    lookup->ticksStart = lookup->ticksEnd = TimeTools::getTicks();
    lookups.push_back(lookup);

    switch (addressKind(host)) {
        case HostAddressKind::IPv4:
            // listIpv4 stays empty here; getIPv4 then falls back to ipv4.
            lookup->ipv4 = host;
            lookup->done = true;
            break;
        case HostAddressKind::IPv6:
            lookup->ipv6 = host;
            lookup->listIpv6 = {host};
            lookup->done = true;
            break;
        case HostAddressKind::Dns:
            // The thread holds its own share of the lookup, so the resolver may go away first.
            // done must come after Resolve, or a reader could see half-filled lists.
            engine::Thread("DNS lookup", [lookup] {
                lookup->Resolve();
                lookup->done = true;
            }).Detach();
    }
    return lookup;
}

std::shared_ptr<DnsLookup> DnsResolver::pollFinished() {
    auto found = std::ranges::find_if(lookups, &DnsLookup::IsDone);
    if (found == lookups.end()) return nullptr;
    std::shared_ptr<DnsLookup> lookup = std::move(*found);
    lookups.erase(found);
    return lookup;
}

// Judges by shape alone: a colon means IPv6, three dots among nothing but digits IPv4, whatever
// the size of the numbers. "1.2.3" and an empty text count as Dns.
HostAddressKind DnsResolver::addressKind(std::string_view text) {
    if (text.find(':') != std::string_view::npos) return HostAddressKind::IPv6;
    const bool isNumeric = text.find_first_not_of("0123456789.") == std::string_view::npos;
    return isNumeric && std::ranges::count(text, '.') == 3 ? HostAddressKind::IPv4 : HostAddressKind::Dns;
}

bool DnsResolver::isInvalidAnswer(std::string_view address) {
    return address == "127.0.0.1" || address == "::80:8888:83d";
}

}  // namespace game
