/*
 * Opens the wheel of fortune, the login calendar and the leaderboard as the content has them, and
 * checks what they pay, show and save. The shared fixture reads their prefabs into the bundle,
 * ties loading to the frame and adds the panels that open around them; a fixture for each screen
 * adds its settings. A test writes saved values, opens the screen, presses or lets frames pass,
 * and then reads coins, counters and the popup. Prizes are booked before they are shown, so coins
 * and popup are often checked at different moments.
 */
#include "engine/ui/AspectFitter.h"
#include "engine/ui/Ui.h"
#include "game/app/RunSession.h"
#include "game/app/Types.h"
#include "game/ui/menu/gifts/UiCanvas_Leaderboards.h"
#include "game/ui/menu/gifts/UiCanvas_LoginCalendar.h"
#include "game/ui/menu/gifts/UiCanvas_WheelOfFortune.h"
#include "tests/game/app/Content.h"
#include "tests/game/ui/menu/MenuTest.h"

namespace game {
namespace {

using enum Vantor::Input::ID;

constexpr int Day = 86400;

// The screens as the content has them.
class Gifts : public MenuTest {
protected:
    // Before anything is made of them.
    static void SetUpTestSuite() {
        RegisterUiTypes();
        RegisterAppTypes();
    }

    Gifts() {
        ResLoad::instance->SetEnabled(true);
        ResLoad::instance->characterInfoAsset = std::make_shared<CharacterInfoAsset>();
        ResLoad::instance->globalTypeInfoAsset = std::make_shared<GlobalTypeInfoAsset>();
        // The list is indexed by the type's value, so it needs one entry more than the highest
        // value used here.
        ResLoad::instance->globalTypeInfoAsset->infos.resize(static_cast<size_t>(GlobalType::Reward_UnlockPowerUp) + 1);
        // What is asked for during a frame starts loading in the End phase and is completed in an
        // Input phase after that. Tests have to run frames before a loaded thing can appear.
        Frame::Join(Phase::Input, [] { ResLoadBase::mainmenuRes->CompleteLoads(); });
        Frame::Join(Phase::End, [] { ResLoadBase::mainmenuRes->StartLoads(); });
        for (PanelId id : {PanelId::UiCanvas_WheelOfFortune, PanelId::UiCanvas_Leaderboards, PanelId::UiCanvas_LoginCalendar}) {
            // The file is found by the name of the enum value, and is stored under the same path
            // from which it was read. Renaming a PanelId breaks this.
            const std::string path = "Prefabs/Menu/Menu_Panels/" + NameOf(id) + ".prefab";
            bundle->assets[path] = Content::Read<Template>(path);
        }
        AddPanel(PanelId::UiCanvas_Home);
        AddPanel(PanelId::UiCanvas_Popup, true);
        AddPanel(PanelId::UiCanvas_MissionRewards, true);
        main->SetGameState(GameState::MainMenu);
    }

    template <class T>
    T* OpenGift(PanelId id) {
        // The cast isn't checked: T has to be the screen class that belongs to the id.
        return static_cast<T*>(panels->ShowGUIPanel(id));
    }
    int Get(IntValueKey key) const { return player->GetInt(key); }
    void Set(IntValueKey key, int64_t value) { player->userData.SetInt(key, value); }
    // What the popup says, if it is open.
    std::string Popup() const {
        // The text is the argument at index 4. lastArgs is shared, so this holds as long as no
        // other such screen has been opened after the popup.
        return panels->isPanelActive(PanelId::UiCanvas_Popup) ? Screen::lastArgs.Get<std::string>(4) : "";
    }
    int Coins() const { return player->CurrentCoinAmount(); }
};

// ------------------------------------------------------------------------------------------ the wheel of fortune

class Wheel : public Gifts {
protected:
    Wheel() {
        configs->WheelOfFortune.freeSpinsAmount = 3;
        configs->WheelOfFortune.freeSpinsDurationMinutes = 180;
        configs->WheelOfFortune.extraSpinsFromAd = 2;
        // Only the 10 has any weight, so a draw by weight is certain to give the second field. Any
        // other prize shows that the draw was passed over, as on the very first turn.
        for (int amount : {1, 10, 100, 1000, 2, 20, 200, 2000})
            configs->WheelOfFortune.rewards.push_back({GlobalType::Currency_Coins, amount, amount == 10 ? 1.0f : 0.0f});
        Set(IntValueKey::WheelOfFortune_Spins_Left, 3);
        wheel = Open();
    }
    UiCanvas_WheelOfFortune* Open() { return OpenGift<UiCanvas_WheelOfFortune>(PanelId::UiCanvas_WheelOfFortune); }
    int Spins() const { return Get(IntValueKey::WheelOfFortune_Spins_Left); }

    Videos videos{false};
    UiCanvas_WheelOfFortune* wheel;
};

TEST_F(Wheel, GivesAPrizeForEachTurn) {
    Do(Button_SpinWheelOfFortune);
    // This press must neither cost a turn nor bring a prize: one turn of three is gone and 1000
    // coins are there, not more.
    Do(Button_SpinWheelOfFortune);  // while it turns
    EXPECT_EQ(Coins(), 1000) << "the very first turn wins the fourth field";
    EXPECT_EQ(Spins(), 2);
    EXPECT_FALSE(wheel->spinButton->IsEnabled());
    RunFrames(60 * 4);
    EXPECT_EQ(Popup(), "x1000");
    // Eight fields take 45 degrees each, and the fourth lies three fields on: 3 * 45 = 135.
    EXPECT_NEAR(wheel->wheelToSpin->LocalAngles().z, 135, 0.1f);
    EXPECT_TRUE(wheel->spinButton->IsEnabled());
    panels->CloseGUIPanel(PanelId::UiCanvas_Popup, true, false);

    // From there it goes back first. Whoever leaves in the middle keeps the prize, and is told of it.
    Do(Button_SpinWheelOfFortune);
    // The second turn is drawn by weight and gives the 10. It is booked when the turn begins, so
    // the sum is 1010 long before the wheel stands still.
    EXPECT_EQ(Coins(), 1010);
    RunFrames(60);
    wheel->closeButton_Clicked();
    // The popup comes after closing without a second payment: coins stay at 1010 and one turn of
    // three is left.
    RunFrames(60 * 4);
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_Home, UiCanvas_Popup");
    EXPECT_EQ(Popup(), "x10");
    EXPECT_EQ(Coins(), 1010);
    EXPECT_EQ(Spins(), 1);
}

TEST_F(Wheel, TurnsForAVideoWhenNothingIsFree) {
    Set(IntValueKey::WheelOfFortune_Spins_Left, 0);
    // The wait of 180 minutes starts now, so no free turns come back during the test.
    Set(IntValueKey::WheelOfFortune_Timer_Start, Main::SecondsSinceEpochNow());
    wheel->updateUI(UiUpdateKind::Everything);
    EXPECT_TRUE(wheel->noSpin->IsActive());
    Do(Button_SpinWheelOfFortune);
    EXPECT_EQ(Coins(), 0);

    // The three looks of the button exclude each other. A video that becomes ready has to turn
    // noSpin off as well as adSpin on.
    videos.isReady = true;
    wheel->updateUI(UiUpdateKind::AdAvailibity);
    EXPECT_TRUE(wheel->adSpin->IsActive() && !wheel->noSpin->IsActive() && !wheel->freeSpin->IsActive());
    Do(Button_SpinWheelOfFortune);
    EXPECT_EQ(Coins(), 0);
    // Pressing only starts the video; the reward hangs on this callback. It brings two turns and
    // spends one at once: 0 + 2 - 1 = 1.
    videos.watched();
    EXPECT_EQ(Coins(), 1000);
    EXPECT_EQ(Spins(), 1);

    // The turns are his, also when the wheel is closed by then.
    wheel->closeButton_Clicked();
    RunFrames(5);
    // Two more turns are added, 1 + 2 = 3, but none is spent, since the wheel is no longer open.
    // So the coins stay as they were.
    videos.watched();
    EXPECT_EQ(Coins(), 1000);
    EXPECT_EQ(Spins(), 3);
}

TEST_F(Wheel, WaitsForFreeTurnsByTheClock) {
    Set(IntValueKey::WheelOfFortune_Spins_Left, 1);
    // The cases build on each other, as the same wheel stays open. Once the clock is 500 hours
    // back, the wait of three hours has to be counted from there: at -498 two hours are over, at
    // -497 all three, and the turns are filled up to 3. Far ahead at 5000 there are still 3, not
    // more.
    struct {
        int hours, spins;
        bool waits;
    } cases[] = {{0, 1, true}, {2, 1, true}, {-500, 1, true}, {-498, 1, true}, {-497, 3, false}, {5000, 3, false}};
    for (auto& [hours, spins, waits] : cases) {
        features->CurrentTimeAddHours = hours;
        RunFrames(5, 0.3f);
        EXPECT_EQ(Spins(), spins) << hours;
        EXPECT_EQ(wheel->freeSpinTimerTextBg->IsActive(), waits) << hours;
    }
}

// Its prizes fill the side that is the smaller one.
TEST_F(Wheel, FitsIntoWindowsOfAnyShape) {
    // The square takes the shorter side, 1000. In a height of 2000 this leaves 500 above and
    // below, a quarter each, so the anchors begin at 0.25. The offsets of 30 set below have to be
    // gone afterwards, or the size wouldn't be 0.
    for (auto [window, fromEdge] :
         {std::pair(Vector2(1000, 2000), Vector2(0, 0.25f)), {Vector2(2000, 1000), Vector2(0.25f, 0)}}) {
        auto* room = Node::Make("Room")->Add<Rectangle>();
        room->SetSize(window);
        wheel->ResizableContent = room;
        wheel->WheelTextsHolder = Node::Make("Prizes", room->node);
        auto* prizes = wheel->WheelTextsHolder->Add<Rectangle>();
        prizes->SetAnchors({0, 0}, {1, 1});
        prizes->SetOffsets({30, 30}, {-30, -30});
        wheel->WheelTextsHolder->Add<AspectFitter>();
        wheel->SetWheelSizeByAspectRatio();
        EXPECT_EQ(prizes->Extent(), Vector2(1000));
        EXPECT_EQ(prizes->AnchorMin(), fromEdge);
        EXPECT_EQ(prizes->Size(), Vector2(0));
    }
}

TEST_F(Wheel, TellsTheOddsTheLikeliestFirst) {
    // The weights are now 1 for the 10 and 3 for the 100, so 1 / 4 is 25% and 3 / 4 is 75%. Prizes
    // with equal odds keep the order of the settings.
    configs->WheelOfFortune.rewards[2].chanceWeight = 3;
    // The second look shows that the rows are not added again to those of the first.
    for (int look = 0; look < 2; look++) {
        wheel->ShowProbabilityPanel();
        std::string told;
        for (const auto* row : wheel->ProbabilityPanel->GetAllBelow<WheelPrize>())
            told += row->Amount->text + ":" + row->ChanceText->text + " ";
        EXPECT_EQ(told, "100:75% 10:25% 1:0% 1000:0% 2:0% 20:0% 200:0% 2000:0% ");
        wheel->closeButton_Clicked();  // only the list
        EXPECT_FALSE(wheel->ProbabilityPanel->IsActive());
    }
}

// ------------------------------------------------------------------------------------------ the login calendar

class Calendar : public Gifts {
protected:
    Calendar() {
        // Each gift has its own amount, so the coins tell which one was given.
        configs->LoginRewards = {
            {GlobalType::Currency_Coins, 10}, {GlobalType::Currency_Coins, 20}, {GlobalType::Currency_Coins, 30}};
    }
    UiCanvas_LoginCalendar* Open() { return OpenGift<UiCanvas_LoginCalendar>(PanelId::UiCanvas_LoginCalendar); }
    // Whole-number division cuts off the time of day: 200000 / 86400 * 86400 is 172800, the start
    // of that day in UTC.
    static int Today() { return Main::SecondsSinceEpochNow() / Day * Day; }
};

TEST_F(Calendar, GivesTheGiftThatIsDue) {
    // The count of gifts taken decides which is next, not the days gone by: after four days with
    // one taken, the second is due. On day 6 the third can still be had, on day 7 it begins again
    // with 10. With all three taken, the next day starts a new round too.
    struct {
        int begun, claimed, last;  // days ago, gifts, days ago
        bool hasTodays;
        int coins, count;
    } cases[] = {
        {-1, 0, 0, false, 10, 1},  // there was none
        {0, 1, 0, true, 0, 1},     // again on the same day
        {1, 1, 1, false, 20, 2},  {4, 1, 3, false, 20, 2}, {6, 2, 1, false, 30, 3}, {7, 2, 1, false, 10, 1},  // the week is over
        {2, 3, 0, true, 0, 3},    {3, 3, 1, false, 10, 1},                                                    // all are taken
        {-9, 1, -9, true, 0, 1},  // the clock was set back
    };
    for (auto& [begun, claimed, last, hasTodays, coins, count] : cases) {
        Set(IntValueKey::Coins, 0);
        // A begin of -1 stands for a saved 0, no cycle at all. Other negative days lie in the
        // future.
        Set(IntValueKey::LoginCalendarCycleStart, begun == -1 ? 0 : Today() - begun * Day);
        Set(IntValueKey::LoginCalendarClaimCount, claimed);
        Set(IntValueKey::LoginCalendarLastClaimDate, Today() - last * Day);
        player->userData.SetFlag(FlagValueKey::LoginRewardCollected, hasTodays);
        // The second visit has to find the same coins and the same count, or a gift could be taken
        // twice in a day.
        for (int visit = 0; visit < 2; visit++) {
            Open();
            EXPECT_EQ(Coins(), coins) << begun << " " << claimed;
            EXPECT_EQ(Get(IntValueKey::LoginCalendarClaimCount), count) << begun << " " << claimed;
            panels->CloseAllGUIPanels(PanelId::None, true);
        }
    }
}

// Whoever has left out a day, and takes the last gift later, gets new ones on the next day all the same.
TEST_F(Calendar, NeverSaysThatItStartsOverNow) {
    // The text now shows its own key and its argument, so it can be compared without any language.
    UseNamesAsTexts(TextId::txt_resets_in_arg);
    for (int begun : {2, 4, 6}) {
        Set(IntValueKey::LoginCalendarCycleStart, Today() - begun * Day);
        Set(IntValueKey::LoginCalendarClaimCount, 2);
        player->userData.SetFlag(FlagValueKey::LoginRewardCollected, false);
        EXPECT_NE(Open()->ResetsInTimerText->text, "txt_resets_in_arg 0s") << begun;
        EXPECT_EQ(Get(IntValueKey::LoginCalendarClaimCount), 3);
        panels->CloseAllGUIPanels(PanelId::None, true);
    }
}

TEST_F(Calendar, MarksTheGiftAndThenShowsIt) {
    // Begun yesterday with one gift taken, so the first is old, the second is taken by opening,
    // and the third is still to come.
    Set(IntValueKey::LoginCalendarCycleStart, Today() - Day);
    Set(IntValueKey::LoginCalendarClaimCount, 1);
    auto* calendar = Open();
    std::string marks;
    for (const auto* day : calendar->node->GetAllBelow<LoginRewardTemplate>())
        marks += day->CollectAnim->IsEnabled() ? "new " : day->CollectedImage->node->IsActive() ? "old " : "- ";
    EXPECT_EQ(marks, "old new - ");
    // The mark is seen by itself for a while: after 60 frames there is no popup yet, after 120
    // there is.
    RunFrames(60);
    EXPECT_EQ(Popup(), "");
    RunFrames(60);
    EXPECT_EQ(Popup(), "x20");
    // The popup's answer is sent by hand here, by the name of the method, and closes the calendar.
    panels->CallPanel(PanelId::UiCanvas_LoginCalendar, "RewardPopupClosed");
    EXPECT_FALSE(panels->isPanelActive(PanelId::UiCanvas_LoginCalendar));
}

TEST_F(Calendar, OpensAChest) {
    configs->LoginRewards = {{GlobalType::Chest_Best, 1}};
    auto chests = std::make_shared<CurrenciesAsset>();
    chests->Chests = {{.ChestType = GlobalType::Chest_Best, .ChestPredefinedRewards = {{GlobalType::Currency_Coins, 500}}}};
    ResLoad::instance->currenciesAsset = chests;
    Open();
    // The chest's content is booked on opening. The reward screen later gets the same 500 to show,
    // and must not add them again.
    EXPECT_EQ(Coins(), 500);
    RunFrames(120);
    EXPECT_TRUE(panels->isPanelActive(PanelId::UiCanvas_MissionRewards));
    EXPECT_EQ(Screen::lastArgs.Get<std::vector<Value>>(2).at(0).Amount, 500);
    EXPECT_EQ(Coins(), 500);
}

// ------------------------------------------------------------------------------------------ the cup

class Cup : public Gifts {
protected:
    // Three rivals, who have 300, 200 and 100 points at the end of the day.
    Cup() {
        // One reward for each of the four places; the last brings nothing.
        configs->leaderboardSettings.rewards = {40, 30, 20, 0};
        configs->leaderboardSettings.character24hBaseValues = {300, 200, 100};
    }
    // With the player's points, and where he has seen himself last.
    UiCanvas_Leaderboards* Open(int hoursAgo, int score, int seen) {
        // An open screen has to go first, so that the next one starts from the values written
        // below.
        panels->CloseAllGUIPanels(PanelId::None, true);
        Set(IntValueKey::Time_LeaderboardStart, Main::SecondsSinceEpochNow() - hoursAgo * 3600);
        Set(IntValueKey::UserLeaderboard_Score, score);
        Set(IntValueKey::Leaderboard_Previous_Seen_Rank, seen);
        // The rivals' saved points are fixed at 300, 200 and 100, so the rows don't depend on the
        // hour.
        for (int i = 0; i < 3; i++) player->userData.SetInt(player->opponents()[i].scoreSaveValue, 300 - 100 * i);
        player->userData.SetFlag(FlagValueKey::Leaderboard_ChallengeEnded, false);
        main->RuntimeStatisticsValues->PlayerLeaderboardScoreBeforeRun = score;
        return Show();
    }
    UiCanvas_Leaderboards* Show() { return OpenGift<UiCanvas_Leaderboards>(PanelId::UiCanvas_Leaderboards); }
    // From above: place, points, and what the place brings.
    std::string Rows() const {
        std::string all;
        GUIPanelBase* cup = panels->GetInstance(PanelId::UiCanvas_Leaderboards);
        for (const auto* row : cup->node->GetAllBelow<LeaderboardRowTemplate>())
            all += fmt::format("{}{}:{}={} ", row->player ? "*" : "", row->RowNumberText->text, row->UserScoreText->text,
                               row->RewardImage->node->IsActive() ? row->RewardAmountText->text : "");
        return all;
    }
};

TEST_F(Cup, TakesThePlayerToHisPlace) {
    // The rows first stand as he last saw them, with his new points already in place, and then he
    // moves. From place 4 with 250 points he passes two rivals and ends second. 0 and 99 are no
    // places among four, so he starts at the bottom, where 50 points belong anyway.
    struct {
        int score, seen;
        const char *before, *after;
    } cases[] = {
        {250, 4, "1:300=40 2:200=30 3:100=20 *4:250= ", "1:300=40 *2:250=30 3:200=20 4:100= "},
        {200, 4, "1:300=40 2:200=30 3:100=20 *4:200= ", "1:300=40 *2:200=30 3:200=20 4:100= "},  // a tie is his
        {50, 1, "*1:50=40 2:300=30 3:200=20 4:100= ", "1:300=40 2:200=30 3:100=20 *4:50= "},
        {50, 0, "1:300=40 2:200=30 3:100=20 *4:50= ", "1:300=40 2:200=30 3:100=20 *4:50= "},  // never seen
        {50, 99, "1:300=40 2:200=30 3:100=20 *4:50= ", "1:300=40 2:200=30 3:100=20 *4:50= "},
    };
    for (auto& [score, seen, before, after] : cases) {
        Open(0, score, seen);
        EXPECT_EQ(Rows(), before);
        RunFrames(60 * 3);
        EXPECT_EQ(Rows(), after);
    }
}

TEST_F(Cup, PaysOnceWhenItIsOver) {
    // After 25 hours the day is over, and 250 points make second place, worth 30. The coins are
    // there on opening. One player watches to the end, the other closes at once and gets the popup
    // afterwards.
    for (bool waits : {true, false}) {
        Set(IntValueKey::Coins, 0);
        auto* cup = Open(25, 250, 4);
        EXPECT_EQ(Coins(), 30);
        EXPECT_EQ(cup->TimeLeftText->text, "0s");
        if (waits) {
            RunFrames(60 * 4);
            EXPECT_EQ(Popup(), "x30");
            EXPECT_EQ(Rows(), "1:300=40 *2:250=30 3:200=20 4:100= ");
            panels->CloseGUIPanel(PanelId::UiCanvas_Popup, true, false);
            cup->ClaimRewardClosed();
            // All start again from 0, and as a tie is his, the player stands first.
            EXPECT_EQ(Rows(), "*1:0=40 2:0=30 3:0=20 4:0= ");
        }
        // The next one has begun.
        cup->closeButton_Clicked();
        RunFrames(60);
        EXPECT_GT(Get(IntValueKey::Time_LeaderboardStart), Main::SecondsSinceEpochNow() - 60);
        // Whoever has seen the popup already isn't told again.
        EXPECT_EQ(Popup(), waits ? "" : "x30");
        panels->CloseGUIPanel(PanelId::UiCanvas_Popup, true, false);
        Show();
        RunFrames(60 * 4);
        EXPECT_EQ(Popup(), "");
        EXPECT_EQ(Coins(), 30);
    }
}

TEST_F(Cup, GoesOnAtOnceWithoutAReward) {
    // Fifty points are the fourth place, which brings nothing, so the new round starts without a
    // popup or a payment.
    Open(25, 50, 4);
    RunFrames(60 * 3);
    EXPECT_EQ(Popup(), "");
    EXPECT_EQ(Rows(), "*1:0=40 2:0=30 3:0=20 4:0= ");
    EXPECT_EQ(Coins(), 0);
}

TEST_F(Cup, CountsDownWhateverTheClockSays) {
    auto* cup = Open(1, 0, 0);
    // 5370 seconds of 86400 are gone, which leaves 22 hours, 30 minutes and 30 seconds. The odd 30
    // seconds keep the minutes from changing while the test runs. With the clock 30 hours back the
    // start lies in the future, and the time left is held at 24 hours; past the end it is held at
    // 0.
    Set(IntValueKey::Time_LeaderboardStart, Main::SecondsSinceEpochNow() - 5370);
    for (auto [hours, left] : {std::pair(0, "22h 30m"), {5, "17h 30m"}, {-30, "24h "}, {90, "0s"}}) {
        features->CurrentTimeAddHours = hours;
        RunFrames(5, 0.3f);
        EXPECT_EQ(cup->TimeLeftText->text, left);
    }
}

}  // namespace
}  // namespace game
