// UiCanvas_FreeRunLeaderboard: the ladder of free runs. Each rung is held by a rival and his distance, which the player's best
// one has to reach. It never begins anew.
//
// The player's row stands where he saw it last, and climbs past those whom he has beaten since. Each of them pays once. Who
// closes it before that has lost nothing: he climbs the next time.
#pragma once

#include "game/ui/LadderPanel.h"

namespace game {

class UiCanvas_FreeRunLeaderboard final : public LadderPanel {
public:
    Ref<InputListener> StartFreeRunButton;
    Ref<Node> BottomArea;  // with that button; not seen after a run
    FIELDS_OF(LadderPanel, StartFreeRunButton, BottomArea)

    int opponentsPassed = 0;  // since the last time

    void closeButton_Clicked() override;

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void show() override;
    void OnClosing() override;

private:
    void PopulateLeaderboards();
    void CountPassedRivals(int score);
    Routine FreeRunLeaderboardPassRoutine();
    Wait Bounce();
    void GiveRewards();

    int passReward = 0;  // coins that they pay
};

}  // namespace game
