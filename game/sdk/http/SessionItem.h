// SessionItem: a call of a channel that waits for its reply, which is a text and brings the call's number back.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>

namespace game {

class SessionItem {
public:
    using Reply = std::function<void(const std::string& reply)>;

    // Without a callback it has a number too, but waits for nothing.
    static std::shared_ptr<SessionItem> Make(std::string methodName, std::string sendData, Reply onExecute);
    static void Invoke(int64_t sessionId, const std::string& reply);
    static void KillSession(int64_t sessionId);  // no reply is wanted any more
    void Dispose();

    int64_t SessionId = 0;
    int64_t GetSession() const { return SessionId; }
    std::string MethodName, SendData;
    Reply OnExecute;

    static inline std::map<int64_t, std::shared_ptr<SessionItem>> SessionsMap;

private:
    static inline int64_t lastSessionId = 0;
};

}  // namespace game
