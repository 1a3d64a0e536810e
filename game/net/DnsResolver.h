// DnsResolver: finds the addresses of the game's servers, each lookup on a thread of its own.
//
//     DnsResolver resolver;
//     resolver.lookup("play.example.org", 9051, false);
//     ...
//     while (std::shared_ptr<DnsLookup> found = resolver.pollFinished()) Connect(found->getIPv4());  // each frame
//
// A lookup can hang in the system. Nobody waits for it: without its resolver it ends alone, and its answer is lost.
#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(HostAddressKind, int32_t, Dns = 0, IPv4 = 1, IPv6 = 2)

class DnsLookup {
public:
    // One of the answers, chosen anew each time; the same one each time off the main thread. Empty when there is none, and
    // until the lookup is done.
    std::string getIPv4() const { return IsDone() ? Choose(listIpv4, ipv4) : ""; }
    std::string getIPv6() const { return IsDone() ? Choose(listIpv6, ipv6) : ""; }

    int64_t elapsedMillis() const;
    // All that follows may be read from then on.
    bool IsDone() const { return done; }

    std::string host;
    int port = 0;
    bool isTestGateway = false;
    int id = 0;

    std::string ipv4;                             // the first answer
    std::string ipv6;                             // the last one
    std::vector<std::string> listIpv4, listIpv6;  // in the order received

private:
    friend class DnsResolver;
    static std::string Choose(const std::vector<std::string>& list, const std::string& first);
    void Resolve();

    int64_t ticksStart = 0, ticksEnd = 0;
    std::atomic<bool> done = false;
};

class DnsResolver {
public:
    // A host that is an address already is done at once.
    std::shared_ptr<DnsLookup> lookup(const std::string& host, int port, bool isTestGateway);
    // Takes out the first lookup that is done, whether it has found something or not. None: all still run.
    std::shared_ptr<DnsLookup> pollFinished();
    int pendingCount() const { return static_cast<int>(lookups.size()); }

    static HostAddressKind addressKind(std::string_view text);
    // Answers that some networks give for every name.
    static bool isInvalidAnswer(std::string_view address);

    // Answers in the place of the system, while it is set: for tests.
    static inline std::function<std::vector<std::string>(const std::string& host)> answerForTests;

private:
    std::vector<std::shared_ptr<DnsLookup>> lookups;
};

}  // namespace game
