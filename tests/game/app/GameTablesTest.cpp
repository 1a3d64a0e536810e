/*
 * Checks how the configuration tables are searched, priced and drawn from, on tiny tables built in
 * the test, so each expected number can be worked out from the rows beside it. Most lookups go by
 * position, which is why the tests ask just inside and just outside a table: some answer with an
 * empty value there and others throw, and callers rely on which. Lookups that need general
 * settings or a site's theme reach them through the resource service, so such a test makes a
 * FakeResources first.
 */
#include <gmock/gmock.h>

#include <stdexcept>

#include "engine/scene/Layers.h"
#include "game/app/services/ResourceService.h"
#include "game/config/AccessoriesAsset.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/ClientConfigIntValues.h"
#include "game/config/CurrenciesAsset.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/GlobalTypeInfoAsset.h"
#include "game/config/MissionFixesAsset.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/config/ThemeInfoAsset.h"
#include "game/foundation/CoreHooks.h"

// The tables of characters, chests, missions, sites and accessories.
namespace game {
namespace {

using testing::ElementsAre;

// GetUnlockPrice and the path functions aren't handed any settings, so this has to exist before
// they are called and until they return. A test writes to `configs` directly.
struct FakeResources final : ResourceService {
    GeneralConfigsAsset configs;
    FakeResources() { Use(this); }
    const GeneralConfigsAsset& GetGeneralConfigs() const override { return configs; }
    ThemeType GetThemeFromSite(SiteId site) const override {
        // One theme serves all real sites, so the theme part of a path is either MiniScene or
        // None.
        return site == SiteId::None ? ThemeType::None : ThemeType::MiniScene;
    }
};

// ------------------------------------------------------------------------------------------ characters

TEST(Characters, SomeShareTheStuntsOfAnother) {
    // Two levels, each a price and a score: levels(10) is {10, 9} and {11, 12}, levels(20) is {20,
    // 9} and {21, 22}. The different numbers show from whose table an answer came.
    auto levels = [](int first) {
        return std::make_shared<CharacterStuntLevel>(CharacterStuntLevel{.stuntLevels = {{first, 9}, {first + 1, first + 2}}});
    };
    CharacterInfoAsset table;
    // Rows belong to characters by position, Dovrin first and Kelpa second. Kelpa has a stunt of
    // its own and also copies from Dovrin; the third row has a stunt without levels.
    table.Characters = {
        {.Stunts = {{.StuntType = StuntType::Zuzzle_1,
                     .StuntSaveValue = IntValueKey::Dovrin_Stunt_1,
                     .StuntLevels = levels(10)}}},
        {.Stunts = {{.StuntType = StuntType::Zuzzle_1, .StuntSaveValue = IntValueKey::Kelpa_Stunt_1, .StuntLevels = levels(20)}},
         .CopyValuesFrom = CharacterType::Dovrin},
        {.Stunts = {{.StuntType = StuntType::Boo_1}}}};
    const auto copy = CharacterType::Kelpa;
    // The stunt itself comes from Dovrin, but the key it is saved under stays Kelpa's, so the two
    // characters progress separately.
    EXPECT_EQ(table.GetStunt(copy, StuntType::Zuzzle_1).StuntSaveValue, IntValueKey::Dovrin_Stunt_1);
    EXPECT_EQ(table.GetStuntSaveValue(copy, StuntType::Zuzzle_1), IntValueKey::Kelpa_Stunt_1);
    struct Case {
        CharacterType character;
        StuntType stunt;
        int level, price, score;
    };
    // At level 1 Kelpa pays 21 from its own table but scores 12 from Dovrin's. Level 0 has a price
    // but no score, although its row says 9. A level outside the two rows, a stunt the character
    // lacks and a stunt without levels all give -1 rather than an error.
    for (const Case& test : {Case{CharacterType::Dovrin, StuntType::Zuzzle_1, 0, 10, -1},
                             {CharacterType::Dovrin, StuntType::Zuzzle_1, 1, 11, 12},
                             {copy, StuntType::Zuzzle_1, 1, 21, 12},
                             {copy, StuntType::Zuzzle_1, 2, -1, -1},
                             {copy, StuntType::Zuzzle_1, -1, -1, -1},
                             {copy, StuntType::Lick_1, 1, -1, -1},
                             {CharacterType::Brova, StuntType::Boo_1, 1, -1, -1}}) {
        EXPECT_EQ(table.GetStuntUpgradePrice(test.character, test.stunt, test.level), test.price);
        EXPECT_EQ(table.GetStuntScore(test.character, test.stunt, test.level), test.score);
    }
    // Kelpa is searched in Dovrin's list, which has no Boo_1, and the answer is an empty stunt. A
    // character outside the three rows throws instead.
    EXPECT_EQ(table.GetStunt(copy, StuntType::Boo_1).StuntType, StuntType::None);
    for (auto outside : {CharacterType::None, CharacterType::Tamsk, CharacterType::COUNT})
        EXPECT_THROW(table.GetStunts(outside), std::out_of_range);
}

TEST(Characters, PriceFollowsTheWayOfUnlocking) {
    FakeResources resources;
    CharacterUnlocks& unlocks = resources.configs.characterUnlocks;
    // The same prices in both rows, so only the way of unlocking can make the difference: coins
    // take UnlockPrice, completed missions take UnlockPriceRuntime.
    unlocks.unlockValues = {{.UnlockType = UnlockType::Coins, .UnlockPrice = 500, .UnlockPriceRuntime = 3},
                            {.UnlockType = UnlockType::CompleteMissions, .UnlockPrice = 500, .UnlockPriceRuntime = 3}};
    CharacterInfoAsset table;
    // -1 means no common price, so the character's own 500 holds. 0 is a real price and makes it
    // free, and 70 replaces 500. Kelpa isn't bought with coins and stays at 3 throughout.
    for (auto [ofAll, coins] : std::map<int, int>{{-1, 500}, {0, 0}, {70, 70}}) {
        unlocks.allCharacterOverridePrice = ofAll;
        EXPECT_EQ(table.GetUnlockPrice(CharacterType::Dovrin), coins);
        EXPECT_EQ(table.GetUnlockPrice(CharacterType::Kelpa), 3);
    }
}

TEST(Characters, PowerUpsAndClipsByTheirPlace) {
    CharacterInfoAsset table;
    table.Characters = {
        {.characterRigType = CharacterRigType::Human,
         .PowerUps = {{.PowerUp = GlobalType::Skill_Magnet,
                       .CollectableType = LaneObjectType::Collectable_Magnet,
                       .PowerUpSaveValue = IntValueKey::Dovrin_Magnet},
                      {.PowerUp = GlobalType::Skill_Pogostick, .PowerUpSaveValue = IntValueKey::Dovrin_Pogostick}}}};
    auto clip = std::make_shared<AnimationClip>();
    // Clips are grouped by rig. The list before the human one is left empty, so a lookup in the
    // wrong rig can't find the clip by chance.
    table.animationClipInfos = {{}, {.animClipInfos = {{.animationClip = clip}}}};
    const auto dovrin = CharacterType::Dovrin;
    // The index is the place in the character's own list, so the pogostick is 1. An absent
    // power-up gives -1 here and None as its key, while the clip lookup below throws.
    EXPECT_EQ(table.GetPowerUpIndex(dovrin, GlobalType::Skill_Pogostick), 1);
    EXPECT_EQ(table.GetPowerUpIndex(dovrin, GlobalType::Skill_FirstPerson), -1);
    EXPECT_EQ(table.GetPowerUpSaveValue(dovrin, LaneObjectType::Collectable_Magnet), IntValueKey::Dovrin_Magnet);
    EXPECT_EQ(table.GetPowerUpSaveValue(dovrin, GlobalType::Skill_FirstPerson), IntValueKey::None);
    EXPECT_EQ(table.GetAnimationClip(dovrin, CharacterAnimation::Run_Loop), clip);
    EXPECT_THROW(table.GetAnimationClip(dovrin, CharacterAnimation::None), std::out_of_range);
}

TEST(Characters, VehiclesHaveTheirOwnStunts) {
    CharacterModelAsset model;
    EXPECT_EQ(model.GetStuntClips(VehicleType::Scooter), nullptr);
    // Two rows for one vehicle: the first wins, and the second must never be reached.
    model.stuntClipOverrides = {{.vehicleType = VehicleType::Scooter, .stuntTriggers = {"Spin", "Flip"}},
                                {.vehicleType = VehicleType::Scooter, .stuntTriggers = {"Never"}}};
    EXPECT_EQ(model.GetStuntClipName(VehicleType::Scooter, 1), "Flip");
    // A stunt past the end of the list and a vehicle without a row both give an empty name instead
    // of throwing.
    EXPECT_EQ(model.GetStuntClipName(VehicleType::Scooter, 2), "");
    EXPECT_EQ(model.GetStuntClipName(VehicleType::None, 0), "");
}

// ------------------------------------------------------------------------------------------ chests

class Chests : public testing::Test {
protected:
    using Tier = CurrencyTierId;
    static constexpr GlobalType coins = GlobalType::Currency_Coins, energy = GlobalType::Currency_Energy;

    // The pairs are weight and amount: tier 1 always gives 20 coins. Tier 2 gives energy without
    // listing amounts, which counts as 1, and tier 3 has nothing to draw.
    Chests() { table.CurrencyTiers = {{Tier::Tier_1, {{coins, {{1, 20}}}}}, {Tier::Tier_2, {{energy, {}}}}, {Tier::Tier_3, {}}}; }
    // Takes the chest by value to set its type, then makes it the only one in the table, so each
    // call starts afresh.
    std::vector<Value> Open(Chest chest) {
        chest.ChestType = GlobalType::Chest_Good;
        table.Chests = {chest};
        return table.RollChestRewards(GlobalType::Chest_Good);
    }
    CurrenciesAsset table;
};

TEST_F(Chests, HoldWhatIsCertainAndWhatIsDrawn) {
    // Certain rewards stay as they are listed, even two of the same currency.
    EXPECT_THAT(Open({.ChestPredefinedRewards = {{coins, 100}, {coins, 50}}}), ElementsAre(Value{coins, 100}, Value{coins, 50}));
    // A drawn reward is added to an entry of its currency that is already there: 100 + 20 = 120.
    EXPECT_THAT(Open({.ChestPredefinedRewards = {{coins, 100}}, .ChestGuaranteedRewards = {{Tier::Tier_1, 1}}}),
                ElementsAre(Value{coins, 120}));
    // The first two numbers are the fewest and most draws, here exactly 2. A weight counts for the
    // tier at its own place, whatever tier the row names: only the second weight isn't 0, so both
    // draws give 1 energy from tier 2.
    EXPECT_THAT(Open({.ChestRandomRewards = {2, 2, {{Tier::Tier_1, 0}, {Tier::Tier_1, 1}, {Tier::Tier_1, 0}}}}),
                ElementsAre(Value{energy, 2}));
    EXPECT_THAT(table.RollChestRewards(GlobalType::Chest_Best), ElementsAre());
}

TEST_F(Chests, SurviveTablesThatAreTooLongOrPointNowhere) {
    // Tiers 9 and -1 don't exist and give nothing, so the certain part is 20. The weights of 1000
    // stand at places beyond the three tiers and must not count; all 3 draws then fall on tier 1,
    // which makes 60 more and 80 in total.
    EXPECT_THAT(Open({.ChestGuaranteedRewards = {{static_cast<Tier>(9), 1}, {static_cast<Tier>(-1), 1}, {Tier::Tier_1, 1}},
                      .ChestRandomRewards = {3, 3, {{{}, 1}, {{}, 0}, {{}, 0}, {{}, 1000}, {{}, 1000}}}}),
                ElementsAre(Value{coins, 80}));
    // A tier without currencies gives an empty value.
    EXPECT_EQ(table.RollTierCurrency(Tier::Tier_3), Value());
}

TEST_F(Chests, DrawAsOftenAsTheWeightsSay) {
    // The two currencies are equally likely, and only the amounts within coins are weighted, 1 to
    // 3. Of 4000 draws about 2000 are energy, 500 are 1 coin and 1500 are 100 coins.
    table.CurrencyTiers[0].Currencies = {{coins, {{1, 1}, {3, 100}}}, {energy, {}}};
    // A fixed seed makes the counts the same in each run, whichever tests drew before.
    CoreHooks::Get().generalRandom().Seed(7);
    int small = 0, large = 0, energies = 0;
    for (int i = 0; i < 4000; i++) {
        Value drawn = table.RollTierCurrency(Tier::Tier_1);
        (drawn.Type == energy ? energies : drawn.Amount == 1 ? small : large)++;
    }
    // Each margin is more than four standard deviations wide, so another seed would hardly fail,
    // but a wrong weight would.
    EXPECT_NEAR(energies, 2000, 150);
    EXPECT_NEAR(small, 500, 90);
    EXPECT_NEAR(large, 1500, 150);
}

// ------------------------------------------------------------------------------------------ missions

TEST(Missions, ProgressSurvivesSaving) {
    Mission mission;
    // 70'000 doesn't fit into 16 bits and -1 has its sign bit set, so both would be damaged if
    // progress were cut short or ran into the stars packed beside it.
    for (int progress : {0, 70'000, -1})
        for (int stars : {0, 1, 3}) {
            mission.progress = progress;
            mission.completion = stars;
            mission.claim = stars / 2;
            Mission loaded;
            // Loads into a fresh mission, so each value compared must have come out of the packed
            // number.
            loaded.LoadProgress(mission.PackedProgress());
            EXPECT_THAT((std::array{loaded.progress, loaded.completion, loaded.claim}), ElementsAre(progress, stars, stars / 2));
        }
    mission.LoadProgress(0xFF);  // what no game has written
    // Unexpected bits must still load as a possible state: no more stars claimed than won, and no
    // more than three won.
    EXPECT_LE(mission.claim, mission.completion);
    EXPECT_LE(mission.completion, 3);
}

TEST(Missions, TargetsFollowTheStars) {
    Mission mission{.TargetString1 = "100", .TargetString2 = "250", .TargetString3 = "WIND"};
    std::vector<int> values;
    // Goes one step past the last star on purpose. WIND isn't a number and reads as 0, and so does
    // the step after it.
    for (mission.completion = 0; mission.completion <= 3; mission.completion++) values.push_back(mission.GetCurrentTargetValue());
    EXPECT_THAT(values, ElementsAre(100, 250, 0, 0));
    // The loop has left `completion` at 4, beyond all stars, and the last target is still the
    // answer.
    EXPECT_EQ(mission.GetCurrentTargetString(), "WIND");
}

TEST(Missions, UnknownGoalsAreAboutNothing) {
    MissionsInfoAsset table;
    // Two rows make 0 and 1 the known goals, so -1 and 2 lie just outside on either side. Unlike
    // the character table, this one answers with None or an empty text instead of throwing.
    table.infos = {{}, {.MissionType = MissionType::Refill_Timed, .TargetLaneObject = LaneObjectType::Collectable_WaterBottle}};
    EXPECT_EQ(table.GetMissionType(static_cast<MissionGoal>(1)), MissionType::Refill_Timed);
    for (int outside : {-1, 2}) {
        auto goal = static_cast<MissionGoal>(outside);
        EXPECT_EQ(table.GetMissionType(goal), MissionType::None);
        EXPECT_EQ(table.GetTargetLaneObject(goal), LaneObjectType::None);
        EXPECT_EQ(table.GetMissionTypeText(goal), "");
    }
}

TEST(Missions, RepairedThingsStandForTheirTime) {
    struct Case {
        int first, last;
        std::vector<int> stands;  // after 0 to 3 repairs
    };
    // Both bounds are included and a last of -1 means no end. {2, -1} stands from the second
    // repair on, {0, 1} until the second is done, and {1, 1} only after exactly one.
    for (const Case& test : {Case{2, -1, {0, 0, 1, 1}}, {0, 1, {1, 1, 0, 0}}, {1, 1, {0, 1, 0, 0}}})
        for (int repairs = 0; repairs < 4; repairs++)
            EXPECT_EQ((Fixable{.minFixesDoneCount = test.first, .maxFixedDoneCount = test.last}.StandsAfter(repairs)),
                      test.stands[repairs]);
}

// ------------------------------------------------------------------------------------------ sites, accessories, constants

TEST(Sites, PathsOfTheirTemplates) {
    FakeResources resources;
    const auto town = SiteId::MiniScene_MiniTown;
    // The number in a path is the index plus one with at least two digits: 0 gives 01, 8 gives 09,
    // 9 gives 10, and 99 gives 100 uncut. Terrain paths name theme and site, lane parts only the
    // site, and props only the theme.
    EXPECT_EQ(ThemeInfoAsset::GetTerrainTemplatePath(town, 0), "Prefabs/Terrains/MiniScene/MiniScene_MiniTown/01");
    EXPECT_EQ(ThemeInfoAsset::GetTerrainTemplatePath(SiteId::None, 99), "Prefabs/Terrains/None/100");
    EXPECT_EQ(ThemeInfoAsset::GetLanePartTemplatePath(town, 8), "Prefabs/LaneParts/MiniScene_MiniTown/09");
    EXPECT_EQ(ThemeInfoAsset::GetLanePartTemplatePath(town, 9), "Prefabs/LaneParts/MiniScene_MiniTown/10");
    EXPECT_EQ(ThemeInfoAsset::GetPropTemplatePath(town, LaneObjectType::Prop_Tree),
              "Prefabs/LaneObjects/Props/MiniScene/Prop_Tree");
    ThemeInfoAsset table;
    // This name is found although the table is empty; the town needs its row and throws without
    // it.
    EXPECT_EQ(table.GetSiteName(SiteId::MiniScene_YouLeYuan, true), "Amusement park");
    EXPECT_THROW(table.GetSiteName(town, true), std::out_of_range);
}

TEST(Accessories, NothingIsWornWithoutOne) {
    AccessoriesAsset table;
    // None has no mechanics, not even when nothing is asked for, and it is answered before the
    // table is searched, which is still empty here.
    EXPECT_FALSE(table.HasMechanics(AccessoryType::None, {}));
    EXPECT_EQ(table.GetUnlockType(AccessoryType::None), UnlockType::None);
    table.Accessories = {{.UnlockPrice = 5,
                          .AccessoryMechanics = AccessoryMechanics::Glide,
                          .AppearanceFlags = AccessoryAppearanceFlags::HideAntenna}};
    const auto cape = AccessoryType::Cape;
    // Asking for no mechanics at all is met by any real accessory.
    EXPECT_TRUE(table.HasMechanics(cape, {}));
    EXPECT_TRUE(table.HasMechanics(cape, AccessoryMechanics::Glide));
    Flags<AccessoryAppearanceFlags> both = AccessoryAppearanceFlags::HideAntenna;
    both.Set(AccessoryAppearanceFlags::RemoveEyes);
    // Each flag that is asked for must be set: the cape hides the antenna but doesn't remove the
    // eyes, so asking for both fails.
    EXPECT_FALSE(table.HasAppearanceFlag(cape, both));
    EXPECT_EQ(table.GetUnlockPrice(cape), 5);
    EXPECT_THROW(table.GetUnlockPrice(AccessoryType::COUNT), std::out_of_range);
}

TEST(GameConstants, LayersCarryTheirNames) {
    // Has to come first: the lookups below find the layers by the names it gives them.
    GameConstants::NameLayers();
    EXPECT_EQ(Layers::Find("Obstacle"), GameConstants::layer_Obstacle);
    EXPECT_EQ(Layers::Find("Ramp"), GameConstants::layer_Ramp);
    EXPECT_EQ(Layers::Find("Collectable"), GameConstants::layer_Collectable);
    EXPECT_EQ(Layers::Find("StuntTrigger"), GameConstants::layer_StuntTrigger);
    // The first argument is a bit's number and wraps at 32: 33 becomes bit 1, whose value 2 is in
    // the mask 2. An empty mask accepts every bit, as with 5 and 0. Bit 2 has the value 4, which
    // the mask 2 lacks.
    EXPECT_TRUE(GameConstants::IsBitInMask(33, 2));
    EXPECT_TRUE(GameConstants::IsBitInMask(5, 0));
    EXPECT_FALSE(GameConstants::IsBitInMask(2, 2));
}

TEST(ClientConfig, AShorterRecordKeepsTheOldValuesBehindIt) {
    ClientConfigIntValues table;
    table.EnsureCapacity(2);
    // Only places 0 and 1 exist, so the writes to 2 and -1 must do nothing.
    table.SetValue(0, 5), table.SetValue(1, 6), table.SetValue(2, 7), table.SetValue(-1, 7);
    // Asking for less room than there is changes nothing, so 5 and 6 remain.
    table.EnsureCapacity(1);
    EXPECT_THAT(table.values, ElementsAre(5, 6));
    // Growing starts over with zeros: the old values aren't carried along, so they have to be set
    // again afterwards.
    table.EnsureCapacity(3);
    EXPECT_THAT(table.values, ElementsAre(0, 0, 0));
}

}  // namespace
}  // namespace game
