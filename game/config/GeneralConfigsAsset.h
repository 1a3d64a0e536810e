// GeneralConfigsAsset: the numbers by which the game is tuned.
//
// ResLoad holds the one in force. It may be the shipped one, one from the server, or a copy for an A/B group, so ask for it
// each time instead of keeping it. Distances in track units, times in seconds, prices in coins, if nothing else is said.
#pragma once

#include <array>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "game/config/AbTestGroup.h"
#include "game/config/GameConstants.h"
#include "game/config/MovementSettings.h"
#include "game/config/ProgressSettings.h"
#include "game/config/RunSettings.h"
#include "game/config/SerializedConfigAsset.h"
#include "game/config/Shop.h"
#include "game/config/UiSettings.h"
#include "game/config/Value.h"
#include "game/config/enums/GeneralFlag.h"

namespace game {

class SiteTemplateBase;

class GeneralConfigsAsset final : public SerializedConfigAsset {
public:
    // ---- identity
    std::string ConfigVersionName;
    bool AbTestApplied = false;
    std::vector<AbTestGroup> AbTestGroups, AbTestGroupsAndroid, AbTestGroupsIos;

    // ---- track and run
    float JunctionRotationTime = 0;
    float LaneWidth = 0;
    float LayerHeight = 5;
    SwipeSettings swipeSettings;
    float FullHitThreshold = 0;  // what share of the runner an obstacle must meet to stop him
    float RampSideHitMaxStep = 1;
    float EnergyFromBattery = 0.5f;
    float MagnetPullRange = 30;
    float MagnetPullSpeedMoreThanPlayerSpeed = 10;
    float DoubleCoinsMaxDistance = 20;
    float DoubleCoinsSpawnAnimationSpeed = 1;
    Flags<GeneralFlag> BooleanFlags;

    // ---- energy, speed and economy
    int MaxPower = 3;
    int SpeedIncreaseSteps = 5;
    int RunSpeedIncreaseDistance = 1800;
    int MissionEnergyStartValue = 5;
    int MissionEnergyMax = 5;
    int64_t MissionEnergyRecoveryInterval = 600;
    int ChestTimerInHours = 3;
    int OpenChestInstantlyCost = 200;
    int ResourceBaseCost = 1000;
    float CharacterScale = 1;
    float StuntBlockSpacing = 400;
    int FirstStuntMission = 3;
    float ResumeRunCutOffDistance = 40;

    // ---- videos, offers and hints
    int CoinsFromAd = 200;
    int gameEndAdMultiplier = 0;
    int RunCountForForcedAd = 0;
    int ForcedContinueWithAdOfferInterval = 0;
    int ForcedSingleRunBonusAdOfferInterval = 0;
    int ForcedReturnToMainMenuOfferInterval = 0;  // runs
    int ShowKeepRunningOfferAfterFails = 0;
    int VisitsToHomePanelForBackgroundCharOffer = 0;
    int LaunchesForGameStartOfferInterval = 0;
    std::vector<int> ContinueRunCostsWithoutAds;  // by continues in this run
    int MinimumTimeWatchAd = 10;
    bool AlwaysCheckMinimumTimeForReward = false;
    int OfferFirstTimeShownAfterMission = 0;
    int OfferShowMissionInterval = 0;
    int singleRunBonusCoins = 3000;
    int ShowHintsCount = 5;
    float MovementTransitionDuration = 0.1f;

    // ---- tables
    DestructionRangeSettings destructionRange;
    std::vector<int> FreeRunDistanceTargets;                           // by checkpoints reached
    std::vector<int> RateMeCheckMissionsCompleted;                     // numbers of missions
    std::vector<PowerupSpawnGroupSettings> DefaultSpawnGroupSettings;  // by group, beginning with 1
    std::shared_ptr<game::BasicRunnerSettings> BasicRunnerSettings = std::make_shared<game::BasicRunnerSettings>();
    std::shared_ptr<game::WallRunSettings> WallRunSettings = std::make_shared<game::WallRunSettings>();
    std::shared_ptr<game::SuperHeroSettings> SuperHeroSettings = std::make_shared<game::SuperHeroSettings>();
    StuntVehicleSettings stuntVehicleSettings;
    RunBonuses runBonuses;
    Shop shop;
    std::vector<Color> ObjectRandomizeColorPalette;
    std::vector<Value> LoginRewards;  // by day
    int FreeMysteryChestTimerInHours = 0;
    WheelOfFortuneSettings WheelOfFortune;
    StuntPrices stuntPrices;
    NearMissSettings nearMiss;
    DestructionCoinSettings destructionCoinSettings;
    CharacterUnlocks characterUnlocks;
    LeaderboardSettings leaderboardSettings;
    std::vector<FreeRunOpponent> FreeRunOpponents;
    SiteValues siteValues;
    UiSettings uiSettings;
    GameplayUiSettings gameplayUiSettings;
    MissionSettings missionSettings;

    FIELDS_OF(SerializedConfigAsset, ConfigVersionName, AbTestApplied, AbTestGroups, AbTestGroupsAndroid, AbTestGroupsIos,
              JunctionRotationTime, LaneWidth, LayerHeight, swipeSettings, FullHitThreshold, RampSideHitMaxStep,
              EnergyFromBattery, MagnetPullRange, MagnetPullSpeedMoreThanPlayerSpeed, DoubleCoinsMaxDistance,
              DoubleCoinsSpawnAnimationSpeed, BooleanFlags, MaxPower, SpeedIncreaseSteps, RunSpeedIncreaseDistance,
              MissionEnergyStartValue, MissionEnergyMax, MissionEnergyRecoveryInterval, ChestTimerInHours, OpenChestInstantlyCost,
              ResourceBaseCost, CharacterScale, StuntBlockSpacing, FirstStuntMission, ResumeRunCutOffDistance, CoinsFromAd,
              gameEndAdMultiplier, RunCountForForcedAd, ForcedContinueWithAdOfferInterval, ForcedSingleRunBonusAdOfferInterval,
              ForcedReturnToMainMenuOfferInterval, ShowKeepRunningOfferAfterFails, VisitsToHomePanelForBackgroundCharOffer,
              LaunchesForGameStartOfferInterval, ContinueRunCostsWithoutAds, MinimumTimeWatchAd, AlwaysCheckMinimumTimeForReward,
              OfferFirstTimeShownAfterMission, OfferShowMissionInterval, singleRunBonusCoins, ShowHintsCount,
              MovementTransitionDuration, destructionRange, FreeRunDistanceTargets, RateMeCheckMissionsCompleted,
              DefaultSpawnGroupSettings, BasicRunnerSettings, WallRunSettings, SuperHeroSettings, stuntVehicleSettings,
              runBonuses, shop, ObjectRandomizeColorPalette, LoginRewards, FreeMysteryChestTimerInHours, WheelOfFortune,
              stuntPrices, nearMiss, destructionCoinSettings, characterUnlocks, leaderboardSettings, FreeRunOpponents, siteValues,
              uiSettings, gameplayUiSettings, missionSettings)

    std::string KindName() const override { return "GeneralConfigsAsset"; }

    // All of them; true for none.
    bool HasFlag(Flags<GeneralFlag> flags) const { return GameConstants::HasAllFlags(BooleanFlags.bits, flags.bits); }
    bool IsForcedAdsEnabled() const;

    // None for a group without an entry.
    const PowerupSpawnGroupSettings* GetSpawnGroupSettings(CollectableSpawnGroup group) const;
    // None for a stunt without a table.
    std::shared_ptr<CharacterStuntLevel> GetCharacterStuntLevel(StuntType type) const;

    // ---- offers
    // The first one made there, special offers before subscriptions. Without one an item that has no nonConsumableSaveValue.
    // Available is what can be had now and isn't the player's yet.
    ShopItem GetOfferForPlacement(IAPPlacement placement, bool onlyAvailable, bool withSubscriptions) const;
    bool HasOfferForPlacement(IAPPlacement placement, bool onlyAvailable, bool withSubscriptions) const;
    ShopItem GetSubscriptionForPlacement(IAPPlacement placement, bool onlyAvailable) const;
    // Of the special offer that sets this flag.
    IAPAvailability GetSpecialOfferAvailability(FlagValueKey flag) const;
    int GetSpecialOfferIndex(FlagValueKey flag) const;  // -1: there is none

    // ---- groups of players
    const std::vector<AbTestGroup>& GetAbTestGroups() const;
    // Changes this configuration as the group asks, and the missions and sites in force with it. Only for a copy that was
    // made for it: nothing happens to the shipped configuration. Sites stand by their number; some may be missing.
    void ApplyAbTestGroup(const AbTestGroup& group, std::shared_ptr<MissionsAsset>& missions,
                          std::span<const std::shared_ptr<SiteTemplateBase>> sites);

    int16_t GetVersion() const override { return 11; }
    bool SupportsStateCapture() const override { return true; }
    std::any CaptureState() override;  // the missions of all groups
    void RestoreState(const std::any& state) override;

protected:
    void AfterDeserialize(const std::any& state) override;

private:
    // In the order in which their state is captured.
    std::array<std::vector<AbTestGroup>*, 3> AllGroups() { return {&AbTestGroups, &AbTestGroupsAndroid, &AbTestGroupsIos}; }
    void Apply(const AbTestValue_Float& change);
    void Apply(const AbTestValue_Int& change);
};

}  // namespace game
