// SessionInvoker: calls of a channel whose replies are records. The channel first tells which call the next reply is for.
//
//     Send("rank", SessionInvoker::Bind<RankResponseInfo>([](const RankResponseInfo& rank) { ... }).Session);
//     SessionInvoker::ReceiveSession(id);
//     SessionInvoker::Invoke(reply);
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>

#include "game/sdk/OrbJson.h"

namespace game {

struct ISessionCallBackResult {
    virtual ~ISessionCallBackResult() = default;
    virtual void Parse(const std::string& reply) = 0;
    virtual void Execute() = 0;

    int64_t Session = 0;
};

template <HasFields T>
struct SessionCallBackResult final : ISessionCallBackResult {
    T Rsp;
    std::function<void(const T&)> Complete;

    void Parse(const std::string& reply) override { Rsp = OrbJson::FromJson<T>(reply); }
    void Execute() override {
        if (Complete) Complete(Rsp);
    }
};

class SessionInvoker {
public:
    // It lives until its reply has come.
    template <HasFields T>
    static ISessionCallBackResult& Bind(std::function<void(const T&)> complete) {
        auto made = std::make_unique<SessionCallBackResult<T>>();
        made->Complete = std::move(complete);
        return Add(std::move(made));
    }
    static void ReceiveSession(int64_t session) { pendingSession = session; }
    // A reply that can't be read is a line in the log, and the call is over.
    static void Invoke(const std::string& reply);

private:
    static ISessionCallBackResult& Add(std::unique_ptr<ISessionCallBackResult> result);

    static constexpr int64_t None = -1;
    static inline int64_t lastSession = 0, pendingSession = None;
    static inline std::map<int64_t, std::unique_ptr<ISessionCallBackResult>> results;
};

}  // namespace game
