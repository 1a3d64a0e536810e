/*
 * Keeps bound calls by number until the channel names one and its reply is parsed and executed.
 */
#include "game/sdk/http/SessionInvoker.h"

#include "engine/core/Log.h"
#include "game/sdk/SdkLog.h"

namespace game {

ISessionCallBackResult& SessionInvoker::Add(std::unique_ptr<ISessionCallBackResult> result) {
    result->Session = ++lastSession;
    return *(results[lastSession] = std::move(result));
}

void SessionInvoker::Invoke(const std::string& reply) {
    SdkLog::Log("SessionInvoker:{}", SdkLog::WithoutSecrets(reply));
    // Takes the call out before parsing and resets the number, so a second reply without a new
    // ReceiveSession finds nothing: numbers start at 1, None is -1.
    const auto found = results.extract(std::exchange(pendingSession, None));
    if (!found) return;
    try {
        found.mapped()->Parse(reply);
    } catch (const JsonError&) {  // what it says may quote a secret
        return engine::Log::Error("a reply of the channel can't be read");
    }
    found.mapped()->Execute();
}

}  // namespace game
