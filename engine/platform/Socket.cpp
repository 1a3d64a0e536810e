/*
 * Keeps one TCP or UDP handle that never blocks by itself, and does its waiting in a single poll
 * that also watches an event counter. Connecting, sending and receiving wait for the handle to be
 * ready, try, and wait again when the system had nothing to give after all. Another thread ends
 * such waits by raising the counter, without touching the handle that a call may be using.
 */
#include "engine/platform/Socket.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>

#include "engine/platform/InternetAddress.h"

namespace engine {

namespace {

std::chrono::steady_clock::time_point After(double seconds) {
    using Clock = std::chrono::steady_clock;
    return Clock::now() + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(seconds));
}

// Reads errno, so it has to follow the failed call directly.
bool MayComeLater() {
    return errno == EAGAIN || errno == EWOULDBLOCK || errno == EINTR;
}

}  // namespace

// A failure leaves -1 here, and BeginConnect then refuses: no wait could be ended from outside.
Socket::Socket() : abandoned(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)) {}

Socket::~Socket() {
    Close();
    if (abandoned >= 0) close(abandoned);
}

void Socket::Close() {
    if (handle >= 0) close(handle);
    handle = -1;
}

void Socket::Leave() {
    // The handle is forgotten but not closed, so neither Close nor the destructor can end the
    // connection afterwards.
    if (handle >= 0) shutdown(handle, SHUT_RD);
    handle = -1;
}

void Socket::Abandon() {
    // Nothing reads the counter back to zero, so it stays readable and later waits fail too.
    eventfd_write(abandoned, 1);
}

Socket::Waited Socket::WaitFor(short events, Clock::time_point end) const {
    while (true) {
        // Rounded up: with 0.4 ms left, 0 would make the loop spin until the end, while 1 sleeps
        // past it.
        const auto left = std::chrono::ceil<std::chrono::milliseconds>(end - Clock::now()).count();
        pollfd places[] = {{abandoned, POLLIN, 0}, {handle, events, 0}};
        // A negative time would make poll wait for ever. A wait longer than the upper bound just
        // goes round the loop again.
        const int ready = poll(places, 2, static_cast<int>(std::clamp<int64_t>(left, 0, 1'000'000)));
        if (ready < 0 && errno != EINTR) return Waited::Abandoned;
        // Abandoning wins over readiness. Errors of the handle count as Ready; the next call on it
        // reports them.
        if (ready > 0) return places[0].revents ? Waited::Abandoned : Waited::Ready;
        if (ready == 0 && left <= 0) return Waited::Late;
    }
}

bool Socket::Connect(Kind wanted, const std::string& address, uint16_t port, double limit) {
    return BeginConnect(wanted, address, port) && IsConnected(limit).value_or(false);
}

bool Socket::BeginConnect(Kind wanted, const std::string& address, uint16_t port) {
    const auto bytes = ParseAddress(address);
    if (bytes.empty() || abandoned < 0 || handle >= 0) return false;
    kind = wanted;
    sockaddr_in6 place6{.sin6_family = AF_INET6, .sin6_port = htons(port)};
    sockaddr_in place4{.sin_family = AF_INET, .sin_port = htons(port)};
    const bool is6 = bytes.size() == sizeof place6.sin6_addr;
    std::memcpy(is6 ? static_cast<void*>(&place6.sin6_addr) : &place4.sin_addr, bytes.data(), bytes.size());
    const auto* place = is6 ? reinterpret_cast<const sockaddr*>(&place6) : reinterpret_cast<const sockaddr*>(&place4);

    const int type = kind == Kind::Tcp ? SOCK_STREAM : SOCK_DGRAM;
    handle = socket(place->sa_family, type | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (handle < 0) return false;
    const int on = 1;
    if (kind == Kind::Tcp) setsockopt(handle, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    int size = 0;
    socklen_t length = sizeof size;
    // The buffer is only ever enlarged, and before connecting, since TCP settles the scale of its
    // window then.
    if (getsockopt(handle, SOL_SOCKET, SO_RCVBUF, &size, &length) == 0 && size < smallestReceiveBuffer)
        setsockopt(handle, SOL_SOCKET, SO_RCVBUF, &smallestReceiveBuffer, sizeof smallestReceiveBuffer);

    return connect(handle, place, is6 ? sizeof place6 : sizeof place4) == 0 || errno == EINPROGRESS;
}

std::optional<bool> Socket::IsConnected(double limit) const {
    const Waited waited = WaitFor(POLLOUT, After(limit));
    if (waited == Waited::Late) return std::nullopt;
    if (waited == Waited::Abandoned) return false;
    int error = 0;
    socklen_t length = sizeof error;
    // Writable means only that the attempt is over; SO_ERROR tells how it went.
    return getsockopt(handle, SOL_SOCKET, SO_ERROR, &error, &length) == 0 && error == 0;
}

bool Socket::Send(std::span<const uint8_t> bytes, double limit) {
    while (!bytes.empty()) {
        // The limit starts anew for each part, so a long message may take longer in all as long as
        // some of it keeps leaving.
        if (WaitFor(POLLOUT, After(limit)) != Waited::Ready) return false;
        const std::optional<size_t> sent = SendNow(bytes);
        if (!sent) return false;
        bytes = bytes.subspan(*sent);
    }
    return true;
}

std::optional<size_t> Socket::SendNow(std::span<const uint8_t> bytes) {
    // Without MSG_NOSIGNAL, a peer that has gone would end the program with SIGPIPE.
    const ssize_t sent = send(handle, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    if (sent >= 0) return static_cast<size_t>(sent);
    return MayComeLater() ? std::optional<size_t>(0) : std::nullopt;
}

bool Socket::HasArrived() const {
    // An ended or abandoned connection counts as arrived, because Receive would answer at once.
    return WaitFor(POLLIN, Clock::now()) != Waited::Late;
}

std::optional<size_t> Socket::Receive(std::span<uint8_t> into, double limit) {
    // Fixed before the loop, so that retries don't lengthen the wait.
    const auto end = After(limit);
    while (true) {
        const Waited waited = WaitFor(POLLIN, end);
        if (waited == Waited::Late) return 0;
        if (waited == Waited::Abandoned) return std::nullopt;
        const ssize_t received = recv(handle, into.data(), into.size(), 0);
        // An empty datagram is valid for UDP, whereas 0 bytes from TCP mean that the peer has
        // finished.
        if (received > 0 || (received == 0 && kind == Kind::Udp)) return static_cast<size_t>(received);
        if (received == 0 || !MayComeLater()) return std::nullopt;
    }
}

}  // namespace engine
