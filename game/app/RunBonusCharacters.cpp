#include "game/app/RunBonusCharacters.h"

#include <algorithm>
#include <vector>

#include "game/app/MainBase.h"
#include "game/app/services/PlayerDataService.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"

namespace game {

namespace {

using Indexes = std::vector<int>;

int Draw(const Indexes& among) {
    return MainBase::RandomGenerator.Range(0, static_cast<int>(among.size()) - 1);
}

Indexes FirstIndexes(size_t count) {
    Indexes all(count);
    for (size_t i = 0; i < count; i++) all[i] = static_cast<int>(i);
    return all;
}

// Every second time the offer has coins in it, if the configuration has any.
void PickRunBonuses(RunBonusCharacters& set, MissionType kind) {
    const std::vector<RunBonus>& bonuses = ResourceService::Get().GetGeneralConfigs().runBonuses.runBonuses;
    const int completed = PlayerDataService::Get().GetCompletedMissionsCount();
    Indexes candidates = FirstIndexes(bonuses.size());
    size_t picked = 0;
    bool coinsPicked = false;
    for (int draw = 0; !candidates.empty() && picked < set.BonusCharacters.size(); draw++) {
        auto drawn = candidates.begin() + Draw(candidates);
        if (draw != 1 && !coinsPicked && MainBase::RandomGenerator.Range(0, 1) == 1) {
            auto coins = std::ranges::find(candidates, RunBonusType::Coins, [&](int i) { return bonuses[i].RunBonusType; });
            if (coins != candidates.end()) drawn = coins;
        }
        const RunBonus& bonus = bonuses[*drawn];
        bool fits = kind != MissionType::None ? bonus.AvailableInMissions : bonus.AvailableInFreeRun;
        if (fits && completed >= bonus.AvailableAfterMission) {
            set.BonusCharacters[picked++].RunBonusIndex = *drawn;
            coinsPicked = coinsPicked || bonus.RunBonusType == RunBonusType::Coins;
        }
        candidates.erase(drawn);
    }
}

// One that the player lacks, one that he has, and any other.
void PickBonusCharacters(RunBonusCharacters& set) {
    const auto& characters = ResourceService::Get().GetGeneralConfigs().characterUnlocks.unlockValues;
    const PlayerDataService& player = PlayerDataService::Get();
    Indexes all = FirstIndexes(characters.size()), locked, unlocked;
    for (int i : all) (player.IsCharacterUnlocked(characters[i].characterType) ? unlocked : locked).push_back(i);

    size_t filled = 0;
    bool lockedDone = false, unlockedDone = false;
    while (!all.empty() && filled < set.BonusCharacters.size()) {
        bool fromLocked = !lockedDone && !locked.empty();
        bool fromUnlocked = !fromLocked && !unlockedDone && !unlocked.empty();
        Indexes& source = fromLocked ? locked : fromUnlocked ? unlocked : all;
        int drawn = source[Draw(source)];
        std::erase(source, drawn);
        std::erase(all, drawn);
        if (player.GetCompletedMissionsCount() < characters[drawn].RunBonusAvailabilityLevel) continue;
        set.BonusCharacters[filled++].BonusCharacter = characters[drawn].characterType;
        lockedDone = lockedDone || fromLocked;
        unlockedDone = unlockedDone || fromUnlocked;
    }
}

// {} is the value.
const char* FormatOf(RunBonusType type) {
    switch (type) {
        case RunBonusType::Coins:
            return "x{} Coins";
        case RunBonusType::MagnetDuration:
            return "x{} Magnet\nDuration";
        case RunBonusType::HighJumpDuration:
            return "x{} High Jump\nDuration";
        case RunBonusType::Attack:
            return "{} Extra\nSwords";
        case RunBonusType::EnergyGain:
            return "x{} Energy\nGain";
        case RunBonusType::StuntScore:
            return "x{} Stunt\nScore";
        case RunBonusType::DoubleCoinsDuration:
            return "x{} Double Coin\nDuration";
        case RunBonusType::FirstPersonDuration:
            return "x{} First Person\nDuration";
        default:
            return "";
    }
}

}  // namespace

void RunBonusOffers::CheckBonusCharacters(MissionType kind) {
    auto& set = kind != MissionType::None ? CurrentMissionBonusCharacters : CurrentFreeRunBonusCharacters;
    int64_t runs = PlayerDataService::Get().GetStat(StatValueKey::CountRuns);
    if (set && set->BonusesRunCount == runs) return;
    set.emplace().BonusesRunCount = runs;
    PickRunBonuses(*set, kind);
    PickBonusCharacters(*set);
}

CurrentRunBonus RunBonusOffers::BonusOf(const RunBonusCharacter& offer) {
    const RunBonuses& bonuses = ResourceService::Get().GetGeneralConfigs().runBonuses;
    if (bonuses.runBonuses.empty()) return {};
    const RunBonus& bonus = bonuses[offer.RunBonusIndex];
    bool isUnlocked = PlayerDataService::Get().IsCharacterUnlocked(offer.BonusCharacter);
    return {bonus.RunBonusType, isUnlocked ? bonus.BasicValue : bonus.ImprovedValue};
}

std::optional<int> RunBonusOffers::SlotOf(MissionType kind, CharacterType character) const {
    const auto& set = SetOf(kind);
    if (!set) return std::nullopt;
    auto found = std::ranges::find(set->BonusCharacters, character, &RunBonusCharacter::BonusCharacter);
    if (found == set->BonusCharacters.end()) return std::nullopt;
    return static_cast<int>(found - set->BonusCharacters.begin());
}

void RunBonusOffers::ApplyRunBonus(RunSession& run) const {
    std::optional<int> slot = SlotOf(run.MissionType, PlayerDataService::Get().GetSelectedCharacter());
    run.CurrentRunBonus = slot ? BonusOf(SetOf(run.MissionType)->BonusCharacters[*slot]) : CurrentRunBonus{};
}

std::string RunBonusOffers::GetBonusText(MissionType kind, int slot) const {
    int value = GetBonusValue(kind, slot);
    if (value < 0) return "";
    RunBonusType type = BonusOf(SetOf(kind)->BonusCharacters.at(slot)).RunBounusType;
    return fmt::format(fmt::runtime(FormatOf(type)), value);
}

std::string RunBonusOffers::GetBonusText(MissionType kind, CharacterType character) const {
    std::optional<int> slot = SlotOf(kind, character);
    return slot ? GetBonusText(kind, *slot) : "";
}

int RunBonusOffers::GetBonusValue(MissionType kind, int slot) const {
    const auto& set = SetOf(kind);
    return set ? static_cast<int>(BonusOf(set->BonusCharacters.at(slot)).RunBonusValue) : -1;
}

bool RunBonusOffers::IsBonusCharacterUnlocked(MissionType kind, int slot) const {
    const auto& set = SetOf(kind);
    return set && PlayerDataService::Get().IsCharacterUnlocked(set->BonusCharacters.at(slot).BonusCharacter);
}

}  // namespace game
