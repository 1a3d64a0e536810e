// An end of the network on this machine that does nothing by itself.
#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdint>

namespace engine {

struct Listener {
    explicit Listener(int type = SOCK_STREAM, int mostWaiting = 8) : handle(socket(AF_INET, type, 0)) {
        sockaddr_in place{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof place;
        bind(handle, reinterpret_cast<sockaddr*>(&place), size);
        if (type == SOCK_STREAM) listen(handle, mostWaiting);
        getsockname(handle, reinterpret_cast<sockaddr*>(&place), &size);
        port = ntohs(place.sin_port);
    }
    ~Listener() { close(handle); }
    Listener(const Listener&) = delete;
    Listener& operator=(const Listener&) = delete;

    const int handle;
    uint16_t port = 0;
};

}  // namespace engine
