/*
 * Sends touches, wheel turns and clicks from code through the event system and checks who answers.
 * Buttons made by MakeButton note their name when clicked, and Clicked returns the names since it
 * was last asked, so a test asks after each step to start the next one afresh. Pointers tests
 * which graphic takes a touch. Dragging adds a scroll view with a button inside it, to test how
 * presses, drags and gliding share the same touches. Places are given from the middle of the
 * screen, for the buttons as for the taps.
 */
#include "engine/scene/World.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "tests/engine/ui/UiTest.h"

namespace engine {
namespace {

// Half of the 1080 x 1920 screen. Its y grows upwards, as that of the rectangles does.
constexpr Vector2 Middle{540, 960};

class Pointers : public UiTest {};

TEST_F(Pointers, OnlyTheTopmostIsClicked) {
    MakeButton(screen, {0, 0}, {200, 200}, "behind");
    Node* front = MakeCanvas("Front");
    MakeButton(front, {0, 0}, {100, 100}, "front");
    Tap(Middle);
    EXPECT_EQ(Clicked(), "front ");
    // The front button reaches 50 to the side and the one behind 100, so 80 meets just the latter.
    Tap(Middle + Vector2(80, 0));
    EXPECT_EQ(Clicked(), "behind ");

    // Without its raycaster the front canvas is still there, but lets touches through.
    front->Get<Raycaster>()->SetEnabled(false);
    Tap(Middle);
    EXPECT_EQ(Clicked(), "behind ");
    front->Get<Raycaster>()->SetEnabled(true);
    screen->Get<Canvas>()->order = 1;
    Tap(Middle);
    EXPECT_EQ(Clicked(), "behind ");

    // Whatever can't be seen still takes the touch; and so does a child, for its parent.
    MakeRectangle(screen, {0, 0}, {50, 50})->Add<Image>()->color.a = 0;
    Tap(Middle);
    EXPECT_EQ(Clicked(), "");
    // A graphic without a button of its own passes the click on to the button above it in the
    // tree.
    MakeRectangle(screen->Find("behind"), {80, 0}, {10, 10})->Add<Graphic>();
    Tap(Middle + Vector2(80, 0));
    EXPECT_EQ(Clicked(), "behind ");
}

TEST_F(Pointers, DownAndUpMustMeetTheSameTaker) {
    Node* left = MakeButton(screen, {-100, 0}, {100, 100}, "left");
    MakeButton(screen, {100, 0}, {100, 100}, "right");
    // The buttons reach from 50 to 150 on either side, so both points lie in the middle of one.
    Vector2 onLeft = Middle - Vector2(100, 0), onRight = Middle + Vector2(100, 0);
    Touch(TouchPhase::Began, onLeft);
    Touch(TouchPhase::Ended, onRight);
    EXPECT_EQ(Clicked(), "");
    Touch(TouchPhase::Began, onLeft);
    Touch(TouchPhase::Cancelled, onLeft);
    EXPECT_EQ(Clicked(), "");
    Touch(TouchPhase::Began, onLeft);
    // Leaving the button and coming back doesn't spoil the click; what counts is where the touch
    // begins and ends.
    Touch(TouchPhase::Moved, onRight);
    Touch(TouchPhase::Ended, onLeft);
    EXPECT_EQ(Clicked(), "left ");

    // Two touches at once, told apart by their number, each with its own press.
    Touch(TouchPhase::Began, onLeft, 0);
    Touch(TouchPhase::Began, onRight, 1);
    Touch(TouchPhase::Ended, onLeft, 0);
    Touch(TouchPhase::Ended, onRight, 1);
    EXPECT_EQ(Clicked(), "left right ");

    Touch(TouchPhase::Began, onLeft);
    // The pressed button is gone before the touch ends, so the press must be dropped and not
    // delivered to a dead node.
    DestroyNow(left);
    Touch(TouchPhase::Ended, onLeft);
    EXPECT_EQ(Clicked(), "");
}

TEST_F(Pointers, HandlerMayEndItsPanel) {
    MakeButton(screen, {0, 0}, {200, 200}, "behind");
    Node* panel = MakeCanvas("Panel");
    Node* close = MakeButton(panel, {0, 0}, {100, 100}, "close");
    // The button dies in the middle of its own event, and the listener added after this one must
    // still run. That one uses the test and not the panel, which no longer exists by then.
    close->Get<Button>()->onClick.Add([panel] { DestroyNow(panel); });
    close->Get<Button>()->onClick.Add([this] { clicks += "last "; });
    Tap(Middle);
    EXPECT_EQ(Clicked(), "close last ");
    Tap(Middle);
    EXPECT_EQ(Clicked(), "behind ");
}

TEST_F(Pointers, MirroredAndTurnedAreClickableWhereTheyAreSeen) {
    Node* holder = MakeRectangle(screen, {0, 0}, {10, 10});
    MakeButton(holder, {100, 0}, {40, 20}, "button");
    holder->SetLocalScale({-1, 1, 1});
    Tap(Middle + Vector2(100, 0));
    EXPECT_EQ(Clicked(), "");
    // Mirrored, the button covers -120 to -80. At 115 the tap is near its outer edge, which a
    // wrong width would miss.
    Tap(Middle - Vector2(115, 0));
    EXPECT_EQ(Clicked(), "button ");
    holder->SetLocalAngles({0, 0, 90});
    // Turned by 90 degrees as well, it lies below the middle, with its 40 units upright from -120
    // to -80. At its plain height of 20 it would end at -110.
    Tap(Middle - Vector2(0, 115));
    EXPECT_EQ(Clicked(), "button ");
}

TEST_F(Pointers, MasksHideFromTouches) {
    Node* mask = MakeRectangle(screen, {0, 0}, {100, 100});
    mask->Add<Mask>();
    MakeButton(mask, {50, 0}, {100, 100}, "button");
    // The mask reaches to 50 and the button from 0 to 100. So 40 lies in both, and 60 in the
    // button alone.
    Tap(Middle + Vector2(40, 0));
    EXPECT_EQ(Clicked(), "button ");
    Tap(Middle + Vector2(60, 0));
    EXPECT_EQ(Clicked(), "");
    mask->Get<Mask>()->SetEnabled(false);
    Tap(Middle + Vector2(60, 0));
    EXPECT_EQ(Clicked(), "button ");
}

TEST_F(Pointers, NothingWithoutAnEventSystem) {
    MakeButton(screen, {0, 0}, {100, 100}, "button");
    std::vector<Ref<Graphic>> hits;
    EventSystem::Raycast(Middle, hits);
    EXPECT_EQ(hits.size(), 1);
    Destroy(EventSystem::Current()->node);
    // Destroy takes effect with the frame, unlike DestroyNow, so one has to run first.
    RunFrames();
    // The hit from before is still in the list, so this also shows that Raycast empties it.
    EventSystem::Raycast(Middle, hits);
    EXPECT_TRUE(hits.empty());
    EXPECT_EQ(EventSystem::Current(), nullptr);
    Tap(Middle);
    EXPECT_EQ(Clicked(), "");
}

TEST_F(Pointers, CodeClicksLikeAPointer) {
    Node* button = MakeButton(screen, {0, 0}, {100, 100}, "button");
    EXPECT_TRUE(EventSystem::Click(button));
    EXPECT_EQ(Clicked(), "button ");
    MakeRectangle(screen, {0, 0}, {500, 500})->Add<Image>();
    // The image covers the button, so a pointer couldn't reach it, and Click reports that by
    // returning false.
    EXPECT_FALSE(EventSystem::Click(button));
    EXPECT_EQ(Clicked(), "");
}

// ---------------------------------------------------------------------------------------------------- what is dragged

class Dragging : public UiTest {
protected:
    Dragging() {
        Node* node = MakeRectangle(screen, {0, 0}, {400, 600});
        node->Add<Image>();
        view = node->Add<ScrollView>();
        Node* list = MakeRectangle(node, {0, 0}, {400, 1600});
        view->content = &At(list);
        // A y of 1 is the upper end and 0 the lower. The list's middle is then 500 below that of
        // the view, which brings the button, 500 above the list's middle, right under Middle.
        view->SetPosition({0, 1});
        MakeButton(list, {0, 500}, {300, 100}, "button");
    }

    ScrollView* view;
};

TEST_F(Dragging, BeyondTheThresholdADragWins) {
    EventSystem::Current()->dragThreshold = 30;
    Touch(TouchPhase::Began, Middle);
    // 5 is less than the threshold of 30, so the touch remains a press and nothing scrolls.
    Touch(TouchPhase::Moved, Middle + Vector2(0, 5));
    Touch(TouchPhase::Ended, Middle + Vector2(0, 5));
    EXPECT_EQ(Clicked(), "button ");
    EXPECT_EQ(view->Position().y, 1);

    Touch(TouchPhase::Began, Middle);
    Touch(TouchPhase::Moved, Middle + Vector2(0, 50));
    Touch(TouchPhase::Moved, Middle + Vector2(0, 150));
    // The touch went 150, of which 120 count. The content has 1600 - 600 = 1000 to go, so the
    // position falls by 0.12.
    EXPECT_NEAR(view->Position().y, 0.88f, 0.001f);  // all but the threshold
    Touch(TouchPhase::Ended, Middle + Vector2(0, 150));
    EXPECT_EQ(Clicked(), "");
    EXPECT_GT(view->velocity.y, 0);
    float before = view->Position().y;
    RunFrames(10);
    EXPECT_LT(view->Position().y, before);  // it glides on, and comes to rest
    // Ten seconds of frames, after which the speed has to be exactly 0 and not just small.
    RunFrames(600);
    EXPECT_EQ(view->velocity.y, 0);
}

TEST_F(Dragging, ContentComesBackFromBeyondItsEnds) {
    // With the scale at 0 the game's time stands still, yet the content must come back. The
    // fixture sets the scale to 1 again at the end.
    Time::SetScale(0);
    for (ScrollMovement movement : {ScrollMovement::Elastic, ScrollMovement::Clamped}) {
        view->movement = movement;
        Touch(TouchPhase::Began, Middle);
        Touch(TouchPhase::Moved, Middle + Vector2(0, -50));
        Touch(TouchPhase::Moved, Middle + Vector2(0, -250));
        bool beyond = view->Position().y > 1.01f;
        // Pulled down at the upper end, elastic content follows the touch past its end, while
        // clamped content stays.
        EXPECT_EQ(beyond, movement == ScrollMovement::Elastic);
        Touch(TouchPhase::Ended, Middle + Vector2(0, -250));
        RunFrames(120);
        EXPECT_NEAR(view->Position().y, 1, 0.0001f);
    }
    At(view->content->node).SetSize({400, 200});  // too short to be scrolled
    RunFrames(120);
    // Short content rests at the upper edge: 300 less half of its 200 is 200.
    EXPECT_NEAR(view->content->node->LocalPosition().y, 200, 0.1f);
    EXPECT_EQ(view->Position().y, 1);
}

TEST_F(Dragging, ListenersHearEachNewPosition) {
    std::vector<float> heard;
    view->onScroll.Add([&](Vector2 position) { heard.push_back(position.y); });
    RunFrames(3);
    // The position set by the fixture came before the listener, and frames without a change tell
    // nothing.
    EXPECT_TRUE(heard.empty());
    view->SetPosition({0, 0.25f});
    RunFrames(3);
    // Three frames ran, but the one change is heard once.
    EXPECT_EQ(heard, std::vector{0.25f});
    // The wheel goes to what is under the pointer, so the pointer is put over the view first.
    Input::FeedPointer(Middle);
    Input::FeedWheel(1);
    RunFrames();
    EXPECT_GT(view->Position().y, 0.25f);
    view->vertical = false;
    float before = view->Position().y;
    Input::FeedWheel(1);
    RunFrames();
    EXPECT_EQ(view->Position().y, before);
}

TEST_F(Dragging, SliderTakesPressAndDrag) {
    Node* node = MakeRectangle(screen, {0, 0}, {200, 40});
    node->Add<Image>();
    auto* slider = node->Add<Slider>();
    slider->maximum = 100;
    slider->wholeNumbers = true;
    std::string heard;
    slider->onChange.Add([&](float value) { heard += fmt::format("{} ", value); });
    Touch(TouchPhase::Began, Middle);
    // The slider is 200 wide, so this is (100 + 50.4) / 200 of 100, or 75.2, which becomes 75. The
    // 90 upwards leaves the slider, but it holds on to the touch.
    Touch(TouchPhase::Moved, Middle + Vector2(50.4f, 90));
    Touch(TouchPhase::Moved, Middle + Vector2(500, 90));
    Touch(TouchPhase::Ended, Middle + Vector2(500, 90));
    slider->SetValue(100);
    slider->SetValue(-3);
    // The press alone gives 50, and the far move stops at 100. Setting 100 again is no change and
    // isn't heard; -3 becomes the lower end, 0.
    EXPECT_EQ(heard, "50 75 100 0 ");
}

// ---------------------------------------------------------------------------------------------------- what data binds

struct Taker : Component {
    std::string taken;
    void Buy(const std::string& what, int count) { taken += fmt::format("{} {} ", what, count); }
};

TEST_F(Pointers, DataBindsOperations) {
    ComponentType::Register<Taker>("Taker").Operation("Buy", &Taker::Buy);
    auto* taker = Node::Make("Shop")->Add<Taker>();
    Node* node = MakeButton(screen, {0, 0}, {100, 100}, "button");
    // The one text serves both parameters of Buy, as the string "12" and as the number 12. The
    // second call names an operation that nothing offers.
    node->Get<Button>()->calls = {{.target = taker->node, .operation = "Buy", .text = "12"}, {.operation = "Sell"}};
    LogCapture log;
    Tap(Middle);
    EXPECT_EQ(taker->taken, "12 12 ");
    // The unknown operation leaves a message and nothing worse: Buy has run, and the button's own
    // click is noted as usual.
    EXPECT_EQ(log.Count("no operation \"Sell\""), 1);
    EXPECT_EQ(Clicked(), "button ");
}

}  // namespace
}  // namespace engine
