/*
 * Runs controls that are called anew in each drawing and return what became of them, and feeds
 * them touches, text and wheel turns. Show hands a function to the Tool, whose OnDrawGui calls it;
 * NextFrame runs the world and then draws the Gui. Where it matters which touches get through, a
 * button of the screen lies below and Clicked tells of it. Most of the functions capture locals of
 * the test by reference, so they must not be drawn once those are gone.
 */
#include "engine/ui/Gui.h"
#include "tests/engine/graphics/GraphicsTest.h"
#include "tests/engine/ui/UiTest.h"

namespace engine {
namespace {

struct Tool : Component {
    // Must be set before the first drawing, since calling an empty std::function throws.
    std::function<void()> draw;
    void OnDrawGui() override { draw(); }
};

// What is drawn needs its shaders.
struct Shaders : GraphicsTest {
    using GraphicsTest::SetUpTestSuite;
};

class GuiControls : public UiTest {
protected:
    // Googletest calls this once, before the first test of the suite. The setup is that of
    // GraphicsTest, reached by way of Shaders, as this fixture is a UiTest.
    static void SetUpTestSuite() { Shaders::SetUpTestSuite(); }

    GuiControls() { tool = Node::Make("Tool")->Add<Tool>(); }

    // Draws this from now on.
    void Show(std::function<void()> draw) {
        tool->draw = std::move(draw);
        NextFrame();
    }
    static void NextFrame() {
        RunFrames();
        Gui::Draw();
    }
    // At a point from the upper left corner.
    static void Feed(TouchPhase phase, Vector2 point) {
        // Input counts y from the bottom of the screen, which is 1920 high.
        Input::FeedTouch(0, phase, {point.x, 1920 - point.y});
        // Two frames, so that what takes a frame to get through has arrived when the test looks.
        NextFrame();
        NextFrame();
    }
    static void Tap(Vector2 point) {
        Feed(TouchPhase::Began, point);
        Feed(TouchPhase::Ended, point);
    }

    Tool* tool;
};

TEST_F(GuiControls, OnlyTheControlIsPressedWhereItIsSeen) {
    MakeButton(screen, {0, 0}, {1080, 1920}, "below");
    int presses = 0;
    Show([&] {
        GuiTransform larger(glm::scale(Matrix(1), Vector3(2, 2, 1)));
        if (Gui::Button({100, 100, 50, 20}, "Press")) presses++;
    });
    // Doubled, the button covers x 200 to 300 and y 200 to 240. The later tap at {140, 110} would
    // meet it only at its plain size, so it goes to the button below.
    Tap({290, 230});
    EXPECT_EQ(presses, 1);
    EXPECT_EQ(Clicked(), "");
    Tap({140, 110});
    EXPECT_EQ(presses, 1);
    EXPECT_EQ(Clicked(), "below ");

    // A box takes touches only when it is to.
    Show([] { Gui::Box({0, 0, 50, 50}), Gui::Box({50, 0, 50, 50}, nullptr, true); });
    Tap({25, 25});
    EXPECT_EQ(Clicked(), "below ");
    Tap({75, 25});
    EXPECT_EQ(Clicked(), "");
}

TEST_F(GuiControls, TransformsEndWithTheirBlock) {
    int presses = 0;
    LogCapture log;
    auto* other = Node::Make("Other")->Add<Tool>();
    other->draw = [&] { presses += Gui::Button({10, 10, 20, 20}, "x"); };
    Show([] {
        // The exception unwinds the block and this shift with it. If the shift stayed, the other
        // tool's button could end up at x 510 to 530, where the tap misses it.
        GuiTransform moved(glm::translate(Matrix(1), Vector3(500, 0, 0)));
        throw std::runtime_error("in between");
    });
    Tap({20, 20});
    EXPECT_EQ(presses, 1);
}

TEST_F(GuiControls, EachTakesItsOldValueAndGivesTheNewOne) {
    bool on = false;
    float value = 0;
    Show([&] {
        on = Gui::Toggle({0, 0, 100, 30}, on, "on");
        value = Gui::Slider({0, 50, 112, 20}, value, 0, 10);
    });
    Tap({10, 15});
    EXPECT_TRUE(on);
    Tap({10, 15});
    EXPECT_FALSE(on);
    // 56 is the middle of 112, hence half of the range.
    Feed(TouchPhase::Began, {56, 60});
    EXPECT_NEAR(value, 5, 0.01f);
    Feed(TouchPhase::Moved, {500, 300});  // it holds on
    EXPECT_EQ(value, 10);
    Feed(TouchPhase::Ended, {500, 300});

    // Two that stand at the same place of different surroundings.
    float other = 0;
    Show([&] {
        value = Gui::Slider({0, 50, 112, 20}, value, 0, 10);
        GuiTransform moved(glm::translate(Matrix(1), Vector3(0, 100, 0)));
        other = Gui::Slider({0, 50, 112, 20}, other, 0, 10);
    });
    // The shift puts the second slider at y 150 to 170. Both have the same rectangle, so that
    // alone can't tell whose touch it is.
    Tap({56, 160});
    EXPECT_EQ(value, 10);
    EXPECT_NEAR(other, 5, 0.01f);
}

TEST_F(GuiControls, TypingStaysWithItsField) {
    std::string first = "1", second = "2";
    bool more = false;
    Show([&] {
        // The new field comes first and the others move down by 50, so neither order nor place may
        // decide which field is being typed in.
        if (more) Gui::TextField({0, 100, 100, 30}, "new", "");
        float y = more ? 50 : 0;
        first = Gui::TextField({0, y, 100, 30}, "first", first);
        second = Gui::TextField({200, y, 100, 30}, "second", second);
    });
    Tap({290, 15});
    Input::FeedText("3");
    NextFrame();
    more = true;
    NextFrame();
    Input::FeedText("4");
    NextFrame();
    Input::FeedKey(Key::Backspace, true);
    NextFrame();
    EXPECT_EQ(first, "1");
    EXPECT_EQ(second, "23");
    Tap({600, 600});  // elsewhere
    Input::FeedText("5");
    NextFrame();
    EXPECT_EQ(second, "23");
}

TEST_F(GuiControls, ScrollViewsShowAPart) {
    Vector2 outer{0, 0}, inner{0, 0};
    std::string pressed;
    Show([&] {
        GuiScroll view({0, 0, 115, 100}, {100, 1000}, outer);
        for (int i = 0; i < 10; i++)
            if (Gui::Button({0, i * 100.0f, 50, 50}, "row")) pressed += std::to_string(i);
        GuiScroll nested({50, 0, 50, 50}, {30, 500}, inner);
    });
    MakeButton(screen, {0, 0}, {1080, 1920}, "below");
    Tap({25, 125});  // the second row is out of sight
    EXPECT_EQ(pressed, "");
    EXPECT_EQ(Clicked(), "below ");

    auto turnWheel = [](Vector2 point) {
        Input::FeedPointer({point.x, 1920 - point.y});
        Input::FeedWheel(-2);
        NextFrame();
    };
    turnWheel({25, 25});
    // Two steps of the wheel move the content by 120. The tap at y 90 then meets 210 in the
    // content, which is row 2 at 200 to 250.
    EXPECT_EQ(outer.y, 120);
    Tap({25, 90});
    EXPECT_EQ(pressed, "2");
    outer.y = 0;
    NextFrame();
    // The nested view is in sight again now that outer.y is 0. It takes the wheel, and the outer
    // one stays where it is.
    turnWheel({60, 25});
    EXPECT_EQ(inner.y, 120);
    EXPECT_EQ(outer.y, 0);
    Tap({110, 95});  // the lower end of its bar
    // The furthest it goes: 1000 of content less the 100 in view. The bar takes the 15 units to
    // the right of the content.
    EXPECT_EQ(outer.y, 900);
}

}  // namespace
}  // namespace engine
