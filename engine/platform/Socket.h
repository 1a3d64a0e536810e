// Socket: a connection over the internet, with IPv4 or IPv6.
//
//     Socket socket;
//     if (!socket.Connect(Socket::Kind::Tcp, "192.0.2.33", 9051, 30)) return;
//     socket.Send(question, 5);
//     std::optional<size_t> length = socket.Receive(answer, 5);
//
// These calls wait, so they belong on a thread of their own; one thread may send while another receives. Its owner ends it
// when no call goes on any more; any other thread can only abandon it. All limits are seconds.
#pragma once

#include <chrono>
#include <cstdint>
#include <optional>
#include <span>
#include <string>

namespace engine {

class Socket {
public:
    enum class Kind { Tcp, Udp };

    Socket();
    ~Socket();
    Socket(const Socket&) = delete;
    Socket& operator=(const Socket&) = delete;

    int smallestReceiveBuffer = 0;  // bytes of the system's buffer for what arrives; set it before

    // Once. False when the address is none, or nobody answers there in time.
    bool Connect(Kind kind, const std::string& address, uint16_t port, double limit);
    // The same without waiting: the first one begins, the second one tells whether somebody has answered; none: not yet.
    bool BeginConnect(Kind kind, const std::string& address, uint16_t port);
    std::optional<bool> IsConnected(double limit = 0) const;

    // False when the connection has ended, or nothing could leave for so long. Then it is of no more use.
    bool Send(std::span<const uint8_t> bytes, double limit);
    // How many bytes have come, as soon as there are some; 0 when there were none in time. None: the connection has ended.
    std::optional<size_t> Receive(std::span<uint8_t> into, double limit);
    // Without waiting: how many bytes could leave at once, none when the connection has ended; and whether Receive would answer
    // at once.
    std::optional<size_t> SendNow(std::span<const uint8_t> bytes);
    bool HasArrived() const;

    // The owner's, once no call goes on: the peer learns of it. The end of this object does the same.
    void Close();
    // Instead: the peer believes that we are still there, until the program ends.
    void Leave();
    // Any thread: all calls fail from now on, also those that wait.
    void Abandon();

private:
    using Clock = std::chrono::steady_clock;
    enum class Waited { Ready, Late, Abandoned };
    Waited WaitFor(short events, Clock::time_point end) const;

    const int abandoned;  // can be read once somebody has abandoned it
    int handle = -1;
    Kind kind = Kind::Tcp;
};

}  // namespace engine
