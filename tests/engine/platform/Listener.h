// An end of the network on this machine that does nothing by itself.
#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdint>

namespace engine {

struct Listener {
    // Without a port it gets one that is free, else it waits until that one is.
    explicit Listener(int type = SOCK_STREAM, int mostWaiting = 8, uint16_t wanted = 0) : handle(socket(AF_INET, type, 0)) {
        port = wanted;
        sockaddr_in place = Place();
        socklen_t size = sizeof place;
        while (bind(handle, reinterpret_cast<sockaddr*>(&place), size) != 0 && wanted != 0) usleep(1000);
        if (type == SOCK_STREAM) listen(handle, mostWaiting);
        getsockname(handle, reinterpret_cast<sockaddr*>(&place), &size);
        port = ntohs(place.sin_port);
    }
    ~Listener() { close(handle); }
    Listener(const Listener&) = delete;
    Listener& operator=(const Listener&) = delete;

    sockaddr_in Place() const {
        return {.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    }

    const int handle;
    uint16_t port = 0;
};

}  // namespace engine
