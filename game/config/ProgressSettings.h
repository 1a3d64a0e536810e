// The records of the general configuration that shape the player's way through the game: what is unlocked when and for what
// price, and whom the player competes with.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/config/enums/CharacterType.h"
#include "game/config/enums/GlobalType.h"
#include "game/config/enums/IntValueKey.h"
#include "game/config/enums/SpriteId.h"
#include "game/config/enums/StuntType.h"
#include "game/config/enums/UnlockType.h"
#include "game/foundation/Namespace.h"

namespace game {

// The score of a stunt at one level, and what the next level costs.
struct StuntLevel {
    int UpgradePrice = 0;
    int Score = 0;
    FIELDS(UpgradePrice, Score)
};

// Level 0 is the stunt not yet learned; its price is that of learning it, below 1 nothing.
struct CharacterStuntLevel {
    game::StuntType StuntType = game::StuntType::None;
    std::vector<StuntLevel> stuntLevels;
    FIELDS(StuntType, stuntLevels)

    int Length() const { return static_cast<int>(stuntLevels.size()); }
    StuntLevel& operator[](int level) { return stuntLevels.at(level); }
    const StuntLevel& operator[](int level) const { return stuntLevels.at(level); }
};

struct StuntPrices {
    std::vector<std::shared_ptr<CharacterStuntLevel>> stuntLevels;  // the characters' stunts hold the same objects
    FIELDS(stuntLevels)
};

struct CharacterUnlockValues {
    CharacterType characterType = CharacterType::None;
    game::UnlockType UnlockType = game::UnlockType::None;
    int UnlockPrice = 0;                // seconds since the installation or coins
    int RunBonusAvailabilityLevel = 0;  // completed missions before it is offered with a bonus
    int RunsToGetIntoPool = 0;          // before it stands in the menu
    IntValueKey GetIntoPoolTimerSaveValue = IntValueKey::None;
    int GetIntoPoolAfterHours = 0;
    int UnlockPriceRuntime = 0;  // the mission whose reward unlocks it, found when missions are loaded
    FIELDS(characterType, UnlockType, UnlockPrice, RunBonusAvailabilityLevel, RunsToGetIntoPool, GetIntoPoolTimerSaveValue,
           GetIntoPoolAfterHours, UnlockPriceRuntime)
};

struct CharacterUnlocks {
    std::vector<CharacterUnlockValues> unlockValues;  // by character, beginning with 1
    int allCharacterOverridePrice = -1;               // from 0 up the price of each
    FIELDS(unlockValues, allCharacterOverridePrice)
};

// The 24-hour leaderboard. Rivals gain their scores over the day.
struct LeaderboardSettings {
    int base24HScore = 0;
    float varMin = 0, varMax = 0;
    std::vector<int> rewards;  // coins by place
    std::vector<int> character24hBaseValues;
    FIELDS(base24HScore, varMin, varMax, rewards, character24hBaseValues)
};

// A rival whose distance waits to be beaten.
struct FreeRunOpponent {
    std::string OpponentName;
    SpriteId OpponentIcon = SpriteId::None;
    int OpponentScore = 0;
    int RewardWhenPassed = 0;  // coins
    FIELDS(OpponentName, OpponentIcon, OpponentScore, RewardWhenPassed)
};

struct WheelOfFortuneReward {
    GlobalType type = GlobalType::None;
    int amount = 0;
    float chanceWeight = 0;
    FIELDS(type, amount, chanceWeight)
};

struct WheelOfFortuneSettings {
    int freeSpinsDurationMinutes = 180;
    int freeSpinsAmount = 3;
    int extraSpinsFromAd = 3;
    std::vector<WheelOfFortuneReward> rewards;
    FIELDS(freeSpinsDurationMinutes, freeSpinsAmount, extraSpinsFromAd, rewards)
};

}  // namespace game
