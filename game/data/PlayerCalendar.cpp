/*
 * Hands out the login rewards in their configured order, by three saved values: the start of the
 * cycle, the number of gifts claimed in it and the day of the last claim. TakeCalendarGift first
 * begins a new cycle if the old one is over, then checks that the next gift is due and leaves the
 * booking to ClaimLoginCalendarReward. All times are local.
 */
#include "game/data/PlayerCalendar.h"

#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"

namespace game {

CalendarGift PlayerCalendar::TakeCalendarGift() {
    const std::vector<Value>& rewards = Configs().LoginRewards;
    const auto claimed = [] { return Values().GetInt(IntValueKey::LoginCalendarClaimCount); };
    const auto elapsed = [] { return int64_t{NowLocal()} - Values().GetInt(IntValueKey::LoginCalendarCycleStart); };
    const bool isComplete = claimed() >= static_cast<int>(rewards.size());
    const bool isOver = Values().GetInt(IntValueKey::LoginCalendarCycleStart) == 0 || elapsed() >= 7 * Day ||
                        (isComplete && GetDaysSinceLastLoginCalendarClaim() > 0);
    if (isOver) StartNewLoginCalendarCycle();
    const int next = claimed();
    // Gift 0 is due at once, gift 2 only when two full days have passed since the start. Both
    // values are read after a possible new cycle.
    if (elapsed() / Day < next) return {};
    std::vector<Value> fromChest = ClaimLoginCalendarReward();
    // An empty list can also mean a reward that was no chest, so only the unchanged count tells
    // that the claim was refused.
    if (claimed() == next) return {};
    return {rewards[next], std::move(fromChest)};
}

void PlayerCalendar::StartNewLoginCalendarCycle() {
    Values().SetInt(IntValueKey::LoginCalendarCycleStart, TodayLocal());
    Values().SetInt(IntValueKey::LoginCalendarClaimCount, 0);
    Values().SetFlag(FlagValueKey::LoginRewardCollected, false);
}

std::vector<Value> PlayerCalendar::ClaimLoginCalendarReward() {
    const std::vector<Value>& rewards = Configs().LoginRewards;
    const int claimed = Values().GetInt(IntValueKey::LoginCalendarClaimCount);
    if (claimed < 0 || claimed >= static_cast<int>(rewards.size())) return {};
    if (Values().GetFlag(FlagValueKey::LoginRewardCollected)) return {};

    const Value reward = rewards[claimed];
    Values().SetInt(IntValueKey::LoginCalendarClaimCount, claimed + 1);
    Values().SetInt(IntValueKey::LoginCalendarLastClaimDate, TodayLocal());
    Values().SetFlag(FlagValueKey::LoginRewardCollected, true);
    Values().AddInt(IntValueKey::LoginRewardsClaimed, 1);

    std::vector<Value> fromChest;
    if (IsChest(reward.Type))
        fromChest = Data().OpenChest(reward.Type, CurrencyGainReason::login_calendar);
    else
        Data().GiveCurrency(reward.Type, reward.Amount, CurrencyGainReason::login_calendar, false);
    return fromChest;
}

int PlayerCalendar::GetDaysSinceLastLoginCalendarClaim() const {
    return (TodayLocal() - Values().GetInt(IntValueKey::LoginCalendarLastClaimDate)) / Day;
}

// With 3 gifts claimed, the start moves to three days before today, so elapsed() / Day gives 3 and
// the reward at index 3 is due.
void PlayerCalendar::CheckLoginCalendar() {
    const int latest =
        std::max(Values().GetInt(IntValueKey::LoginCalendarCycleStart), Values().GetInt(IntValueKey::LoginCalendarLastClaimDate));
    if (!IsAhead(latest, TodayLocal(), Day)) return;  // a journey back over midnight changes nothing
    // The next gift is due, as if he had come each day.
    Values().SetInt(IntValueKey::LoginCalendarCycleStart,
                    TodayLocal() - Values().GetInt(IntValueKey::LoginCalendarClaimCount) * Day);
    Values().SetInt(IntValueKey::LoginCalendarLastClaimDate, TodayLocal());
}

}  // namespace game
