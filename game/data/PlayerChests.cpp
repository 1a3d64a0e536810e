/*
 * Keeps one chest in a slot with an opening time and the others merely as a counter for each type.
 * AddNewChest fills the slot if it is empty and otherwise raises a counter; TryOpenSlotOneChest
 * empties the slot and refills it from the counters. It only returns the type, and the contents
 * are rolled and credited by OpenChest, which touches neither slot nor counters.
 */
#include "game/data/PlayerChests.h"

#include "game/app/Settings.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/ResourceService.h"
#include "game/config/CurrenciesAsset.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/DebugLog.h"
#include "game/resources/ResLoad.h"

namespace game {

namespace {

// The best come first.
constexpr std::pair<GlobalType, IntValueKey> Waiting[] = {
    {GlobalType::Chest_Best, IntValueKey::Best_Chest_Count},
    {GlobalType::Chest_Better, IntValueKey::Better_Chest_Count},
    {GlobalType::Chest_Good, IntValueKey::Good_Chest_Count},
};

IntValueKey CountOf(GlobalType type) {
    for (auto [chest, count] : Waiting)
        if (chest == type) return count;
    return IntValueKey::None;
}

}  // namespace

void PlayerChests::AddNewChest(GlobalType type, ChestGainReason reason) {
    if (CountOf(type) == IntValueKey::None) return;
    DebugLog::Log("DataHandler", "{} gained: {}", NameOf(type), NameOf(reason));
    AnalyticsService::Get().ChestGained(type, reason);
    if (GetSlotChestType(0) == GlobalType::None)
        PutInSlot(type);
    else
        Values().AddInt(CountOf(type), 1);
}

int PlayerChests::GetChestCount(GlobalType type) const {
    return Values().GetInt(CountOf(type));
}

GlobalType PlayerChests::GetSlotChestType(int slot) const {
    return slot == 0 ? static_cast<GlobalType>(Values().GetInt(IntValueKey::Chest_Slot_1)) : GlobalType::None;
}

// With 2 added hours the result lies two hours before the stored time, which TryOpenSlotOneChest
// compares with NowUtc() as it stands.
int PlayerChests::ChestTimerOpeningSeconds() const {
    return Values().GetInt(IntValueKey::Chest_Timer_Seconds) - Settings::features().CurrentTimeAddHours * Hour;
}

void PlayerChests::SkipChestTimer() {
    Values().SetInt(IntValueKey::Chest_Timer_Seconds, NowUtc() - 1);
}

// Overwrites what lies in the slot, so it must be empty. The wait begins now, however long the
// chest has been among the others.
void PlayerChests::PutInSlot(GlobalType type) {
    Values().SetInt(IntValueKey::Chest_Slot_1, static_cast<int>(type));
    Values().SetInt(IntValueKey::Chest_Timer_Seconds, After(NowUtc(), int64_t{Configs().ChestTimerInHours} * Hour));
}

void PlayerChests::CheckChestTimer() {
    // If the wait is 3 hours and the clock is set back by a day, up to 27 hours would remain; the
    // chest then gets its 3 hours anew.
    const int64_t longest = int64_t{Configs().ChestTimerInHours} * Hour;
    if (IsAhead(Values().GetInt(IntValueKey::Chest_Timer_Seconds), NowUtc(), longest))
        Values().SetInt(IntValueKey::Chest_Timer_Seconds, After(NowUtc(), longest));
}

GlobalType PlayerChests::TryOpenSlotOneChest() {
    const GlobalType chest = GetSlotChestType(0);
    if (chest == GlobalType::None || NowUtc() < Values().GetInt(IntValueKey::Chest_Timer_Seconds)) return GlobalType::None;
    Values().SetInt(IntValueKey::Chest_Slot_1, 0);
    // Just one chest moves up, the best that waits. With two Better and one Good, a Better goes
    // into the slot and one of each is left.
    for (auto [next, count] : Waiting) {
        if (Values().GetInt(count) < 1) continue;
        Values().AddInt(count, -1);
        PutInSlot(next);
        break;
    }
    return chest;
}

std::vector<Value> PlayerChests::OpenChest(GlobalType type, CurrencyGainReason reason) {
    std::vector<Value> contents = ResLoad::instance->currenciesAsset->RollChestRewards(type);
    const bool withoutEnergy = Configs().HasFlag(GeneralFlag::TightEnergy);
    for (const Value& reward : contents)
        if (!withoutEnergy || reward.Type != GlobalType::Currency_Energy)
            Data().GiveCurrency(reward.Type, reward.Amount, reason, false);
    return contents;
}

}  // namespace game
