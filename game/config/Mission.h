// Mission: a task with three targets, one for each star. All three can be reached in one run.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/app/InputId.h"
#include "game/config/Value.h"
#include "game/config/enums/GlobalType.h"
#include "game/config/enums/IntValueKey.h"
#include "game/config/enums/MissionType.h"
#include "game/foundation/Namespace.h"

namespace game {

enum class BlockId : int32_t;
enum class TextId : int32_t;

struct TargetReward {
    GlobalType RewardType = GlobalType::None;
    int RewardValue = 0;  // how many, or what is unlocked
    FIELDS(RewardType, RewardValue)
    const EnumNames* NamesOfNumbers() const { return NamesOfUnlocked(RewardType); }
};

// All that one star brings.
struct MissionReward {
    std::vector<TargetReward> TargetRewards;
    FIELDS(TargetRewards)
};

ENGINE_ENUM(MissionFlag, int32_t, DontLoopPredefinedBlocks = 4)

// Sites by their bits; -1 allows all.
ENGINE_ENUM(SiteFlag, int32_t, Any = -1, None = 0, MiniTown = 1 << 1, SweetTown = 1 << 2, FossilMuseum = 1 << 3,
            YouLeYuan = 1 << 4, Plante = 1 << 5, RobotFactory = 1 << 6, MagicForest = 1 << 7, SpaceStation = 1 << 8,
            Mountaintop = 1 << 11, Canyon = 1 << 12, LavaCaves = 1 << 13)

class Mission {
public:
    static constexpr int Stars = 3;

    // ---- what it asks for
    IntValueKey SaveValueInt = IntValueKey::None;  // its progress
    game::MissionGoal MissionGoal = game::MissionGoal::None;
    Flags<SiteFlag> SiteRestrictions;       // 0: starts anywhere and stays there
    std::vector<BlockId> PredefinedBlocks;  // those that make up its track; empty: any
    BlockId EndBlock{};
    std::string TargetString1, TargetString2, TargetString3;  // a number, or the word to be collected
    int TargetSpacingVariance = 0;                            // track units between what is collected
    int TargetSpacing1 = 0, TargetSpacing2 = 0, TargetSpacing3 = 0;
    int HealthSpacingVariance = 0;  // the same for what heals
    int HealthSpacing1 = 0, HealthSpacing2 = 0, HealthSpacing3 = 0;
    uint8_t MinSpeed1 = 0, MinSpeed2 = 0, MinSpeed3 = 0;  // speed steps of the run; 0: as in the general configuration
    int MaxSpeed1 = 0, MaxSpeed2 = 0, MaxSpeed3 = 0;
    TextId MissionDesc{}, ObjectiveDesc{};
    float MissionDifficultyModifier = 0;  // what a timed mission drains each second, below 0
    bool HelpsWithFixes = false;
    Vantor::Input::ID MissionEvent = Vantor::Input::ID::None;  // raised when it begins
    game::Flags<MissionFlag> Flags;

    // ---- what it brings, by star
    std::vector<MissionReward> MissionRewards;         // in the run
    std::vector<MissionReward> MissionClaimRewards;    // claimed in the journal
    std::vector<MissionReward> MissionReachedRewards;  // when the mission before it is claimed

    FIELDS(SaveValueInt, MissionGoal, SiteRestrictions, PredefinedBlocks, EndBlock, TargetString1, TargetString2, TargetString3,
           TargetSpacingVariance, TargetSpacing1, TargetSpacing2, TargetSpacing3, HealthSpacingVariance, HealthSpacing1,
           HealthSpacing2, HealthSpacing3, MinSpeed1, MinSpeed2, MinSpeed3, MaxSpeed1, MaxSpeed2, MaxSpeed3, MissionDesc,
           ObjectiveDesc, MissionDifficultyModifier, HelpsWithFixes, MissionEvent, Flags, MissionRewards, MissionClaimRewards,
           MissionReachedRewards)

    // ---- how far the player is
    int completion = 0;  // stars
    int claim = 0;       // stars whose rewards were claimed, at most `completion`
    int progress = 0;    // of a Grind mission

    // The saved form of the three: progress in 24 bits, then completion + 10 x claim.
    void LoadProgress(int packed);
    int PackedProgress() const;

    // The target of the next star; when all are won, of the last.
    const std::string& GetCurrentTargetString() const;
    int GetCurrentTargetValue() const;
    // By stars won: 0, 1, and the third for all others.
    int GetTargetSpacing(int star) const;
    int GetHealthSpacing(int star) const;
    uint8_t GetMinSpeed(int star) const;
    int GetMaxSpeed(int star) const;

    // Takes over the task of another mission. Rewards, speeds and the spacing of health stay.
    void CopyFrom(const Mission& source);
};

}  // namespace game
