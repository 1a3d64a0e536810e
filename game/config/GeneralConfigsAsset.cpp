/*
 * Answers what the tuned numbers mean for the player at hand, such as which offer a placement may
 * show, and adapts a configuration to an A/B group. After a text is read, AfterDeserialize fills
 * in missing records and turns the mission bytes of the groups into assets, which ApplyAbTestGroup
 * can then put in force. CaptureState goes the other way: it takes the missions out of the groups,
 * leaves bytes for most of them, and hands the assets to RestoreState, which relies on the same
 * order of groups. Offers depend on saved player data and the store as well as on this
 * configuration.
 */
#include "game/config/GeneralConfigsAsset.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/services/PlayerDataService.h"
#include "game/app/services/SdkService.h"
#include "game/config/SiteTemplateBase.h"
#include "game/config/enums/BlockId.h"
#include "game/config/enums/TextId.h"

namespace game {

namespace {

using MissionsOfGroups = std::vector<std::shared_ptr<MissionsAsset>>;

// A saved start of 0 means that the hours haven't begun to run, so the item still counts. With a
// start of 1000 and 2 hours the end is 8200: at 8199 there is time left, at 8200 there is none.
// The sum is made in 64 bits because seconds since the epoch plus the hours could overflow an int.
bool HasTimeLeft(const ShopItem& item) {
    const int begun = PlayerDataService::Get().GetInt(item.availabilityHoursSaveValue);
    return begun == 0 || int64_t{begun} + int64_t{item.availabilityInHours} * 3600 > Main::SecondsSinceEpoch();
}

// An item with a price in coins doesn't need the store; the others count only while the SDK says
// that they can be bought. The flag that a purchase sets rules out what the player has already.
bool CanBeHad(const ShopItem& item) {
    bool isOffered = item.availability == IAPAvailability::Available ||
                     (item.availability == IAPAvailability::AvailableForHours && HasTimeLeft(item));
    return isOffered && !PlayerDataService::Get().GetFlag(item.nonConsumableSaveValue) &&
           (item.priceInCoins > 0 || SdkService::Get().CanBuy(item.shopID));
}

// The order of the list decides: the first match wins. The result is a copy, so noting the
// placement in it leaves the shop as it was.
ShopItem FindOffer(const std::vector<ShopItem>& items, IAPPlacement placement, bool onlyAvailable) {
    for (const ShopItem& item : items) {
        // An item without a flag is passed over, since callers take a missing flag in the result
        // to mean that nothing was found.
        if (item.nonConsumableSaveValue == FlagValueKey::None || !item.IsFor(placement)) continue;
        if (onlyAvailable && !CanBeHad(item)) continue;
        ShopItem offer = item;
        offer.runtimePlacement = placement;
        return offer;
    }
    return {};
}

// Without bytes the group keeps the missions that it has. With unreadable ones it ends up with
// none, and ApplyAbTestGroup then leaves the missions in force as they are.
void ReadMissionBytes(AbTestGroup& group) {
    const std::vector<uint8_t> bytes = std::move(group.missionAssetBytes.array);
    group.missionAssetBytes.array.clear();
    if (bytes.empty()) return;
    auto missions = std::make_shared<MissionsAsset>();
    try {
        OverwriteFromJson(*missions, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
        // Set only after the whole text was read, so a half-filled asset never gets into the
        // group.
        group.missionsAsset = missions;
    } catch (const JsonError& error) {
        Log::Error("the missions of an A/B group can't be read: {}", error.what());
        group.missionsAsset = nullptr;
    }
}

// Each mission takes the task of one and the rewards of another. Its progress stays its own.
std::shared_ptr<MissionsAsset> Rearranged(const MissionsAsset& source, const std::vector<MissionIndexValues>& indexes) {
    // Works on a new asset and reads from the source throughout. Within one asset, a mission that
    // was already replaced would be taken as the source for a later one.
    auto result = std::make_shared<MissionsAsset>();
    CopyFields(*result, source);
    result->name = source.name;
    const size_t missions = source.Missions.size();
    // With indexes {2, 0} in first place, mission 0 gets the task of mission 2 and the rewards of
    // mission 0. Missions beyond the end of the list stay as they were.
    for (size_t i = 0; i < std::min(indexes.size(), missions); i++) {
        const auto goal = static_cast<size_t>(indexes[i].goalIndex), reward = static_cast<size_t>(indexes[i].rewardIndex);
        // A negative index becomes a huge size_t and fails this test too. A bad goal leaves the
        // mission whole; a bad reward further down leaves the new task with the mission's own
        // rewards.
        if (goal >= missions) continue;
        Mission& mission = result->Missions[i];
        // CopyFrom also takes over the key under which progress is saved, so it is kept here and
        // put back afterwards.
        const IntValueKey progressKey = mission.SaveValueInt;
        mission.CopyFrom(source.Missions[goal]);
        mission.SaveValueInt = progressKey;
        if (reward >= missions) continue;
        mission.MissionRewards = source.Missions[reward].MissionRewards;
        mission.MissionClaimRewards = source.Missions[reward].MissionClaimRewards;
        mission.MissionReachedRewards = source.Missions[reward].MissionReachedRewards;
    }
    return result;
}

// Changes the sites themselves, not copies. Overrides for no site, for a number beyond the list or
// for a missing site are skipped.
void OverrideBlocks(const std::vector<BlockOverride>& overrides, std::span<const std::shared_ptr<SiteTemplateBase>> sites) {
    std::vector<SiteTemplateBase*> changed;
    for (const BlockOverride& change : overrides) {
        const auto index = static_cast<size_t>(change.site);
        if (change.site == SiteId::None || index >= sites.size() || !sites[index]) continue;
        SiteTemplateBase* site = sites[index].get();
        site->OverrideBlocks(change.levelBlocks, change.transitionBlocks);
        if (std::ranges::find(changed, site) == changed.end()) changed.push_back(site);
    }
    // Done after all overrides, once for each changed site: two overrides for the same site cause
    // one rebuild.
    for (SiteTemplateBase* site : changed) site->BuildIndexLists();
}

}  // namespace

bool GeneralConfigsAsset::IsForcedAdsEnabled() const {
    return HasFlag(GeneralFlag::ForcedAdsEnabled) && Settings::features().showAdsEnabled && !PlayerDataService::Get().HasNoAds();
}

// Group 1 is entry 0, so 0 and anything above the size of the table give nullptr. The pointer
// leads into the vector and is good only until that changes.
const PowerupSpawnGroupSettings* GeneralConfigsAsset::GetSpawnGroupSettings(CollectableSpawnGroup group) const {
    const int number = static_cast<int>(group);
    if (number < 1 || number > static_cast<int>(DefaultSpawnGroupSettings.size())) return nullptr;
    return &DefaultSpawnGroupSettings[number - 1];
}

std::shared_ptr<CharacterStuntLevel> GeneralConfigsAsset::GetCharacterStuntLevel(StuntType type) const {
    for (const auto& levels : stuntPrices.stuntLevels)
        if (levels && levels->StuntType == type) return levels;
    return nullptr;
}

// ---- offers

ShopItem GeneralConfigsAsset::GetOfferForPlacement(IAPPlacement placement, bool onlyAvailable, bool withSubscriptions) const {
    // Subscriptions are searched only if no special offer fits, so a special offer hides a
    // subscription for the same placement.
    ShopItem offer = FindOffer(shop.SpecialOffers, placement, onlyAvailable);
    if (offer.nonConsumableSaveValue != FlagValueKey::None || !withSubscriptions) return offer;
    return GetSubscriptionForPlacement(placement, onlyAvailable);
}

// Runs the same search as GetOfferForPlacement, so the two agree as long as the arguments and the
// player's state do.
bool GeneralConfigsAsset::HasOfferForPlacement(IAPPlacement placement, bool onlyAvailable, bool withSubscriptions) const {
    return GetOfferForPlacement(placement, onlyAvailable, withSubscriptions).nonConsumableSaveValue != FlagValueKey::None;
}

ShopItem GeneralConfigsAsset::GetSubscriptionForPlacement(IAPPlacement placement, bool onlyAvailable) const {
    return FindOffer(shop.Subscriptions, placement, onlyAvailable);
}

// Gives the configured value only: whether the hours have run out or the player owns the item
// isn't looked at. An unknown flag counts as UnAvailable.
IAPAvailability GeneralConfigsAsset::GetSpecialOfferAvailability(FlagValueKey flag) const {
    const int index = GetSpecialOfferIndex(flag);
    return index < 0 ? IAPAvailability::UnAvailable : shop.SpecialOffers[index].availability;
}

int GeneralConfigsAsset::GetSpecialOfferIndex(FlagValueKey flag) const {
    auto found = std::ranges::find(shop.SpecialOffers, flag, &ShopItem::nonConsumableSaveValue);
    return found == shop.SpecialOffers.end() ? -1 : static_cast<int>(found - shop.SpecialOffers.begin());
}

// ---- groups of players

const std::vector<AbTestGroup>& GeneralConfigsAsset::GetAbTestGroups() const {
    // The lists aren't merged: one Android group is enough to replace the whole common list.
    return AbTestGroupsAndroid.empty() ? AbTestGroups : AbTestGroupsAndroid;
}

// Missions are swapped by pointer, so the asset that the caller had stays unchanged, while sites
// are changed in place.
void GeneralConfigsAsset::ApplyAbTestGroup(const AbTestGroup& group, std::shared_ptr<MissionsAsset>& missions,
                                           std::span<const std::shared_ptr<SiteTemplateBase>> sites) {
    if (!RuntimeVersion) return;
    AbTestApplied = true;
    for (const AbTestValue_Float& change : group.floats) Apply(change);
    for (const AbTestValue_Int& change : group.ints) Apply(change);
    for (const AbTestValue_Color& change : group.colors) {
        auto index = static_cast<size_t>(change.index);
        if (change.type == AbTestColorKey::ObjectRandomizeColorPalette && index < ObjectRandomizeColorPalette.size())
            ObjectRandomizeColorPalette[index] = ToColor(change.value);
    }
    // Sets or clears just the named bits: clearing 4 in 5 leaves 1. If two changes name the same
    // flag, the later one wins.
    for (const AbTestValue_Flag& change : group.flags)
        BooleanFlags.bits = change.enable ? BooleanFlags.bits | change.flag.bits : BooleanFlags.bits & ~change.flag.bits;

    // The group's own missions come first, because the indexes that follow refer to them if there
    // are any.
    if (group.missionsAsset) missions = group.missionsAsset;
    if (missions && !group.missionIndexes.missionIndexes.empty())
        missions = Rearranged(*missions, group.missionIndexes.missionIndexes);
    OverrideBlocks(group.blockOverrides, sites);

    // An empty list means no change, so a group can't remove all opponents this way.
    if (!group.freeRunOpponents.empty()) FreeRunOpponents = group.freeRunOpponents;
    for (const AbTestValue_ShopItem& change : group.shop) {
        std::vector<ShopItem>* items = shop.ListOf(change.productType);
        auto index = static_cast<size_t>(change.index);
        if (items && index < items->size()) (*items)[index] = change.shopItem;
    }
}

void GeneralConfigsAsset::Apply(const AbTestValue_Float& change) {
    using Key = AbTestFloatKey;
    // Keys that aren't in this table fall through to the speeds below, or change nothing.
    const std::pair<Key, float*> values[]{
        {Key::CharacterScale, &CharacterScale},
        {Key::JunctionRotationTime, &JunctionRotationTime},
        {Key::StuntBlockSpacing, &StuntBlockSpacing},
        {Key::MissionWinFlashOnDuration, &uiSettings.MissionWinFlashOnDuration},
        {Key::MissionWinFlashOffDuration, &uiSettings.MissionWinFlashOffDuration},
    };
    for (auto [key, value] : values)
        if (key == change.type) *value = change.value;

    // The keys of speeds: three modes, each with its speed and its highest one, then all at once; first factors, then
    // speeds.
    constexpr int all = 6;
    using Settings = BaseMovementSettings;
    // The first index picks factor or speed, the second the normal or the highest speed.
    constexpr void (Settings::*changes[2][2])(float){{&Settings::ScaleMovementSpeed, &Settings::ScaleMaxMovementSpeed},
                                                     {&Settings::SetMovementSpeed, &Settings::SetMaxMovementSpeed}};
    Settings* modes[]{BasicRunnerSettings.get(), WallRunSettings.get(), SuperHeroSettings.get()};
    // Numbers 0 to 6 are factors and 7 to 13 speeds; within each seven the last one means all.
    // Number 9 gives 9 / 7 = 1, a speed, and 9 % 7 = 2, so i is 2: mode 1, the wall run, gets
    // SetMovementSpeed. The keys must keep this order.
    const int number = static_cast<int>(change.type) - 1;
    if (number < 0 || number > 2 * all + 1) return;
    for (int i = 0; i < all; i++)
        if (number % (all + 1) == i || number % (all + 1) == all)
            (modes[i / 2]->*changes[number / (all + 1)][i % 2])(change.value);
}

void GeneralConfigsAsset::Apply(const AbTestValue_Int& change) {
    using Key = AbTestIntKey;
    const std::pair<Key, int*> values[]{
        {Key::MissionEnergyMax, &MissionEnergyMax},
        {Key::ChestTimerHours, &ChestTimerInHours},
        {Key::SpeedIncreaseSteps, &SpeedIncreaseSteps},
        {Key::RunSpeedIncreaseDistance, &RunSpeedIncreaseDistance},
        {Key::MaxBlocksAvailableInList, &siteValues.maxBlocksInAvailableList},
        {Key::GameEndAdMultiplier, &gameEndAdMultiplier},
        {Key::SingleRunBonusCoins, &singleRunBonusCoins},
        {Key::MissionDefaultMinSpeed1, &missionSettings.defaultMinSpeed1},
        {Key::MissionDefaultMaxSpeed1, &missionSettings.defaultMaxSpeed1},
        {Key::MissionDefaultMinSpeed2, &missionSettings.defaultMinSpeed2},
        {Key::MissionDefaultMaxSpeed2, &missionSettings.defaultMaxSpeed2},
        {Key::MissionDefaultMinSpeed3, &missionSettings.defaultMinSpeed3},
        {Key::MissionDefaultMaxSpeed3, &missionSettings.defaultMaxSpeed3},
        {Key::SetAllCharacterPrices, &characterUnlocks.allCharacterOverridePrice},
        {Key::MissionEnergyInitialAmount, &MissionEnergyStartValue},
        {Key::RunCountForForcedAd, &RunCountForForcedAd},
    };
    for (auto [key, value] : values)
        if (key == change.type) *value = change.value;

    // This field is an int64_t, so it can't stand in the table of int pointers.
    if (change.type == Key::MissionEnergyRecoveryInterval) MissionEnergyRecoveryInterval = change.value;
    // Who has played already keeps the energy that he has.
    PlayerDataService& player = PlayerDataService::Get();
    if (change.type == Key::MissionEnergyInitialAmount && player.GetStat(StatValueKey::CountRuns) == 0)
        player.SetInt(IntValueKey::Mission_Energy, change.value);

    // The keys of offers and subscriptions stand in the order of what they set.
    auto setAvailability = [&](std::vector<ShopItem>& items, Key first, Key last) {
        auto index = static_cast<size_t>(change.value);
        if (change.type >= first && change.type <= last && index < items.size())
            items[index].availability = static_cast<IAPAvailability>(static_cast<int>(change.type) - static_cast<int>(first));
    };
    setAvailability(shop.SpecialOffers, Key::SetOfferUnAvailable, Key::SetOfferAvailableForHours);
    setAvailability(shop.Subscriptions, Key::SetSubscriptionUnAvailable, Key::SetSubscriptionAvailable);
}

// ---- texts from the server

std::any GeneralConfigsAsset::CaptureState() {
    MissionsOfGroups missions;
    for (std::vector<AbTestGroup>* groups : AllGroups()) {
        for (AbTestGroup& group : *groups) {
            // Groups without missions add a null entry too, so that RestoreState can match entries
            // to groups by position alone.
            missions.push_back(group.missionsAsset);
            // Such a group keeps its asset in place and its bytes untouched.
            if (group.missionAssetNoInPlaceSerialize) continue;
            group.missionAssetBytes.array = group.missionsAsset ? group.missionsAsset->SerializeToBytes(false) : Bytes();
            // From here on the returned state holds the asset for this group, which has none until
            // RestoreState or a reading of its bytes.
            group.missionsAsset = nullptr;
        }
    }
    return missions;
}

// Takes only what CaptureState returned; any_cast throws for another type. Groups must not be
// added, removed or moved in between. If there are more groups than entries, the rest is left
// alone and an error is logged.
void GeneralConfigsAsset::RestoreState(const std::any& state) {
    const auto& missions = std::any_cast<const MissionsOfGroups&>(state);
    size_t next = 0;
    for (std::vector<AbTestGroup>* groups : AllGroups()) {
        for (AbTestGroup& group : *groups) {
            if (next == missions.size()) return Log::Error("invalid modifications given. Count {}", missions.size());
            group.missionsAsset = missions[next++];
            group.missionAssetBytes.array.clear();
        }
    }
}

void GeneralConfigsAsset::AfterDeserialize(const std::any&) {
    // A text may say that there are none, but everybody relies on them.
    auto make = []<class T>(std::shared_ptr<T>& record) {
        if (!record) record = std::make_shared<T>();
    };
    // The records come before their curves, since the next line reaches through them. Apply also
    // uses these three pointers without a test.
    make(BasicRunnerSettings), make(WallRunSettings), make(SuperHeroSettings);
    make(BasicRunnerSettings->CurveSettings), make(WallRunSettings->CurveSettings), make(SuperHeroSettings->CurveSettings);
    for (SiteValue& site : siteValues.sites)
        make(site.WeightPickByRandom), make(site.WeightOptionalTransition), make(site.WeightForcedTransition);

    // LaneWidth starts at 0, so a fresh configuration whose text omits it is noticed here. It is
    // only logged, and the reading goes on.
    if (LaneWidth <= 0) Log::Error("a configuration from the server leaves out the width of a lane");
    for (std::vector<AbTestGroup>* groups : AllGroups())
        for (AbTestGroup& group : *groups) ReadMissionBytes(group);
}

}  // namespace game
