/*
 * Draws the three offers for the next run and turns them into values and texts.
 * CheckBonusCharacters fills a new set when the player's run count differs from that of the last
 * draw: one pass picks the bonuses, another the characters, and the two meet by slot number.
 * ApplyRunBonus later gives a run the bonus of the selected character, provided that the set was
 * drawn for exactly that run. CheckBonusCharacters has to come before the getters; without a set
 * they return an empty text, -1 or false.
 */
#include "game/app/RunBonusCharacters.h"

#include <algorithm>
#include <vector>

#include "game/app/MainBase.h"
#include "game/app/services/PlayerDataService.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/texts/LocalizationTexts.h"

namespace game {

namespace {

using Indexes = std::vector<int>;

// The list must not be empty. Both ends of the range can come up: with three entries the result is
// 0, 1 or 2.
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
    const std::vector<RunBonus>& bonuses = Configs().runBonuses.runBonuses;
    const int completed = PlayerDataService::Get().GetCompletedMissionsCount();
    Indexes candidates = FirstIndexes(bonuses.size());
    size_t picked = 0;
    bool coinsPicked = false;
    for (int draw = 0; !candidates.empty() && picked < set.BonusCharacters.size(); draw++) {
        auto drawn = candidates.begin() + Draw(candidates);
        // Not on the second draw, and only while the set has no coins: a 1 out of 0 and 1 swaps
        // the drawn index for that of the first coin bonus left.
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
        // Dropped whether it fitted or not, so no index comes twice and the loop ends. If too few
        // fit, the remaining slots keep index 0.
        candidates.erase(drawn);
    }
}

// One that the player lacks, one that he has, and any other.
void PickBonusCharacters(RunBonusCharacters& set) {
    const auto& characters = Configs().characterUnlocks.unlockValues;
    const PlayerDataService& player = PlayerDataService::Get();
    Indexes all = FirstIndexes(characters.size()), locked, unlocked;
    for (int i : all) (player.IsCharacterUnlocked(characters[i].characterType) ? unlocked : locked).push_back(i);

    size_t filled = 0;
    bool lockedDone = false, unlockedDone = false;
    while (!all.empty() && filled < set.BonusCharacters.size()) {
        // Locked ones are drawn until one is accepted or none is left, then unlocked ones
        // likewise, then whatever remains in all.
        bool fromLocked = !lockedDone && !locked.empty();
        bool fromUnlocked = !fromLocked && !unlockedDone && !unlocked.empty();
        Indexes& source = fromLocked ? locked : fromUnlocked ? unlocked : all;
        int drawn = source[Draw(source)];
        std::erase(source, drawn);
        std::erase(all, drawn);
        // The flags stay as they are here, so the next draw tries the same group again if it has
        // others. With 4 completed missions, a character that needs 10 is dropped and another one
        // drawn.
        if (player.GetCompletedMissionsCount() < characters[drawn].RunBonusAvailabilityLevel) continue;
        set.BonusCharacters[filled++].BonusCharacter = characters[drawn].characterType;
        lockedDone = lockedDone || fromLocked;
        unlockedDone = unlockedDone || fromUnlocked;
    }
}

TextId TextOf(RunBonusType type) {
    switch (type) {
        case RunBonusType::Coins:
            return TextId::txt_bonus_coins;
        case RunBonusType::MagnetDuration:
            return TextId::txt_bonus_magnet;
        case RunBonusType::HighJumpDuration:
            return TextId::txt_bonus_high_jump;
        case RunBonusType::Attack:
            return TextId::txt_bonus_attack;
        case RunBonusType::EnergyGain:
            return TextId::txt_bonus_energy;
        case RunBonusType::StuntScore:
            return TextId::txt_bonus_stunts;
        case RunBonusType::DoubleCoinsDuration:
            return TextId::txt_bonus_double_coins;
        case RunBonusType::FirstPersonDuration:
            return TextId::txt_bonus_first_person;
        default:
            return TextId::loc_none;
    }
}

}  // namespace

void RunBonusOffers::CheckBonusCharacters(MissionType kind) {
    auto& set = kind != MissionType::None ? CurrentMissionBonusCharacters : CurrentFreeRunBonusCharacters;
    int64_t runs = PlayerDataService::Get().GetStat(StatValueKey::CountRuns);
    // A set drawn at 7 runs stays as long as the count is 7, so asking again doesn't change the
    // offer.
    if (set && set->BonusesRunCount == runs) return;
    set.emplace().BonusesRunCount = runs;
    PickRunBonuses(*set, kind);
    PickBonusCharacters(*set);
}

CurrentRunBonus RunBonusOffers::BonusOf(const RunBonusCharacter& offer) {
    const RunBonuses& bonuses = Configs().runBonuses;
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
    const auto& set = SetOf(run.MissionType);
    const int64_t runs = PlayerDataService::Get().GetStat(StatValueKey::CountRuns) + run.GetStat(StatValueKey::CountRuns);
    // The run's own count is added to the player's. A set drawn at 7 fits if both make 8; with an
    // older set there is no slot, and the run's bonus is reset to the default.
    const bool isForThisRun = set && set->BonusesRunCount + 1 == runs;
    std::optional<int> slot =
        isForThisRun ? SlotOf(run.MissionType, PlayerDataService::Get().GetSelectedCharacter()) : std::nullopt;
    run.CurrentRunBonus = slot ? BonusOf(SetOf(run.MissionType)->BonusCharacters[*slot]) : CurrentRunBonus{};
}

std::string RunBonusOffers::GetBonusText(MissionType kind, int slot) const {
    int value = GetBonusValue(kind, slot);
    // Catches the missing set, for which the value is -1, before the next line dereferences it.
    if (value < 0) return "";
    RunBonusType type = BonusOf(SetOf(kind)->BonusCharacters.at(slot)).RunBounusType;
    return LocalizationTexts::GetText(TextOf(type), value);
}

std::string RunBonusOffers::GetBonusText(MissionType kind, CharacterType character) const {
    std::optional<int> slot = SlotOf(kind, character);
    return slot ? GetBonusText(kind, *slot) : "";
}

int RunBonusOffers::GetBonusValue(MissionType kind, int slot) const {
    const auto& set = SetOf(kind);
    // A slot outside 0 to 2 makes at() throw.
    return set ? static_cast<int>(BonusOf(set->BonusCharacters.at(slot)).RunBonusValue) : -1;
}

bool RunBonusOffers::IsBonusCharacterUnlocked(MissionType kind, int slot) const {
    const auto& set = SetOf(kind);
    return set && PlayerDataService::Get().IsCharacterUnlocked(set->BonusCharacters.at(slot).BonusCharacter);
}

}  // namespace game
