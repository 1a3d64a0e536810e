/*
 * Forwards analytics calls to one shared implementation, made on the first call for which the
 * settings ask for it. Every public method goes through Analytics and drops its call when that
 * gives null. Init isn't called on the way, so callers have to call it before sending events.
 */
#include "game/sdk/pelo/PeloAnalyticsManager.h"

#include "game/app/GameSetting.h"
#include "game/sdk/pelo/PeloClasses.h"

namespace game {

PeloAnalyticsInterface* PeloAnalyticsManager::Analytics() {
    if (!_analyticsInterface && GameSetting::Instance()->isGravityEngine()) {
        try {
            // A failed Make leaves the pointer null, so the next call tries again and logs again.
            _analyticsInterface = PeloClasses<PeloAnalyticsInterface>::Make("PeloGravityEngine");
        } catch (const std::exception& error) {
            engine::Log::Error("PELOSDK AnalyticsManager _analyticsInterface Exception:{}", error.what());
        }
    }
    return _analyticsInterface.get();
}

void PeloAnalyticsManager::Init() {
    if (auto* analytics = Analytics()) analytics->Init();
}

void PeloAnalyticsManager::RegisterEvent(const std::string& data) {
    if (auto* analytics = Analytics()) analytics->RegisterEvent(data);
}

void PeloAnalyticsManager::CustomEvent(const std::string& eventId, const std::string& data) {
    if (auto* analytics = Analytics()) analytics->CustomEvent(eventId, data);
}

void PeloAnalyticsManager::AdEvent(const AdResult& result) {
    if (auto* analytics = Analytics()) analytics->AdEvent(result);
}

void PeloAnalyticsManager::SetUserProperty(const std::string& data) {
    if (auto* analytics = Analytics()) analytics->SetUserProperty(data);
}

}  // namespace game
