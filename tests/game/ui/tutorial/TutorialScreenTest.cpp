/*
 * Checks the tutorial panel: which hints are visible after each named operation, and when the keys
 * are shown. Both tests build the panel with named nodes as hints, open it and compare the names
 * of the active ones. The operations go in by name through the panel manager.
 */
#include "game/ui/tutorial/Types.h"
#include "game/ui/tutorial/UiCanvas_Tutorial.h"
#include "tests/game/ui/GameUiTest.h"

namespace game {
namespace {

class TutorialScreen : public GameUiTest {
protected:
    TutorialScreen() {
        static const bool isRegistered = (RegisterTutorialTypes(), true);
        (void)isRegistered;
    }
    // Lists the active direct children in the order they were made. What lies deeper, such as the
    // finger of the hand, isn't listed.
    static std::string Shown(const Node& panel) {
        std::string names;
        for (const Node* hint : panel.Children())
            if (hint->IsActive()) names += hint->Name() + " ";
        return names;
    }
};

// Clips and other screens ask for them by name.
TEST_F(TutorialScreen, ShowsAndHidesEachHint) {
    auto& made = AddScreen<UiCanvas_Tutorial>(PanelId::UiCanvas_Tutorial, true);
    for (auto [name, hint] : {std::pair{"Dark", &made.PanelDarken},
                              {"Left", &made.SwipeLeft},
                              {"Up", &made.SwipeUp},
                              {"Glide", &made.GlideInfo},
                              {"Glove", &made.GloveInfo},
                              {"Stunt", &made.StuntInfo},
                              {"Letter", &made.LetterInfo}}) {
        *hint = Node::Make(name, made.node);
        (*hint)->SetActive(false);
    }
    Node::Make("Text", made.SwipeUp.Get())->Add<Label>();
    // The hand is left active, unlike the hints above, so the empty list after opening shows that
    // the panel hides it itself.
    Node* hand = Node::Make("Hand", made.node);
    Node::Make("Finger", hand);
    made.TutorialHand = hand->Add<StateMachine>();

    Node& panel = *panels->ShowGUIPanel(PanelId::UiCanvas_Tutorial)->node;
    EXPECT_EQ(Shown(panel), "");
    struct Case {
        const char *operation, *argument, *shown;
    };
    // Each case builds on the one before, so their order matters. "1" darkens the screen for the
    // swipe and "0" doesn't. Hiding the glide hint takes the darkness along, and HideAll leaves
    // the two swipes standing.
    for (const Case& each : {Case{"ShowSwipeLeft", "", "Left "},
                             {"ShowSwipeUp", "0", "Left Up "},
                             {"ShowSwipeUp", "1", "Dark Left Up "},
                             {"ShowGlideInfo", "", "Dark Left Up Glide "},
                             {"HideGlideInfo", "", "Left Up "},
                             {"ShowLetterInfo", "S", "Dark Left Up Letter "},
                             {"ShowTutorialHand", "Point", "Dark Left Up Letter Hand "},
                             {"HideAll", "", "Left Up "}}) {
        EXPECT_TRUE(panels->CallPanel(PanelId::UiCanvas_Tutorial, each.operation, each.argument));
        EXPECT_EQ(Shown(panel), each.shown) << each.operation;
    }
}

TEST_F(TutorialScreen, ShowsKeysToWhoHasAKeyboardAtHand) {
    auto& made = AddScreen<UiCanvas_Tutorial>(PanelId::UiCanvas_Tutorial, true);
    made.Keys = {Node::Make("Key", made.node)};
    Node& panel = *panels->ShowGUIPanel(PanelId::UiCanvas_Tutorial)->node;
    auto shown = [&] {
        RunFrames(2);
        return Shown(panel);
    };
    EXPECT_EQ(shown(), "Key ") << "without a touch screen";
    Input::SetTouchScreen(true);
    EXPECT_EQ(shown(), "");
    // The last thing used decides: a key brings the hints back despite the touch screen, and a
    // touch hides them again.
    Input::FeedKey(Key::A, true);
    EXPECT_EQ(shown(), "Key ");
    Input::FeedTouch(1, TouchPhase::Began, {5, 5});
    EXPECT_EQ(shown(), "");
    // The input state is shared by the whole program, so it is put back for the tests that follow.
    Input::SetTouchScreen(false);
}

}  // namespace
}  // namespace game
