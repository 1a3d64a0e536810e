/*
 * Drives the bar with coins, energy, power and stunt points from outside and reads back what it
 * shows. The controller is built from bare nodes instead of a prefab, and a test can still change
 * settings or add parts until Start() turns its root on. After that the tests change the player's
 * data or the run's statistics, call the controller, let frames pass and compare texts, scales and
 * active flags. Frame counts are chosen to fall before, within or after a particular animation, so
 * they depend on the durations set in the fixture.
 */
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/StateMachine.h"
#include "game/app/RunSession.h"
#include "game/app/services/NetworkService.h"
#include "tests/game/ui/GameUiTest.h"

namespace game {
namespace {

using enum PanelId;

class TopBar : public GameUiTest {
protected:
    TopBar() {
        // The waits below rest on this: a whole count takes 2 seconds, about 120 frames at 60 a
        // second, so 130 frames see it finished.
        configs->gameplayUiSettings.stuntScoreScrollDuration = 2;
        configs->MissionEnergyMax = 5;
        configs->MissionEnergyRecoveryInterval = 600;
        Node* root = Node::Make("Top bar");
        // Off until Start(), so that the references below, and whatever a test adds, are in place
        // before the bar is shown.
        root->SetActive(false);
        bar = root->Add<UIController>();
        Node* canvas = Part("Canvas", root);
        canvas->Add<Canvas>();
        bar->UIResourceCanvas = canvas->Add<UICanvas>();
        // The list holds addresses of the fields, so writing through the pointer sets the
        // controller's own references. All parts are siblings below the canvas, and hiding one
        // doesn't hide another.
        for (auto* part : {&bar->CoinsHolder, &bar->EnergyHolder, &bar->CharacterTokensHolder, &bar->PowerUpTokensHolder,
                           &bar->PowerIcon, &bar->SettingsButton, &bar->PauseButton, &bar->CloseButton})
            *part = Part("Part", canvas)->Get<Rectangle>();
        for (auto* label : {&bar->CoinCountText, &bar->EnergyCountText, &bar->EnergyTimerText, &bar->CharacterTokensCountText,
                            &bar->PowerCountText, &bar->ConnectedToServerText})
            *label = Part("Text", canvas)->Add<Label>();
        bar->topLeftCornerIndicator = Part("Icon", canvas);
        bar->topLeftCornerShine = Part("Shine", canvas);
    }
    // The Rectangle has to be added here, because the constructor fetches it from the finished
    // part with Get.
    static Node* Part(const char* name, Node* parent) {
        Node* node = Node::Make(name, parent);
        node->Add<Rectangle>();
        return node;
    }
    void Start() {
        bar->node->SetActive(true);
        RunFrames();
    }
    // Tells the bar about a panel without opening it, so the panel needn't exist.
    void Show(PanelId panel) { bar->UpdateUI(UIControllerUpdateKind::GUIPanelActivation, panel, ""); }
    void SetCoins(int coins) { player->userData.SetInt(IntValueKey::Coins, coins); }
    void SetStuntPoints(int points) { main->RuntimeStatisticsValues->SetStat(StatValueKey::StuntScoreGained, points); }

    Ref<UIController> bar;
};

// News of the player's progress may come while the program still loads, and several at once.
TEST_F(TopBar, KeepsMessagesUntilThePlayerSeesThem) {
    Start();
    // Neither texts nor a popup panel exist yet, so both messages have to wait, and in their
    // order.
    bar->ShowMessage(TextId::txt_save_from_copy, "");
    bar->ShowMessage(TextId::txt_cannot_save, "the disk is full");
    // The table has no row for either message, which is why the popup is expected to show the name
    // of the key.
    LocalizationTexts::Create("key\tEnglish\nname\tEnglish").LoadLang(1);
    AddPanel(UiCanvas_GamePlay);
    AddPanel(UiCanvas_Home);
    AddPanel(UiCanvas_Popup, true);
    Open(UiCanvas_GamePlay);
    EXPECT_FALSE(panels->isPanelActive(UiCanvas_Popup));
    Open(UiCanvas_Home);
    // Closing one popup makes room for the next message. After the second none may be left, which
    // the last check makes sure of.
    for (const char* text : {"txt_save_from_copy", "txt_cannot_save"}) {
        RunFrames(6);
        EXPECT_TRUE(panels->isPanelActive(UiCanvas_Popup));
        EXPECT_EQ(Screen::lastArgs.Get<std::string>(3), text);
        panels->CloseGUIPanel(UiCanvas_Popup, true, false);
    }
    RunFrames(6);
    EXPECT_FALSE(panels->isPanelActive(UiCanvas_Popup));
}

// The order of the cases matters, as the bar looks back: the settings come right after the game
// here and keep its look, with power and pause instead of energy.
TEST_F(TopBar, ChangesWithThePanel) {
    Start();
    struct {
        PanelId panel;
        const char* shown;  // bar, coins, energy, power, pause
    } cases[] = {{UiCanvas_Home, "bce"},
                 {UiCanvas_GamePlay, "bcPp"},
                 {UiCanvas_Settings, "bcPp"},
                 {UiCanvas_Leaderboards, ""},
                 {UiCanvas_Home, "bce"},
                 {UiCanvas_MissionRewards, ""},
                 {UiCanvas_AvailableChests, "bce"},
                 {UiCanvas_CharacterSelect, "bce"}};
    for (auto& [panel, expected] : cases) {
        Show(panel);
        std::string shown;
        // Parents count too in IsActiveInTree. Once the canvas is off, no part below it adds a
        // letter, so an empty string means that the whole bar is gone.
        auto note = [&](char letter, const Node* part) {
            if (part->IsActiveInTree()) shown += letter;
        };
        note('b', bar->UIResourceCanvas->node);
        note('c', bar->CoinsHolder->node);
        note('e', bar->EnergyHolder->node);
        note('P', bar->PowerIcon->node);
        note('p', bar->PauseButton->node);
        EXPECT_EQ(shown, expected) << NameOf(panel);
        if (panel == UiCanvas_Settings) EXPECT_EQ(panels->previousPanel, UiCanvas_GamePlay);
    }
    configs->BooleanFlags.Set(GeneralFlag::EnableInstakill);
    Show(UiCanvas_GamePlay);
    EXPECT_FALSE(bar->PowerIcon->node->IsActive());
    EXPECT_TRUE(bar->PauseButton->node->IsActive());
    bar->UpdatePowerCountText(-3);
    EXPECT_EQ(bar->PowerCountText->text, "x0");

    // The way to the settings begins at home.
    AddPanel(UiCanvas_Home);
    AddPanel(UiCanvas_Popup, true);
    // The popup comes second, on top of home, and must take the settings button away. This time
    // the bar hears of it through the panels and not through Show().
    for (PanelId panel : {UiCanvas_Home, UiCanvas_Popup}) {
        panels->ShowGUIPanel(panel);
        RunFrames();
        EXPECT_EQ(bar->SettingsButton->node->IsActive(), panel == UiCanvas_Home);
    }
}

TEST_F(TopBar, CountsDownToTheNextEnergy) {
    Start();
    // One short of the full 5, so the timer runs, and the interval of 600 seconds reads as 10m 0s.
    player->userData.SetInt(IntValueKey::Mission_Energy, 4);
    Show(UiCanvas_Home);
    EXPECT_EQ(bar->EnergyCountText->text, "4/5");
    EXPECT_EQ(bar->EnergyTimerText->text, "10m 0s");
    // Hidden for a while, it goes on afterwards.
    bar->EnergyHolder->node->SetActive(false);
    RunFrames(70);
    // Just a mark: if it is gone afterwards, showing the energy has written the timer anew,
    // whatever time is left by then.
    bar->EnergyTimerText->text = "?";
    bar->SetEnergyVisible(true);
    EXPECT_NE(bar->EnergyTimerText->text, "?");

    player->userData.SetInt(IntValueKey::Mission_Energy, 5);
    bar->UpdateEnergyText();
    EXPECT_FALSE(bar->EnergyTimerText->node->IsActive());
    // With this flag set, a request to hide the energy must leave its holder active.
    configs->BooleanFlags.Set(GeneralFlag::MissionEnergyDisabled);
    bar->SetEnergyVisible(false);
    EXPECT_TRUE(bar->EnergyHolder->node->IsActive());
}

TEST_F(TopBar, TurnsToStuntPointsAndBack) {
    Start();
    SetCoins(150);
    bar->UpdateCoinsText(false);
    SetStuntPoints(800);
    bar->UpdateStuntPointsText();  // not while coins are shown
    EXPECT_EQ(bar->CoinCountText->text, "150");
    bar->Tween_FlipTopLeftResource(ResourceFlipKind::Stunts);
    EXPECT_TRUE(bar->topLeftResourceFlipOnGoing());
    RunFrames(66);
    EXPECT_FALSE(bar->topLeftResourceFlipOnGoing());
    EXPECT_EQ(bar->CoinCountText->text, "800");

    // 800 are counted in 2 seconds, the next 200 in 0.4.
    bar->UpdateStuntPointsText();
    RunFrames(130);
    SetStuntPoints(1000);
    bar->UpdateStuntPointsText();
    RunFrames(12);
    // 200 new points are a fifth of 1000 and take a fifth of the 2 seconds, 0.4 s or 24 frames.
    // After 12 of them about 100 are added.
    EXPECT_NEAR(std::stoi(bar->CoinCountText->text), 900, 10);
    RunFrames(15);
    EXPECT_EQ(bar->CoinCountText->text, "1000");
    SetCoins(200);
    // With true the label doesn't jump: it still reads 1000 right after the call and reaches 200
    // when the animation is over.
    bar->UpdateCoinsText(true);
    EXPECT_EQ(bar->CoinCountText->text, "1000");
    RunFrames(130);
    EXPECT_EQ(bar->CoinCountText->text, "200");
    EXPECT_EQ(bar->topLeftCornerIndicator->LocalScale(), Vector3(1));

    // Points that arrive while it still turns are counted afterwards.
    EXPECT_EQ(bar->CountedStuntPoints(), 1000);
    SetStuntPoints(1200);
    // The second argument is the count to begin with, so the label reads 1000 though 1200 are
    // stored. The turn is over by frame 66, and the last 200 take about 20 frames more.
    bar->Tween_FlipTopLeftResource(ResourceFlipKind::Stunts, 1000);
    RunFrames(40);
    bar->UpdateStuntPointsText();
    EXPECT_EQ(bar->CoinCountText->text, "1000");
    RunFrames(60);
    EXPECT_EQ(bar->CoinCountText->text, "1200");
    SetStuntPoints(1000);
    bar->ResetCurrencyView();

    // Whichever side is seen when time stops, the turn must end at once with the points shown. The
    // time scale goes back to 1 before the next round, which needs running time to turn.
    for (int frames : {10, 40}) {  // before and behind the middle
        bar->Tween_FlipTopLeftResource(ResourceFlipKind::Stunts);
        RunFrames(frames);
        Time::SetScale(0);
        RunFrames();
        EXPECT_FALSE(bar->topLeftResourceFlipOnGoing()) << "it stands on its edge in a pause";
        EXPECT_EQ(bar->CoinCountText->text, "1000");
        Time::SetScale(1);
        bar->ResetCurrencyView();
    }
}

// They come while it turns back to the coins.
TEST_F(TopBar, ShowsNoStuntPointsAsCoins) {
    Start();
    SetCoins(150);
    SetStuntPoints(800);
    bar->Tween_FlipTopLeftResource(ResourceFlipKind::Stunts);
    RunFrames(66);
    // Ten frames into the way back, the points are asked for again. That late request must not put
    // 800 into a label that is turning to the coins.
    bar->Tween_FlipTopLeftResource(ResourceFlipKind::Coins);
    RunFrames(10);
    bar->Tween_FlipTopLeftResource(ResourceFlipKind::Stunts);
    RunFrames(30);
    EXPECT_EQ(bar->CoinCountText->text, "150");
}

TEST_F(TopBar, StartsAnewWithEachScene) {
    Start();
    SetCoins(150);
    bar->UpdateCoinsText(false);
    bar->Tween_FlipTopLeftResource(ResourceFlipKind::Stunts);
    // The reset meets a turn that is still under way. The 60 frames after it would give a turn
    // that wasn't stopped the time to spoil the text or the rotation.
    RunFrames(20);
    SetCoins(0);
    bar->ResetCurrencyView();
    RunFrames(60);
    EXPECT_EQ(bar->CoinCountText->text, "0");
    EXPECT_FALSE(bar->topLeftResourceFlipOnGoing());
    EXPECT_EQ(bar->topLeftCornerIndicator->LocalRotation(), NoRotation);
}

TEST_F(TopBar, ForgetsATipWhenItIsHidden) {
    auto clip = std::make_shared<AnimationClip>();
    // Grows from 0 to 1 in the first second, stays until the third and is gone at the fourth.
    clip->tracks = {{.value = "scale", .keys = {{0, 0}, {1, 1}, {3, 1}, {4, 0}}}};
    clip->OnRead();
    bar->GameTip = Part("Tip", bar->UIResourceCanvas->node);
    bar->GameTip->SetLocalScale(Vector3(0));
    bar->GameTip->Add<ClipPlayer>()->clip = clip;
    Start();
    bar->ShowTip("Later");
    // 20 frames of 0.1 s make 2 seconds, where the tip has its full size.
    RunFrames(20, 0.1f);
    EXPECT_EQ(bar->GameTip->LocalScale().x, 1);
    // This panel hides the whole bar in the middle of the clip. If the scale weren't set back, the
    // tip would reappear at full size together with the bar.
    Show(UiCanvas_Leaderboards);
    RunFrames();
    Show(UiCanvas_Home);
    RunFrames();
    EXPECT_EQ(bar->GameTip->LocalScale().x, 0);
}

TEST_F(TopBar, GivesCoinsForAVideo) {
    Videos videos(false);
    Start();
    configs->CoinsFromAd = 200;
    bar->AddCoin();
    // No video is ready, so none may be asked for, and the callback is still empty.
    EXPECT_FALSE(videos.watched);
    videos.isReady = true;
    // Asking gives nothing yet. The coins come with the callback, once the video has been watched.
    bar->AddCoin();
    EXPECT_EQ(player->CurrentCoinAmount(), 0);
    videos.watched();
    EXPECT_EQ(player->CurrentCoinAmount(), 200);
}

}  // namespace
}  // namespace game
