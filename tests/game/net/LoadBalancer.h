// A load balancer on this machine, at the port after the game's. It names its gateways, and answers their pings as well.
#pragma once

#include <atomic>
#include <functional>
#include <mutex>
#include <thread>

#include "engine/core/Hash.h"
#include "game/foundation/BinarySerializer.h"
#include "game/foundation/tools/NumberTextUtils.h"
#include "game/net/GatewayEntry.h"
#include "tests/engine/platform/Listener.h"

namespace game {

// Plays the balancer on a thread of its own: each datagram that arrives goes through Answer, and
// what comes out goes back to its sender. Gateways and the change may be set from a test at any
// time, since the lock covers them.
class LoadBalancer {
public:
    static constexpr size_t PingSize = 8;
    // The list that names them, as it stands in a reply.
    static Bytes List(const std::vector<GatewayEntry>& gateways) {
        ByteBuffer buffer(64);
        BinarySerializer writer;
        writer.m_data = &buffer;
        writer.WriteSByte(3);
        for (const GatewayEntry& gateway : gateways) {
            in_addr ipv4;
            const bool has4 = inet_pton(AF_INET, gateway.ip4.c_str(), &ipv4) == 1;
            writer.WriteSByte(has4 ? 4 : 0);
            if (has4) writer.WriteInt(static_cast<int32_t>(ipv4.s_addr));  // last byte first
            in6_addr ipv6;
            const bool has6 = inet_pton(AF_INET6, gateway.ip6.c_str(), &ipv6) == 1;
            writer.WriteSByte(has6 ? 16 : 0);
            if (has6) writer.WriteBytes(ipv6.s6_addr);
            writer.WriteShort(static_cast<int16_t>(gateway.port4));
            writer.WriteSByte(static_cast<int8_t>(gateway.usage * 100));
            writer.WriteShort(gateway.minVersion);
            writer.WriteShort(gateway.version);
        }
        return buffer.ToArray();
    }
    // The MD5 of question, salt and key gives 16 bytes that are laid over the list by XOR, again
    // and again. The MD5 of the scrambled bytes and the salt go in front, so the list begins at
    // byte 20. The question is part of the secret, which ties the reply to it.
    static Bytes Reply(const Bytes& question, const Bytes& list, const std::string& key) {
        const Bytes salt{1, 2, 3, 4};
        Bytes secret = question;
        secret.insert(secret.end(), salt.begin(), salt.end());
        secret.insert(secret.end(), key.begin(), key.end());
        const Bytes scrambled = NumberTextUtils::XorRepeatingKey(list, engine::Md5(secret));
        const auto digest = engine::Md5(scrambled);
        Bytes reply(digest.begin(), digest.end());
        reply.insert(reply.end(), salt.begin(), salt.end());
        reply.insert(reply.end(), scrambled.begin(), scrambled.end());
        return reply;
    }

    explicit LoadBalancer(uint16_t gamePort) : socket(SOCK_DGRAM, 0, static_cast<uint16_t>(gamePort + 1)) {
        gateways = {{.ip4 = "127.0.0.1", .port4 = gamePort, .version = 25, .minVersion = 25}};
        // Started last, when the socket, the lock and the gateways that Run uses are ready.
        thread = std::thread([this] { Run(); });
    }
    ~LoadBalancer() {
        // Run looks at this right after each datagram, so it is set before the empty one is sent.
        // The other way round the thread could go back to waiting, and join would hang.
        isOver = true;
        sockaddr_in self = socket.Place();
        sendto(socket.handle, "", 0, 0, reinterpret_cast<sockaddr*>(&self), sizeof self);  // wakes the thread
        thread.join();
    }

    std::string key;
    std::atomic<int> requests = 0, pings = 0;  // that have come so far
    // From now on. What it sends in the place of its answer to a question; nothing: it keeps silent.
    using Change = std::function<Bytes(const Bytes& question, const Bytes& answer)>;
    // The function runs on the balancer's thread while the lock is held, so it must not call
    // Gateways, SetGateways or Misbehave itself.
    void Misbehave(Change how) {
        const std::lock_guard guard(lock);
        change = std::move(how);
    }
    std::vector<GatewayEntry> Gateways() {
        const std::lock_guard guard(lock);
        return gateways;
    }
    void SetGateways(std::vector<GatewayEntry> present) {
        const std::lock_guard guard(lock);
        gateways = std::move(present);
    }

private:
    void Run() {
        Bytes question(100);
        sockaddr_in guest{};
        while (true) {
            socklen_t size = sizeof guest;
            // The last question has cut the buffer to its own length, and a longer one after it
            // would lose its end.
            question.resize(100);
            const ssize_t length =
                recvfrom(socket.handle, question.data(), question.size(), 0, reinterpret_cast<sockaddr*>(&guest), &size);
            if (isOver) return;
            if (length <= 0) continue;
            question.resize(static_cast<size_t>(length));
            const Bytes answer = Answer(question);
            if (!answer.empty())
                sendto(socket.handle, answer.data(), answer.size(), 0, reinterpret_cast<sockaddr*>(&guest), size);
        }
    }
    // Eight bytes are a ping and come back as they are; another length counts as a request for the
    // list. The count rises before the answer is sent, so whoever watches it may still have to
    // wait for the answer.
    Bytes Answer(const Bytes& question) {
        const std::lock_guard guard(lock);
        const bool isPing = question.size() == PingSize;
        (isPing ? pings : requests)++;
        const Bytes answer = isPing ? question : Reply(question, List(gateways), key);
        return change ? change(question, answer) : answer;
    }

    const engine::Listener socket;
    std::atomic<bool> isOver = false;
    std::mutex lock;
    std::vector<GatewayEntry> gateways;
    Change change;
    std::thread thread;
};

}  // namespace game
