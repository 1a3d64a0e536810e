/*
 * Keeps the stars, progress and claims of each mission in the loaded Mission objects and packs
 * them into one saved number per mission. ReadProgress fills the objects from the saved values;
 * after that, whatever changes a mission here has to call Store. Progress leads to
 * TryCompleteMission, which wins a star and pays for it at once, while TryClaimMission pays the
 * journal's part later. Two saved counters mark how far the player has come in order, and each
 * moves only when the mission right at it is completed or claimed.
 */
#include "game/data/PlayerMissions.h"

#include "game/app/Main.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/ResourceService.h"
#include "game/config/CurrenciesAsset.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/data/DataHandler.h"
#include "game/data/PlayerScreens.h"
#include "game/foundation/tools/Int24.h"
#include "game/resources/ResLoad.h"

namespace game {

namespace {

template <class Visit>
void ForEachReward(std::span<const MissionReward> rewards, Visit&& visit) {
    for (const MissionReward& reward : rewards)
        for (const TargetReward& each : reward.TargetRewards) visit(Value{each.RewardType, each.RewardValue});
}

}  // namespace

// The pointer leads into the asset itself, so a change through it is seen by everyone who reads
// the mission. Null also ends the loops that walk through all missions.
Mission* PlayerMissions::Find(int index) {
    if (!ResLoad::instance || !ResLoad::instance->missionsAsset) return nullptr;
    std::vector<Mission>& missions = ResLoad::instance->missionsAsset->Missions;
    return index >= 0 && index < static_cast<int>(missions.size()) ? &missions[index] : nullptr;
}

void PlayerMissions::Store(const Mission& mission) {
    Values().SetInt(mission.SaveValueInt, mission.PackedProgress());
}

int PlayerMissions::GetMissionTargetValue(int index) const {
    const Mission* mission = Find(index);
    return mission ? mission->GetCurrentTargetValue() : -1;
}

float PlayerMissions::GetMissionDifficultyModifier(int index) const {
    const Mission* mission = Find(index);
    return mission ? mission->MissionDifficultyModifier : -1;
}

bool PlayerMissions::GetIfMissionHelpsWithFixes(int index) const {
    const Mission* mission = Find(index);
    return mission && mission->HelpsWithFixes;
}

void PlayerMissions::ReadProgress() {
    const int completed = GetCompletedMissionsCount(), claimed = GetClaimedMissionsCount();
    for (int i = 0; Mission* mission = Find(i); i++) {
        mission->LoadProgress(Values().GetInt(mission->SaveValueInt));
        // Older saves kept all that a finished one had asked for, and the next thing won it again.
        if (mission->completion >= Mission::Stars && mission->progress >= mission->GetCurrentTargetValue()) mission->progress = 0;
        // The counters outrank the single missions: with 3 completed and 2 claimed, missions 0 to
        // 2 have at least one star and 0 and 1 at least one claim. A claimed mission counts as
        // completed too, so that claim doesn't run ahead of completion.
        if (i < completed || i < claimed) mission->completion = std::max(mission->completion, 1);
        if (i < claimed) mission->claim = std::max(mission->claim, 1);
    }
}

void PlayerMissions::UpdateMissionProgress(int index, int added, bool allowComplete) {
    Mission* mission = Find(index);
    if (!mission) return;
    // Held between 0 and Int24Max before it is packed, so a negative amount can't take progress
    // below 0.
    mission->progress = std::clamp(mission->progress + added, 0, Int24::Int24Max);
    Store(*mission);
    // Without allowComplete the progress may reach the target and stay there; the next call that
    // allows it wins the star, even with 0 added.
    if (allowComplete && mission->progress >= mission->GetCurrentTargetValue()) TryCompleteMission(index);
}

std::vector<Value> PlayerMissions::TryCompleteMission(int index) {
    Mission* mission = Find(index);
    if (!mission) return {};
    // True when the last star is about to be won as well as when all are. For earlier stars
    // progress stays, and counts towards the next target.
    if (mission->completion >= Mission::Stars - 1) mission->progress = 0;  // who plays it again gathers anew
    if (mission->completion >= Mission::Stars) {
        Store(*mission);
        return {};
    }
    // The count before the increment is the index of the star's rewards: the first star takes
    // MissionRewards[0]. A star without an entry is still won, but brings nothing.
    const size_t star = mission->completion++;
    AnalyticsService::Get().MissionCompleted(index, Values().GetInt(IntValueKey::CurrentMissionAttempts),
                                             ResLoad::instance->GetMissionType(mission->MissionGoal));

    std::vector<Value> rewards;
    if (star < mission->MissionRewards.size()) {
        for (const TargetReward& reward : mission->MissionRewards[star].TargetRewards) {
            // Chests are rolled into the same list as the plain rewards, so what is given below is
            // just what the caller gets back to show.
            if (IsChest(reward.RewardType))
                ResLoad::instance->currenciesAsset->RollChestRewards(reward.RewardType, rewards);
            else
                rewards.push_back({reward.RewardType, reward.RewardValue});
        }
    }
    for (const Value& reward : rewards)
        Data().GiveCurrency(reward.Type, reward.Amount, CurrencyGainReason::mission_reward, false);

    // With 4 completed, only mission 4 moves the counter, to 5. A further star on mission 2 leaves
    // it alone.
    if (index == GetCompletedMissionsCount()) Values().AddInt(IntValueKey::MissionsCompletedCount, 1);
    // The journal doesn't come back to a mission that it has claimed.
    if (index < GetClaimedMissionsCount()) ClaimStars(*mission, true);
    // After ClaimStars, so that the new star and its claim are saved together.
    Store(*mission);
    return rewards;
}

bool PlayerMissions::TryClaimMission(int index, bool suppressPanel) {
    Mission* mission = Find(index);
    if (!mission || mission->claim >= mission->completion) return false;
    ClaimStars(*mission, suppressPanel);
    Store(*mission);
    // Later stars of a mission claimed before end here; only the first claim in order reaches the
    // next mission.
    if (index != GetClaimedMissionsCount()) return true;
    Values().AddInt(IntValueKey::MissionsClaimedCount, 1);
    GiveReachedRewards(index + 1);
    return true;
}

void PlayerMissions::TryClaimUnclaimedMissions() {
    // Upwards, because each claim may move the counter on to the next mission. With 0 to 2
    // completed and none claimed, the counter ends at 3; downwards it would stop at 1.
    for (int i = 0; Find(i); i++) TryClaimMission(i, true);
}

// Leaves saving to the caller.
void PlayerMissions::ClaimStars(Mission& mission, bool suppressPanel) {
    for (; mission.claim < mission.completion; mission.claim++) {
        const auto star = static_cast<size_t>(mission.claim);
        // Goes on to the increment, so a star without claim rewards still counts as claimed.
        if (star >= mission.MissionClaimRewards.size()) continue;
        for (const TargetReward& reward : mission.MissionClaimRewards[star].TargetRewards) {
            if (!IsChest(reward.RewardType)) {
                Data().GiveCurrency(reward.RewardType, reward.RewardValue, CurrencyGainReason::mission_reward, false);
                continue;
            }
            std::vector<Value> contents = Data().OpenChest(reward.RewardType, CurrencyGainReason::mission_reward);
            if (!suppressPanel) PlayerScreens::Get().ShowChest(reward.RewardType, contents);
        }
    }
}

void PlayerMissions::GiveReachedRewards(int index) {
    // Null after the last mission, which has no next one to reach.
    const Mission* mission = Find(index);
    if (!mission) return;
    const bool onlyUnlocks = Configs().HasFlag(GeneralFlag::SimplifiedUIFlow);
    std::vector<Value> fromChests;
    ForEachReward(mission->MissionReachedRewards, [&](const Value& reward) {
        bool isUnlock = reward.Type == GlobalType::Reward_UnlockSite || reward.Type == GlobalType::Reward_UnlockCharacter;
        // Chests and currencies fall away here; unlocks still come through.
        if (onlyUnlocks && !isUnlock) return;
        if (IsChest(reward.Type)) {
            std::ranges::move(Data().OpenChest(reward.Type, CurrencyGainReason::mission_reward), std::back_inserter(fromChests));
            return;
        }
        Data().GiveCurrency(reward.Type, reward.Amount, CurrencyGainReason::mission_reward, false);
        if (reward.Type == GlobalType::Reward_UnlockCharacter && Main::instance)
            Main::instance->characterUnlockedInPreviousMission = static_cast<CharacterType>(reward.Amount);
    });
    if (!fromChests.empty()) PlayerScreens::Get().SetPreviousClaimRewards(fromChests);
}

void PlayerMissions::SafetyCheckMissionUnlocks() {
    const int claimed = GetClaimedMissionsCount();
    for (int i = 0; const Mission* mission = Find(i); i++) {
        // Cut to the length of the list, since first() mustn't be asked for more than there is.
        const size_t claimedStars = std::min<size_t>(mission->claim, mission->MissionClaimRewards.size());
        ForEachReward(std::span(mission->MissionClaimRewards).first(claimedStars),
                      [](const Value& reward) { Data().Unlock(reward); });
        ForEachReward(mission->MissionReachedRewards, [&](const Value& reward) {
            // Includes the mission at the counter, which is reached but not claimed: with 2
            // claimed, missions 0 to 2. GiveReachedRewards begins with mission 1, so what mission
            // 0 unlocks comes from here.
            if (i <= claimed) Data().Unlock(reward);
            if (reward.Type == GlobalType::Reward_UnlockCharacter) NoteUnlock(reward.Amount, i);
        });
    }
}

// By position, beginning with the first character.
void PlayerMissions::NoteUnlock(int character, int mission) {
    if (!ResLoad::instance->GeneralConfigs) return;
    std::vector<CharacterUnlockValues>& unlocks = ResLoad::instance->GeneralConfigs->characterUnlocks.unlockValues;
    // Character 1 is at position 0; character 0 has no entry and is passed over.
    if (character > 0 && character <= static_cast<int>(unlocks.size())) unlocks[character - 1].UnlockPriceRuntime = mission;
}

}  // namespace game
