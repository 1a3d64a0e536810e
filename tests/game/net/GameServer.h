// A game server that greets each client with the same bytes and keeps what it hears, or answers each packet. Beside it stands
// its load balancer.
#pragma once

#include <chrono>
#include <functional>
#include <mutex>
#include <set>
#include <thread>

#include "game/net/FrameParser.h"
#include "game/net/ServerTrust.h"
#include "tests/engine/platform/TlsServer.h"
#include "tests/game/net/Frame.h"
#include "tests/game/net/LoadBalancer.h"

namespace game {

// Waits for what other threads do. False when it takes too long.
inline bool Soon(const std::function<bool()>& isDone) {
    for (int i = 0; i < 4000; i++) {
        if (isDone()) return true;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return false;
}

class GameServer {
public:
    static constexpr const char* Host = "play.test";

    explicit GameServer(Bytes greeting = {}, bool hangsUp = false)
        : greeting(std::move(greeting)), hangsUp(hangsUp), server(self, {between}, [this](SSL* client) { Talk(client); }) {}

    // The frames that answer a packet. Called by the threads of the clients.
    using Answer = std::function<Bytes(NetPacket&)>;
    explicit GameServer(Answer answer) : GameServer() { this->answer = std::move(answer); }

    // Hangs up after so many bytes, heard and said, once. 0: never.
    std::atomic<int> bytesUntilCut = 0;
    // On everybody.
    void HangUp() {
        const std::lock_guard guard(lock);
        for (const int client : clients) shutdown(client, SHUT_RDWR);
    }

    uint16_t Port() const { return server.Port(); }
    LoadBalancer& Balancer() { return balancer; }
    std::vector<std::string> Authorities() const { return {between.Pem(), root.Pem()}; }
    ServerTrust Trust() const { return {.pinnedCertificates = Authorities()}; }
    std::atomic<int> guests = 0;  // that have come so far
    size_t CountPresent() {
        const std::lock_guard guard(lock);
        return clients.size();
    }
    Bytes Heard() {
        const std::lock_guard guard(lock);
        return heard;
    }

private:
    void Talk(SSL* client) {
        guests++;
        {
            const std::lock_guard guard(lock);
            clients.insert(SSL_get_fd(client));
        }
        if (!greeting.empty()) SSL_write(client, greeting.data(), static_cast<int>(greeting.size()));
        uint8_t part[1000];
        ByteBuffer unread(1000);
        bool isCut = hangsUp;
        for (int length; !isCut && (length = SSL_read(client, part, sizeof part)) > 0;) {
            Bytes arrived(part, part + length);
            isCut = Cut(arrived);
            {
                const std::lock_guard guard(lock);
                heard.insert(heard.end(), arrived.begin(), arrived.end());
            }
            if (!answer) continue;
            unread.Append(arrived);
            FrameParser::ParseFrames(unread, FrameParser::maxFrameLen, [&](std::unique_ptr<NetPacket> packet) {
                Bytes reply = answer(*packet);
                if (isCut) return;
                isCut = Cut(reply);
                if (!reply.empty()) SSL_write(client, reply.data(), static_cast<int>(reply.size()));
            });
        }
        const std::lock_guard guard(lock);
        clients.erase(SSL_get_fd(client));
    }

    // Leaves what still gets through. True when the connection ends with it.
    bool Cut(Bytes& bytes) {
        const int left = bytesUntilCut;
        const bool isCut = left > 0 && std::cmp_greater_equal(bytes.size(), left);
        if (isCut) bytes.resize(static_cast<size_t>(left));
        bytesUntilCut = isCut || left == 0 ? 0 : left - static_cast<int>(bytes.size());
        return isCut;
    }

    const engine::Identity root = engine::Issue("root"), between = engine::Issue("between", &root);
    const engine::Identity self = engine::Issue(Host, &between);
    const Bytes greeting;
    const bool hangsUp;
    Answer answer;
    std::mutex lock;
    Bytes heard;
    std::set<int> clients;
    engine::TlsServer server;
    LoadBalancer balancer{server.Port()};
};

}  // namespace game
