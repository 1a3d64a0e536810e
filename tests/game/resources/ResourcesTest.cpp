/*
 * Exercises the central resource loader against a fake bundle: paths, pictures, caches,
 * asynchronous loads, configurations sent by a server and the choice of test groups. The fixture
 * fills in the configuration assets by hand and keeps the loader's node inactive, so tests call
 * its start and update methods themselves. Server overrides and groups share the same state: the
 * configuration in use and the original it was derived from, and several tests check that one
 * doesn't spoil the other. Small services and templates record calls, so that order and number can
 * be compared.
 */
#include <gmock/gmock.h>

#include "engine/core/Hash.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Preferences.h"
#include "game/app/MainBase.h"
#include "game/app/Settings.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/DebugService.h"
#include "game/app/services/PlayerDataService.h"
#include "game/config/AccessoriesAsset.h"
#include "game/config/AudioBaseAsset.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/ConfigurationTypes.h"
#include "game/config/CurrenciesAsset.h"
#include "game/config/DailyMissionsAsset.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/GlobalTypeInfoAsset.h"
#include "game/config/ItemAssetBase.h"
#include "game/config/LaneObjectInfoAsset.h"
#include "game/config/MissionFixesAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/config/MissionsInfoAsset.h"
#include "game/config/SaveValueLimitsAsset.h"
#include "game/config/SiteTemplateBase.h"
#include "game/config/SpritesLinkerAsset.h"
#include "game/config/ThemeInfoAsset.h"
#include "game/resources/GeneralConfigsUser.h"
#include "game/resources/LaneObjectTemplateLoader.h"
#include "game/resources/ResLoad.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/game/foundation/FakeBundle.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// An item whose global type the test chooses freely, even against the name of the file it is
// stored under.
struct Item final : ItemAssetBase {
    explicit Item(GlobalType type) { globalType = type; }
    std::string KindName() const override { return "Item"; }
};

// Writes down the steps in the order they are called; the trailing blanks keep the words of the
// trace apart.
struct Site final : SiteTemplateBase {
    std::string trace;
    void InitWeights() override { trace += "weights "; }
    void OverrideBlocks(const std::shared_ptr<Asset>&, const std::shared_ptr<Asset>&) override {}
    void RestoreBlocks() override { trace += "restore "; }
    void BuildIndexLists() override { trace += "lists "; }
    const BlockTemplate* FindBlock(BlockId) const override { return nullptr; }
    std::string KindName() const override { return "Site"; }
};

class Resources : public ContentTest {
protected:
    Resources() {
        RoutineScheduler::JoinFrame();
        Node* node = Node::Make("ResLoad");
        // An inactive node gets no calls from the scene, so tests decide when the loader is
        // created, started and updated.
        node->SetActive(false);
        resources = node->Add<ResLoad>();
        resources->GeneralConfigs = std::make_shared<GeneralConfigsAsset>();
        resources->globalTypeInfoAsset = std::make_shared<GlobalTypeInfoAsset>();
        resources->laneObjectInfoAsset = std::make_shared<LaneObjectInfoAsset>();
        resources->themeInfoAsset = std::make_shared<ThemeInfoAsset>();
        resources->missionsAsset = std::make_shared<MissionsAsset>();
        resources->missionsInfoAsset = std::make_shared<MissionsInfoAsset>();
        // The table is indexed by site, so 14 rows cover the sites 0 to 13.
        resources->themeInfoAsset->SiteInfos.resize(14);
        // The theme's name is a folder in the paths of obstacles.
        resources->themeInfoAsset->SiteInfos[2].Theme = ThemeType::MiniScene;
        SetKind(LaneObjectType::Collectable_Coin, LaneObjectAssetType::Collectable);
        SetKind(LaneObjectType::Obstacle_H1, LaneObjectAssetType::Obstacle);
        SetKind(LaneObjectType::Prop_Tree, LaneObjectAssetType::Prop);
        // Called by hand, and last, so that the assets above are in place.
        resources->OnCreate();
    }

    // The table is indexed by the value of the type and grows as needed: type 5 in an empty table
    // makes 6 rows, and the rows in between keep their defaults.
    void SetKind(LaneObjectType type, LaneObjectAssetType kind) {
        auto& infos = resources->laneObjectInfoAsset->infos;
        auto index = static_cast<size_t>(type);
        if (infos.size() <= index) infos.resize(index + 1);
        infos[index].LaneObjectAssetType = kind;
    }
    // Returns the texture it stores, so that a test can check for the very same object.
    std::shared_ptr<Texture> AddPicture(const std::string& path) {
        auto texture = std::make_shared<Texture>(Picture());
        bundle->assets[path] = texture;
        return texture;
    }
    // Runs the loader's two updates around each frame, as the inactive node does not get them from
    // the scene. A count of 0 does nothing.
    void PassFrames(int count) {
        while (count-- > 0) {
            resources->FirstUpdate();
            RunFrames();
            resources->LastUpdate();
        }
    }

    ResLoad* resources;
};

TEST_F(Resources, KnowThePaths) {
    constexpr SiteId site = SiteId::MiniScene_SweetTown;
    struct {
        LaneObjectType type;
        bool shared;
        int variant;
        const char* path;
    } cases[] = {
        {LaneObjectType::Collectable_Coin, false, 0, "Prefabs/LaneObjects/Collectables/Collectable_Coin/01"},
        {LaneObjectType::Collectable_Coin, true, 9, "Prefabs/LaneObjects/Collectables/Collectable_Coin/10"},
        {LaneObjectType::Obstacle_H1, true, 0, "Prefabs/LaneObjects/Obstacles/MiniScene/Shared/Obstacle_H1/01"},
        {LaneObjectType::Obstacle_H1, false, 1, "Prefabs/LaneObjects/Obstacles/MiniScene/MiniScene_SweetTown/Obstacle_H1/02"},
        {LaneObjectType::Prop_Tree, false, 0, ""},
        {LaneObjectType::Prop_Station_Computer_L, false, 0, ""},
    };
    // Variants count from 0 and files from 01, with two digits: 9 becomes 10. Collectables ignore
    // the site and the shared flag, while obstacles lie under the theme and then under Shared or
    // the site. Other kinds have an empty path.
    for (auto& [type, shared, variant, path] : cases) EXPECT_EQ(resources->GetLaneObjectPath(site, type, shared, variant), path);
    // Without a path there is no request at all, so callers must be ready for null.
    EXPECT_EQ(resources->GetLaneObjectAsync(site, LaneObjectType::Prop_Tree, false, 0), nullptr);
    EXPECT_EQ(ResLoad::GetEffectTemplatePath(EffectId::Collect_Coin), "Prefabs/Effects/Collect_Coin");
    EXPECT_EQ(ResLoad::GetSiteTemplatePath(site), "XFiles/Sites/MiniScene_SweetTown");

    // Currency_Coins is row 150, hence 151 rows; the group of the row gives the folder.
    resources->globalTypeInfoAsset->infos.resize(151);
    resources->globalTypeInfoAsset->infos[150].globalTypeGroup = GlobalTypeGroup::Objects;
    EXPECT_EQ(resources->GetTemplatePath(GlobalType::Currency_Coins), "Prefabs/Objects/Currency_Coins");
}

// What a damaged bundle leaves out, or cuts off.
TEST_F(Resources, NameContentThatTheGameCantDoWithout) {
    // The search stops at the first gap. Its order is characters, their models, sites and then
    // daily missions, so each repair below uncovers the next gap.
    EXPECT_EQ(resources->FindMissingContent(), "Characters.asset");
    resources->characterInfoAsset = std::make_shared<CharacterInfoAsset>();
    // An asset without rows counts as missing, just like none at all.
    EXPECT_EQ(resources->FindMissingContent(), "Characters.asset");
    resources->characterInfoAsset->Characters.resize(static_cast<size_t>(CharacterType::COUNT));
    for (CharacterInfo& character : resources->characterInfoAsset->Characters)
        character.characterModelAsset = std::make_shared<CharacterModelAsset>();
    // The reported file is named after the Character field of the row.
    resources->characterInfoAsset->Characters[2].Character = CharacterType::Brova;
    resources->characterInfoAsset->Characters[2].characterModelAsset = nullptr;
    EXPECT_EQ(resources->FindMissingContent(), "Characters/Brova.asset");
    resources->characterInfoAsset->Characters[2].characterModelAsset = std::make_shared<CharacterModelAsset>();
    // Fewer rows than there are sites means that the table was cut off.
    resources->themeInfoAsset->SiteInfos.resize(3);
    EXPECT_EQ(resources->FindMissingContent(), "Sites.asset");
    resources->themeInfoAsset->SiteInfos.resize(static_cast<size_t>(SiteId::COUNT));
    // The fixture has not set this asset, so it is what remains.
    EXPECT_EQ(resources->FindMissingContent(), "DailyMissions.asset");
}

TEST_F(Resources, FindPictures) {
    auto coin = AddPicture("Sprites/Icon_Coin.png");
    EXPECT_EQ(resources->GetImage(SpriteId::Icon_Coin)->texture, coin);
    EXPECT_EQ(resources->GetImage(SpriteId::None), nullptr);
    resources->globalTypeInfoAsset->infos.resize(151);
    // The picture of a type is found in two steps: its row names the sprite, and the sprite's name
    // leads to the file.
    resources->globalTypeInfoAsset->infos[150].image = SpriteId::Icon_Coin;
    EXPECT_EQ(resources->GetImageWithGlobalType(GlobalType::Currency_Coins)->texture, coin);
    // Types without a picture must give null in both ways of loading. As an index -1 would lie far
    // outside the table.
    for (GlobalType type : {GlobalType::None, static_cast<GlobalType>(-1), GlobalType::Reward_UnlockSite}) {
        EXPECT_EQ(resources->GetImageWithGlobalType(type), nullptr);
        EXPECT_EQ(resources->GetImageWithGlobalTypeAsync(type), nullptr);
    }

    auto green = std::make_shared<Sprite>();
    resources->spritesLinkerAsset = std::make_shared<SpritesLinkerAsset>();
    // The place in this list is the id of the image: green sits at 1.
    resources->spritesLinkerAsset->LoadedImages = {nullptr, green};
    EXPECT_EQ(resources->GetLoadedImage("GreenIndicator"), green);
    EXPECT_EQ(resources->GetLoadedImage(LoadedImageId::YellowIndicator), nullptr);
    // A text that names no image gives null too.
    EXPECT_EQ(resources->GetLoadedImage("Pink"), nullptr);
}

TEST_F(Resources, AreAsSlowAsTheDebugWindowSays) {
    DataFolder folder;
    // Stored before OnStart, which takes over the settings of the debug window.
    Preferences::SetInt("SlowDiskSimulation_Int", 250);
    auto features = std::make_shared<FeatureOnOff>();
    features->debug_window = true;
    Node::Make("Settings")->Add<Settings>()->UseFeatures(features);
    resources->OnStart();
    // The preference counts in thousandths: 250 becomes 0.25.
    EXPECT_FLOAT_EQ(ResLoadBase::asyncLoadQueue->randomSlowLoad, 0.25f);
}

TEST_F(Resources, LoadItemsAndSitesAtTheStart) {
    DataFolder folder;
    Preferences::SetInt("AsyncLoadPaused_Bool", 1);  // of a debug window that is switched off by now
    auto& infos = resources->globalTypeInfoAsset->infos;
    infos.resize(103);
    // Rows with this flag are the ones whose item files are looked for; row 102 exists but has
    // none.
    for (int type : {99, 100, 101}) infos[type].flags.Set(GlobalTypeFlag::HasItemAsset);
    auto magnet = std::make_shared<Item>(GlobalType::Skill_Magnet);
    // The file's name and the type inside differ on purpose: items are found by the type they
    // carry.
    bundle->assets["XFiles/Items/Skill_SuperPowers.asset"] = magnet;
    // Claims the same type as the file before, so it must be dropped with a message in the log and
    // must not replace the first.
    bundle->assets["XFiles/Items/Skill_DoubleCoins.asset"] = std::make_shared<Item>(GlobalType::Skill_Magnet);
    auto town = std::make_shared<Site>();
    bundle->assets["XFiles/Sites/MiniScene_MiniTown.asset"] = town;

    resources->OnStart();
    // The loads are spread over frames, and ten of them have to be enough for everything asked for
    // at the start.
    PassFrames(10);
    EXPECT_TRUE(resources->IsFirstLoadDone());
    EXPECT_THAT(resources->ItemAssetsList, ElementsAre(magnet));
    EXPECT_EQ(resources->FindItemAsset(GlobalType::Skill_Magnet), magnet);
    // An item that was not loaded gives null.
    EXPECT_EQ(resources->FindItemAsset(GlobalType::Skill_Pogostick), nullptr);
    EXPECT_EQ(log.Count("has the global type of another item: Skill_Magnet"), 1);
    EXPECT_EQ(resources->SiteTemplates[1], town);
    // A site without a file leaves its slot empty and doesn't keep the first load from being done.
    EXPECT_EQ(resources->SiteTemplates[2], nullptr);
    // The lists are built before the weights are set up, and a freshly loaded site has nothing to
    // restore.
    EXPECT_EQ(town->trace, "lists weights ");

    resources->ClearLaneObjectCache();
    // Site templates outlive the clearing of the lane objects.
    EXPECT_EQ(resources->SiteTemplates[1], town);
}

TEST_F(Resources, KeepTemplatesForARun) {
    using enum LaneObjectType;
    constexpr SiteId town = SiteId::MiniScene_MiniTown, museum = SiteId::MiniScene_FossilMuseum;
    auto first = std::make_shared<Template>("First"), second = std::make_shared<Template>("Second");
    resources->AddLaneObjectCached(town, Obstacle_H1, false, 0, first);
    resources->AddLaneObjectCached(museum, Obstacle_H1, false, 0, second);
    EXPECT_EQ(resources->GetLaneObjectCached(town, Obstacle_H1, false, 0), first);
    // Site, type, shared flag and variant all belong to the key; changing just one of them misses.
    EXPECT_EQ(resources->GetLaneObjectCached(town, Obstacle_H1, true, 0), nullptr);
    EXPECT_EQ(resources->GetLaneObjectCached(town, Obstacle_H1, false, 1), nullptr);
    // Adding under a key that is taken replaces the template.
    resources->AddLaneObjectCached(town, Obstacle_H1, false, 0, second);
    EXPECT_EQ(resources->GetLaneObjectCached(town, Obstacle_H1, false, 0), second);

    resources->AddSiteTerrainCached(town, 3, first);
    resources->AddLanePartCached(town, 30, second);
    resources->AddPropCached(town, Prop_Tree, first);
    EXPECT_EQ(resources->GetSiteTerrainCached(town, 3), first);
    EXPECT_EQ(resources->GetSiteTerrainCached(museum, 3), nullptr);
    EXPECT_EQ(resources->GetLanePartCached(town, 30), second);
    EXPECT_EQ(resources->GetPropCached(town, Prop_Tree), first);

    // A failed load is not remembered, as the same effect is found once the bundle has it.
    EXPECT_EQ(resources->LoadEffect(EffectId::Collect_Coin), nullptr);
    auto effect = AddTemplate("Prefabs/Effects/Collect_Coin");
    EXPECT_EQ(resources->LoadEffect(EffectId::Collect_Coin), effect);
    // With the bundle empty the next answer can come from the cache alone.
    bundle->assets.clear();
    EXPECT_EQ(resources->LoadEffect(EffectId::Collect_Coin), effect);

    resources->ClearLaneObjectCache();
    // Now both cache and bundle are empty, so null shows that the clearing reached the effects.
    EXPECT_EQ(resources->LoadEffect(EffectId::Collect_Coin), nullptr);
    EXPECT_EQ(resources->GetPropCached(town, Prop_Tree), nullptr);
    // Clearing leaves the arrays themselves in place: 12 keys, with 10 slots under key 2 and one
    // under key 319.
    EXPECT_EQ(resources->DictToCollectableTemplateArray.Get(2)->Length(), 10);
    EXPECT_EQ(resources->DictToCollectableTemplateArray.Get(319)->Length(), 1);
    EXPECT_EQ(resources->DictToCollectableTemplateArray.count, 12);
}

TEST_F(Resources, LoadATemplateOnceForABlock) {
    constexpr SiteId site = SiteId::MiniScene_SweetTown;
    constexpr LaneObjectType coin = LaneObjectType::Collectable_Coin;
    auto loaded = AddTemplate("Prefabs/LaneObjects/Collectables/Collectable_Coin/01");
    LaneObjectTemplateLoader loader(4);
    // Three slots ask for the same template with the same key.
    for (int slot : {0, 1, 2}) loader.StartLoad(slot, site, coin, false, 0);
    loader.StartLoad(3, site, LaneObjectType::Prop_Tree, false, 0);
    // Slots with the same key share one request and don't read the file again.
    EXPECT_EQ(loader.resourceRequests[0], loader.resourceRequests[2]);
    EXPECT_EQ(ResLoadBase::asyncLoadQueue->listLoads.size(), 2u);
    PassFrames(3);
    // FinishLoad gets the same key as StartLoad did, and each slot receives the one loaded
    // template.
    for (int slot : {0, 1, 2}) EXPECT_EQ(loader.FinishLoad(slot, site, coin, false, 0), loaded);
    // The bundle has no tree, so its slot ends with null.
    EXPECT_EQ(loader.FinishLoad(3, site, LaneObjectType::Prop_Tree, false, 0), nullptr);

    LaneObjectTemplateLoader next(1);
    next.StartLoad(0, site, coin, false, 0);
    // The second loader finds the template in the cache as soon as it starts, so no request is
    // made.
    EXPECT_EQ(next.templates[0], loaded);
    EXPECT_EQ(next.resourceRequests[0], nullptr);
}

TEST_F(Resources, TakeNewerConfigurationsFromTheServer) {
    RegisterConfigurationTypes();
    auto shipped = resources->GeneralConfigs;
    shipped->name = "Configs";
    // Changed is what decides whether a configuration is newer: it has to be above the 5 of the
    // shipped one.
    shipped->Changed = 5;
    int16_t version = shipped->GetVersion();
    auto send = [&](const char* text, int16_t itsVersion, const char* field = "GeneralConfigs") {
        resources->OverrideAsset(field, itsVersion, BytesOf(text));
    };
    // Four refusals: equally old, meant for another version, meant for another field, and not
    // readable. None of them may touch the configuration in use.
    send(R"({"Changed": 5})", version);
    send(R"({"Changed": 7})", version + 1);
    send(R"({"Changed": 7})", version, "missionsAsset");
    send("{broken", version);
    EXPECT_EQ(resources->GeneralConfigs, shipped);

    send(R"({"Changed": 7, "MaxPower": 9})", version);
    auto sent = resources->GeneralConfigs;
    // The new object takes the shipped one's name with a prefix, so the two can be told apart.
    EXPECT_EQ(sent->name, "override Configs");
    EXPECT_EQ(sent->MaxPower, 9);
    // Groups start from the original, so it has to follow the sent configuration.
    EXPECT_EQ(resources->GeneralConfigsOriginal, sent);
    // 4 is below the shipped 5, and a refusal keeps the configuration sent earlier rather than
    // going back.
    send(R"({"Changed": 4})", version);
    EXPECT_EQ(resources->GeneralConfigs, sent);
    // 6 is below the 7 in use but above the shipped 5, so it is taken.
    send(R"({"Changed": 6})", version);  // compared with the shipped one
    EXPECT_EQ(resources->GeneralConfigs->Changed, 6);

    // Empty content withdraws the override, and both pointers go back to the shipped object.
    send("", version);
    EXPECT_EQ(resources->GeneralConfigs, shipped);
    EXPECT_EQ(resources->GeneralConfigsOriginal, shipped);
}

TEST_F(Resources, ACopyForAGroupIsNeverTakenForTheShippedConfiguration) {
    auto shipped = resources->GeneralConfigs;
    resources->GeneralConfigsOriginal = shipped;
    // Stands for the copy that a group puts in use while the original stays behind it.
    resources->GeneralConfigs = std::make_shared<GeneralConfigsAsset>();
    resources->OverrideAsset("GeneralConfigs", shipped->GetVersion(), {});
    // Going back must lead to the original; the copy in use at the time of the call is no base for
    // it.
    EXPECT_EQ(resources->GeneralConfigs, shipped);
}

TEST_F(Resources, TellWhatTheMissionAsksFor) {
    resources->missionsInfoAsset->infos.resize(3);
    resources->missionsInfoAsset->infos[2].TargetLaneObject = LaneObjectType::Collectable_Letter;
    // With no mission to ask for, the answer is None and not a row of the table.
    EXPECT_EQ(resources->GetCurrentMissionTargetType(), LaneObjectType::None);
    Mission mission;
    // The goal is the index into the table of missions, so 2 leads to the third row.
    mission.MissionGoal = static_cast<MissionGoal>(2);
    CoreHooks::Get().currentMission = [&] { return &mission; };
    EXPECT_EQ(resources->GetCurrentMissionTargetType(), LaneObjectType::Collectable_Letter);
}

// ------------------------------------------------------------------------------------------ groups of players

struct Player final : PlayerDataService {
    int64_t number = 0;
    int missionsLoaded = 0;
    Player() { Use(this); }
    // The player's number fills the last 16 hexadecimal digits, and the cast lets -1 appear as
    // 2^64 - 1.
    std::string GetGuid() const override { return fmt::format("{:016x}{:016x}", 77, static_cast<uint64_t>(number)); }
    void loadMissions() override { missionsLoaded++; }
};

struct Forcing final : DebugService {
    // -1 forces nothing and leaves the choice to the player's number.
    int forced = -1;
    Forcing() { Use(this); }
    int GetForcedAbTestGroup(int) override { return forced; }
};

// Counts how often a component that uses the configuration is told to read it again.
struct Runner final : Component, GeneralConfigsUser {
    int reloads = 0;
    void GeneralConfigsReload() override { reloads++; }
};

class Groups : public Resources {
protected:
    // The members below are constructed before this body and register themselves as services.
    Groups() { RegisterConfigurationTypes(); }

    void AddGroup(int percentage, const std::string& name = "", int maxEnergy = 0) {
        AbTestGroup group;
        group.groupName = name;
        group.percentageOfUsers = percentage;
        // A maxEnergy of 0 adds no value, so such a group differs from the control group by its
        // name alone.
        if (maxEnergy > 0) group.ints.push_back({AbTestIntKey::MissionEnergyMax, maxEnergy});
        resources->GeneralConfigs->AbTestGroups.push_back(group);
    }
    // The number of the configuration, without the program's version.
    std::string Apply(int64_t playerNumber) {
        player.number = playerNumber;
        // The number has to be set first, as it is read in here to choose the group.
        resources->ApplyAbTests();
        // The version is a prefix of the text and is cut off by its length.
        return AnalyticsService::Get().ConfigNumberString.substr(Application::Version().size());
    }

    Player player;
    Forcing debug;
};

TEST_F(Groups, AreChosenByThePlayersNumber) {
    // With neither a version name nor groups nothing is appended.
    EXPECT_EQ(Apply(7), "");
    resources->GeneralConfigs->ConfigVersionName = "b";
    // The last two decimal digits choose: 0 to 9 fall into this group and 10 to 29 into the next,
    // while 30 to 99 are the control group. 129 thus counts as 29. A group without a name is
    // called by its index.
    AddGroup(10);
    AddGroup(20, "fast");
    std::pair<int64_t, const char*> cases[] = {
        {9, ".b group0"}, {10, ".b fast"}, {129, ".b fast"}, {30, ".b control"}, {-1, ".b fast"}};  // -1: 2^64 - 1 ends in 15
    for (auto& [number, text] : cases) EXPECT_EQ(Apply(number), text) << number;

    // Forced groups count from 1, with 0 for the control group, and 9 is cut down to the last one.
    std::pair<int, const char*> forced[] = {{0, ".b control"}, {1, ".b group0"}, {9, ".b fast"}};
    for (auto& [group, text] : forced) {
        debug.forced = group;
        // Player 30 belongs to the control group by number, so the other two names can come just
        // from forcing.
        EXPECT_EQ(Apply(30), text);
    }
}

TEST_F(Groups, NeverStackAndLeaveTheOriginalAlone) {
    // Players 0 to 49 get an energy of 7, and 50 to 99 a group that changes nothing.
    AddGroup(50, "", 7);
    AddGroup(50);
    // Kept by pointer, because applying a group may put another object in use.
    auto original = resources->GeneralConfigs;
    auto town = std::make_shared<Site>();
    resources->SiteTemplates[1] = town;
    Apply(0);
    EXPECT_EQ(resources->GeneralConfigs->MissionEnergyMax, 7);
    Apply(60);
    // Back to 5: the second group starts from the original and not from the first group's 7.
    EXPECT_EQ(resources->GeneralConfigs->MissionEnergyMax, 5);
    EXPECT_EQ(original->MissionEnergyMax, 5);
    // Blocks are restored before the lists are built from them. Just the beginning is compared, as
    // the second Apply adds to the trace.
    EXPECT_TRUE(town->trace.starts_with("restore lists "));

    // Nor does a group spoil what the server has sent.
    resources->OverrideAsset("GeneralConfigs", 11, BytesOf(R"({"Changed": 9, "MissionEnergyMax": 6, "AbTestGroups":
        [{"percentageOfUsers": 50, "ints": [{"type": 1, "value": 8}]}]})"));
    // Player 0 is within the sent group's 50 percent, so its 8 replaces the sent 6.
    Apply(0);
    EXPECT_EQ(resources->GeneralConfigs->MissionEnergyMax, 8);
    Apply(99);
    // Player 99 is outside the group and gets the sent 6, neither the 8 of the group nor the
    // shipped 5.
    EXPECT_EQ(resources->GeneralConfigs->MissionEnergyMax, 6);
}

TEST_F(Groups, BringTheGameInLine) {
    auto& configs = *resources->GeneralConfigs;
    // Rows count from 0 but belong to sites from 1 on, so 13 rows reach up to site 13.
    configs.siteValues.sites.resize(13);
    configs.swipeSettings.UiPixelDragThreshold = 12;
    auto last = std::make_shared<Site>();
    resources->SiteTemplates[13] = last;
    auto* events = Node::Make("Events")->Add<EventSystem>();
    MainBase::DummyEventSystemInstance = events;
    auto* runner = Node::Make("Runner")->Add<Runner>();
    // The runner's components are reached through this transform.
    GameConstants::PlayerTransform = runner->node;

    Apply(0);
    // Site 13 takes row 12, the last one, where a slip by one would show.
    EXPECT_EQ(last->WeightPickByRandom, configs.siteValues.sites[12].WeightPickByRandom);
    EXPECT_EQ(events->dragThreshold, 12);
    // The missions are loaded again once, and the runner is told once.
    EXPECT_EQ(player.missionsLoaded, 1);
    EXPECT_EQ(runner->reloads, 1);
}

}  // namespace
}  // namespace game
