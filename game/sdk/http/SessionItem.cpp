/*
 * Numbers calls and keeps those with a callback in SessionsMap until Invoke or KillSession takes
 * them out.
 */
#include "game/sdk/http/SessionItem.h"

namespace game {

std::shared_ptr<SessionItem> SessionItem::Make(std::string methodName, std::string sendData, Reply onExecute) {
    auto made = std::make_shared<SessionItem>();
    made->SessionId = ++lastSessionId;
    made->MethodName = std::move(methodName);
    made->SendData = std::move(sendData);
    made->OnExecute = std::move(onExecute);
    if (made->OnExecute) SessionsMap[made->SessionId] = made;
    return made;
}

void SessionItem::Invoke(int64_t sessionId, const std::string& reply) {
    auto found = SessionsMap.find(sessionId);
    if (found == SessionsMap.end()) return;
    // A copy is needed because KillSession disposes the item, which empties its OnExecute. The
    // item has left the map before the callback runs, so a repeated reply with this number does
    // nothing.
    const Reply onExecute = found->second->OnExecute;
    KillSession(sessionId);
    if (onExecute) onExecute(reply);
}

void SessionItem::KillSession(int64_t sessionId) {
    if (const auto killed = SessionsMap.extract(sessionId)) killed.mapped()->Dispose();
}

void SessionItem::Dispose() {
    SendData.clear();
    OnExecute = nullptr;
}

}  // namespace game
