// UiCanvas_Leaderboards: the cup of the day: the player's stunt points against those of his rivals, and the coins that each place
// brings.
//
// His row stands where he saw it last, and climbs to where he is now. Once the day is over, the first visit shows how it has
// ended and what he has won; then the new cup.
#pragma once

#include "game/ui/LadderPanel.h"

namespace game {

class UiCanvas_Leaderboards final : public LadderPanel {
public:
    Ref<Label> TimeLeftText;
    FIELDS_OF(LadderPanel, TimeLeftText)
    OPERATIONS(ClaimRewardClosed)

    // The end of a cup: the player's points and his rivals. Without rivals, or without arguments, it shows the present one.
    static PanelArgs GetArgs(int score, std::vector<LeaderboardEntry> rivals, bool flag);

    // He knows what he has won.
    void ClaimRewardClosed();
    void closeButton_Clicked() override;

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void show() override;
    void OnUpdate() override { ShowTimeLeft(); }
    void OnClosing() override;
    void OnPanelDestroyed() override;

private:
    void ShowPresentCup();
    void ShowTimeLeft();
    int SecondsLeft() const;
    void PopulateLeaderboards();
    int PlaceOf(int score) const;
    void ShowPlace(LeaderboardRowTemplate& row, int place) override;
    void OnPlayerMoved(bool up) override;
    Routine RankRoutine();
    bool ClaimFinalReward();

    std::vector<LeaderboardEntry> entries;  // in any order
    bool finishedMode = false;              // they stand as the cup has ended
    int finalScore = 0;                     // of the player
    int shownSeconds = -1;                  // until it ends
};

}  // namespace game
