/*
 * Sends small random datagrams and sorts out what comes back. sendRequest and sendPing both fill a
 * Question and hand it to Send, which lists it and lets it wait on a detached thread; a Question
 * without a gateway is a request. Thread and list share the Question, and its isDone tells the
 * main thread when the answer may be read. TakeAnswers then removes what is done: a ping's time
 * goes into its gateway, a reply is unscrambled, parsed and handed back.
 */
#include "game/net/GatewayPinger.h"

#include <chrono>

#include "engine/core/Hash.h"
#include "engine/platform/Socket.h"
#include "engine/platform/Workers.h"
#include "game/foundation/DebugLog.h"
#include "game/net/LoadBalancerReply.h"

namespace game {

constexpr double SendLimit = 2.5, AnswerLimit = 2;  // seconds
constexpr size_t RequestSize = 18, PingSize = 8;
// An echo has room for 16 bytes, not 8, so that one of 9 shows that it is too long.
constexpr size_t LongestReply = 512, LongestEcho = 16;  // what is longer is cut, and then doesn't count
// A tick is 100 ns: a detour costs 10,000,000 of them, one second, and stays 1 ms below
// SlowestPing.
constexpr int64_t DetourTicks = 10'000'000, SlowestDetour = GatewayEntry::SlowestPing - 10'000;
constexpr uint8_t RequestVersion = 1;  // the first byte; the others are random, but neither 0 nor 255

class GatewayPinger::Question {
public:
    std::string ip;
    uint16_t port = 0;
    std::shared_ptr<GatewayEntry> pingGateway;  // none: it is a request
    bool isAlternatePort = false;
    Bytes bytes;

    // From then on the answer may be read.
    std::atomic<bool> isDone = false;
    Bytes answer;
    int64_t ticks = 0;  // until it came

    void Ask() {
        const auto start = std::chrono::steady_clock::now();
        answer = answerForTests ? answerForTests(ip, port, bytes) : Exchange();
        ticks = std::chrono::duration_cast<std::chrono::nanoseconds>(std::chrono::steady_clock::now() - start).count() / 100;
        // Comes last, since the main thread may read answer and ticks as soon as it sees this.
        isDone = true;
    }
    void GiveUp() { socket.Abandon(); }

private:
    Bytes Exchange() {
        Bytes received(pingGateway ? LongestEcho : LongestReply);
        const bool isAsked = socket.Connect(engine::Socket::Kind::Udp, ip, port, SendLimit) && socket.Send(bytes, SendLimit);
        received.resize(isAsked ? socket.Receive(received, AnswerLimit).value_or(0) : 0);
        return received;
    }

    engine::Socket socket;
};

GatewayPinger::~GatewayPinger() {
    GiveUp();
}

// Each thread keeps its own share of its Question, so the list can be cleared while they still
// run; TakeAnswers never sees their late answers.
void GatewayPinger::GiveUp() {
    for (const auto& question : listWaiting) question->GiveUp();
    listWaiting.clear();
}

void GatewayPinger::sendRequest(const std::string& ip, uint16_t port) {
    DebugLog::Log("GatewayPinger", DebugLevel::DNetwork, "try get lb data from {} port {} count waiting {}", ip, port,
                  listWaiting.size());
    auto question = std::make_shared<Question>();
    question->ip = ip;
    question->port = port;
    Send(std::move(question), RequestSize);
}

void GatewayPinger::sendPing(const std::string& ip, uint16_t port, std::shared_ptr<GatewayEntry> gateway, bool isAlternatePort) {
    auto question = std::make_shared<Question>();
    question->ip = ip;
    question->port = port;
    question->pingGateway = std::move(gateway);
    question->isAlternatePort = isAlternatePort;
    Send(std::move(question), PingSize);
}

void GatewayPinger::Send(std::shared_ptr<Question> question, size_t length) {
    question->bytes.resize(length);
    engine::FillSecurely(question->bytes);
    // Leaves 1 to 254: 0 becomes 1, 253 becomes 254, and 255 becomes 2.
    for (uint8_t& byte : question->bytes) byte = static_cast<uint8_t>(byte % 254 + 1);
    question->bytes[0] = RequestVersion;
    listWaiting.push_back(question);
    if (answerForTests) return question->Ask();
    engine::Thread("gateway", [question] { question->Ask(); }).Detach();
}

std::vector<LoadBalancerAnswer> GatewayPinger::TakeAnswers() {
    std::vector<LoadBalancerAnswer> answers;
    // The predicate does the work. True takes the question off the list, also when its answer is
    // missing or unusable, so that IsWaiting can become false.
    std::erase_if(listWaiting, [&](const std::shared_ptr<Question>& question) {
        if (!question->isDone) return false;
        const Bytes& answer = question->answer;
        if (GatewayEntry* gateway = question->pingGateway.get()) {
            if (answer.size() != PingSize) return true;
            int64_t ticks = std::clamp<int64_t>(question->ticks, 1, GatewayEntry::SlowestPing);
            // 30 ms by an alternate port are 300,000 ticks and count as 10,300,000, unless the cap
            // is lower.
            if (question->isAlternatePort) ticks = std::min(ticks + DetourTicks, SlowestDetour);
            // A gateway may be pinged more than once; the quickest answer stays, in whatever order
            // they come.
            gateway->pingTicks = std::min(gateway->pingTicks, ticks);
            pingsReceived++;
        } else if (!answer.empty()) {
            DebugLog::Log("GatewayPinger", DebugLevel::DNetwork, "threaded udp received {} ip {} port {} ticks {}", answer.size(),
                          question->ip, question->port, question->ticks);
            auto gateways = LoadBalancerReply::Parse(LoadBalancerReply::Unscramble(answer, question->bytes, key));
            if (!gateways.empty()) answers.push_back({question->ip, question->port, std::move(gateways)});
        }
        return true;
    });
    return answers;
}

}  // namespace game
