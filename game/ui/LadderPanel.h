// LadderPanel: a screen on which the player stands among his rivals, the best above. He climbs or falls to his new place row by
// row, and whoever he meets takes his old one.
//
//     ClearRows();
//     for (const LeaderboardEntry& rival : rivals) AddRival(rival);
//     AddPlayer(score, place);
//     ShowPlaces();
//     ScrollToPlayer();
//     ...
//     co_await Ended(ownRoutines.Start(MovePlayer(newPlace)));
#pragma once

#include <memory>
#include <vector>

#include "engine/routine/Routine.h"
#include "engine/ui/ScrollView.h"
#include "game/data/LeaderboardEntry.h"
#include "game/ui/LeaderboardRowTemplate.h"
#include "game/ui/panels/GUIPanel.h"

namespace game {

class LadderPanel : public GUIPanel {
public:
    Ref<ScrollView> ScrollRect;
    Ref<Rectangle> LeaderboardLayout;                 // of which the rows are children
    Ref<Rectangle> PlayerMoverLayout;                 // lies over it, and carries the player's row on its way
    Ref<LeaderboardRowTemplate> LeaderboardTemplate;  // off
    std::shared_ptr<Sprite> PlayerBg, NPCBg, FirstCoin, SecondCoin;
    FIELDS_OF(GUIPanel, ScrollRect, LeaderboardLayout, PlayerMoverLayout, LeaderboardTemplate, PlayerBg, NPCBg, FirstCoin,
              SecondCoin)

protected:
    void ClearRows();
    // Below all who have as many points.
    LeaderboardRowTemplate& AddRival(const LeaderboardEntry& rival);
    // At any place, whatever his score is; 0 is the first.
    LeaderboardRowTemplate& AddPlayer(int score, int place);
    // What depends on the place. Also called for each row that has got another one.
    virtual void ShowPlace(LeaderboardRowTemplate& row, int place);
    void ShowPlaces();
    void ScrollToPlayer();
    Routine MovePlayer(int newPlace);
    virtual void OnPlayerMoved(bool /*up*/) {}  // by one row

    std::vector<Ref<LeaderboardRowTemplate>> rows;  // the best first
    int playerRowIndex = 0;
    RoutineScheduler ownRoutines;

private:
    LeaderboardRowTemplate& AddRow(const LeaderboardEntry& who, size_t place);
    void HoldRows(bool hold);
};

}  // namespace game
