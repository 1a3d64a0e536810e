/*
 * Logs an advertisement's event before its listeners run, so their own lines follow.
 */
#include "game/sdk/ads/ADResultHandler.h"

#include "game/sdk/SdkLog.h"

namespace game {

void ADResultHandler::Raise(const SdkEvent<>& event, const char* name) const {
    SdkLog::Log("{} {}", _handlerName, name);
    event.Invoke();
}

}  // namespace game
