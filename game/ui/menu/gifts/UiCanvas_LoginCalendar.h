// UiCanvas_LoginCalendar: a gift for each day on which the player comes back, within a week. Opening it takes today's.
//
// He owns the gift at once. The calendar first marks it, then shows it.
#pragma once

#include "engine/routine/Routine.h"
#include "game/data/PlayerCalendar.h"
#include "game/ui/menu/gifts/LoginRewardTemplate.h"
#include "game/ui/panels/GUIPanel.h"

namespace game {

class UiCanvas_LoginCalendar final : public GUIPanel {
public:
    Ref<Label> ResetsInTimerText;
    Ref<game::LoginRewardTemplate> LoginRewardTemplate;  // off
    Ref<Node> RewardsLayout;                             // of which all days but the last are children
    Ref<game::LoginRewardTemplate> LastReward;
    std::vector<std::shared_ptr<Sprite>> Weather;  // day by day; it stays as it was last
    std::shared_ptr<Sprite> TodayBG;
    Ref<Node> StarParent;  // its children play their clips one after the other
    FIELDS_OF(GUIPanel, ResetsInTimerText, LoginRewardTemplate, RewardsLayout, LastReward, Weather, TodayBG, StarParent)
    OPERATIONS(RewardPopupClosed)

    // He has seen what it was.
    void RewardPopupClosed();

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void show() override;
    void OnUpdate() override;
    void OnClosing() override;
    void OnPanelDestroyed() override;

private:
    void ShowTimeLeft();
    void ShowDay(game::LoginRewardTemplate& cell, int day);
    Routine BuildRoutine();
    Routine StarRoutine();
    void ShowReward();

    CalendarGift gift;  // that this visit has brought
    bool rewardPopupClosed = false;
    float refreshTimer = 0;  // seconds
    RoutineHandle buildRoutine;
    RoutineScheduler ownRoutines;
};

}  // namespace game
