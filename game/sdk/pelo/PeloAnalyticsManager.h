// PeloAnalyticsManager: hands events to the analytics that this build brings along as "PeloGravityEngine". Without one it does
// nothing.
#pragma once

#include <memory>
#include <string>

#include "game/foundation/tools/LazySingleton.h"
#include "game/sdk/ads/AdResult.h"

namespace game {

class PeloAnalyticsInterface {
public:
    virtual ~PeloAnalyticsInterface() = default;
    virtual void Init() = 0;
    virtual void RegisterEvent(const std::string& data) = 0;
    virtual void CustomEvent(const std::string& eventId, const std::string& data) = 0;
    virtual void AdEvent(const AdResult& result) = 0;
    virtual void SetUserProperty(const std::string& data) = 0;
};

class PeloAnalyticsManager final : public LazySingleton<PeloAnalyticsManager> {
public:
    void Init();
    void RegisterEvent(const std::string& data);
    void CustomEvent(const std::string& eventId, const std::string& data);
    void AdEvent(const AdResult& result);
    void SetUserProperty(const std::string& data);

    static inline std::unique_ptr<PeloAnalyticsInterface> _analyticsInterface;

private:
    // None without one.
    static PeloAnalyticsInterface* Analytics();
};

}  // namespace game
