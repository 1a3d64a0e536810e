/*
 * Drives toggles, text inputs, dropdowns and press effects as a player would: input is fed through
 * the fixture, frames run, and then the state of the widget and what its listeners heard are
 * compared. Most widgets sit in the middle of the screen, so that a tap there hits them, and have
 * an Image to be touched on. Listeners append to a string, which checks the number and the order
 * of the calls at once.
 */
#include "engine/scene/Template.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/PressEffect.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/ui/UiTest.h"

namespace engine {
namespace {

// Half of the fixture's 1080 x 1920, where a rectangle at {0, 0} on the screen has its centre.
constexpr Vector2 Middle{540, 960};

class Widgets : public UiTest {};

TEST_F(Widgets, ToggleChangesWithEachClick) {
    Node* node = MakeRectangle(screen, {0, 0}, {100, 100});
    node->Add<Image>();
    auto* toggle = node->Add<Toggle>();
    toggle->mark = MakeRectangle(node, {0, 0}, {50, 50});
    std::string heard;
    toggle->onChange.Add([&](bool on) { heard += on ? "on " : "off "; });
    // A change from code is announced like a click, which is the first "on " below.
    toggle->SetOn(true);
    Tap(Middle);
    EXPECT_FALSE(toggle->mark->IsActive());
    Tap(Middle);
    EXPECT_TRUE(toggle->mark->IsActive());
    EXPECT_EQ(heard, "on off on ");
}

TEST_F(Widgets, TextInputTakesKeysFromClickToEnter) {
    Node* node = MakeRectangle(screen, {0, 0}, {100, 100});
    node->Add<Image>();
    auto* input = node->Add<TextInput>();
    std::string ended;
    input->onEnd.Add([&](const std::string& text) { ended += text + " "; });
    // Presses and releases the key in separate frames, so that the next call is a new press.
    auto type = [](std::string_view text, Key key = Key::None) {
        Input::FeedText(text);
        Input::FeedKey(key, true);
        RunFrames();
        Input::FeedKey(key, false);
        RunFrames();
    };
    type("x");
    // Nothing is taken before the first click.
    EXPECT_EQ(input->Text(), "");
    Tap(Middle);
    type("4ü");
    // Must take away the whole ü, which is two bytes in UTF-8. Were the letter refused, this would
    // delete the 4 and leave only "2".
    type("", Key::Backspace);
    type("2", Key::Enter);
    type("x");
    EXPECT_EQ(input->Text(), "42");
    Tap(Middle);
    // The second click goes on with the old text, so this makes "420".
    type("0");
    // The input reaches only 50 to each side, so a tap 200 away ends the typing as Enter does.
    Tap(Middle + Vector2(200, 0));  // elsewhere
    type("x");
    EXPECT_EQ(ended, "42 420 ");
}

TEST_F(Widgets, DropdownOffersItsOptions) {
    Node* node = MakeRectangle(screen, {0, 0}, {100, 100});
    node->Add<Image>();
    auto* dropdown = node->Add<Dropdown>();
    Node* row = MakeButton(screen, {0, 200}, {100, 100}, "row");
    // The row is only the pattern for the options; it stays a child of the screen and is counted
    // below.
    row->SetActive(false);
    dropdown->row = row;
    int heard = -1;
    dropdown->onChange.Add([&](int value) { heard = value; });
    Tap(Middle);
    // The widget and the row: without options a click adds nothing.
    EXPECT_EQ(screen->ChildCount(), 2);  // there is none

    dropdown->options = {"a", "b", "c"};
    Tap(Middle);
    EXPECT_EQ(screen->ChildCount(), 5);
    // Three copies follow the two children, so child 4 is the last option, with value 2.
    EXPECT_TRUE(EventSystem::Click(screen->Child(4)));
    RunFrames();
    EXPECT_EQ(heard, 2);
    EXPECT_EQ(screen->ChildCount(), 2);
    dropdown->SetValue(7);
    // A value behind the last option ends up at the last one.
    EXPECT_EQ(dropdown->Value(), 2);
}

TEST_F(Widgets, PressedButtonComesBackToItsPlace) {
    Node* node = MakeButton(screen, {0, 0}, {200, 100}, "button");
    Node* content = MakeRectangle(node, {5, 6}, {100, 50});
    auto up = std::make_shared<Sprite>(), down = std::make_shared<Sprite>();
    node->Get<Image>()->sprite = up;
    auto* effect = node->Add<PressEffect>();
    effect->content = &At(content);
    effect->downSprite = down;
    // The effect has to move even while game time stands still.
    Time::SetScale(0);
    Touch(TouchPhase::Began, Middle);
    RunFrames(10);
    EXPECT_EQ(node->Get<Image>()->sprite, down);
    // Pressed, the content is 8 lower: 6 - 8 = -2.
    ExpectNear(content->LocalPosition(), {5, -2});
    Touch(TouchPhase::Ended, Middle);
    RunFrames(5);
    // On the way back the button is for a while larger than it was, before it settles at 1.
    EXPECT_GT(node->LocalScale().x, 1.01f);
    RunFrames(10);
    EXPECT_EQ(node->Get<Image>()->sprite, up);
    ExpectNear(content->LocalPosition(), {5, 6});
    EXPECT_NEAR(node->LocalScale().x, 1, 0.0001f);
    EXPECT_EQ(Clicked(), "button ");

    // Under the mouse it grows a little.
    auto sizeWithPointerAt = [&](Vector2 place) {
        Input::FeedPointer(place);
        RunFrames(10);
        return node->LocalScale().x;
    };
    EXPECT_NEAR(sizeWithPointerAt(Middle + Vector2(20, 0)), 1.03f, 0.0001f);
    // 300 is beyond the half width of 100, so the pointer has left the button.
    EXPECT_NEAR(sizeWithPointerAt(Middle + Vector2(300, 0)), 1, 0.0001f);

    // Also when the finger is not heard of again.
    Touch(TouchPhase::Began, Middle);
    RunFrames(10);
    // With the event system off no end of the touch arrives. The button must come back by itself,
    // and that is no click.
    EventSystem::Current()->SetEnabled(false);
    RunFrames(20);
    ExpectNear(content->LocalPosition(), {5, 6});
    EXPECT_EQ(Clicked(), "");
}

}  // namespace
}  // namespace engine
