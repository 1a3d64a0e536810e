// AnalyticsSink: where the events of Analytics end: in the log, while it shows DLevel3. Nothing is kept or sent.
#pragma once

#include <string>

#include "engine/core/JsonValue.h"
#include "game/foundation/DebugLog.h"
#include "game/sdk/SdkLog.h"

namespace game {

struct CachedAnalyticsEvent {
    std::string name;
    JsonMap paramsDict;
};

class AnalyticsSink {
public:
    static bool IsListening() { return DebugLog::IsLevelEnabled(DebugLevel::DLevel3); }
    static void Send(const CachedAnalyticsEvent& event) {
        if (!IsListening()) return;
        JsonMap shown;
        for (const auto& [name, value] : event.paramsDict) shown[name] = SdkLog::IsSecret(name) ? JsonValue("***") : value;
        DebugLog::Log("Analytics", DebugLevel::DLevel3, "{} {}", event.name, JsonValue(shown).ToJson());
    }
    static void SetUserProperty(const std::string& name, const JsonValue& value) {
        JsonMap property;
        property[name] = value;
        Send({"user", property});
    }
};

}  // namespace game
