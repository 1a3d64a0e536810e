// RunBonusCharacters: the three characters that are offered for the next run, each with something it is better at. Part of
// Main, which has one set for missions and one for free runs.
#pragma once

#include <array>
#include <optional>
#include <string>

#include "game/app/RunSession.h"
#include "game/config/enums/CharacterType.h"
#include "game/config/enums/MissionType.h"

namespace game {

struct RunBonusCharacter {
    CharacterType BonusCharacter = CharacterType::None;
    int RunBonusIndex = 0;  // in the general configuration
    // For the character selection.
    bool Open = false;
    bool CharacterUnlockedForRun = false;
};

struct RunBonusCharacters {
    int64_t BonusesRunCount = 0;  // runs of the player when it was drawn
    std::array<RunBonusCharacter, 3> BonusCharacters;
};

class RunBonusOffers {
public:
    std::optional<RunBonusCharacters> CurrentMissionBonusCharacters, CurrentFreeRunBonusCharacters;

    // Draws a new set once after each run. MissionType::None stands for free runs, here and below.
    void CheckBonusCharacters(MissionType kind);

    // Of a slot from 0 to 2, or of the slot of a character. Empty without an offer.
    std::string GetBonusText(MissionType kind, int slot) const;
    std::string GetBonusText(MissionType kind, CharacterType character) const;
    int GetBonusValue(MissionType kind, int slot) const;  // -1 without an offer
    bool IsBonusCharacterUnlocked(MissionType kind, int slot) const;

protected:
    // Gives the run what the selected character is better at: nothing unless it was offered.
    void ApplyRunBonus(RunSession& run) const;

private:
    const std::optional<RunBonusCharacters>& SetOf(MissionType kind) const {
        return kind != MissionType::None ? CurrentMissionBonusCharacters : CurrentFreeRunBonusCharacters;
    }
    std::optional<int> SlotOf(MissionType kind, CharacterType character) const;
    // A locked character, played for one run, has the better value.
    static CurrentRunBonus BonusOf(const RunBonusCharacter& offer);
};

}  // namespace game
