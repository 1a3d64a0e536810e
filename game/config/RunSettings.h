// The records of the general configuration that shape a run. Distances in track units, times in seconds.
#pragma once

#include <memory>
#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/config/RandomWeight.h"
#include "game/config/enums/CharacterType.h"
#include "game/config/enums/CollectableSpawnGroup.h"
#include "game/config/enums/RunBonusType.h"
#include "game/config/enums/SiteId.h"
#include "game/config/enums/VehicleType.h"
#include "game/foundation/Namespace.h"

namespace game {

struct SwipeSettings {
    float SwipeThresholdCentimeter = 0.2f;
    float SwipeThreshold = 40;  // pixels
    float HoldConfirmDelay = 0.1f;
    bool SwipeCanInterruptHold = false;
    float SwipeDownCmPerSecondThreshold = 2.5f;
    float SwipeUpCmPerSecondThreshold = 2.5f;
    float SwipeLeftRightCmPerSecondThreshold = 2.5f;
    float CooldownAfterSwipeLeftRight = 0.35f;
    float CooldownAfterSwipeDown = 0.4f;
    float CooldownAfterSwipeUp = 0.5f;
    int UiPixelDragThreshold = 30;
    FIELDS(SwipeThresholdCentimeter, SwipeThreshold, HoldConfirmDelay, SwipeCanInterruptHold, SwipeDownCmPerSecondThreshold,
           SwipeUpCmPerSecondThreshold, SwipeLeftRightCmPerSecondThreshold, CooldownAfterSwipeLeftRight, CooldownAfterSwipeDown,
           CooldownAfterSwipeUp, UiPixelDragThreshold)
};

// How far a character's punch reaches.
struct DestructionRange {
    CharacterType character = CharacterType::None;
    float range = 0;
    FIELDS(character, range)
};

struct DestructionRangeSettings {
    std::vector<DestructionRange> destructionRanges;
    FIELDS(destructionRanges)
};

// How far collectables of one group are apart.
struct PowerupSpawnGroupSettings {
    CollectableSpawnGroup GroupType = CollectableSpawnGroup::None;
    float PowerupSpawnDistance = 200;
    float PowerupSpawnDistanceVariance = 50;
    FIELDS(GroupType, PowerupSpawnDistance, PowerupSpawnDistanceVariance)
};

struct VehicleInfo {
    VehicleType vehicleType = VehicleType::None;
    float characterRotationX = 0;  // degrees
    float vehicleHeightOffset = 0;
    FIELDS(vehicleType, characterRotationX, vehicleHeightOffset)
};

struct StuntVehicleSettings {
    Curve stuntTriggerCurve, stuntJumpCurve;
    float stuntJumpHeight = 4;
    float stuntCameraSmootheningY = 1, stuntCameraOffsetY = -2.5f;
    float stuntRampHeight = 4.6f, stuntRampLength = 18;
    Curve stuntRampCurve;
    float stuntRampSpeedIncrease = 1.2f;
    float stuntRampCharXRotation = -25;  // degrees
    float stuntFlyHeight = 8, stuntFlyDuration = 1, stuntTutorialFlyDuration = 10;
    float coinCheckRange = 20;
    std::vector<VehicleInfo> vehicleInfos;
    FIELDS(stuntTriggerCurve, stuntJumpCurve, stuntJumpHeight, stuntCameraSmootheningY, stuntCameraOffsetY, stuntRampHeight,
           stuntRampLength, stuntRampCurve, stuntRampSpeedIncrease, stuntRampCharXRotation, stuntFlyHeight, stuntFlyDuration,
           stuntTutorialFlyDuration, coinCheckRange, vehicleInfos)

    // Zeros for a vehicle that isn't listed.
    VehicleInfo GetVehicleInfo(VehicleType type) const;
};

// The improved value is for a locked character that is played for one run.
struct RunBonus {
    game::RunBonusType RunBonusType = game::RunBonusType::None;
    float BasicValue = 0;
    float ImprovedValue = 0;
    bool AvailableInMissions = false;
    bool AvailableInFreeRun = false;
    int AvailableAfterMission = 0;
    FIELDS(RunBonusType, BasicValue, ImprovedValue, AvailableInMissions, AvailableInFreeRun, AvailableAfterMission)
};

struct RunBonuses {
    int improvedValueChanceWhenAllUnlocked = 0;
    std::vector<RunBonus> runBonuses;
    FIELDS(improvedValueChanceWhenAllUnlocked, runBonuses)

    RunBonus& operator[](int position) { return runBonuses.at(position); }
    const RunBonus& operator[](int position) const { return runBonuses.at(position); }
};

struct NearMissSettings {
    float maxRange = 0;
    int points = 0;
    FIELDS(maxRange, points)
};

// The coins that fly out of a destroyed obstacle.
struct DestructionCoinSettings {
    int CoinsFromDestroyedObstacles = 6;
    float CoinSpawnDistance = 20;
    float CoinSpeedModifier = 60;
    float CoinHeightModifier = 3;
    FIELDS(CoinsFromDestroyedObstacles, CoinSpawnDistance, CoinSpeedModifier, CoinHeightModifier)
};

// When the track may leave a site, and how likely it goes there. The site's template holds the same weights.
struct SiteValue {
    SiteId site = SiteId::None;
    int distance = 0;
    bool tryQuickOptionalSiteChangeFirst = false;
    int quickChangeDistance = 0;
    std::shared_ptr<RandomWeight> WeightPickByRandom = std::make_shared<RandomWeight>(100.0f, 0.0f);
    std::shared_ptr<RandomWeight> WeightOptionalTransition = std::make_shared<RandomWeight>(100.0f, 0.25f);
    std::shared_ptr<RandomWeight> WeightForcedTransition = std::make_shared<RandomWeight>(100.0f, 0.25f);
    FIELDS(site, distance, tryQuickOptionalSiteChangeFirst, quickChangeDistance, WeightPickByRandom, WeightOptionalTransition,
           WeightForcedTransition)
};

struct SiteValues {
    int maxBlocksInAvailableList = 0;
    std::vector<SiteValue> sites;  // by site, beginning with 1
    FIELDS(maxBlocksInAvailableList, sites)
};

// The range of speed steps in which a mission's stars are won, if the mission doesn't say otherwise.
struct MissionSettings {
    int defaultMinSpeed1 = 1, defaultMaxSpeed1 = 2;
    int defaultMinSpeed2 = 2, defaultMaxSpeed2 = 3;
    int defaultMinSpeed3 = 3, defaultMaxSpeed3 = 5;
    FIELDS(defaultMinSpeed1, defaultMaxSpeed1, defaultMinSpeed2, defaultMaxSpeed2, defaultMinSpeed3, defaultMaxSpeed3)

    // Stars from 0; all others count as the last.
    int GetDefaultMinSpeed(int star) const;
    int GetDefaultMaxSpeed(int star) const;
};

}  // namespace game
