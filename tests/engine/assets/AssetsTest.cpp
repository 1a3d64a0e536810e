#include "engine/assets/Assets.h"

#include <gmock/gmock.h>

#include <fstream>

#include "engine/assets/AssetReader.h"
#include "engine/assets/ContentFolder.h"
#include "engine/assets/TextAsset.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "tests/engine/assets/TestContent.h"

namespace engine {
namespace {

class AssetsTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        PrepareTestContent();
        Files pictures{
            {"Sprites/A.png", ""}, {"Sprites/Broken.png", "broken"}, {"Sprites/B.png", ""}, {"Sprites/Heavy.png", "heavy"}};
        for (int i = 0; i < 15; i++) pictures[fmt::format("Sprites/Slow{}.png", i)] = "slow";
        menu = OpenBundle("mainmenures", ZipOf(pictures));
        config =
            OpenBundle("bundleconfig",
                       ZipOf({
                           {"XFiles/One.asset",
                            R"({ "type": "Town", "houses": 7, "neighbour": "XFiles/Two.asset", "picture": "Sprites/A.png" })"},
                           {"XFiles/Two.asset", R"({ "type": "Town", "neighbour": "XFiles/One.asset", "streets": [] })"},
                           {"XFiles/Three.asset", R"({ "type": "Town", "houses": 7, "neighbour": "XFiles/Four.asset" })"},
                           {"XFiles/Four.asset", R"({ "type": "Town", "neighbour": "XFiles/Three.asset", "streets": [] })"},
                           {"XFiles/Words.txt", "Grüße\n"},
                           {"XFiles/Bad.asset", R"({ "type": "Village" })"},
                       }));
        resources = OpenBundle(
            "bundleresources",
            ZipOf({
                {"Prefabs/Crate.prefab", R"({ "components": [ { "type": "Crate", "picture": "Sprites/B.png" } ] })"},
                {"Prefabs/Crates.prefab", R"({ "children": [ { "base": "Prefabs/Crate.prefab", "name": "First" } ] })"},
                {"Prefabs/Frame.prefab", R"({ "components": [ { "type": "Crate", "picture": "Sprites/Heavy.png#Corner1" } ],
                                              "children": [ { "components": [
                                                  { "type": "Crate", "picture": "Sprites/Heavy.png#Corner2" } ] } ] })"},
            }));
    }
    static void TearDownTestSuite() { menu = config = resources = nullptr; }

    static inline std::shared_ptr<AssetSource> menu, config, resources;
};

TEST_F(AssetsTest, OneAssetHasAllItsViews) {
    auto picture = menu->Read<Picture>("Sprites/A.png");
    ASSERT_TRUE(picture);
    EXPECT_EQ(menu->Read("sprites/a.PNG"), picture);
    EXPECT_EQ(menu->Read<Picture::Sprite>("SPRITES/A.png"), picture->sprite);
    LogCapture log;
    EXPECT_EQ(menu->Read<TextAsset>("Sprites/A.png"), nullptr);
    EXPECT_EQ(log.Text(), "mainmenures/Sprites/A.png: a Picture is not what was asked for\n");
    EXPECT_EQ(ResultOf(menu->ReadAsync("Sprites/A.png")), picture);
    EXPECT_EQ(picture->name, "A");
    EXPECT_EQ(picture->Path(), "Sprites/A.png");
}

TEST_F(AssetsTest, PartsOfAFileAreAssetsToo) {
    auto corner = menu->Read<Picture>("Sprites/A.png#Corner");
    ASSERT_TRUE(corner);
    EXPECT_EQ(corner->name, "Corner");
    EXPECT_EQ(ResultOf(menu->ReadAsync("sprites/a.png#corner")), corner);
    EXPECT_NE(menu->Read("Sprites/A.png"), corner);
    EXPECT_EQ(menu->Read("Sprites/A.png#Edge"), nullptr);
}

TEST_F(AssetsTest, MissingAndBrokenOnesAreNone) {
    LogCapture log;
    EXPECT_EQ(menu->Read("Sprites/Missing.png"), nullptr);
    EXPECT_EQ(ResultOf(menu->ReadAsync("Sprites/Missing.png")), nullptr);
    EXPECT_EQ(menu->Read("../XFiles/Words.txt"), nullptr);
    EXPECT_EQ(menu->Read("XFiles/Words.txt"), nullptr);  // lies in another bundle
    EXPECT_EQ(log.Text(), "");
    EXPECT_EQ(ResultOf(menu->ReadAsync("Sprites/Broken.png")), nullptr);
    EXPECT_EQ(menu->Read("Sprites/Broken.png"), nullptr);
    EXPECT_EQ(log.Text(), "mainmenures/Sprites/Broken.png: this is no picture\n");
    EXPECT_EQ(config->Read("XFiles/Bad.asset"), nullptr);
    EXPECT_EQ(log.Count("there is no class \"Village\""), 1);
}

TEST_F(AssetsTest, ReadsAtOnceWhileOthersAreUnderWay) {
    std::vector<std::shared_ptr<AssetRead>> reads;
    for (int i = 0; i < 15; i++) reads.push_back(menu->ReadAsync(fmt::format("Sprites/Slow{}.png", i)));
    PassFrame();
    EXPECT_TRUE(menu->Read("Sprites/B.png"));
    EXPECT_TRUE(std::ranges::none_of(reads, [](const auto& read) { return read->IsDone(); }));
    slowOnesMayGoOn.Set();
    for (const auto& read : reads) EXPECT_TRUE(ResultOf(read));
}

TEST_F(AssetsTest, ReadsWithAnAssetWhatItRefersTo) {
    auto read = resources->ReadAsync("Prefabs/Crates.prefab");
    auto crates = AssetAs<Template>(ResultOf(read));
    ASSERT_TRUE(crates);
    auto* crate = crates->root->Find("First")->Get<Crate>();
    ASSERT_TRUE(crate);
    EXPECT_EQ(crate->picture, menu->Read("Sprites/B.png"));
}

TEST_F(AssetsTest, OpensScenes) {
    auto scenes = OpenBundle(
        "bundlescenes", ZipOf({
                            {"Scenes/Home.scene",
                             R"({ "children": [ { "base": "Prefabs/Crate.prefab", "name": "Home" }, { "name": "Light" } ] })"},
                        }));
    for (bool async : {false, true}) {
        auto load = async ? Scenes::LoadAsync("Scenes/Home.scene") : Scenes::Load("Scenes/Home.scene");
        while (!load->IsDone()) PassFrame();
        EXPECT_FALSE(load->HasFailed());
        ASSERT_TRUE(World::Find("Home"));
        EXPECT_TRUE(World::Find("Home")->Get<Crate>()->picture);
        EXPECT_EQ(World::Roots().size(), 2u);
    }
    while (!World::Roots().empty()) DestroyNow(World::Roots()[0]);
    LogCapture log;
    auto missing = Scenes::LoadAsync("Scenes/Nowhere.scene");
    while (!missing->IsDone()) PassFrame();
    EXPECT_TRUE(missing->HasFailed());
}

TEST_F(AssetsTest, ConfigurationsMayReferToEachOther) {
    auto one = config->Read<Town>("XFiles/One.asset");
    auto three = AssetAs<Town>(ResultOf(config->ReadAsync("XFiles/Three.asset")));
    for (const auto& town : {one, three}) {
        ASSERT_TRUE(town);
        EXPECT_EQ(town->houses, 7);
        EXPECT_EQ(town->reads, 1);
        EXPECT_THAT(town->streets, testing::ElementsAre(1, 2));
        ASSERT_TRUE(town->neighbour);
        EXPECT_EQ(town->neighbour->neighbour, town);
        EXPECT_THAT(town->neighbour->streets, testing::IsEmpty());
    }
}

TEST_F(AssetsTest, BuiltInOnesAreKeptUntilUnloaded) {
    auto folder = MakeFolder();
    std::ofstream(folder / "Logo.png") << "";
    auto builtIn = std::make_shared<ContentFolder>(std::string(Assets::BuiltInName), folder);
    AssetReader::Get().Add(builtIn);
    EXPECT_TRUE(Assets::BuiltIn().Has("logo.png"));
    int id = Assets::BuiltIn().Read("Logo.png")->Id();
    EXPECT_EQ(Assets::BuiltIn().Read("Logo.png")->Id(), id);
    ResultOf(Assets::UnloadUnused());
    EXPECT_NE(Assets::BuiltIn().Read("Logo.png")->Id(), id);
    EXPECT_EQ(Assets::BuiltIn().Read("../Logo.png"), nullptr);
}

TEST_F(AssetsTest, AHeldAssetStaysTheSame) {
    auto held = menu->Read("Sprites/A.png");
    int dropped = menu->Read("Sprites/B.png")->Id();
    ResultOf(Assets::UnloadUnused());
    EXPECT_EQ(menu->Read("Sprites/A.png"), held);
    EXPECT_NE(menu->Read("Sprites/B.png")->Id(), dropped);
}

TEST_F(AssetsTest, UnloadingTakesNothingFromReadsUnderWay) {
    for (auto read = resources->ReadAsync("Prefabs/Frame.prefab"); !read->IsDone(); PassFrame()) Assets::UnloadUnused();
    EXPECT_EQ(heavyOnesDecoded, 1);
}

TEST_F(AssetsTest, ACopyHasItsOwnRecordsAndLists) {
    Town town;
    town.name = "Old";
    town.neighbour = std::make_shared<Town>();
    auto copy = std::dynamic_pointer_cast<Town>(CopyAsset(town));
    ASSERT_TRUE(copy);
    copy->streets.clear();
    copy->weight->value = 1;
    EXPECT_EQ(town.streets.size(), 2u);
    EXPECT_EQ(town.weight->value, 100);
    EXPECT_EQ(copy->sameWeight, copy->weight);
    EXPECT_EQ(copy->neighbour, town.neighbour);
    EXPECT_EQ(copy->name, "Old");
    EXPECT_EQ(CopyAsset(Picture()), nullptr);
}

// As at each reload of the application.
TEST_F(AssetsTest, LetsGoOfABundleThatWasOpenedAnew) {
    const std::string bytes = ZipOf({{"XFiles/Words.txt", "Hello"}});
    std::weak_ptr<AssetSource> before = OpenBundle("bundleagain", bytes);
    std::shared_ptr<AssetSource> held = OpenBundle("bundleagain", bytes), newest = OpenBundle("bundleagain", bytes);
    for (auto unloading = Assets::UnloadUnused(); !unloading->IsDone();) PassFrame();
    EXPECT_TRUE(before.expired());
    EXPECT_TRUE(held->Read("XFiles/Words.txt"));
    EXPECT_TRUE(newest->Read("XFiles/Words.txt"));
}

TEST_F(AssetsTest, RemembersTheVersionsOfBundles) {
    Hash128 first = *Hash128::Parse("000102030405060708090a0b0c0d0e0f"), second{{1}};
    std::string bytes = ZipOf({{"AssetBundleManifest", "one " + first.Text() + "\ntwo " + second.Text() + "\n"}}, first);
    EXPECT_FALSE(Assets::IsKnownVersion("one", first));
    ASSERT_TRUE(OpenBundle("one", bytes, first));
    auto bundle = OpenBundle("two", bytes, first);
    EXPECT_TRUE(Assets::IsKnownVersion("one", first));
    EXPECT_FALSE(Assets::IsKnownVersion("one", second));
    Assets::ForgetVersions("one");
    EXPECT_FALSE(Assets::IsKnownVersion("one", first));
    EXPECT_TRUE(Assets::IsKnownVersion("two", first));

    auto manifest = bundle->Read<BundleManifest>("AssetBundleManifest");
    ASSERT_TRUE(manifest);
    EXPECT_THAT(manifest->bundles,
                testing::ElementsAre(BundleManifest::Entry{"one", first}, BundleManifest::Entry{"two", second}));
}

}  // namespace
}  // namespace engine
