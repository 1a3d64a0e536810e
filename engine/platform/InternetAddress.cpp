/*
 * Converts addresses between text and bytes with inet_pton and inet_ntop, and looks up hosts with
 * getaddrinfo. The number of bytes alone tells the kinds apart: 4 for IPv4, 16 for IPv6.
 */
#include "engine/platform/InternetAddress.h"

#include <arpa/inet.h>
#include <netdb.h>

#include <memory>

namespace engine {

std::vector<uint8_t> ParseAddress(const std::string& text) {
    std::vector<uint8_t> bytes(16);
    if (inet_pton(AF_INET6, text.c_str(), bytes.data()) == 1) return bytes;
    bytes.resize(4);
    if (inet_pton(AF_INET, text.c_str(), bytes.data()) == 1) return bytes;
    return {};
}

std::string AddressText(std::span<const uint8_t> bytes) {
    if (bytes.size() != 4 && bytes.size() != 16) return "";
    char text[INET6_ADDRSTRLEN];
    return inet_ntop(bytes.size() == 4 ? AF_INET : AF_INET6, bytes.data(), text, sizeof text);
}

std::vector<std::string> FindAddresses(const std::string& host) {
    // Without a socket type, the resolver may list an address once for each type.
    const addrinfo wanted{.ai_family = AF_UNSPEC, .ai_socktype = SOCK_STREAM};
    addrinfo* found = nullptr;
    if (getaddrinfo(host.c_str(), nullptr, &wanted, &found) != 0) return {};
    // Keeps the head of the list for freeing, since `found` walks on to null.
    const std::unique_ptr<addrinfo, void (*)(addrinfo*)> owner(found, freeaddrinfo);
    std::vector<std::string> addresses;
    for (; found; found = found->ai_next) {
        if (found->ai_family == AF_INET) {
            const auto* address = reinterpret_cast<const sockaddr_in*>(found->ai_addr);
            addresses.push_back(AddressText({reinterpret_cast<const uint8_t*>(&address->sin_addr), 4}));
        } else if (found->ai_family == AF_INET6) {
            const auto* address = reinterpret_cast<const sockaddr_in6*>(found->ai_addr);
            addresses.push_back(AddressText({address->sin6_addr.s6_addr, 16}));
        }
    }
    return addresses;
}

}  // namespace engine
