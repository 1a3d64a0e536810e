/*
 * Plays the packed gallery scene without a window and checks steering, jumps, coins, crates, the
 * endless street and the jump back to the origin. The engine is started once for the whole suite,
 * while SetUp loads the scene anew for each test and removes its course. Time moves only when Pass
 * runs frames, so a test gives input or lays pieces, lets a certain time pass and then looks at
 * the runner. The waits are therefore part of what is tested, and changing one can move a check to
 * another moment.
 */
#include <gmock/gmock.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

#include "engine/Engine.h"
#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/platform/Application.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"
#include "game/config/ConfigurationTypes.h"
#include "game/config/GameConstants.h"
#include "game/foundation/ResLoadBase.h"
#include "game/gallery/GalleryBelt.h"
#include "game/gallery/GalleryCoins.h"
#include "game/gallery/GalleryRunner.h"
#include "game/gallery/Types.h"

// The scene as it is played, with all its content, but on an empty street: each test lays its own things on it.
namespace game {
namespace {

using testing::FloatNear;

// Runs whole frames of a sixtieth of a second until the time is reached, so the last one may
// overshoot: Pass(0.01) is a way to run a single frame.
void Pass(double seconds) {
    for (double end = Time::Now() + seconds; Time::Now() < end;) {
        Time::Advance(1 / 60.0f);
        Frame::Run();
    }
}

class Gallery : public testing::Test {
protected:
    static void SetUpTestSuite() {
        // The process id keeps test processes that run side by side out of each other's folder.
        folder = std::filesystem::temp_directory_path() / fmt::format("gallery-{}", getpid());
        std::filesystem::create_directories(folder);
        // Set before the application gets its name and the engine starts, so that what the game
        // saves lands in the temporary folder and not in the user's own.
        setenv("XDG_DATA_HOME", folder.c_str(), 1);
        Application::SetName("hoppla", "test");
        // Layer names and types are made known before the first bundle or scene is loaded, since
        // the content refers to them.
        GameConstants::NameLayers();
        RegisterEngineTypes();
        RegisterConfigurationTypes();
        RegisterGalleryTypes();
        Engine::Start({.headless = true, .width = 90, .height = 160, .fixedStep = true, .seed = 1});
        // The bundles load in a routine, which only gets on while frames run.
        RoutineHandle opening = Routines().Start(ResLoadBase::LoadBuiltinAssetBundles());
        while (opening.IsRunning()) Pass(0.01);
    }
    static void TearDownTestSuite() {
        Application::Quit();
        Engine::Run();  // only ends everything
        std::filesystem::remove_all(folder);
    }

    void SetUp() override {
        // A fresh scene puts the runner back in the middle lane at the start, whatever the test
        // before did to him.
        ResLoadBase::LoadBundledScene("Gallery");
        Pass(0.01);
        runner = World::First<GalleryRunner>();
        ASSERT_TRUE(runner) << "the content has to be packed beside the test";
        // Takes away the laid-out course, so that only what a test lays itself is in the way.
        DestroyNow(World::Find("Course"));
        Pass(0.1);
        World::First<Camera>()->SetEnabled(false);  // drawing would take most of the time
        Pass(0.2);
    }

    // Input as a file has it, then the time to its last line and half a second more.
    void Play(const std::string& lines) const {
        std::string file = folder / "input";
        ASSERT_TRUE(WriteFile(file, lines));
        Input::Play(file);
        Pass(0.5);
    }

    // Lays the piece in the lane and at the height where the runner is now. The distance counts
    // from this moment, and he keeps running while time passes.
    Node* Lay(const std::string& piece, float ahead) const {
        auto laid = ResLoadBase::LoadBundleAsset<Template>("Prefabs/Gallery/Pieces/" + piece, ".prefab", 0);
        return Instantiate(laid, runner->node->Position() + Vector3(0, 0, ahead), NoRotation);
    }

    static inline std::filesystem::path folder;
    GalleryRunner* runner = nullptr;
};

TEST_F(Gallery, SwipesChangeLanes) {
    // The cases build on each other, as the runner keeps his lane from one to the next: 0, -1, 0,
    // 0, 1, 1, 1. Reordering them or leaving one out changes what the later ones must expect.
    struct {
        const char *what, *input;
        int lane;
    } cases[] = {
        {"to the left", "0 down 0 0.5 0.5\n0.1 move 0 0.3 0.5\n0.15 up 0 0.3 0.5", -1},
        {"a long one is still one", "0 down 0 0.2 0.5\n0.1 move 0 0.4 0.5\n0.15 move 0 0.7 0.5\n0.2 up 0 0.9 0.5", 0},
        {"twice without lifting the finger", "0 down 0 0.5 0.5\n0.1 move 0 0.8 0.5\n0.2 move 0 0.5 0.5\n0.3 up 0 0.5 0.5", 0},
        {"a flick within one frame", "0 down 0 0.5 0.5\n0 up 0 0.8 0.5", 1},
        {"there is no fourth lane", "0 key Right down\n0.1 key Right up", 1},
        {"a tap", "0 down 0 0.5 0.5\n0.1 move 0 0.51 0.5\n0.2 up 0 0.51 0.5", 1},
    };
    for (const auto& [what, input, lane] : cases) {
        Play(input);
        EXPECT_EQ(runner->Lane(), lane) << what;
        // Lanes lie 2 apart, so lane -1 is at x = -2. By now the move sideways has to be complete.
        EXPECT_THAT(runner->node->Position().x, FloatNear(2.0f * static_cast<float>(lane), 0.01f)) << what;
    }
}

TEST_F(Gallery, TouchesOnTheInterfaceDontSteer) {
    // The finger goes down on the button and then moves like a swipe upwards. Where a touch begins
    // decides whom it belongs to, so this neither steers nor presses the button.
    Play("0.2 down 0 0.5 0.17\n0.3 move 0 0.5 0.5\n0.4 up 0 0.5 0.5");
    EXPECT_FALSE(runner->IsSteered());
    Play("0 down 0 0.5 0.17\n0.1 up 0 0.5 0.17");
    EXPECT_TRUE(runner->IsSteered()) << "the button does it";
}

TEST_F(Gallery, JumpsAndSlides) {
    // Lifted only shortly before the check, so that he is still in the air when it comes.
    Play("0.25 down 0 0.5 0.4\n0.3 up 0 0.5 0.6");
    EXPECT_GT(runner->node->Position().y, 1);
    Pass(0.6);
    EXPECT_EQ(runner->node->Position().y, 0);

    Play("0.25 down 0 0.5 0.6\n0.3 up 0 0.5 0.4");
    EXPECT_TRUE(runner->IsSliding());
    // Laid while he is already sliding, close enough to be passed before the slide ends. Being
    // beyond it afterwards shows that he got under.
    Node* gate = Lay("Gate", 3);
    Pass(0.8);
    EXPECT_FALSE(runner->IsSliding());
    EXPECT_GT(runner->node->Position().z, gate->Position().z);
}

TEST_F(Gallery, CountsCoinsWhenTheyReachTheCounter) {
    auto* coins = runner->Get<GalleryCoins>();
    Node* coin = Lay("Coin", 4);
    // Lifts the coin off the ground to where the runner's body passes.
    coin->SetPosition(coin->Position() + Up * 0.7f);
    Pass(0.3);
    // The coin counts as soon as it is taken, but the text waits until it has flown to the
    // counter. Hence two checks with time between them.
    EXPECT_EQ(coins->Count(), 1);
    EXPECT_FALSE(coin->IsActive());
    EXPECT_EQ(coins->text->text, "0");
    Pass(0.5);
    EXPECT_EQ(coins->text->text, "1");
}

TEST_F(Gallery, ACrateStopsHimForAWhile) {
    // Steered, he does not jump by himself and so runs into the crate.
    runner->SetSteered(true);
    Node* crate = Lay("Crate", 6);
    Pass(0.6);
    EXPECT_EQ(runner->Speed(), 0);
    EXPECT_LT(runner->node->Position().z, crate->Position().z);
    // Long enough for the stop to end and for him to get past the same crate, which must not stop
    // him again.
    Pass(1.7);
    EXPECT_GT(runner->Speed(), 0);
    EXPECT_GT(runner->node->Position().z, crate->Position().z);

    // By himself he jumps over the next one.
    runner->SetSteered(false);
    Lay("Crate", 12);
    Pass(1);
    EXPECT_GT(runner->Speed(), 0);
}

TEST_F(Gallery, TheStreetNeverEnds) {
    Node* walker = Node::Make("Walker");
    Node* street = Node::Make("Belt");
    // Five pieces of 10, each with a coin. That is enough to cover the 25 ahead and the piece he
    // stands on.
    for (const char* name : {"a", "b", "c", "d", "e"}) Node::Make("coin", Node::Make(name, street));
    auto* belt = street->Add<GalleryBelt>();
    belt->length = 10;
    belt->ahead = 25;
    belt->behind = 0;
    belt->runner = walker;
    Pass(0.01);
    // Steps of 3 are shorter than a piece, so every piece is seen from several places.
    for (float z = 0; z < 200; z += 3) {
        walker->SetPosition({0, 0, z});
        Pass(0.01);
        std::vector<float> places;
        for (Node* piece : street->Children()) {
            if (!piece->IsActive()) continue;
            places.push_back(piece->Position().z);
            // Coins behind the walker are switched off as if taken. A piece that the belt moves to
            // the front has to bring its coin back.
            if (piece->Position().z < z)
                piece->Child(0)->SetActive(false);
            else
                EXPECT_TRUE(piece->Child(0)->IsActive()) << "what was taken comes again";
        }
        std::ranges::sort(places);
        ASSERT_THAT(places, testing::SizeIs(testing::Ge(3)));
        // The first piece begins at or before the walker, the last ends at least 25 ahead, and
        // each follows the one before by exactly 10, so there is neither gap nor overlap.
        EXPECT_LE(places.front(), z);
        EXPECT_GE(places.back() + 10, z + 25);
        for (size_t i = 1; i < places.size(); i++) EXPECT_EQ(places[i], places[i - 1] + 10);
    }
}

TEST_F(Gallery, TheWayBackToTheOriginIsNotSeen) {
    // Starts shortly before the place where everything is moved back, to spare the long run there.
    runner->node->SetPosition({0, 0, 4790});
    Pass(0.5);
    EXPECT_GT(runner->node->Position().z, 4795);
    // Ends with the frame in which the runner has been moved back. That frame is checked too,
    // because the checks follow Pass: camera and street must have moved along with him in the same
    // frame.
    while (runner->node->Position().z > 4000) {
        Pass(0.01);
        float here = runner->node->Position().z;
        EXPECT_LT(std::abs(World::First<Camera>()->node->Position().z - here), 6);
        const std::vector<Node*>& pieces = World::Find("Street")->Children();
        // A little behind him, at his feet and far ahead: an active piece, 24 long, has to lie
        // under each.
        for (float z : {here - 5, here, here + 100}) {
            EXPECT_TRUE(std::ranges::any_of(pieces, [z](Node* piece) {
                return piece->IsActive() && piece->Position().z <= z && z < piece->Position().z + 24;
            })) << z;
        }
    }
}

}  // namespace
}  // namespace game
