// DebugForCore: makes the debug window for those below it, and tells them what is set there.
#pragma once

#include "game/app/services/DebugService.h"

namespace game {

class DebugForCore final : public DebugService {
public:
    void AddWindow(Node* node, bool opened) override;
    bool HasWindow() const override;
    void populateInGame() override;

    // Without a window, or with one that may not open, all is as in play.
    int GetSiteRestriction() const override;
    SiteId GetStartingSite() const override;
    DebugToggleMode GetJobQueueMode() const override;
    int GetStartOffset() const override;
    bool IsCorruptSaveOn() const override;
    int GetForcedAbTestGroup(int numberOfGroups) override;

    void MeasureFramesAfter(float seconds) override;
    void ResetMeasurements() override;
    float GetFramesPerSecond() const override;
    std::string GetFrameRatesOfRun() const override;
};

}  // namespace game
