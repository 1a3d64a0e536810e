/*
 * Takes the game from its loading screen to the main menu, using small zip bundles written for
 * each test, and checks how the start ends when something is missing, damaged or late. The StartUp
 * fixture prepares an inactive Loading component, and Start() packs the bundles, activates it and
 * runs frames. Configurations, saved language and player values therefore have to be changed
 * before Start(). Results are read from Main, the player, the database, the exit code and the log.
 * Two smaller tests cover the placements shown in a session and the opening of a session once
 * saved data is loaded.
 */
#include <gmock/gmock.h>
#include <zip.h>

#include "engine/animation/ClipPlayer.h"
#include "engine/assets/AssetKinds.h"
#include "engine/assets/BackgroundLoading.h"
#include "engine/assets/Manifest.h"
#include "engine/assets/Types.h"
#include "engine/platform/Workers.h"
#include "engine/ui/Slider.h"
#include "game/app/ApplicationReload.h"
#include "game/app/AudioSystem.h"
#include "game/app/KeepAliveMarker.h"
#include "game/app/Loading.h"
#include "game/app/SessionStatisticsValues.h"
#include "game/app/services/DatabaseService.h"
#include "game/app/services/NetworkService.h"
#include "game/app/services/SdkService.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/game/app/CoreTest.h"

namespace game {
namespace {

using testing::HasSubstr;

TEST(SessionStatistics, OfferOnceASession) {
    SessionStatisticsValues shown;
    EXPECT_FALSE(shown.WasPlacementShown(IAPPlacement::ContinueWithAd_Autom));
    shown.MarkPlacementShown(IAPPlacement::ContinueWithAd_Autom);
    EXPECT_TRUE(shown.WasPlacementShown(IAPPlacement::ContinueWithAd_Autom));
    EXPECT_FALSE(shown.WasPlacementShown(IAPPlacement::CharactersScrolledThrough));
    // This placement counts as shown without ever having been marked, unlike the two above.
    EXPECT_TRUE(shown.WasPlacementShown(IAPPlacement::MainMenuLeft));
}

// ------------------------------------------------------------------------------------------ saved data

struct NotingNetwork final : NetworkService {
    // Registers itself as the network service on construction, so declaring one in a test is
    // enough. It keeps a reference, so the calls must outlive it.
    explicit NotingNetwork(Calls& calls) : calls(calls) { Use(this); }
    Calls& calls;
    void ApplyAllClientConfigs() override { calls.Note("apply server configurations"); }
};

TEST_F(CoreTest, OpensOneSessionAStart) {
    NotingNetwork network(calls);
    Settings::instance->featuresAssetBase->networking = true;
    // The cases share one Settings and one player, so their order matters. The second opens the
    // session and raises the launch count to 1, and the third, with the same flags, finds it open
    // and does nothing. Values are checked and saved when the save changed or, as in the fifth
    // case, when the saved version isn't 0.
    struct {
        bool justLaunched, saveChanged, waitingForConsent;
        int savedVersion;
        const char* expected;
        int launches;
    } cases[] = {
        {true, true, true, 0, "check values\nsave\napply server configurations\n", 0},
        {false, false, false, 0, "open session\nsave\n", 1},
        {false, false, false, 0, "", 1},
        {false, true, false, 0, "check values\nsave\n", 1},
        {true, false, true, 1, "check values\nsave\napply server configurations\n", 1},  // was of another version
        {true, false, true, 0, "apply server configurations\n", 1},
    };
    for (auto& [justLaunched, saveChanged, waiting, version, expected, launches] : cases) {
        player.savedVersion = version;
        Settings::instance->saveDataLoaded(justLaunched, saveChanged, waiting);
        RunFrames(2);
        // Take() also empties the record, so each case sees only its own calls.
        EXPECT_EQ(calls.Take(), expected) << justLaunched << saveChanged << waiting;
        EXPECT_EQ(player.ints[IntValueKey::LaunchCount], launches);
    }
}

// ------------------------------------------------------------------------------------------ the whole start

struct SlowDatabase final : DatabaseService {
    SlowDatabase() { Use(this); }
    std::string language;
    // Set to false, this plays a saved game that never arrives.
    bool isRead = true;
    // The key is ignored: one string answers for every device setting, so a write under any key
    // shows up as the language.
    std::string GetDeviceSetting(DeviceKey) const override { return language; }
    void SetDeviceSetting(DeviceKey, const std::string& value, bool) override { language = value; }
    bool IsSaveRead() const override { return isRead; }
};

// Truncating lets a second Start() replace the bundles of the first. A failed assertion leaves
// only this function, not the test that called it.
void WriteBundle(const std::string& path, const std::map<std::string, std::string>& files) {
    zip_t* archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    // The sources don't copy the content, and libzip reads it only in zip_close(), so the map has
    // to stay alive and unchanged until then.
    for (const auto& [name, content] : files)
        zip_file_add(archive, name.c_str(), zip_source_buffer(archive, content.data(), content.size(), 0), 0);
    ASSERT_EQ(zip_close(archive), 0);
}

// The first scene, and small bundles for what comes after it.
class StartUp : public CoreTest {
protected:
    StartUp() {
        // The registries belong to the whole program while the fixture is built anew for each
        // test, so a static makes this happen once.
        static const bool isRegistered = (RegisterAssetTypes(), AssetKinds::Register<FeatureOnOff>("FeatureOnOff"), true);
        (void)isRegistered;
        // The start has to bring its own Main, from init.scene, so the one that CoreTest made goes
        // first.
        DestroyNow(main->node);
        // These two have to survive the change of scenes during the start.
        for (const char* name : {"Settings", "Resources"}) World::Persist(World::Find(name));
        BundleLoader::streamingAssets = folder.path;
        // Finishing the background work in each frame keeps the number of frames a start needs
        // from depending on the speed of the threads.
        Frame::Join(Phase::Input, [] { Workers::Finish(true); });
        Assets::JoinFrame(true);

        configurations["XFiles/Features.asset"] = R"({ "type": "FeatureOnOff", "detailedDebugLevels": 1 })";
        configurations["XFiles/translations.txt"] =
            "key\tEnglish\tGerman\nname\tEnglish\tDeutsch\nloc_none\t\t\ntxt_chests\tChests\tTruhen";

        Node* canvas = Node::Make("Canvas");
        auto* slider = Node::Make("Bar", Node::Make("Screen", canvas))->Add<Slider>();
        Node* node = Node::Make("Start");
        // Loading must not begin before Start() has written the bundles, so its node stays
        // inactive until then.
        node->SetActive(false);
        loading = node->Add<Loading>();
        loading->LoadingSlider = slider;
        loading->printLoadTimes = true;
    }
    ~StartUp() override {
        // LeadsToTheMenu sets a reader that refers to one of its local variables, so it must not
        // stay in use after the test.
        Scenes::ReadWith(nullptr);
        BundleLoader::streamingAssets = Assets::PackagedFolder();
        Workers::Finish(true);
    }

    // Runs up to the given number of frames of 0.1 seconds, so 600 frames are a minute of game
    // time. It stops early when the Loading component is destroyed or the application quits. A
    // second call goes on with the same start, as the node is already active.
    void Start(int frames) {
        const std::string scenes = "Assets/Project_Assets/BundleScenes/";
        std::vector<BundleManifest::Entry> bundles;
        std::map<std::string, std::map<std::string, std::string>> contents{
            {"bundleconfig", configurations},
            {"bundlescenes",
             {{scenes + "init.scene", R"({ "children": [{ "name": "Main", "components": ["Main"] }] })"},
              {scenes + "MainMenu.scene", "{}"}}}};
        for (const char* name :
             {"bundleresources", "bundlescenes", "bundleingame", "bundleaudio", "bundleconfig", "mainmenures"}) {
            bundles.push_back({name, {}});
            // libzip leaves no file behind for an archive without entries, so each bundle gets at
            // least this one.
            contents[name]["a.txt"] = "a";
            WriteBundle(folder.path + "/" + name, contents[name]);
        }
        WriteBundle(folder.path + "/StreamingAssets", {{"AssetBundleManifest", ToText(bundles)}});
        loading->node->SetActive(true);
        while (frames-- > 0 && loading && !Application::IsQuitting()) RunFrames(1, 0.1f);
    }

    DataFolder folder;
    std::map<std::string, std::string> configurations;
    SlowDatabase database;
    // Turns empty when the component is destroyed, which is how Start() and the tests notice that
    // loading is over.
    Ref<Loading> loading;
};

struct BrokenSdk final : SdkService {
    BrokenSdk() { Use(this); }
    void Login() override { throw std::runtime_error("nobody there"); }
};

// The login throws, and the start still has to reach the menu, with the saved language in use and
// the loading screen gone.
TEST_F(StartUp, LeadsToTheMenu) {
    BrokenSdk sdk;  // is no reason not to play
    database.language = "German";
    Start(600);
    EXPECT_FALSE(loading);
    EXPECT_FALSE(LoadingBase::_instance);
    EXPECT_EQ(World::Find("Canvas"), nullptr);
    EXPECT_EQ(World::Find("db")->Parent(), World::Find("Resources"));
    ASSERT_TRUE(Main::instance);
    EXPECT_EQ(Main::instance->GetGameState(), GameState::MainMenu);
    EXPECT_EQ(LocalizationTexts::GetText(TextId::txt_chests), "Truhen");
    EXPECT_EQ(database.language, "German");
    EXPECT_EQ(player.ints[IntValueKey::UserAge], -2);
    EXPECT_EQ(player.ints[IntValueKey::LaunchCount], 1);
    EXPECT_EQ(log.Count("load times\nLoadDatabase1 millis "), 1);
    EXPECT_THAT(calls.Take(), HasSubstr("open home with None\n"));
    EXPECT_EQ(BackgroundLoading::priority, LoadingPriority::Normal);

    // Once more within the same program. What the player has said about his age stays.
    player.ints[IntValueKey::UserAge] = 12;
    Ref<Main> before = Main::instance;
    std::string opened;
    // Notes the path and reports the scene as read at once, so the reload can be followed without
    // reading a scene.
    Scenes::ReadWith([&](const std::string& path, bool) {
        opened = path;
        return [](std::shared_ptr<Template>&) { return true; };
    });
    Ref<Component> lasting = Node::Make("Publisher")->Add<KeepAliveMarker>();
    World::Persist(lasting->node);
    // The reload has to get through although game time stands still, and must set the scale back
    // to 1.
    Time::SetScale(0);  // for a video
    before->doApplicationReload();
    RunFrames(20, 0.1f);
    // The old Main goes with the reload, while the persistent node with the KeepAliveMarker stays.
    EXPECT_FALSE(before);
    EXPECT_TRUE(lasting);
    EXPECT_FALSE(ApplicationReload::instance);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(opened, Loading::FirstScene);
}

TEST_F(StartUp, LetsTimeGoOnWhenItEndsWhileTheSplashWaits) {
    auto* splash = Node::Make("Splash")->Add<ClipPlayer>();
    splash->clip = std::make_shared<AnimationClip>();
    splash->clip->length = 5;
    loading->logos = splash->node;
    loading->animationPauseFrame = 0;
    Start(1);
    // The loop is bounded, so if time never stops the assertion below fails instead of the test
    // hanging.
    for (int i = 0; i < 10 && Time::Scale() > 0; i++) RunFrames(1);
    ASSERT_EQ(Time::Scale(), 0);
    // Time stands still for the splash at this point. Nobody else would start it again, so the
    // Loading component has to do so when it is destroyed.
    DestroyNow(loading->node);
    EXPECT_EQ(Time::Scale(), 1);
}

// The table offers only English and German, so either may replace the unknown language. An age
// that is already set stays, whereas LeadsToTheMenu, which sets none, ends up with -2.
TEST_F(StartUp, TakesAnotherLanguageForOneThatIsGone) {
    database.language = "Klingon";
    player.ints[IntValueKey::UserAge] = 12;
    Start(600);
    EXPECT_THAT(database.language, testing::AnyOf("English", "German"));
    EXPECT_EQ(player.ints[IntValueKey::UserAge], 12);
}

TEST_F(StartUp, RemembersNoLanguageWithoutTexts) {
    database.language = "German";
    // This table has no language column. The saved choice has to stay, so that it still counts
    // once there are texts again.
    configurations["XFiles/translations.txt"] = "nothing";
    Start(600);
    EXPECT_EQ(database.language, "German");
}

TEST_F(StartUp, IsSilentFromTheFirstMenuForWhoWantsThat) {
    Node* sound = Node::Make("Sound");
    sound->SetActive(false);
    auto* audio = sound->Add<AudioSystem>();
    audio->musicSource = sound->Add<AudioSource>();
    audio->effectSourcesParent = Node::Make("Effects", sound);
    auto* effect = Node::Make("Effect", audio->effectSourcesParent.Get())->Add<AudioSource>();
    audio->mixer = std::make_shared<AudioMixer>();
    sound->SetActive(true);
    player.hearsMusic = player.hearsEffects = false;
    Start(1);
    // Start() would go on until the Loading component is gone. This loop stops as soon as the menu
    // state is reached, so the checks show that the sources are already off while the loading
    // screen still exists.
    for (int i = 0; i < 600 && !(Main::instance && Main::instance->GetGameState() == GameState::MainMenu); i++)
        RunFrames(1, 0.1f);
    EXPECT_TRUE(LoadingBase::_instance);
    EXPECT_FALSE(audio->musicSource->IsEnabled());
    EXPECT_FALSE(effect->IsEnabled());
}

TEST_F(StartUp, EndsWithAWordWhenSomethingIsMissing) {
    configurations.erase("XFiles/Features.asset");
    Start(600);
    // The failed start quits with code 1 and logs the name of the missing file exactly once.
    EXPECT_EQ(Application::ExitCode(), 1);
    EXPECT_EQ(log.Count("Features.asset can’t be read."), 1);
}

TEST_F(StartUp, EndsWithAWordWhenItHasNoTexts) {
    configurations.erase("XFiles/translations.txt");
    Start(600);
    EXPECT_EQ(Application::ExitCode(), 1);
    EXPECT_EQ(log.Count("translations.txt can’t be read."), 1);
}

TEST_F(StartUp, EndsWithAWordWhenItsContentIsDamaged) {
    resources.missingContent = "Sites.asset";
    Start(600);
    EXPECT_EQ(Application::ExitCode(), 1);
    EXPECT_EQ(log.Count("Sites.asset can’t be read."), 1);
}

// After 600 frames, a minute, the start still waits. Within another 100 frames it gives up, so the
// limit lies between 60 and 70 seconds.
TEST_F(StartUp, DoesntWaitForeverForTheSavedGame) {
    database.isRead = false;
    Start(600);
    EXPECT_FALSE(Application::IsQuitting());
    Start(100);
    EXPECT_EQ(Application::ExitCode(), 1);
    EXPECT_EQ(log.Count("txt_save_too_late"), 1);
    // Nothing may be saved here, since that could replace a saved game that hasn't been read.
    EXPECT_EQ(calls.Take().find("save"), std::string::npos);
}

TEST_F(StartUp, ProgressNeverRunsAhead) {
    // The node is inactive, so OnCreate() and OnUpdate() are called by hand.
    loading->OnCreate();
    float sum = 0;
    for (int i = 1; i <= 8; i++) sum += loading->GetProgressIncrement(static_cast<LoadProgressStage>(i));
    EXPECT_FLOAT_EQ(sum, 1);
    for (auto stage : {LoadProgressStage::LoadDatabase1, LoadProgressStage::LoadDatabase2}) loading->LoadDone(stage);
    loading->OnUpdate();
    // The two database stages together weigh 150 of 1900, so the bar stands at about 0.079.
    EXPECT_NEAR(loading->LoadingSlider->Value(), 150 / 1900.0f, 0.01f);
    loading->LoadDone(LoadProgressStage::MainMenuActivated);
    loading->OnUpdate();
    // The last stage fills the bar, although the stages in between were never reported.
    EXPECT_EQ(loading->LoadingSlider->Value(), 1);
}

}  // namespace
}  // namespace game
