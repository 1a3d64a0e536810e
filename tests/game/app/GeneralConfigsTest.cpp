/*
 * Checks how the general configuration is read from JSON text, changed by A/B groups and searched
 * for offers and spawn groups. A text goes through Read into Deserialize with a version number,
 * and the tests then look at the asset's fields. AbTests builds on the same fixture: Apply hands a
 * group to the asset together with missions and sites, which the group may change as well. The
 * player holds the energy, run counts, owned flags and offer times that decide some results, so
 * tests set it before they call the asset.
 */
#include "game/config/GeneralConfigsAsset.h"

#include <gmock/gmock.h>

#include "engine/core/Log.h"
#include "game/app/services/SdkService.h"
#include "game/config/ConfigurationTypes.h"
#include "game/config/SiteTemplateBase.h"
#include "game/foundation/tools/TimeTools.h"
#include "tests/game/app/FakePlayer.h"

namespace game {
namespace {

using testing::Each;
using testing::ElementsAre;

// GoogleTest makes a new fixture object for every test, so log, player and configuration start
// fresh. SetUpTestSuite runs once per suite, and AbTests inherits it, so a process that runs both
// suites registers the types twice.
class GeneralConfigs : public testing::Test {
protected:
    static void SetUpTestSuite() { RegisterConfigurationTypes(); }

    // The bytes travel with their length and without a closing zero. Version 11 is the one the
    // asset takes; 10 and 12 are refused below.
    static bool Read(SerializedConfigAsset& asset, std::string_view text, int16_t version = 11) {
        return asset.Deserialize(version, {reinterpret_cast<const uint8_t*>(text.data()), text.size()});
    }

    LogCapture log;
    FakePlayer player;
    GeneralConfigsAsset configs;
};

// ------------------------------------------------------------------------------------------ texts from the server

TEST_F(GeneralConfigs, TakesWhatTheServerNamesAndNothingElse) {
    // Three sorts of names are mixed here: plain settings, a record without content, and the
    // asset's own bookkeeping fields, which the text tries to switch off.
    ASSERT_TRUE(Read(configs, R"({ "Changed": 7, "LaneWidth": 2, "missionSettings": {}, "SwipeTreshold": 1,
                                   "RuntimeVersion": false, "m_valid": false, "RuntimeDeserialized": false })"));
    EXPECT_EQ(configs.Changed, 7);
    EXPECT_EQ(configs.LaneWidth, 2);
    EXPECT_EQ(configs.MissionEnergyRecoveryInterval, 600);
    // The empty record didn't wipe its defaults, and even the index -1 gets an answer.
    EXPECT_EQ(configs.missionSettings.GetDefaultMaxSpeed(-1), 5);
    EXPECT_TRUE(configs.RuntimeVersion && configs.RuntimeDeserialized && configs.m_valid);
}

TEST_F(GeneralConfigs, RefusesWhatItCantRead) {
    // The versions on either side of 11, each tried on a new asset so that nothing is left over
    // from the round before.
    for (int16_t version : {10, 12}) {
        GeneralConfigsAsset other;
        EXPECT_FALSE(Read(other, R"({ "Changed": 7 })", version));
        EXPECT_EQ(other.Changed, 0);
        EXPECT_TRUE(other.RuntimeVersion);
    }
    // In turn: no text, an array where an object belongs, a text that breaks off, a string for a
    // number, and a number for a list. The last two are well-formed JSON and fail by type alone,
    // one of them inside a nested record.
    for (const char* text : {"", "[]", "{ \"Changed\": ", "{ \"Changed\": \"many\" }", "{ \"shop\": { \"ShopItems\": 3 } }"}) {
        GeneralConfigsAsset other;
        EXPECT_FALSE(Read(other, text)) << text;
        EXPECT_FALSE(other.m_valid);
    }
    // This type overrides nothing but its name and version. The version passed below equals the
    // one it reports, so a mismatch can't explain the refusal.
    struct Binary final : SerializedConfigAsset {
        std::string KindName() const override { return "Binary"; }
        int16_t GetVersion() const override { return 32767; }
    } binary;
    EXPECT_FALSE(Read(binary, "{}", 32767));
}

TEST_F(GeneralConfigs, KeepsRecordsThatAllRelyOn) {
    // The lines below follow these pointers without a check. A null in the text, even one level
    // down, must therefore leave a record with its defaults, and sites[1] shows the same for a
    // name that is missing.
    ASSERT_TRUE(Read(configs, R"({ "WallRunSettings": null, "SuperHeroSettings": { "CurveSettings": null },
                                   "siteValues": { "sites": [ { "WeightPickByRandom": null }, {} ] } })"));
    EXPECT_EQ(configs.WallRunSettings->MovementSpeed, 20);
    EXPECT_TRUE(configs.SuperHeroSettings->CurveSettings);
    EXPECT_TRUE(configs.siteValues.sites[0].WeightPickByRandom);
    EXPECT_EQ(configs.siteValues.sites[1].WeightOptionalTransition->WeightMultOnChoose, 0.25f);
}

TEST_F(GeneralConfigs, ReadsMissionsThatTravelInsideAText) {
    // { "Missions": [ {}, {} ] } as bytes, then a text that ends too early, then none.
    ASSERT_TRUE(Read(configs, R"({ "AbTestGroups": [
        { "missionAssetBytes": { "array": [123, 34, 77, 105, 115, 115, 105, 111, 110, 115, 34, 58, 91, 123, 125, 44, 123, 125, 93, 125] } },
        { "missionAssetBytes": { "array": [123, 34] } }, {} ] })"));
    // The whole read succeeds although one inner text is broken. That group ends without missions
    // and with its bytes cleared, while the first keeps both of its missions.
    ASSERT_TRUE(configs.AbTestGroups[0].missionsAsset);
    EXPECT_EQ(configs.AbTestGroups[0].missionsAsset->Missions.size(), 2);
    EXPECT_FALSE(configs.AbTestGroups[1].missionsAsset);
    EXPECT_TRUE(configs.AbTestGroups[1].missionAssetBytes.array.empty());
    // The one message is for the broken text; a group without bytes is no error.
    EXPECT_EQ(log.Count("A/B group"), 1);
}

TEST_F(GeneralConfigs, PutsMissionsOfGroupsBackAfterTheyWereTakenOut) {
    auto first = std::make_shared<MissionsAsset>(), second = std::make_shared<MissionsAsset>();
    configs.AbTestGroups.resize(2);
    configs.AbTestGroups[1].missionsAsset = first;
    configs.AbTestGroupsIos.resize(1);
    // This flag makes the difference below: capturing takes the missions out of the group without
    // it and leaves them in the group that has it.
    configs.AbTestGroupsIos[0] = {.missionsAsset = second, .missionAssetNoInPlaceSerialize = true};

    std::any state = configs.CaptureState();
    EXPECT_FALSE(configs.AbTestGroups[1].missionsAsset);
    EXPECT_EQ(configs.AbTestGroupsIos[0].missionsAsset, second);
    // The state holds these missions too, though they stayed in their group. Clearing the pointer
    // shows that restoring writes them back.
    configs.AbTestGroupsIos[0].missionsAsset = nullptr;
    configs.RestoreState(state);
    EXPECT_EQ(configs.AbTestGroups[1].missionsAsset, first);
    EXPECT_EQ(configs.AbTestGroupsIos[0].missionsAsset, second);

    // The state was taken from 2 + 1 = 3 groups, but now there are 2 + 2, so it no longer fits.
    // That is logged, and the call still returns.
    configs.AbTestGroupsIos.resize(2);
    configs.RestoreState(state);
    EXPECT_EQ(log.Count("invalid modifications given. Count 3"), 1);
}

// ------------------------------------------------------------------------------------------ groups of players

struct FakeSite final : SiteTemplateBase {
    std::shared_ptr<Asset> levelBlocks, transitionBlocks;
    int listsBuilt = 0;
    std::string KindName() const override { return "FakeSite"; }
    void InitWeights() override {}
    // A null keeps the earlier asset, so two overrides that bring one half each add up instead of
    // erasing one another.
    void OverrideBlocks(const std::shared_ptr<Asset>& level, const std::shared_ptr<Asset>& transition) override {
        if (level) levelBlocks = level;
        if (transition) transitionBlocks = transition;
    }
    void RestoreBlocks() override {}
    void BuildIndexLists() override { listsBuilt++; }
    const BlockTemplate* FindBlock(BlockId) const override { return nullptr; }
};

class AbTests : public GeneralConfigs {
protected:
    // Groups change nothing while RuntimeVersion is false, as the first test below shows.
    AbTests() { configs.RuntimeVersion = true; }
    void Apply(const AbTestGroup& group) { configs.ApplyAbTestGroup(group, missions, sites); }

    std::shared_ptr<MissionsAsset> missions = std::make_shared<MissionsAsset>();
    // Place 1 holds the one site; the null places stand for sites that aren't there.
    std::vector<std::shared_ptr<SiteTemplateBase>> sites{nullptr, std::make_shared<FakeSite>(), nullptr};
};

TEST_F(AbTests, LeaveTheShippedConfigurationAlone) {
    configs.RuntimeVersion = false;
    Apply({.floats = {{AbTestFloatKey::CharacterScale, 3}}, .missionsAsset = std::make_shared<MissionsAsset>()});
    EXPECT_EQ(configs.CharacterScale, 1);
    EXPECT_FALSE(configs.AbTestApplied);
}

TEST_F(AbTests, ChangeSpeedsByWhatTheyWereAtFirst) {
    using Key = AbTestFloatKey;
    struct Case {
        std::vector<AbTestValue_Float> changes;
        std::array<float, 6> expected;  // speed and highest speed of each mode
    };
    // Each mode starts with speed 20 and highest speed 40; expected lists basic, wall run and
    // super hero in that order. Multipliers work on these first values: 2 and then 1.5 give 20 *
    // 1.5 = 30, not 60, and a highest speed set to 50 and then doubled gives 40 * 2 = 80, not 100.
    // The keys of the last case belong to no speed.
    for (const Case& test : std::vector<Case>{
             {{{Key::MovementSpeedMult_Basic, 2}, {Key::MovementSpeedMult_Basic, 1.5f}}, {30, 40, 20, 40, 20, 40}},
             {{{Key::MovementSpeedMultMax_WallRun, 2}, {Key::MovementSpeedAbs_SuperHero, 5}}, {20, 40, 20, 80, 5, 40}},
             {{{Key::MovementSpeedMultEverything, 1.5f}}, {30, 60, 30, 60, 30, 60}},
             {{{Key::MovementSpeedAbsMax_Basic, 50}, {Key::MovementSpeedMultMax_Basic, 2}}, {20, 80, 20, 40, 20, 40}},
             {{{Key::MovementSpeedAbsEverything, 7}}, {7, 7, 7, 7, 7, 7}},
             {{{Key::None, 9}, {Key::MAX, 9}, {Key::CharacterScale, 9}}, {20, 40, 20, 40, 20, 40}},
         }) {
        GeneralConfigsAsset copy;
        copy.RuntimeVersion = true;
        copy.ApplyAbTestGroup({.floats = test.changes}, missions, sites);
        EXPECT_THAT((std::array{copy.BasicRunnerSettings->MovementSpeed, copy.BasicRunnerSettings->MaxMovementSpeed,
                                copy.WallRunSettings->MovementSpeed, copy.WallRunSettings->MaxMovementSpeed,
                                copy.SuperHeroSettings->MovementSpeed, copy.SuperHeroSettings->MaxMovementSpeed}),
                    testing::ElementsAreArray(test.expected));
    }
}

TEST_F(AbTests, ChangeValuesFlagsColoursAndOffers) {
    configs.BooleanFlags = GeneralFlag::TightEnergy;
    // The lists need their sizes first, because the group names entries by index. The palette's 1
    // and -1 and the offers' 2 and -1 point outside and must do no harm.
    configs.ObjectRandomizeColorPalette.resize(1);
    configs.shop.SpecialOffers.resize(2);
    configs.shop.Subscriptions.resize(1);
    configs.shop.ShopItems.resize(1);
    using Key = AbTestIntKey;
    Apply({.floats = {{AbTestFloatKey::MissionWinFlashOffDuration, 0.5f}},
           .ints = {{Key::MissionEnergyRecoveryInterval, 60},
                    {Key::MissionDefaultMaxSpeed3, 9},
                    {Key::SetAllCharacterPrices, 0},
                    {Key::SetOfferAvailableForHours, 1},
                    {Key::SetOfferAvailable, 2},
                    {Key::SetOfferAvailable, -1},
                    {Key::SetSubscriptionAvailable, 0}},
           .colors = {{AbTestColorKey::ObjectRandomizeColorPalette, 0, {255, 0, 51, 255}},
                      {AbTestColorKey::ObjectRandomizeColorPalette, 1, {}},
                      {AbTestColorKey::ObjectRandomizeColorPalette, -1, {}}},
           .flags = {{GeneralFlag::TightEnergy, false}, {GeneralFlag::SpeedPerStar, true}},
           .freeRunOpponents = {{.OpponentName = "Gust"}},
           .shop = {{ShopProductType::ShopItem, 0, {.shopID = "new"}},
                    {ShopProductType::ShopItem, 1, {}},
                    {static_cast<ShopProductType>(4), 0, {}}}});
    EXPECT_EQ(configs.uiSettings.MissionWinFlashOffDuration, 0.5f);
    EXPECT_EQ(configs.MissionEnergyRecoveryInterval, 60);
    // The key counts from one and the getter from zero, so MissionDefaultMaxSpeed3 is index 2.
    EXPECT_EQ(configs.missionSettings.GetDefaultMaxSpeed(2), 9);
    EXPECT_EQ(configs.characterUnlocks.allCharacterOverridePrice, 0);
    EXPECT_EQ(configs.shop.SpecialOffers[0].availability, IAPAvailability::UnAvailable);
    EXPECT_EQ(configs.shop.SpecialOffers[1].availability, IAPAvailability::AvailableForHours);
    EXPECT_EQ(configs.shop.Subscriptions[0].availability, IAPAvailability::Available);
    // Colours come as bytes and are kept as fractions: 51 / 255 = 0.2.
    EXPECT_FLOAT_EQ(configs.ObjectRandomizeColorPalette[0].b, 0.2f);
    EXPECT_TRUE(configs.HasFlag(GeneralFlag::SpeedPerStar));
    // Set before the group came, so a group can also take a flag away.
    EXPECT_FALSE(configs.HasFlag(GeneralFlag::TightEnergy));
    EXPECT_EQ(configs.FreeRunOpponents.size(), 1);
    // The later entries, with index 1 and product type 4, leave item 0 as the first one made it.
    EXPECT_EQ(configs.shop.ShopItems[0].shopID, "new");
}

TEST_F(AbTests, GiveStartingEnergyOnlyToNewPlayers) {
    const AbTestGroup group{.ints = {{AbTestIntKey::MissionEnergyInitialAmount, 8}}};
    Apply(group);
    EXPECT_EQ(player.GetInt(IntValueKey::Mission_Energy), 8);
    // A value other than 8 makes a second gift visible. With one run counted, the same group must
    // leave it alone.
    player.SetInt(IntValueKey::Mission_Energy, 2);
    player.stats[StatValueKey::CountRuns] = 1;
    Apply(group);
    EXPECT_EQ(player.GetInt(IntValueKey::Mission_Energy), 2);
}

TEST_F(AbTests, RearrangeMissionsWithoutMixingTheirProgress) {
    for (int i = 0; i < 3; i++)
        missions->Missions.push_back({.SaveValueInt = static_cast<IntValueKey>(301 + i),
                                      .TargetString1 = std::to_string(i),
                                      .MissionRewards = {{.TargetRewards = {{GlobalType::Currency_Coins, i}}}}});
    const std::shared_ptr<MissionsAsset> original = missions;
    // A pair belongs to the mission at its own place and names whose task and whose rewards that
    // mission gets. Place 0 takes task 2 and rewards 1. Place 1 takes task 0 but keeps its own
    // rewards, as there is no 7. At place 2 the -1 leaves the mission whole, and the fourth pair
    // has no mission to go to.
    Apply({.missionIndexes = {{{2, 1}, {0, 7}, {-1, 0}, {0, 0}}}});

    std::vector<std::string> tasks;
    std::vector<int> rewards, keys;
    for (const Mission& mission : missions->Missions) {
        tasks.push_back(mission.TargetString1);
        rewards.push_back(mission.MissionRewards[0].TargetRewards[0].RewardValue);
        keys.push_back(static_cast<int>(mission.SaveValueInt));
    }
    EXPECT_THAT(tasks, ElementsAre("2", "0", "2"));
    EXPECT_THAT(rewards, ElementsAre(1, 1, 2));
    // The save keys stay with their places, so progress stored under 301 still belongs to the
    // first mission, whatever its task is now.
    EXPECT_THAT(keys, ElementsAre(301, 302, 303));
    // The group worked on a copy, which took the place of the asset; the original keeps its order.
    EXPECT_EQ(original->Missions[0].TargetString1, "0");
}

TEST_F(AbTests, ExchangeTheBlocksOfSitesThatAreThere) {
    auto level = std::make_shared<MissionsAsset>(), transition = std::make_shared<MissionsAsset>();
    // The first two entries bring one half each for the same site. The others name no site, a null
    // place and the end of the enum, and must be passed over.
    Apply({.blockOverrides = {{SiteId::MiniScene_MiniTown, level, nullptr},
                              {SiteId::MiniScene_MiniTown, nullptr, transition},
                              {SiteId::None, level, level},
                              {SiteId::MiniScene_SweetTown, level, level},
                              {SiteId::COUNT, level, level}}});
    const auto& site = static_cast<const FakeSite&>(*sites[1]);
    EXPECT_EQ(site.levelBlocks, level);
    EXPECT_EQ(site.transitionBlocks, transition);
    // Two overrides reached this site, yet its index lists were rebuilt once.
    EXPECT_EQ(site.listsBuilt, 1);
}

// ------------------------------------------------------------------------------------------ look-ups

TEST_F(GeneralConfigs, FindsSpawnGroupsByTheirPlace) {
    configs.DefaultSpawnGroupSettings = {{.PowerupSpawnDistance = 1}, {.PowerupSpawnDistance = 2}};
    // Groups count from one, so group 1 is element 0. For -1, 0 and 3 there is nothing to find,
    // which the comparison treats as distance 0.
    for (auto [group, distance] : std::map<int, float>{{-1, 0}, {0, 0}, {1, 1}, {2, 2}, {3, 0}}) {
        const auto* found = configs.GetSpawnGroupSettings(static_cast<CollectableSpawnGroup>(group));
        EXPECT_EQ(found ? found->PowerupSpawnDistance : 0, distance) << group;
    }
}

TEST_F(GeneralConfigs, OffersWhatCanBeHadAndIsntThePlayersYet) {
    struct Store final : SdkService {
        Store() { Use(this); }
        bool isOpen = true;
        bool CanBuy(const std::string&) const override { return isOpen; }
    } store;
    const int now = TimeTools::getSecondsSinceEpoch();
    const auto hours = IntValueKey::Offer_RizoZazBundle_ShownAt;
    // The flag number doubles as the offer's name, by which found tells the results apart.
    auto offer = [&](int flag, IAPAvailability availability, IAPPlacement placement) {
        return ShopItem{.nonConsumableSaveValue = static_cast<FlagValueKey>(flag),
                        .availabilityInHours = 1,
                        .availability = availability,
                        .availabilityHoursSaveValue = hours,
                        .placements = {placement}};
    };
    // Offer 0 comes first and is available, yet it is passed over for 1 and 2, so a 0 from found
    // means that there is no offer.
    configs.shop.SpecialOffers = {offer(0, IAPAvailability::Available, IAPPlacement::ShopOnly),
                                  offer(1, IAPAvailability::UnAvailable, IAPPlacement::ShopOnly),
                                  offer(2, IAPAvailability::AvailableForHours, IAPPlacement::ShopOnly)};
    configs.shop.Subscriptions = {offer(3, IAPAvailability::Available, IAPPlacement::ShopOnly)};
    auto found = [&](bool onlyAvailable, bool withSubscriptions) {
        return static_cast<int>(
            configs.GetOfferForPlacement(IAPPlacement::ShopOnly, onlyAvailable, withSubscriptions).nonConsumableSaveValue);
    };
    EXPECT_EQ(found(false, false), 1);
    // Offer 1 drops out as unavailable. The timed offer 2 counts as available while no time of
    // showing is stored for it.
    EXPECT_EQ(found(true, false), 2);
    player.SetInt(hours, now - 1800);
    EXPECT_EQ(found(true, false), 2);
    // One hour is 3600 seconds: 1800 were still within it, 3601 are past it. A clock that moves on
    // during the test changes neither answer.
    player.SetInt(hours, now - 3601);
    EXPECT_EQ(found(true, false), 0);
    EXPECT_EQ(found(true, true), 3);
    // Where nothing can be paid, only what costs coins is offered.
    store.isOpen = false;
    EXPECT_EQ(found(true, true), 0);
    configs.shop.Subscriptions[0].priceInCoins = 100;
    EXPECT_EQ(found(true, true), 3);
    // What the player owns is no longer offered, even for coins.
    player.flags.insert(static_cast<FlagValueKey>(3));
    EXPECT_EQ(found(true, true), 0);
    EXPECT_FALSE(configs.HasOfferForPlacement(IAPPlacement::MainMenuLeft, false, true));
    EXPECT_EQ(configs.GetOfferForPlacement(IAPPlacement::ShopOnly, false, false).runtimePlacement, IAPPlacement::ShopOnly);
    EXPECT_EQ(configs.GetSpecialOfferIndex(static_cast<FlagValueKey>(2)), 2);
    // An unknown offer counts as unavailable instead of being an error.
    EXPECT_EQ(configs.GetSpecialOfferAvailability(static_cast<FlagValueKey>(9)), IAPAvailability::UnAvailable);
}

}  // namespace
}  // namespace game
