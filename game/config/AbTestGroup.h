// AbTestGroup: what the general configuration changes for a share of the players.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/config/MissionsAsset.h"
#include "game/config/ProgressSettings.h"
#include "game/config/Shop.h"
#include "game/config/enums/GeneralFlag.h"
#include "game/config/enums/SiteId.h"
#include "game/foundation/Namespace.h"

namespace game {

// The keys count up from None, which leaves MAX one past the last of them, here 20. A key put in
// the middle shifts the numbers of those behind it.
ENGINE_ENUM(AbTestFloatKey, int32_t, None, MovementSpeedMult_Basic, MovementSpeedMultMax_Basic, MovementSpeedMult_WallRun,
            MovementSpeedMultMax_WallRun, MovementSpeedMult_SuperHero, MovementSpeedMultMax_SuperHero,
            MovementSpeedMultEverything, MovementSpeedAbs_Basic, MovementSpeedAbsMax_Basic, MovementSpeedAbs_WallRun,
            MovementSpeedAbsMax_WallRun, MovementSpeedAbs_SuperHero, MovementSpeedAbsMax_SuperHero, MovementSpeedAbsEverything,
            CharacterScale, JunctionRotationTime, StuntBlockSpacing, MissionWinFlashOnDuration, MissionWinFlashOffDuration, MAX)

ENGINE_ENUM(AbTestIntKey, int32_t, None, MissionEnergyMax, MissionEnergyRecoveryInterval, ChestTimerHours, SpeedIncreaseSteps,
            RunSpeedIncreaseDistance, MaxBlocksAvailableInList, GameEndAdMultiplier, SingleRunBonusCoins, MissionDefaultMinSpeed1,
            MissionDefaultMaxSpeed1, MissionDefaultMinSpeed2, MissionDefaultMaxSpeed2, MissionDefaultMinSpeed3,
            MissionDefaultMaxSpeed3, SetAllCharacterPrices, MissionEnergyInitialAmount, SetOfferUnAvailable,
            SetOfferRestorableOnly, SetOfferAvailable, SetOfferAvailableForHours, SetSubscriptionUnAvailable,
            SetSubscriptionRestorable, SetSubscriptionAvailable, RunCountForForcedAd, MAX)

ENGINE_ENUM(AbTestColorKey, int32_t, None, ObjectRandomizeColorPalette, MAX)
ENGINE_ENUM(AbTestCurveKey, int32_t, None, MAX)

struct AbTestValue_Float {
    // None names no value, so an entry needs its key as well as the number.
    AbTestFloatKey type = AbTestFloatKey::None;
    float value = 0;
    FIELDS(type, value)
};

struct AbTestValue_Int {
    AbTestIntKey type = AbTestIntKey::None;
    int value = 0;
    FIELDS(type, value)
};

struct AbTestValue_Color {
    // The key alone doesn't single out a colour; the index goes with it.
    AbTestColorKey type = AbTestColorKey::None;
    int index = 0;
    Color32 value;
    FIELDS(type, index, value)
};

struct AbTestValue_Flag {
    // A set of flags: one entry can name several, and they share the one enable below.
    Flags<GeneralFlag> flag;
    bool enable = false;
    FIELDS(flag, enable)
};

struct AbTestValue_Curve {
    AbTestCurveKey type = AbTestCurveKey::None;
    Curve value;
    FIELDS(type, value)
};

// Product type and index say which item is meant. The entry holds a whole ShopItem and not single
// changed values.
struct AbTestValue_ShopItem {
    ShopProductType productType = ShopProductType::ShopItem;
    int index = 0;
    ShopItem shopItem;
    FIELDS(productType, index, shopItem)
};

// The missions whose task and whose rewards a mission takes over.
struct MissionIndexValues {
    // Task and rewards are chosen apart: with goalIndex 4 and rewardIndex 7, a mission has the
    // task of one and the rewards of another.
    int goalIndex = 0;
    int rewardIndex = 0;
    FIELDS(goalIndex, rewardIndex)
};

struct MissionIndexes {
    // An entry doesn't name its mission, its position does. Taking one out moves all behind it to
    // other missions.
    std::vector<MissionIndexValues> missionIndexes;  // by mission
    FIELDS(missionIndexes)
};

struct HugeByteArray {
    std::vector<uint8_t> array;
    FIELDS(array)
};

// Other blocks for a site.
struct BlockOverride {
    SiteId site = SiteId::None;
    // Held as the base class Asset, so whoever needs the blocks has to cast them to BlockInfo
    // first.
    std::shared_ptr<Asset> levelBlocks, transitionBlocks;  // a BlockInfo each, or none
    FIELDS(site, levelBlocks, transitionBlocks)
};

// A new group has empty lists and no missions, so it brings only what is filled in. Each kind of
// value has its own list, because the keys of each kind are an enum of their own. All members are
// named in FIELDS too, and a new one belongs there as well.
struct AbTestGroup {
    std::string groupName;
    // In whole percent: 50 is half of the players, and 0.5 can't be written.
    int percentageOfUsers = 50;
    std::vector<AbTestValue_Float> floats;
    std::vector<AbTestValue_Int> ints;
    std::vector<AbTestValue_Color> colors;
    std::vector<AbTestValue_Flag> flags;
    std::vector<AbTestValue_Curve> curves;
    // Copies of a group share this one asset, while the bytes and the lists are copied with it.
    std::shared_ptr<MissionsAsset> missionsAsset;
    HugeByteArray missionAssetBytes;  // the same as text, within a text from the server
    bool missionAssetNoInPlaceSerialize = false;
    MissionIndexes missionIndexes;
    std::vector<BlockOverride> blockOverrides;
    std::vector<FreeRunOpponent> freeRunOpponents;
    std::vector<AbTestValue_ShopItem> shop;
    FIELDS(groupName, percentageOfUsers, floats, ints, colors, flags, curves, missionsAsset, missionAssetBytes,
           missionAssetNoInPlaceSerialize, missionIndexes, blockOverrides, freeRunOpponents, shop)
};

}  // namespace game
