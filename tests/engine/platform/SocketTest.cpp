/*
 * Connects sockets to plain listeners on this machine and checks how sending, receiving and
 * connecting end. Receive has three outcomes: a number of bytes, 0 when the time is up, and no
 * value once the connection is over. Limits are in seconds, and a call that fails at its limit
 * leaves the socket usable.
 */
#include "engine/platform/Socket.h"

#include <gtest/gtest.h>
#include <poll.h>

#include <chrono>
#include <thread>

#include "engine/core/Hash.h"
#include "tests/engine/platform/Listener.h"

namespace engine {
namespace {

TEST(SocketTest, SendsAllAndSeesTheEnd) {
    Listener peer;
    Socket socket;
    ASSERT_TRUE(socket.Connect(Socket::Kind::Tcp, "127.0.0.1", peer.port, 5));
    const int client = accept(peer.handle, nullptr, nullptr);
    // 20 MiB are more than the system takes in at once, so Send has to go on while the reader
    // makes room.
    std::vector<uint8_t> much(20 << 20), into(10);
    size_t read = 0;
    std::thread reader([&] {
        std::vector<char> part(1 << 16);
        while (read < much.size()) read += static_cast<size_t>(std::max<ssize_t>(0, recv(client, part.data(), part.size(), 0)));
    });
    EXPECT_TRUE(socket.Send(much, 20));
    reader.join();
    EXPECT_EQ(read, much.size());

    int unread = 0;
    while (unread < 20 && socket.Send(much, 0.05)) unread++;
    EXPECT_LT(unread, 20) << "nobody reads any more";
    EXPECT_EQ(socket.Receive(into, 0.01), 0u);
    send(client, "yes", 3, 0);
    EXPECT_EQ(socket.Receive(into, 5), 3u);
    EXPECT_EQ(into[2], 's');
    close(client);
    EXPECT_FALSE(socket.Receive(into, 5));
    EXPECT_FALSE(socket.Send(much, 5));  // and no signal ends the program
}

TEST(SocketTest, KeepsDatagramsApart) {
    Listener peer(SOCK_DGRAM);
    Socket socket;
    ASSERT_TRUE(socket.Connect(Socket::Kind::Udp, "127.0.0.1", peer.port, 1));
    EXPECT_TRUE(socket.Send(BytesOf("hello"), 1));
    sockaddr_in from;
    socklen_t size = sizeof from;
    char text[10];
    ASSERT_EQ(recvfrom(peer.handle, text, sizeof text, 0, reinterpret_cast<sockaddr*>(&from), &size), 5);
    // The empty datagram arrives as length 0 and isn't the end: "bcd" still follows.
    for (const char* answer : {"a", "", "bcd"})
        sendto(peer.handle, answer, strlen(answer), 0, reinterpret_cast<sockaddr*>(&from), size);
    std::vector<uint8_t> into(10);
    for (size_t length : {1, 0, 3}) EXPECT_EQ(socket.Receive(into, 5), length);
}

TEST(SocketTest, LeavesWithoutAWord) {
    Listener peer;
    char text[10];
    for (const bool isSilent : {false, true}) {
        Socket socket;
        ASSERT_TRUE(socket.Connect(Socket::Kind::Tcp, "127.0.0.1", peer.port, 5));
        const int client = accept(peer.handle, nullptr, nullptr);
        // After Close the peer sees the end, a recv of 0. After Leave it hears nothing: poll runs
        // out its 20 ms and recv finds no data.
        isSilent ? socket.Leave() : socket.Close();
        pollfd end{client, POLLIN, 0};
        EXPECT_EQ(poll(&end, 1, isSilent ? 20 : 5000), isSilent ? 0 : 1);
        EXPECT_EQ(recv(client, text, sizeof text, MSG_DONTWAIT), isSilent ? -1 : 0);
        close(client);
    }
}

TEST(SocketTest, ConnectsToNobody) {
    // The listener is gone at the end of this line, so its port has nobody behind it.
    uint16_t closed = Listener().port;
    for (const char* address : {"127.0.0.1", "::1", "localhost", ""})
        EXPECT_FALSE(Socket().Connect(Socket::Kind::Tcp, address, closed, 5)) << address;
}

TEST(SocketTest, AnyThreadEndsTheWaiting) {
    // A peer that takes nobody: who knocks when its queue is full waits for ever.
    Listener peer(SOCK_STREAM, 0);
    Socket first, second, third;
    auto connect = [&](Socket& socket, double limit) { return socket.Connect(Socket::Kind::Tcp, "127.0.0.1", peer.port, limit); };
    ASSERT_TRUE(connect(first, 5));
    // Only there to fill the queue; whether it succeeds doesn't matter.
    connect(second, 0.05);
    const auto begin = std::chrono::steady_clock::now();
    std::thread other([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        // Abandoned before third, so by the time connect(third) gives up, first is already
        // abandoned and its Receive must return at once.
        first.Abandon();
        third.Abandon();
    });
    EXPECT_FALSE(connect(third, 30));
    std::vector<uint8_t> into(10);
    EXPECT_FALSE(first.Receive(into, 30));
    // Well below the limits of 30 seconds, so neither wait ended by itself.
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(10));
    other.join();
}

}  // namespace
}  // namespace engine
