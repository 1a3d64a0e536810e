// GatewayPinger: asks load balancers for their gateways, and measures how far gateways are. Each question is one UDP datagram,
// and so is its answer; what takes longer than 2 seconds is given up.
//
//     GatewayPinger pinger("key");
//     pinger.sendRequest("192.0.2.33", 9052);
//     pinger.sendPing("192.0.2.34", 9052, gateway);
//     ...
//     for (const LoadBalancerAnswer& answer : pinger.TakeAnswers()) ...  // each frame; it also notes the pings
//
// Main thread; each question waits on a thread of its own.
#pragma once

#include <functional>

#include "game/foundation/ByteBuffer.h"
#include "game/net/GatewayEntry.h"

namespace game {

struct LoadBalancerAnswer {
    std::string ip;  // who has sent it
    uint16_t port = 0;
    std::vector<GatewayEntry> gateways;  // never none
};

class GatewayPinger {
public:
    explicit GatewayPinger(std::string loadBalancerKey) : key(std::move(loadBalancerKey)) {}
    ~GatewayPinger();
    GatewayPinger(const GatewayPinger&) = delete;
    GatewayPinger& operator=(const GatewayPinger&) = delete;

    void sendRequest(const std::string& ip, uint16_t port);
    // The gateway gets its pingTicks with the answer; a second more by an alternate port, so that it comes after the others.
    void sendPing(const std::string& ip, uint16_t port, std::shared_ptr<GatewayEntry> gateway, bool isAlternatePort);

    std::vector<LoadBalancerAnswer> TakeAnswers();
    int pingsReceived = 0;
    bool IsWaiting() const { return !listWaiting.empty(); }
    // No answer counts any more.
    void GiveUp();

    // Answers at once and in the place of the network, while it is set: for tests. No bytes: nobody is there.
    static inline std::function<Bytes(const std::string& ip, uint16_t port, const Bytes& question)> answerForTests;

private:
    class Question;

    void Send(std::shared_ptr<Question> question, size_t length);

    const std::string key;
    std::vector<std::shared_ptr<Question>> listWaiting;
};

}  // namespace game
