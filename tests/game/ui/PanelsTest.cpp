/*
 * Checks the life of panels on the stack: they are queued, loaded, shown, closed and destroyed,
 * along with their effect on the input, size and background of what lies around them. Templates
 * are added first, then opened either over several frames by ShowGuiPanelAsync or at once by
 * ShowGUIPanel. The screens' trace tells which callbacks came and in which order. Several tests
 * change a template between two openings, which works because each opening makes a new panel.
 */
#include "engine/ui/AspectFitter.h"
#include "game/ui/panels/UIBackground.h"
#include "game/ui/panels/UIPanelAnimatorHelper.h"
#include "tests/game/ui/GameUiTest.h"

namespace game {
namespace {

using enum PanelId;
using testing::HasSubstr;

class Panels : public GameUiTest {
protected:
    // Makes a background template at the path built from its type, with a camera of its own that
    // starts switched off.
    void AddBackground(MenuBackgroundType type) {
        Node* root = AddTemplate("Prefabs/Menu_Backgrounds/" + NameOf(type))->root;
        root->Add<Rectangle>();
        root->Add<Canvas>();
        Node* camera = Node::Make("Camera", root);
        camera->Add<Camera>();
        camera->SetActive(false);
        root->Add<UIBackground>()->PanelCamera = camera;
    }
};

TEST_F(Panels, OpenWithTheirArgumentsAndClose) {
    AddPanel(UiCanvas_Shop);
    auto picture = std::make_shared<BundleAssetLoad>("picture", uint8_t{1});
    // The id is returned at once, while the panel still waits for its loads. The null pointer is
    // an empty place, which is done from the start.
    int id = panels->ShowGuiPanelAsync(UiCanvas_Shop, PanelArgs(UiCanvas_Home, 3, "text"), player->node, {picture, nullptr});
    RunFrames(5);
    EXPECT_EQ(Screen::Take(), "");  // the picture is still to come, the empty place isn't
    EXPECT_TRUE(panels->isPanelActiveOrLoading(id));
    // The test ends the load by hand, and one more frame is enough for init and show.
    picture->started = BundleAssetLoad::Done;
    RunFrames();
    EXPECT_EQ(Screen::Take(), "UiCanvas_Shop.init+2 UiCanvas_Shop.show ");
    EXPECT_EQ(Screen::lastArgs.Get<PanelId>(0), UiCanvas_Home);
    EXPECT_EQ(Screen::lastArgs.Get<std::string>(2), "text");
    // Argument 2 is a text, so asking for a number gives the fallback.
    EXPECT_EQ(Screen::lastArgs.Get<int>(2, -1), -1);
    EXPECT_EQ(panels->GetInstance(id)->linkedItem, player->node);

    panels->CloseGUIPanel(UiCanvas_Shop, false, false);
    // The panel leaves the active ones with the call itself. The callbacks are looked at one frame
    // later.
    EXPECT_FALSE(panels->isPanelActive(UiCanvas_Shop));
    RunFrames();
    EXPECT_EQ(Screen::Take(), "UiCanvas_Shop.closing UiCanvas_Shop.destroyed ");
}

TEST_F(Panels, LoadOneAfterTheOther) {
    AddPanel(UiCanvas_Home);
    AddPanel(UiCanvas_Shop);
    Open(UiCanvas_Home);
    // Refused ids return 0 and use up no number: Home was 1, and the next panel gets 2.
    for (PanelId refused : {PanelId::None, PanelId::COUNT, static_cast<PanelId>(200)})
        EXPECT_EQ(panels->ShowGuiPanelAsync(refused), 0);

    // The second one doesn't exist, and nobody is kept waiting.
    EXPECT_EQ(panels->ShowGuiPanelAsync(UiCanvas_Shop), 2);
    // RateMe has no template, but that shows only when its turn comes. It gets a number and a
    // place in the queue like the others.
    EXPECT_EQ(panels->ShowGuiPanelAsync(UiCanvas_RateMe), 3);
    EXPECT_EQ(panels->ShowGuiPanelAsync(UiCanvas_Home), 4);
    EXPECT_EQ(panels->loadingPanelsCount(), 3);
    EXPECT_EQ(panels->ActivePanelsDebug(),
              "UiCanvas_Home, UiCanvas_Shop(loading), UiCanvas_RateMe(queued), UiCanvas_Home(queued)");
    EXPECT_TRUE(TakesInput(panels->GetInstance(UiCanvas_Home)));  // until the next one is there
    // The clean-up of a run ends all routines of the shared scheduler.
    Routines().KillAll();
    RunFrames(12);
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_Home");
    // The new Home has number 4 and has replaced both the old one and the shop.
    EXPECT_EQ(panels->GetLatestPanel()->id, 4);
    EXPECT_EQ(panels->loadingPanelsCount(), 0);
}

TEST_F(Panels, ThatFailToOpenStayOnTheStack) {
    AddPanel(UiCanvas_Home).disableInputsWhenOpened = true;
    configs->uiSettings.MinimumPanelDisplayTime = 0.4f;
    Screen::throwsIn = "init";
    Open(UiCanvas_Home);
    // The exception ends in the log. The panel still counts as open, and the wait for input is set
    // even though init failed.
    EXPECT_TRUE(panels->isPanelActive(UiCanvas_Home));
    EXPECT_GT(events->inputPressDelay, 0);
    EXPECT_THAT(log.Text(), HasSubstr("no luck"));

    // And one that fails to close is gone all the same.
    Screen::throwsIn = "closing";
    panels->CloseAllGUIPanels(PanelId::None, false);
    RunFrames();
    // The node is gone although the callback threw, so a faulty screen can't stay in the way.
    EXPECT_EQ(panels->RuntimeUI->ChildCount(), 0);
}

TEST_F(Panels, OpenAtOnceOrNotAtAll) {
    AddPanel(UiCanvas_Home);
    AddPanel(UiCanvas_Settings);
    Open(UiCanvas_Home);
    // The missing panel is noticed before anything is closed, so Home stays.
    EXPECT_EQ(panels->ShowGUIPanel(UiCanvas_QuitMenu), nullptr);
    EXPECT_THAT(log.Text(), HasSubstr("there is no panel UiCanvas_QuitMenu"));
    EXPECT_TRUE(panels->isPanelActive(UiCanvas_Home));
    // Number 2, so the failed attempt used none. In the queue, a missing panel does take one.
    EXPECT_EQ(panels->ShowGUIPanel(UiCanvas_Settings)->id, 2);
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_Settings");
}

TEST_F(Panels, TakeTheInputOfOthers) {
    // Each row says how Home fares under a popup: whether it is hidden, whether it takes input
    // meanwhile, and whether it does again after the popup has closed. Only SwitchToScreenSpace
    // doesn't give the input back.
    struct {
        PanelInteraction interaction;
        bool isHidden, takesInput, takesInputAfterwards;
    } cases[] = {{PanelInteraction::None, false, false, true},
                 {PanelInteraction::HideOthersWhileVisible, true, false, true},
                 {PanelInteraction::HideOthersAndSwitchToScreenSpace, true, false, true},
                 {PanelInteraction::SwitchToScreenSpace, false, false, false}};
    AddPanel(UiCanvas_Home);
    for (auto& [interaction, isHidden, takesInput, takesInputAfterwards] : cases) {
        for (bool atOnce : {false, true}) {
            SCOPED_TRACE(fmt::format("{} {}", NameOf(interaction), atOnce));
            // Added anew in each round, as the interaction is part of the template.
            AddPanel(UiCanvas_Popup, true, interaction);
            GUIPanelBase* home = Open(UiCanvas_Home);
            atOnce ? panels->ShowGUIPanel(UiCanvas_Popup) : Open(UiCanvas_Popup);
            EXPECT_EQ(panels->activePanelCount(), 2);
            EXPECT_EQ(home->node->IsActive(), !isHidden);
            // Opened at once, this kind leaves the input of the others as it is.
            bool keepsInput = atOnce && interaction == PanelInteraction::SwitchToScreenSpace;
            EXPECT_EQ(TakesInput(home), takesInput || keepsInput);
            panels->CloseGUIPanel(UiCanvas_Popup, true, false);
            // Where the input was never taken, it's also there after closing.
            EXPECT_EQ(TakesInput(home), takesInputAfterwards || keepsInput);
        }
    }
}

TEST_F(Panels, WithATouchAreaBehindThem) {
    Screen& popup = AddPanel(UiCanvas_LoginCalendar, true);
    popup.addPanelCloser = true;
    GUIPanelBase* panel = Open(UiCanvas_LoginCalendar);
    // The area is the panel's first child, so it lies behind the content that follows it.
    auto* closer = panel->node->Child(0)->Get<InputListener>();
    EXPECT_EQ(closer->arg2, Vantor::Input::ID::Button_Back);
    EXPECT_EQ(closer->arg1, "20");
    // The click is aimed at the panel itself and reaches the area behind, and it counts as input
    // within the same frame.
    EXPECT_TRUE(EventSystem::Click(panel->node));
    EXPECT_EQ(input.used, 1);
}

TEST_F(Panels, FitTheScreen) {
    struct {
        Vector2 screen;
        AspectRule rule;
        // The border is 1080 / 1920 = 0.5625. 1081 / 1920 is just above it, so the width follows
        // the height: 1920 * 0.5 = 960. At the border or below, the height follows the width: 1080
        // / 0.5 = 2160, even if that is taller than the screen.
        Vector2 size;
    } cases[] = {{{1081, 1920}, AspectRule::WidthFollowsHeight, {960, 1920}},  // 0.56302
                 {{1080, 1920}, AspectRule::HeightFollowsWidth, {1080, 2160}},
                 {{1080, 2520}, AspectRule::HeightFollowsWidth, {1080, 2160}},
                 {{1440, 1920}, AspectRule::WidthFollowsHeight, {960, 1920}}};
    Screen& chests = AddPanel(UiCanvas_AvailableChests);
    Node* content = Node::Make("Content", chests.node);
    content->Add<Rectangle>()->SetAnchors({0, 0}, {1, 1});
    // The content starts 40 smaller than the screen, but the sizes expected above are those of the
    // full screen.
    content->Get<Rectangle>()->SetSize({-40, -40});
    content->Add<AspectFitter>()->SetRatio(0.5f);
    chests.ResizableContent = content->Get<Rectangle>();
    for (auto& [screen, rule, size] : cases) {
        Canvas::SetScreenSize(screen);
        auto* shown = panels->ShowGUIPanel(UiCanvas_AvailableChests);
        EXPECT_EQ(shown->ResizableContent->Get<AspectFitter>()->Rule(), rule);
        EXPECT_NEAR(shown->ResizableContent->Width(), size.x, 2);
        EXPECT_NEAR(shown->ResizableContent->Height(), size.y, 2);
    }
    // A window that is made wider later counts too.
    RunFrames();
    auto* shown = panels->GetInstance(UiCanvas_AvailableChests);
    // The open panel goes from 1440 x 1920 to this size and changes its rule without being opened
    // again: 960 wide becomes 1080.
    Canvas::SetScreenSize({1080, 1920});
    RunFrames();
    EXPECT_NEAR(shown->ResizableContent->Width(), 1080, 2);
}

// ------------------------------------------------------------------------------------------ closing animations

TEST_F(Panels, WaitForTheirClosingAnimation) {
    Screen& home = AddPanel(UiCanvas_Home);
    Node::Make("Content", home.node);
    auto* animator = Node::Make("Frame", home.node)->Add<UIPanelAnimatorHelper>();
    animator->TimelineClip = animator->node->Add<Director>();
    animator->TimelineClip->timeline = std::make_shared<Timeline>();
    animator->TimelineClip->timeline->duration = 0.1;
    // The timeline is made in code, not read from a file, so this step is called by hand.
    animator->TimelineClip->timeline->OnRead();
    // The closing animation has to end while the game's time stands still.
    Time::SetScale(0);
    auto close = [&](bool immediate) {
        auto* panel = Open(UiCanvas_Home);
        Screen::Take();
        // Closed twice on purpose. The trace must show "closing" once.
        panel->Close(immediate, false);
        panel->Close(immediate, false);
        return panel;
    };
    GUIPanelBase* closing = close(false);
    // Input ends with the call, not with the animation, so a closing panel can't be pressed again.
    EXPECT_FALSE(TakesInput(closing));
    RunFrames(3);
    EXPECT_EQ(Screen::Take(), "UiCanvas_Home.closing ");
    // The end is reported here by the clip and later by the timeline running out. "gone" must
    // still come once.
    closing->node->GetAllBelow<UIPanelAnimatorHelper>().at(0)->AnimationFinished();  // the clip says it too
    RunFrames(10);
    EXPECT_EQ(Screen::Take(), "UiCanvas_Home.gone UiCanvas_Home.destroyed ");

    close(true);
    RunFrames();
    // Closed immediately, the panel skips the animation, and with it "gone".
    EXPECT_EQ(Screen::Take(), "UiCanvas_Home.closing UiCanvas_Home.destroyed ");

    // Nobody sees the animation of a hidden panel, so it would never end.
    close(false)->node->SetActive(false);
    RunFrames();
    // "gone" comes in the next frame, so a hidden panel is still closed in full.
    EXPECT_EQ(Screen::Take(), "UiCanvas_Home.closing UiCanvas_Home.gone UiCanvas_Home.destroyed ");
}

// ------------------------------------------------------------------------------------------ backgrounds

TEST_F(Panels, HaveTheirBackground) {
    AddBackground(MenuBackgroundType::UIBackground_Default);
    AddBackground(MenuBackgroundType::UIBackground_GreenTint);
    AddPanel(UiCanvas_Shop).panelBackground = MenuBackgroundType::UIBackground_Default;
    Screen& settings = AddPanel(UiCanvas_Settings);
    settings.panelBackground = MenuBackgroundType::UIBackground_GreenTint;
    settings.panelInteraction = PanelInteraction::SwitchToScreenSpace;

    // It isn't seen before it is filled.
    bundle->atOnce = false;
    panels->ShowGuiPanelAsync(UiCanvas_Shop);
    RunFrames(3);
    // Reads now wait for the test. The last one is the panel's, and only after it does the
    // background's read begin.
    bundle->reads.back().second->done = true;
    RunFrames(3);
    Node* waiting = panels->RuntimeUI->Child(0);
    EXPECT_TRUE(waiting->IsActive());
    // The node is active but its canvas isn't drawn, so the panel never appears without its
    // background.
    EXPECT_FALSE(waiting->Get<Canvas>()->IsEnabled());
    bundle->reads.back().second->done = true;
    bundle->atOnce = true;
    RunFrames(3);
    EXPECT_TRUE(waiting->Get<Canvas>()->IsEnabled());
    EXPECT_EQ(panels->GetCurrentBackground(), MenuBackgroundType::UIBackground_Default);

    // Its own camera draws it first; the player's adds only the characters.
    auto* eye = Node::Make("Eye")->Add<Camera>();
    MainBase::ActiveCamera = eye;
    Open(UiCanvas_Settings);
    // The player's camera clears depth alone. Clearing the colour would wipe out the background
    // drawn before it.
    EXPECT_EQ(eye->clearMode, ClearMode::Depth);
    EXPECT_TRUE(eye->only);
    EXPECT_EQ(panels->GetCurrentBackground(), MenuBackgroundType::UIBackground_GreenTint);
    auto* background = World::First<UIBackground>();
    EXPECT_FALSE(background->Get<Canvas>()->IsOverAll());
    // The camera has been taken out of the background's node, so it isn't destroyed along with it
    // and needs its own clean-up. The Ref below shows that this happens.
    EXPECT_EQ(background->PanelCamera->Parent(), nullptr);
    Ref<Node> camera = background->PanelCamera;
    panels->CloseGUIPanel(UiCanvas_Settings, false, false);
    RunFrames();
    EXPECT_EQ(panels->GetCurrentBackground(), MenuBackgroundType::None);
    EXPECT_FALSE(camera);
    // The player's camera gets back what was changed for the background.
    EXPECT_EQ(eye->clearMode, ClearMode::ColorAndDepth);
    EXPECT_FALSE(eye->only);

    // Managed by hand, it stays until the panel is told otherwise.
    AddPanel(UiCanvas_Shop).manualBackgroundClose = true;
    for (bool destroy : {false, true}) {
        panels->SetupBackground(MenuBackgroundType::UIBackground_Default);
        // The second argument decides here: with false the background outlives the panel, with
        // true it goes too.
        Open(UiCanvas_Shop)->Close(false, destroy);
        EXPECT_EQ(panels->GetCurrentBackground() == MenuBackgroundType::None, destroy);
    }
}

}  // namespace
}  // namespace game
