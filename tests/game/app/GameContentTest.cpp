/*
 * Reads the real assets and checks the relations between their values that a parser can't see:
 * ranges, row order, rising targets and names that must lead somewhere. The fixture loads the
 * general configuration and the missions anew for each test and keeps each asset it reads alive,
 * so tests work with plain references. Some tests look only at the parsed tables; others compare
 * enum names with the translations, pictures, site files and menu prefabs on disk. No test depends
 * on another or on their order.
 */
#include <gmock/gmock.h>

#include <regex>
#include <set>

#include "engine/core/Text.h"
#include "engine/platform/Application.h"
#include "game/app/EventArguments.h"
#include "game/config/AccessoriesAsset.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/CurrenciesAsset.h"
#include "game/config/DailyMissionsAsset.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/GlobalTypeInfoAsset.h"
#include "game/config/LaneObjectInfoAsset.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/config/ThemeInfoAsset.h"
#include "game/config/enums/TextId.h"
#include "tests/game/app/Content.h"

// The shipped configuration: what would stop the game or spoil it although each file can be read.
namespace game {
namespace {

using testing::AllOf;
using testing::Each;
using testing::Ge;
using testing::Gt;
using testing::Le;
using testing::SizeIs;

class GameContent : public testing::Test {
protected:
    // The reference stays valid until the fixture is destroyed, because `kept` shares ownership of
    // the asset.
    template <class T>
    const T& Read(const std::string& name) {
        auto asset = Content::Read<T>("XFiles/" + name + ".asset");
        // A reference can't be empty, so a failed read has to throw. For the two assets read by
        // the members below, that happens while the fixture is built and fails the test before its
        // body starts.
        if (!asset) throw std::runtime_error("can't read " + name);
        kept.push_back(asset);
        return *asset;
    }
    // Whether each entry stands where its type says.
    template <class T, class E>
    static bool StandInOrder(const std::vector<T>& table, E T::*type, int first) {
        // Row i must have type i + first: with first = 1, row 0 holds type 1 and row 4 holds type
        // 5. An empty table passes, so the callers check the size as well.
        for (size_t i = 0; i < table.size(); i++)
            if (static_cast<int>(table[i].*type) != static_cast<int>(i) + first) return false;
        return true;
    }

    // Must be declared before configs and missions: their initialisers call Read, which appends to
    // this vector, so it has to be built by then.
    std::vector<std::shared_ptr<Asset>> kept;
    const GeneralConfigsAsset& configs = Read<GeneralConfigsAsset>("GeneralConfigs");
    const MissionsAsset& missions = Read<MissionsAsset>("Missions");
};

TEST_F(GameContent, NothingIsDividedByZeroOrWaitsForEver) {
    const BasicRunnerSettings& runner = *configs.BasicRunnerSettings;
    // Zero fails as well as a negative value. The two curves are sampled at one point each, the
    // jump at 0.5 and the lane change at 1, so a curve that is flat there is caught but other
    // points aren't looked at.
    EXPECT_THAT(
        (std::vector{configs.LaneWidth, configs.LayerHeight, configs.StuntBlockSpacing, runner.MovementSpeed,
                     runner.LaneChangeDuration, runner.JumpDistance, runner.SlideDistance, runner.QuickLandingRollDistance,
                     runner.JumpCurve.At(0.5f), runner.LaneChangeMovementCurve.At(1), configs.FullHitThreshold,
                     configs.uiSettings.MenuLoadingScreenFadeDuration, configs.uiSettings.MissionWinFlashOnDuration,
                     configs.uiSettings.MissionWinFlashOffDuration, configs.gameplayUiSettings.stuntScoreScrollDuration}),
        Each(Gt(0)));
    // Equal speeds are allowed, for a way of moving that never gets faster; a maximum below the
    // starting speed isn't.
    for (const BaseMovementSettings* mode : std::initializer_list<BaseMovementSettings*>{
             configs.BasicRunnerSettings.get(), configs.WallRunSettings.get(), configs.SuperHeroSettings.get()})
        EXPECT_GE(mode->MaxMovementSpeed, mode->MovementSpeed);
    EXPECT_THAT((std::vector{configs.SpeedIncreaseSteps, configs.RunSpeedIncreaseDistance}), Each(Ge(1)));
    EXPECT_THAT(configs.FreeRunDistanceTargets, AllOf(SizeIs(Ge(1)), Each(Gt(0))));
    // A price of 0 is fine, but the list itself must have at least one entry.
    EXPECT_THAT(configs.ContinueRunCostsWithoutAds, AllOf(SizeIs(Ge(1)), Each(Ge(0))));
    for (const SiteValue& site : configs.siteValues.sites) {
        EXPECT_GT(site.distance, 0);
        // The change may take up the whole length of the site but no more.
        EXPECT_LE(site.quickChangeDistance, site.distance);
    }
    // Strictly above 1: a distance of exactly 1 fails too.
    for (const PowerupSpawnGroupSettings& group : configs.DefaultSpawnGroupSettings) EXPECT_GT(group.PowerupSpawnDistance, 1);
    for (const GameplayUiQueue& item : configs.gameplayUiSettings.queueSettings)
        EXPECT_THAT((std::array{item.displayTime, item.minDisplayTime}), Each(AllOf(Ge(0), Le(10))));
}

TEST_F(GameContent, TablesAreCompleteAndInOrder) {
    // COUNT follows the enum, so a new site without a row of its own fails here. Tables compared
    // with a plain number need that number raised by hand when they grow.
    EXPECT_THAT(configs.siteValues.sites, SizeIs(static_cast<size_t>(SiteId::COUNT)));
    EXPECT_THAT(configs.DefaultSpawnGroupSettings, SizeIs(9));
    EXPECT_TRUE(StandInOrder(configs.DefaultSpawnGroupSettings, &PowerupSpawnGroupSettings::GroupType, 1));
    EXPECT_THAT(configs.gameplayUiSettings.queueSettings, SizeIs(6));
    // This table counts from 0, so its six rows are types 0 to 5, while the spawn groups above
    // count from 1 to 9.
    EXPECT_TRUE(StandInOrder(configs.gameplayUiSettings.queueSettings, &GameplayUiQueue::itemType, 0));
    EXPECT_THAT(configs.characterUnlocks.unlockValues, SizeIs(5));
    EXPECT_TRUE(StandInOrder(configs.characterUnlocks.unlockValues, &CharacterUnlockValues::characterType, 1));

    const auto& characters = Read<CharacterInfoAsset>("Characters");
    EXPECT_THAT(characters.Characters, SizeIs(5));
    EXPECT_TRUE(StandInOrder(characters.Characters, &CharacterInfo::Character, 1));
    for (const AnimationClipInfos& rig : characters.animationClipInfos) {
        // Each rig needs its own full set, types 1 to 53, and each row must lead to a clip. The
        // name is printed so that a gap can be found among so many.
        EXPECT_THAT(rig.animClipInfos, SizeIs(53));
        EXPECT_TRUE(StandInOrder(rig.animClipInfos, &AnimClipInfo::animationClipType, 1));
        for (const AnimClipInfo& clip : rig.animClipInfos) EXPECT_TRUE(clip.animationClip) << NameOf(clip.animationClipType);
    }
    for (const CharacterInfo& character : characters.Characters) {
        EXPECT_TRUE(character.characterModelAsset);
        for (const Stunt& stunt : character.Stunts) EXPECT_TRUE(configs.GetCharacterStuntLevel(stunt.StuntType));
        // at(0) throws when a power-up has no levels, so an empty list fails the test just as a
        // duration of 0 does.
        for (const CharacterPowerUps& powerUp : character.PowerUps) EXPECT_GT(powerUp.PowerUpLevels.at(0).Duration, 0);
    }

    const auto& sites = Read<ThemeInfoAsset>("Sites");
    EXPECT_THAT(sites.SiteInfos, SizeIs(static_cast<size_t>(SiteId::COUNT)));
    EXPECT_TRUE(StandInOrder(sites.SiteInfos, &SiteInfo::Site, 0));
    const auto& accessories = Read<AccessoriesAsset>("Accessories");
    EXPECT_THAT(accessories.Accessories, SizeIs(11));
    EXPECT_TRUE(StandInOrder(accessories.Accessories, &Accessory::AccessoryType, 1));
    const auto& goals = Read<MissionsInfoAsset>("MissionInfos");
    EXPECT_THAT(goals.infos, SizeIs(static_cast<size_t>(MissionGoal::COUNT)));
    EXPECT_TRUE(StandInOrder(goals.infos, &MissionInfo::MissionGoal, 0));
    // One known row stands for the order of the whole table: a row added or lost before place 150
    // would move another one there. A table that is too short throws.
    EXPECT_EQ(Read<GlobalTypeInfoAsset>("GlobalTypeInfos").infos.at(150).image, SpriteId::Icon_Coins);
    const auto& laneObjects = Read<LaneObjectInfoAsset>("LaneObjectInfos");
    EXPECT_TRUE(laneObjects.IsPowerUp(LaneObjectType::Collectable_SuperPowers));
    EXPECT_EQ(laneObjects.GetAssetType(LaneObjectType::Obstacle_H1), LaneObjectAssetType::Obstacle);
}

TEST_F(GameContent, EachMissionCanBeWonStarByStar) {
    const auto& goals = Read<MissionsInfoAsset>("MissionInfos");
    EXPECT_EQ(missions.Missions.size() % 10, 0);
    std::set<IntValueKey> progress;
    // A copy on purpose: the loop below raises `completion`, because the target getters answer for
    // the star that is being worked on, and the asset itself is const.
    for (Mission mission : missions.Missions) {
        SCOPED_TRACE(NameOf(mission.SaveValueInt));
        // insert reports false for a key that is already in the set. Two missions with one key
        // would share their saved progress.
        EXPECT_TRUE(progress.insert(mission.SaveValueInt).second);
        EXPECT_THAT(mission.MissionRewards, SizeIs(Mission::Stars));
        const MissionType type = goals.GetMissionType(mission.MissionGoal);
        EXPECT_NE(type, MissionType::None);
        // `completion` is the loop counter, so each round asks for the target of the next star,
        // and `before` carries the last target over.
        for (int before = 0; mission.completion < Mission::Stars; mission.completion++) {
            const bool isWord = type == MissionType::Collect_Letters;
            int target = isWord ? static_cast<int>(mission.GetCurrentTargetString().size()) : mission.GetCurrentTargetValue();
            // !isWord is 1 for numbers and 0 for words. Numbers must therefore start at 1 or more
            // and grow with each star: 100, 250, 400 passes and 100, 100, 250 fails. Words are
            // measured by their length, and the next one may be as long as the last.
            EXPECT_GE(target, before + !isWord);
            before = target;
            bool isCollected = type != MissionType::Run && type != MissionType::Get_StuntPoints;
            // Things to collect need a spacing above its variance, so that the difference stays
            // positive: 100 with a variance of 100 fails. Runs and stunt points have nothing to
            // place and are left out.
            if (isCollected) EXPECT_GT(mission.GetTargetSpacing(mission.completion), mission.TargetSpacingVariance);
        }
        if (type == MissionType::Refill_Timed) EXPECT_LT(mission.MissionDifficultyModifier, 0);
    }
    for (const DailyMission& daily : Read<DailyMissionsAsset>("DailyMissions").Missions) EXPECT_GT(daily.Target, 0);
}

TEST_F(GameContent, RewardsAreWorthSomething) {
    const auto& currencies = Read<CurrenciesAsset>("Currencies");
    for (const CurrencyTier& tier : currencies.CurrencyTiers) EXPECT_THAT(tier.Currencies, SizeIs(Ge(1)));
    // The content is drawn at random, so this looks at one draw of each chest, not at all it can
    // hold.
    for (const Chest& chest : currencies.Chests) EXPECT_THAT(currencies.RollChestRewards(chest.ChestType), SizeIs(Ge(1)));

    EXPECT_THAT(configs.WheelOfFortune.rewards, SizeIs(Ge(4)));
    for (const WheelOfFortuneReward& slot : configs.WheelOfFortune.rewards) EXPECT_GT(slot.chanceWeight, 0);
    EXPECT_THAT(configs.LoginRewards, SizeIs(5));
    // Largest first; equal neighbours are allowed.
    EXPECT_TRUE(std::ranges::is_sorted(configs.leaderboardSettings.rewards, std::greater()));
    // There is one reward more than there are base values: four values need five rewards.
    EXPECT_THAT(configs.leaderboardSettings.rewards, SizeIs(configs.leaderboardSettings.character24hBaseValues.size() + 1));
    for (const ShopItem& item : configs.shop.PossibleFreeItems) {
        EXPECT_THAT(item.itemValues, SizeIs(1));
        EXPECT_THAT(item.itemImages, SizeIs(1));
    }
    // Nobody gets rich by buying chests.
    for (const ShopItem& item : configs.shop.ShopItems) {
        // Chests are drawn at random, so the coins are averaged over many openings before they are
        // compared with the price.
        constexpr int tries = 2000;
        int64_t coins = 0;
        for (int i = 0; i < tries; i++)
            for (const Value& value : currencies.RollChestRewards(item.itemValues.at(0).Type))
                if (value.Type == GlobalType::Currency_Coins) coins += value.Amount;
        // The average must stay below three quarters of the price: at 1000 coins the limit is 750,
        // so 749 passes and 750 fails. Both divisions drop the remainder. Items without a price in
        // coins aren't compared.
        if (item.priceInCoins > 0) EXPECT_LT(coins / tries, item.priceInCoins * 3 / 4) << item.shopID;
    }
    // The first is taken when nothing else fits.
    const std::vector<RunBonus>& bonuses = configs.runBonuses.runBonuses;
    EXPECT_EQ(bonuses.at(0).RunBonusType, RunBonusType::Coins);
    // Runs the same check through two member pointers, once for missions and once for free runs.
    // Each needs three bonuses that are there before the first mission is done, so a new player
    // has a choice.
    for (auto kind : {&RunBonus::AvailableInMissions, &RunBonus::AvailableInFreeRun})
        EXPECT_GE(std::ranges::count_if(bonuses, [&](const RunBonus& b) { return b.*kind && b.AvailableAfterMission == 0; }), 3);
}

// A row in the wrong place would shift all texts after it; a language that loses a {0} would hide a number.
TEST_F(GameContent, TextsStandInOrderAndKeepTheirNumbers) {
    std::string table;
    ASSERT_TRUE(ReadFile((Content::Folder() / "bundleconfig/XFiles/translations.txt").string(), table));
    // Trim takes off the last line break, which would otherwise count as one more row. The rows
    // and cells are views, so `table` must stay unchanged while they are in use.
    const std::vector<std::string_view> rows = Split(Trim(table), '\n');
    // Two rows stand above the texts, so row i belongs to id i - 2. With LAST at 100 there would
    // be 102 rows, and the last would name id 99. A wrong count ends the test here, since each
    // later comparison would be off.
    ASSERT_THAT(rows, SizeIs(2 + static_cast<size_t>(TextId::LAST)));
    for (size_t i = 2; i < rows.size(); i++) {
        const std::vector<std::string_view> cells = Split(rows[i], '\t');
        EXPECT_EQ(cells[0], NameOf(static_cast<TextId>(i - 2)));
        // Cell 0 is the name and cell 1 the text the other languages are measured by. Only whether
        // the mark occurs is compared, not how often or where, so a translation may move it.
        for (const char* number : {"{0}", "{1}"})
            for (size_t language = 2; language < cells.size(); language++)
                EXPECT_EQ(cells[language].find(number) == std::string_view::npos, cells[1].find(number) == std::string_view::npos)
                    << rows[i];
    }
}

// A picture that a configuration names is a file, or a part of a drawing.
TEST_F(GameContent, PicturesAreDrawn) {
    const std::filesystem::path folder = Content::Folder() / "mainmenures/Sprites";
    std::string drawings;
    // Joins all drawings into one text first, since a picture can be a part of whichever one.
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (std::string text; file.path().extension() == ".svg" && ReadFile(file.path().string(), text)) drawings += text;
    for (const EnumNames::Entry& sprite : NamesOf(SpriteId()).Entries()) {
        // The entry for 0 and the end mark aren't pictures.
        if (sprite.value == 0 || sprite.value == static_cast<int>(SpriteId::COUNT)) continue;
        // Icon_Coins may be Icon_Coins.png or an element with id="Icon_Coins". The quotes are part
        // of the search, so a longer id that merely begins the same doesn't count.
        bool isThere = std::filesystem::exists(folder / fmt::format("{}.png", sprite.name)) ||
                       drawings.find(fmt::format("id=\"{}\"", sprite.name)) != std::string::npos;
        EXPECT_TRUE(isThere) << sprite.name;
    }
}

TEST_F(GameContent, PlacesThatAreWonExist) {
    for (const Mission& mission : missions.Missions)
        for (const MissionReward& reward : mission.MissionReachedRewards)
            for (const TargetReward& each : reward.TargetRewards) {
                // The reward's value is a site number only for this type, so the cast below must
                // not be reached for others.
                if (each.RewardType != GlobalType::Reward_UnlockSite) continue;
                std::string site = NameOf(static_cast<SiteId>(each.RewardValue));
                EXPECT_TRUE(std::filesystem::exists(Content::Folder() / "sites" / (site + ".site"))) << site;
            }
}

// Any other name makes a button that does nothing.
TEST_F(GameContent, ButtonsNamePanels) {
    // The first group is the panel's name, and only an "arg1" directly followed by one of these
    // events matches. The raw string has its own end mark because the pattern itself contains a
    // bracket followed by a quote.
    const std::regex button(R"re("arg1": "([^"]*)", "arg2": "(Event_(Open|Close)Panel|Button_Panel_CloseButton_Clicked)")re");
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(Content::Folder() / "bundleresources/Prefabs/Menu")) {
        std::string text;
        if (!file.is_regular_file() || !ReadFile(file.path().string(), text)) continue;
        for (std::sregex_iterator found(text.begin(), text.end(), button), end; found != end; ++found, ++count)
            EXPECT_NE(ToPanel((*found)[1].str()), PanelId::None) << file.path() << ": " << found->str();
    }
    // If the prefabs were written in another layout, the pattern would match nothing and the loop
    // would pass without having looked at a single button.
    EXPECT_GT(count, 0);
}

}  // namespace
}  // namespace game
