/*
 * Operates the debug window as a hand would, with touches, keys and the wheel, and checks what it
 * draws and which state it is left in. The fixture switches the window on, adds it to the running
 * game and draws the Gui after each frame. Input that was fed takes effect only when frames run,
 * so the tests alternate between the two. Most of them put in entries of their own, which note
 * their names when drawn.
 */
#include "game/debug/DebugWindow.h"

#include "engine/ui/Canvas.h"
#include "game/debug/DebugForCore.h"
#include "tests/engine/graphics/GraphicsTest.h"
#include "tests/game/app/CoreTest.h"

namespace game {
namespace {

// What is drawn needs its shaders.
struct Shaders : GraphicsTest {
    using GraphicsTest::SetUpTestSuite;
};

// A screen on which a pixel is a unit of the window.
class DebugWindows : public CoreTest {
protected:
    // Runs once before the first of these tests. The fixture descends from CoreTest, so it reaches
    // the preparation of the graphics through Shaders, which makes it public.
    static void SetUpTestSuite() { Shaders::SetUpTestSuite(); }

    DebugWindows() {
        Canvas::SetScreenSize({1000, 680});
        Input::SetTouchScreen(true);
        Frame::Join(Phase::Input, Gui::TakeTouches);
        auto features = std::make_shared<FeatureOnOff>();
        features->debug_window = true;
        // The switch has to be on before the window is added and the first frame runs.
        // DebugWindow::instance is read only after AddWindow.
        Settings::instance->UseFeatures(features);
        debug.AddWindow(main->node, false);
        window = DebugWindow::instance;
        RunFrames();
    }
    ~DebugWindows() override {
        // Touch screen and time scale belong to no single test. Left as they are, a scale of 0
        // would stop the time for the tests that follow.
        Input::SetTouchScreen(false);
        Time::SetScale(1);
    }

    static void RunFrames(int count = 1) {
        while (count-- > 0) {
            CoreTest::RunFrames();
            Gui::Draw();
        }
    }
    static void Touch(TouchPhase phase, std::initializer_list<Vector2> places) {
        int id = 0;
        // The place in the list is the number of the finger, so the same list with Ended lifts the
        // same fingers.
        for (Vector2 place : places) Input::FeedTouch(id++, phase, place);
    }
    static void Press(Vector2 fromUpperLeft) {
        for (TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
            // Touches count from the lower edge and the window from the upper one: 15 from above
            // is fed as 680 - 15 = 665. Frames run after each phase, so that press and release are
            // seen one after the other.
            Input::FeedTouch(0, phase, {fromUpperLeft.x, 680 - fromUpperLeft.y});
            RunFrames(2);
        }
    }
    // Notes what of it was drawn.
    DebugButton Entry(const std::string& name) {
        return DebugButton(name, {}, {}, [this](DebugButton& entry) {
            drawn += entry.text + " ";
            // Takes up a row like a usual entry, so the buttons beside the entries lie where Press
            // expects them.
            window->Advance({100, DebugWindow::rowHeight});
        });
    }
    std::string Drawn() {
        drawn.clear();
        RunFrames();
        return drawn;
    }

    DebugForCore debug;
    Ref<DebugWindow> window;
    std::string drawn;
};

TEST_F(DebugWindows, OpenByThreeFingersInTheMiddle) {
    struct {
        std::initializer_list<Vector2> fingers;
        int frames;
        bool opens;
    } cases[] = {
        {{{200, 200}, {300, 300}, {800, 500}}, 4, false},
        {{{200, 200}, {300, 300}, {800, 500}}, 5, true},
        {{{200, 200}, {300, 300}, {950, 500}}, 9, false},  // too far to the side
        {{{200, 200}, {300, 300}}, 9, false},
    };
    for (const auto& [fingers, frames, opens] : cases) {
        window->showGUI = false;
        // A case that opened the window leaves a waiting time behind, which would keep the next
        // one from opening it.
        window->toggleCooldown = 0;
        Touch(TouchPhase::Began, fingers);
        RunFrames(frames);
        Touch(TouchPhase::Ended, fingers);
        RunFrames(2);
        EXPECT_EQ(window->showGUI, opens) << frames;
    }

    // They close it again at once, but not before they have been lifted for half a second.
    const std::initializer_list<Vector2> fingers = {{200, 200}, {300, 300}, {800, 500}};
    window->toggleCooldown = 0;
    Touch(TouchPhase::Began, fingers);
    // Held for 60 frames, the fingers open the window once and don't shut it again.
    RunFrames(60);
    EXPECT_TRUE(window->showGUI);
    Touch(TouchPhase::Ended, fingers);
    // At 60 frames a second 32 are just over the half second. After that a single frame with the
    // fingers down is enough to close it.
    RunFrames(32);
    Touch(TouchPhase::Began, fingers);
    RunFrames();
    EXPECT_FALSE(window->showGUI);
}

TEST_F(DebugWindows, StayShutWithoutTheirSwitch) {
    Settings::instance->UseFeatures(std::make_shared<FeatureOnOff>());
    window->addButton(Entry("first"));
    for (bool shown : {false, true}) {
        // The state itself is set here, so the second round shows that even a window marked as
        // open draws nothing, and that the key changes neither state.
        window->showGUI = shown;
        Input::FeedKey(Key::F12, true);
        EXPECT_EQ(Drawn(), "");
        EXPECT_EQ(window->showGUI, shown);
        Input::FeedKey(Key::F12, false);
        RunFrames();
    }
}

TEST_F(DebugWindows, LeaveOnlyWhatIsPinned) {
    Input::FeedKey(Key::F12, true);
    RunFrames();
    ASSERT_TRUE(window->showGUI);
    for (const auto& entry : window->Entries()) window->removeButton(*entry);
    for (const char* name : {"first", "second", "third"}) window->addButton(Entry(name));
    EXPECT_EQ(Drawn(), "first second third ");
    // Filling the window again must not bring back the entries that were removed.
    debug.populateInGame();
    EXPECT_EQ(Drawn(), "first second third ");

    const Vector2 minimize{70, 15};
    Press({10, 135});  // "+" of the third one
    Press(minimize);
    EXPECT_EQ(Drawn(), "third ");
    // The rows are 40 apart. Minimized, the third entry moves from 135 up to the first row at 55.
    // Once it is released nothing is pinned, and the full list returns.
    Press({10, 55});  // its "-"
    EXPECT_EQ(Drawn(), "first second third ");

    window->removeButton(*window->GetDebugButton("second"));
    EXPECT_EQ(Drawn(), "first third ");
    EXPECT_EQ(window->GetDebugButton("second"), nullptr);
    Press({15, 15});  // "X"
    EXPECT_EQ(Drawn(), "");
    EXPECT_TRUE(debug.HasWindow());
}

// What was scrolled to is there again when all entries are.
TEST_F(DebugWindows, KeepTheirPlaceInTheList) {
    window->showGUI = true;
    for (const auto& entry : window->Entries()) window->removeButton(*entry);
    for (int i = 0; i < 40; i++) window->addButton(Entry(std::to_string(i)));
    RunFrames(2);
    auto pinTopmost = [&] {
        // Presses the "+" at a fixed height. In a list that isn't scrolled this is the second row,
        // entry "1", so another name proves that the wheel has moved it.
        Press({10, 95});
        return std::ranges::find(window->Entries(), true, [](const auto& entry) { return entry->ShowWhileMinimized; })->get();
    };
    // The pointer has to be over the list for the wheel to reach it.
    Input::FeedPointer({300, 680 - 150});
    Input::FeedWheel(-4);
    RunFrames(2);
    DebugButton* topmost = pinTopmost();
    EXPECT_NE(topmost->text, "1");
    for (int i = 0; i < 2; i++) Press({70, 15});  // "_"
    // Released first, since pinTopmost returns the first pinned entry it finds and would otherwise
    // find this one without a new press.
    topmost->ShowWhileMinimized = false;
    EXPECT_EQ(pinTopmost(), topmost);
}

TEST_F(DebugWindows, EndBeforeTheGameStarts) {
    Main::instance = {};
    // Both ways must end the window, so each round adds a new one.
    for (const char* entry : {"X", "1s in 1s"}) {  // the second one stands among others, which are drawn once more
        debug.AddWindow(Node::Make("Start"), true);
        RunFrames();
        EXPECT_TRUE(DebugWindow::instance->GetDebugButton("Debug asset bundle"));
        Gui::Click(entry);
        RunFrames(2);
        EXPECT_FALSE(debug.HasWindow()) << entry;
    }
}

TEST_F(DebugWindows, OpenPanels) {
    Input::FeedKey(Key::F12, true);
    RunFrames();
    // The buttons for the panels are drawn only while the entry is expanded, and Click needs them
    // to be there.
    window->GetDebugButton("Open panel")->Expanded = true;
    RunFrames(2);
    calls.Take();
    Gui::Click("UiCanvas_Settings");
    RunFrames();
    EXPECT_EQ(calls.Take(), "queue Event_OpenPanel 3\n");
}

TEST_F(DebugWindows, RunSingleFrames) {
    Time::SetScale(0);
    window->showGUI = true;
    RunFrames(2);
    // Five frames follow, but time moves on by only one of them, 1/60 of a second. The wanted
    // scale stays 0, so the game remains halted.
    window->StepOneFrame();
    const double before = Time::Now();
    RunFrames(5);
    EXPECT_NEAR(Time::Now() - before, 1 / 60.0, 1e-6);
    EXPECT_EQ(window->wantedTimeScale, 0);
}

}  // namespace
}  // namespace game
