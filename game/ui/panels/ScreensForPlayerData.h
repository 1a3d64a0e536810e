// ScreensForPlayerData: shows what has changed in the player's data. Screens that show more of it derive from this.
#pragma once

#include "game/data/PlayerScreens.h"

namespace game {

class ScreensForPlayerData : public PlayerScreens {
public:
    void ShowMessage(TextId text, const std::string& detail) override;

    void RefreshCoins() override;
    void RefreshEnergy() override;
    bool TakeStuntUp() override;
    void OfferCoinVideo() override;

    void ShowOutOfCoins() override;
    void ShowOutOfEnergy(bool offerFreeRun) override;
    void ShowUpdateAvailable() override;

    void RefreshAll() override;
    void ShowDailyMissionCompleted(int dailyMission) override;
    void PauseRun() override;
    void SetMissionAreaVisible(bool visible) override;
};

}  // namespace game
