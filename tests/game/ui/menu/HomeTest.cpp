/*
 * Checks what the home screen does when it opens and when its buttons are pressed: runs,
 * characters, the panels it opens by itself, and its badges and hints. The fixture builds the
 * screen by hand, puts its own menu and SDK services in place, and saves a player who is past his
 * first start and for whom little is due. A test changes the settings or saved values that matter
 * to it and opens the screen anew, since much is decided on opening. Panels that have to load
 * appear after some frames, so RunFrames often stands between the press and the check.
 */
#include "engine/platform/Preferences.h"
#include "game/app/RunSession.h"
#include "game/app/services/MenuService.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/ui/menu/UiCanvas_Home.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/game/ui/menu/MenuTest.h"

namespace game {
namespace {

using enum Vantor::Input::ID;

// Dovrin and two others; Kelpa can be had for one run.
struct Figures final : MenuService {
    // The object takes the service's place as it is made. As a member of Home it is ready before
    // the constructor's body runs, and so before the screen is first opened.
    Figures() { Use(this); }
    bool allowsInput = true;
    std::vector<CharacterType> types{CharacterType::Dovrin, CharacterType::Kelpa, CharacterType::Brova};
    std::vector<Ref<StateMachine>> slots;
    std::string swaps;

    bool AllowInput() const override { return allowsInput; }
    std::vector<Ref<StateMachine>> GetTeleportSlots() const override { return slots; }
    std::vector<CharacterType> GetCharacterTypes() const override { return types; }
    CharacterType GetSingleRunBonusCharacter() const override { return CharacterType::Kelpa; }
    // The figures don't move; the call is only written down, one line for each.
    void SwapPositions(CharacterType a, CharacterType b, bool) override { swaps += NameOf(a) + " for " + NameOf(b) + "\n"; }
};

struct Reports final : SdkService {
    Reports() { Use(this); }
    std::string text;
    // Every product can be bought, so the shop is never the reason why an offer doesn't come up.
    bool CanBuy(const std::string&) const override { return true; }
    void DoEventMultiple(const std::string& event, const JsonMap& values) override {
        text += event + " " + ToText(values) + "\n";
    }
    static std::string ToText(const JsonMap& values) {
        std::string all;
        // Only the names are kept, each followed by a space, so a test doesn't depend on values
        // that change with the run.
        for (const auto& [name, value] : values) all += name + " ";
        return all;
    }
};

class Home : public MenuTest {
protected:
    Home() {
        // The flag is static and outlives the screen. With true, the steps of a fresh start are
        // passed over; tests about these steps set it to false before they open the screen.
        UiCanvas_Home::PanelActivatedOnce = true;
        missions->Missions.resize(3);
        sites->SiteInfos.resize(static_cast<size_t>(SiteId::COUNT));
        for (Mission& mission : missions->Missions) mission.TargetString1 = "150";
        configs->MissionEnergyMax = 5;
        configs->ShowHintsCount = 5;
        characters->Characters.resize(5);
        ResLoad::instance->characterInfoAsset = characters;
        ResLoad::instance->SetEnabled(true);
        player->userData.SetInt(IntValueKey::Mission_Energy, 5);
        // The free item is as far away as an int allows, so the shop gets no badge unless a test
        // changes this.
        player->userData.SetInt(IntValueKey::Shop_FreeItemTimer, std::numeric_limits<int>::max());
        player->userData.SetStat(StatValueKey::CountRuns, 1);
        // Without this mark the first opening would lead straight into a mission.
        Preferences::SetBool("NewGame", true);
        AddHome();
        for (PanelId id : {PanelId::UiCanvas_CharacterUpgrade, PanelId::UiCanvas_SingleRunUnlock,
                           PanelId::UiCanvas_FreeRunLeaderboard, PanelId::UiCanvas_MissionJournal})
            AddPanel(id);
        // Panels added with true open over the home screen, which stays active. Those above take
        // its place.
        for (PanelId id : {PanelId::UiCanvas_OfferView, PanelId::UiCanvas_LoginCalendar, PanelId::UiCanvas_Popup})
            AddPanel(id, true);
        AddTemplate("Prefabs/Menu/Tutorial/Tutorial_Hand_Click-Here");

        for (int i = 0; i < 3; i++) {
            figures.slots.push_back(Node::Make("Slot")->Add<StateMachine>());
            Node::Make("Figure", figures.slots.back()->node);
        }
        // The figure in the first slot is the player's. Without an active one no run can start.
        GameConstants::PlayerTransform = figures.slots[0]->node->Child(0);
        main->SetGameState(GameState::MainMenu);
    }

    void AddHome() {
        auto& home = AddScreen<UiCanvas_Home>(PanelId::UiCanvas_Home);
        // Fills a field by its type, with a new node below the screen. Each node has a Rectangle;
        // where the field itself is one, that same Rectangle is used and no second is added. A
        // field for a Node gets the node, and any other gets a new component of its type.
        auto part = [&]<class T>(Ref<T>& field) {
            Node* node = Node::Make("Part", home.node);
            auto* rectangle = node->Add<Rectangle>();
            if constexpr (std::is_same_v<T, Rectangle>)
                field = rectangle;
            else if constexpr (std::is_same_v<T, Node>)
                field = node;
            else
                field = node->Add<T>();
        };
        for (auto* button : {&home.MissionButton, &home.FreeRunButton, &home.CharacterButton, &home.MissionJournalButton,
                             &home.WheelOfFortuneButton, &home.LeaderboardsButton, &home.LoginCalendarButton, &home.ShopButton,
                             &home.LeftOfferButton, &home.RightOfferButton, &home.BGCharacterOfferButton})
            part(*button);
        for (auto* badge : {&home.CharacterNotificationImage, &home.WheelOfFortuneNotificationImage,
                            &home.FreeRunNotificationImage, &home.ShopNotificationIcon, &home.LeaderboardsNotificationIcon,
                            &home.TasksNotificationIcon, &home.HouseNotificationIcon}) {
            // The badges begin hidden, so one that is seen later was turned on by the screen.
            part(*badge);
            (*badge)->node->SetActive(false);
        }
        for (auto* place : {&home.WoF_Hint_Positioner, &home.ShopHintPositioner, &home.LeaderboardsHintPositioner,
                            &home.BottomRightOfferButton, &home.RightOfferTimerRect})
            part(*place);
        home.RightOfferTimerRect->node->SetActive(false);
        part(home.RightOfferTimerText);
        part(home.MissionNumberText);
        part(home.MissionTargetText);
        // There is one button more than there are figures, so a test can see that a button without
        // a character is hidden.
        home.characterButtons.resize(4);
        for (auto& button : home.characterButtons) {
            part(button);
            for (int i = 0; i < 3; i++) Node::Make("Label", button->node)->Add<Label>();
        }
    }

    UiCanvas_Home* OpenHome(PanelArgs args = {}) {
        // The result is null if another panel has come up in place of the home screen, which one
        // test relies on.
        return dynamic_cast<UiCanvas_Home*>(Open(PanelId::UiCanvas_Home, std::move(args)));
    }
    static bool IsShown(const auto& part) { return part->node->IsActive(); }
    static std::string TextsOf(const InputListener& button) {
        std::string all;
        // Hidden labels are left out together with their bar, so "" means that none is shown. Each
        // active child has to carry a Label.
        for (const Node* child : button.node->Children())
            if (child->IsActive()) all += child->Get<Label>()->text + "|";
        return all;
    }

    DataFolder folder;
    Figures figures;
    Reports sdk;
    std::shared_ptr<CharacterInfoAsset> characters = std::make_shared<CharacterInfoAsset>();
};

// ------------------------------------------------------------------------------------------ runs

TEST_F(Home, LeadsANewPlayerIntoHisFirstMissionOnce) {
    // This takes away the mark the fixture has set, and makes him a new player.
    Preferences::DeleteAll();
    // It doesn't count while the run can't start.
    GameConstants::PlayerTransform->SetActive(false);
    OpenHome();
    EXPECT_EQ(main->GetGameState(), GameState::MainMenu);
    // The mark must not be set by a try that couldn't lead to a run, or the first mission would
    // never come.
    EXPECT_FALSE(Preferences::GetBool("NewGame"));

    GameConstants::PlayerTransform->SetActive(true);
    panels->ShowGUIPanel(PanelId::UiCanvas_Home);
    // The run isn't started within the call that shows the panel, but in one of the next frames.
    EXPECT_EQ(main->GetGameState(), GameState::MainMenu);
    RunFrames(2);
    EXPECT_EQ(main->GetGameState(), GameState::LoadingScreen);
    EXPECT_EQ(main->RuntimeStatisticsValues->PlayMode, RunKind::mission);
    EXPECT_FALSE(panels->isPanelActive(PanelId::UiCanvas_Home));
    EXPECT_EQ(sdk.text, "LevelStart scene level_num Is_endless \n");

    main->SetGameState(GameState::MainMenu);
    // Now the mark is set, and the home screen stays open.
    OpenHome();
    EXPECT_TRUE(panels->isPanelActive(PanelId::UiCanvas_Home));
}

TEST_F(Home, TakesNothingForAMissionThatCantStart) {
    OpenHome();
    // Three presses come to nothing: one in the wrong state of the game, two without a figure. The
    // energy is looked at after all of them and must still be 5.
    main->SetGameState(GameState::MenuWithoutHome);
    Do(Button_Menu_Mission);
    main->SetGameState(GameState::MainMenu);
    GameConstants::PlayerTransform = {};
    Do(Button_Menu_Mission);
    Do(Button_Menu_FreeRun);
    EXPECT_EQ(player->GetEnergyAmount(), 5);
    EXPECT_TRUE(panels->isPanelActive(PanelId::UiCanvas_Home));

    GameConstants::PlayerTransform = figures.slots[0]->node;
    player->userData.SetInt(IntValueKey::Mission_Energy, 0);
    // The timer starts now, so no energy has grown back and the press ends in a popup instead of a
    // run.
    player->userData.SetLong(LongValueKey::Mission_Timer, TimeTools::getTicks());
    Do(Button_Menu_Mission);
    RunFrames(5);
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_Home, UiCanvas_Popup");
    // One unit is just enough: it is spent, and the run starts.
    player->userData.SetInt(IntValueKey::Mission_Energy, 1);
    Do(Button_Menu_Mission);
    EXPECT_EQ(player->GetEnergyAmount(), 0);
    EXPECT_EQ(main->GetGameState(), GameState::LoadingScreen);
}

TEST_F(Home, ShowsTheRivalsBeforeAFreeRunWhereEnergyIsOff) {
    configs->BooleanFlags = GeneralFlag::MissionEnergyDisabled;
    OpenHome();
    // The first press opens the list of rivals, the second starts the run. No frame has passed in
    // between, so the panel may still be loading, and that has to count as open.
    Do(Button_Menu_FreeRun);
    EXPECT_TRUE(panels->isPanelActiveOrLoading(PanelId::UiCanvas_FreeRunLeaderboard));
    EXPECT_EQ(main->GetGameState(), GameState::MainMenu);
    Do(Button_Menu_FreeRun);
    EXPECT_EQ(main->GetGameState(), GameState::LoadingScreen);
    EXPECT_EQ(main->RuntimeStatisticsValues->PlayMode, RunKind::free_run);
    EXPECT_EQ(player->GetEnergyAmount(), 5);
}

TEST_F(Home, HidesWhatANewPlayerNeedsnt) {
    features->showTutorial = true;
    auto* home = OpenHome();
    for (const auto& button :
         {home->FreeRunButton, home->MissionJournalButton, home->WheelOfFortuneButton, home->LeaderboardsButton})
        EXPECT_FALSE(IsShown(button));
    EXPECT_TRUE(IsShown(home->MissionButton));
    // One completed mission is enough for the journal and the free run, while the shop stays
    // hidden.
    player->userData.SetInt(IntValueKey::MissionsCompletedCount, 1);
    home = OpenHome(UiCanvas_Home::GetArgs(PanelId::UiCanvas_MissionJournal));
    EXPECT_EQ(home, nullptr);  // the journal has taken its place
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_MissionJournal");
    home = OpenHome();
    EXPECT_TRUE(IsShown(home->FreeRunButton));
    EXPECT_FALSE(IsShown(home->ShopButton));
}

// ------------------------------------------------------------------------------------------ characters

TEST_F(Home, HasAButtonForEachCharacterInTheMenu) {
    // The table holds a single key, so the other texts show up as their own keys and can be
    // compared in any language.
    LocalizationTexts::Create("key\tEnglish\nname\tEnglish");
    auto* home = OpenHome();
    // The argument is the character's number, not the place of the button: the second place holds
    // Kelpa, who is number 2.
    EXPECT_EQ(home->characterButtons[1]->arg1, "2");
    EXPECT_EQ(home->CharacterButton->arg1, "1");
    EXPECT_FALSE(IsShown(home->characterButtons[3]));  // there are only three
    EXPECT_EQ(TextsOf(*home->characterButtons[0]), "txt_selected|");
    EXPECT_EQ(TextsOf(*home->characterButtons[1]), "txt_run_and_get|+3000|");
    EXPECT_EQ(TextsOf(*home->characterButtons[2]), "");
    home->EnableCharacterButtons(false);
    EXPECT_FALSE(IsShown(home->characterButtons[0]));
}

TEST_F(Home, LeadsToACharacterOrPutsHimInFront) {
    // Entries start at index 0 and characters at 1, so index 2 is Brova, number 3 in the clicks
    // below.
    characters->Characters[2].UnlockSaveValue = FlagValueKey::Brova_Unlocked;
    player->userData.SetFlag(FlagValueKey::Brova_Unlocked, true);
    auto click = [&](const std::string& character) {
        OpenHome();
        Do(Button_Character, character);
        RunFrames(5);
        return panels->ActivePanelsDebug();
    };
    // An empty text, a word, and numbers below 1 or above the five entries must change nothing.
    for (const char* wrong : {"", "x", "0", "6"}) EXPECT_EQ(click(wrong), "UiCanvas_Home");
    // The one already chosen leads to his upgrades, and those the player doesn't own lead to the
    // offer of a single run.
    EXPECT_EQ(click("1"), "UiCanvas_CharacterUpgrade");
    EXPECT_EQ(click("2"), "UiCanvas_SingleRunUnlock");
    EXPECT_EQ(click("4"), "UiCanvas_SingleRunUnlock");
    // While the figures are busy the click is dropped as a whole: the chosen character stays the
    // same, too.
    figures.allowsInput = false;
    EXPECT_EQ(click("3"), "UiCanvas_Home");
    EXPECT_EQ(player->GetSelectedCharacter(), CharacterType::Dovrin);
    figures.allowsInput = true;
    EXPECT_EQ(click("3"), "UiCanvas_Home");
    EXPECT_EQ(figures.swaps, "Brova for Dovrin\n");
    EXPECT_EQ(player->GetSelectedCharacter(), CharacterType::Brova);
    // The player's figure is now the one at Brova's index in the list of types. The service here
    // moves nobody, so it is still found in the third slot.
    EXPECT_EQ(GameConstants::PlayerTransform, figures.slots[2]->node->Child(0));
}

// ------------------------------------------------------------------------------------------ the start of the day

TEST_F(Home, OpensTheCalendarWhenItIsDue) {
    const int today = TimeTools::getSecondsSinceEpochFromOnlyFullDays();
    // Before the first run the calendar stays shut. After that it opens if there is no cycle yet,
    // or if today's gift hasn't been taken; on which day the cycle began makes no difference here.
    struct {
        int runs, begun, claimed;
        bool isTaken, opens;
    } cases[] = {{0, 0, 0, false, false},
                 {1, 0, 0, false, true},
                 {1, today, 0, false, true},
                 {1, today, 1, true, false},
                 {1, today - 86400, 1, false, true},
                 {1, today - 86400, 1, true, false}};
    for (auto& [runs, begun, claimed, isTaken, opens] : cases) {
        // Each case has to count as a fresh start, or the calendar would come up in the first one
        // at most.
        UiCanvas_Home::PanelActivatedOnce = false;
        player->userData.SetStat(StatValueKey::CountRuns, runs);
        player->userData.SetInt(IntValueKey::LoginCalendarCycleStart, begun);
        player->userData.SetInt(IntValueKey::LoginCalendarClaimCount, claimed);
        player->userData.SetFlag(FlagValueKey::LoginRewardCollected, isTaken);
        OpenHome();
        RunFrames(5);
        EXPECT_EQ(panels->isPanelActive(PanelId::UiCanvas_LoginCalendar), opens)
            << runs << " " << begun << " " << claimed << " " << isTaken;
        // The step is done even when nothing was opened, so those after it aren't held up.
        EXPECT_TRUE(GUIPanels::LoginCalendarShowed);
        EXPECT_GT(player->GetInt(IntValueKey::Time_LeaderboardStart), 0);
    }
    // Not again before the next start.
    OpenHome();
    EXPECT_FALSE(panels->isPanelActive(PanelId::UiCanvas_LoginCalendar));
}

TEST_F(Home, ShowsHowTheCupHasEnded) {
    AddPanel(PanelId::UiCanvas_Leaderboards, true);
    configs->BooleanFlags = GeneralFlag::ShowLeaderboardOnApplicationStart;
    configs->leaderboardSettings.rewards = {30, 10};
    // Exactly one day has gone by, which is already enough for the cup to be over.
    player->userData.SetInt(IntValueKey::Time_LeaderboardStart, TimeTools::getSecondsSinceEpochNow() - 86400);
    player->userData.SetInt(IntValueKey::UserLeaderboard_Score, 7);
    UiCanvas_Home::PanelActivatedOnce = false;
    OpenHome();
    RunFrames(5);
    EXPECT_TRUE(panels->isPanelActive(PanelId::UiCanvas_Leaderboards));
    // The first argument is the score the player has reached.
    EXPECT_EQ(Screen::lastArgs.Get<int>(0), 7);
    EXPECT_FALSE(GUIPanels::LoginCalendarShowed);  // its turn comes next
}

TEST_F(Home, MakesAnOfferAtTheStart) {
    configs->shop.daysOffersAreForced = 3;
    ShopItem offer;
    offer.nonConsumableSaveValue = FlagValueKey::No_Ads_Bought;
    offer.availability = IAPAvailability::Available;
    offer.placements = {IAPPlacement::GameStart_Autom};
    configs->shop.Subscriptions = {offer};
    // With an interval of 0 the offer comes at the first start of a day and not again; with -1 it
    // comes at each start. With 3, a saved count of 1 makes this the second launch and 2 the
    // third, which is when it opens. Nobody gets it before his first mission, nor once the three
    // days of forced offers are used up.
    struct {
        int interval, launches, missions, days;
        bool wasUpToday, opens;
    } cases[] = {{0, 0, 1, 0, false, true},   {0, 1, 1, 0, true, false},  {-1, 1, 1, 0, true, true},
                 {3, 1, 1, 0, true, false},   {3, 2, 1, 0, true, true},  // the third launch
                 {-1, 0, 0, 0, false, false}, {-1, 0, 1, 3, false, false}};
    for (auto& [interval, launches, done, days, wasUpToday, opens] : cases) {
        UiCanvas_Home::PanelActivatedOnce = false;
        configs->LaunchesForGameStartOfferInterval = interval;
        player->userData.SetInt(IntValueKey::DailyLaunchCount, launches);
        player->userData.SetInt(IntValueKey::MissionsCompletedCount, done);
        player->userData.SetInt(IntValueKey::ForcedOfferDays, days);
        player->userData.SetFlag(FlagValueKey::DailyFirstBootDone, wasUpToday);
        OpenHome();
        RunFrames(5);
        EXPECT_EQ(panels->isPanelActive(PanelId::UiCanvas_OfferView), opens) << interval << " " << launches;
    }
}

TEST_F(Home, MakesAnOfferAfterSomeRuns) {
    ShopItem offer;
    offer.nonConsumableSaveValue = FlagValueKey::No_Ads_Bought;
    offer.availability = IAPAvailability::AvailableForHours;
    offer.availabilityInHours = 2;
    offer.availabilityHoursSaveValue = IntValueKey::Offer_RizoZazBundle_ShownAt;
    // The offer has a place on the right and none on the left, so the left button has to stay
    // hidden. The other placement lets it open by itself after runs.
    offer.placements = {IAPPlacement::ReturnToMainMenu_Autom, IAPPlacement::MainMenuRight};
    configs->shop.SpecialOffers = {offer};
    configs->shop.daysOffersAreForced = 3;
    configs->ForcedReturnToMainMenuOfferInterval = 4;
    player->userData.SetInt(IntValueKey::MissionsCompletedCount, 1);
    // Of two hours, 7200 seconds, 3539 are gone. That leaves 3661, or 1 hour, 1 minute and 1
    // second; the last second gives the test a little room.
    player->userData.SetInt(IntValueKey::Offer_RizoZazBundle_ShownAt, TimeTools::getSecondsSinceEpoch() - 3539);
    auto* home = OpenHome();
    EXPECT_EQ(home->RightOfferTimerText->text, "1h 1m");
    EXPECT_TRUE(IsShown(home->RightOfferTimerRect));
    EXPECT_FALSE(IsShown(home->LeftOfferButton));
    // Opens the screen as if the player came back from a run. With an interval of 4 the offer
    // comes after runs 4 and 8, but not after 3 or 7.
    auto opensAfter = [&](int runs) {
        player->userData.SetStat(StatValueKey::CountRuns, runs);
        OpenHome();
        RunFrames(5);
        return panels->isPanelActive(PanelId::UiCanvas_OfferView);
    };
    EXPECT_FALSE(opensAfter(3));
    EXPECT_TRUE(opensAfter(4));
    EXPECT_FALSE(opensAfter(7));
    EXPECT_TRUE(opensAfter(8));

    // Arguments that belong to no offer must not start loading anything. No frames run here, so a
    // panel that was asked for is still counted as loading.
    for (const char* wrong : {"0", "4", "-1", ""}) Do(Button_MenuOffer, wrong);
    EXPECT_EQ(panels->loadingPanelsCount(), 0);
    Do(Button_MenuOffer, "1");
    EXPECT_EQ(panels->loadingPanelsCount(), 1);

    // One that stays needs no clock.
    configs->shop.SpecialOffers[0].availability = IAPAvailability::Available;
    home = OpenHome();
    // The clock is turned on by hand, to show that the check turns it off and doesn't merely leave
    // it alone.
    home->RightOfferTimerRect->node->SetActive(true);
    home->CheckOfferButtons();
    EXPECT_TRUE(IsShown(home->RightOfferButton));
    EXPECT_FALSE(IsShown(home->RightOfferTimerRect));
}

TEST_F(Home, AsksForAGoodWordAfterSomeMissions) {
    AddPanel(PanelId::UiCanvas_RateMe, true);
    configs->RateMeCheckMissionsCompleted = {2};
    // The visits are one player's story, so their order matters. From 1 to 3 missions he passes
    // the mark of 2 without ever standing on it, and is asked; at the next visit with 3 he isn't
    // asked again. The later visits lack a store address or come after he has rated, and either
    // one keeps the question away.
    struct {
        int missions;
        bool hasShop, hasRated, asks;
    } visits[] = {{1, true, false, false},  {3, true, false, true}, {3, true, false, false}, {1, true, false, false},
                  {2, false, false, false}, {1, true, true, false}, {2, true, true, false}};
    for (auto [missions, hasShop, hasRated, asks] : visits) {
        Settings::instance->generalAssetsSettings->androidStoreUrl = hasShop ? "https://shop.example" : "";
        player->userData.SetFlag(FlagValueKey::RateMeYesClicked, hasRated);
        player->userData.SetInt(IntValueKey::MissionsCompletedCount, missions);
        OpenHome();
        RunFrames(5);
        EXPECT_EQ(panels->isPanelActive(PanelId::UiCanvas_RateMe), asks) << missions << hasShop << hasRated;
    }
}

// ------------------------------------------------------------------------------------------ badges and hints

TEST_F(Home, PointsAtOneThingAtATime) {
    // Several things are due at once: a turn at the wheel, the free item, whose timer ran out long
    // ago, and a free run, as there is no energy for a mission. Each gets its badge, but there is
    // one hint, and the wheel comes before the shop.
    configs->WheelOfFortune.freeSpinsAmount = 3;
    player->userData.SetInt(IntValueKey::MissionsCompletedCount, 2);
    player->userData.SetInt(IntValueKey::MissionsClaimedCount, 2);
    player->userData.SetInt(IntValueKey::WheelOfFortune_Spins_Left, 1);
    player->userData.SetInt(IntValueKey::Shop_FreeItemTimer, 1);
    player->userData.SetInt(IntValueKey::Mission_Energy, 0);
    player->userData.SetLong(LongValueKey::Mission_Timer, TimeTools::getTicks());
    auto hintsAt = [](const Ref<Rectangle>& place) { return place->node->ChildCount(); };
    auto* home = OpenHome();
    RunFrames(3);
    EXPECT_TRUE(IsShown(home->WheelOfFortuneNotificationImage));
    EXPECT_TRUE(IsShown(home->ShopNotificationIcon));
    EXPECT_TRUE(IsShown(home->FreeRunNotificationImage));
    EXPECT_FALSE(IsShown(home->LeaderboardsNotificationIcon));
    EXPECT_EQ(hintsAt(home->WoF_Hint_Positioner), 1);
    EXPECT_EQ(hintsAt(home->ShopHintPositioner), 0);

    // A hidden place isn't pointed at.
    auto source = ResLoadBase::LoadBundleAsset<Template>("Prefabs/Menu/Menu_Panels/UiCanvas_Home", TemplateEnding, 0);
    // The template is changed, not the open screen, so this shows in the homes made from it
    // afterwards. The hint then goes on to the next thing that is due.
    source->root->Get<UiCanvas_Home>()->WoF_Hint_Positioner->node->SetActive(false);
    home = OpenHome();
    RunFrames(3);
    EXPECT_EQ(hintsAt(home->WoF_Hint_Positioner), 0);
    EXPECT_EQ(hintsAt(home->ShopHintPositioner), 1);

    // Looked at again every other second.
    player->userData.SetInt(IntValueKey::WheelOfFortune_Spins_Left, 0);
    // The last turn is gone and the wait has just begun, so the badge has to go out while the
    // screen stays open.
    player->userData.SetInt(IntValueKey::WheelOfFortune_Timer_Start, TimeTools::getSecondsSinceEpochNow());
    // Frames of 0.1 seconds add up to 2.1, just past the two seconds between two looks.
    RunFrames(21, 0.1f);
    EXPECT_FALSE(IsShown(home->WheelOfFortuneNotificationImage));

    // Who has seen it often enough isn't told any more.
    player->userData.SetInt(IntValueKey::Hint_Shop_Seen_Count, 5);
    player->userData.SetFlag(FlagValueKey::Leaderboard_ChallengeEnded, true);
    player->userData.SetInt(IntValueKey::Time_LeaderboardStart, 1);
    configs->FirstStuntMission = 1;
    home = OpenHome();
    RunFrames(3);
    EXPECT_EQ(hintsAt(home->ShopHintPositioner), 0);
    EXPECT_EQ(hintsAt(home->LeaderboardsHintPositioner), 1);
    // Having seen the leaderboard takes away its badge and its hint, without opening the home
    // screen again.
    home->LeaderboardShown();
    RunFrames();
    EXPECT_EQ(hintsAt(home->LeaderboardsHintPositioner), 0);
    EXPECT_FALSE(IsShown(home->LeaderboardsNotificationIcon));
}

TEST_F(Home, TellsOfChestsAndOfTheHouse) {
    const int now = TimeTools::getSecondsSinceEpoch();
    // The house needs two completed missions, so the badge for repairs shows up in the second case
    // alone.
    fixes->RepairableLevels = {{.missionsRequired = 2}};
    daily->Missions = {{.Target = 5, .SaveValueInt = IntValueKey::DailyMission_01}};
    // One daily mission is active, with a target of 5. A progress of 4 is too little, and a
    // finished one counts until it has been claimed.
    daily->CurrentDailyMissions = {
        {IntValueKey::DailyMission_Easy, FlagValueKey::DailyMission_Easy_Active, IntValueKey::DailyMission_Easy_SkipTime}};
    player->userData.SetFlag(FlagValueKey::DailyMission_Easy_Active, true);
    // The badge has two sources. A chest in the slot counts from the very second at which it
    // opens, not 600 seconds before. Without a chest, a finished daily mission lights it as long
    // as it is unclaimed.
    struct {
        GlobalType chest;
        int opensAt, progress, wasClaimed, missions;
        bool hasChest, hasRepair;
    } cases[] = {{GlobalType::None, 0, 4, 0, 1, false, false},
                 {GlobalType::Chest_Good, now + 600, 4, 0, 2, false, true},
                 {GlobalType::Chest_Good, now, 4, 0, 1, true, false},
                 {GlobalType::None, 0, 5, 0, 1, true, false},
                 {GlobalType::None, 0, 5, 1, 1, false, false}};
    for (auto& [chest, opensAt, progress, wasClaimed, missionsDone, hasChest, hasRepair] : cases) {
        player->userData.SetInt(IntValueKey::Chest_Slot_1, static_cast<int>(chest));
        player->userData.SetInt(IntValueKey::Chest_Timer_Seconds, opensAt);
        player->userData.SetInt(IntValueKey::DailyMission_01, progress);
        player->userData.SetInt(IntValueKey::DailyMissionsClaimed, wasClaimed);
        player->userData.SetInt(IntValueKey::MissionsCompletedCount, missionsDone);
        auto* home = OpenHome();
        EXPECT_EQ(IsShown(home->TasksNotificationIcon), hasChest) << opensAt << " " << progress << " " << wasClaimed;
        EXPECT_EQ(IsShown(home->HouseNotificationIcon), hasRepair) << missionsDone;
    }
}

TEST_F(Home, TellsWhenAStuntCanBeLearned) {
    configs->FirstStuntMission = 1;
    auto levels = std::make_shared<CharacterStuntLevel>();
    levels->StuntType = StuntType::Zuzzle_1;
    // The saved level is the index of the next price: 100 at level 0 and 500 at level 1. The last
    // entry has no price, so at level 2 there is nothing left to buy, whatever the player owns.
    levels->stuntLevels = {{.UpgradePrice = 100}, {.UpgradePrice = 500}, {}};
    configs->stuntPrices.stuntLevels = {levels};
    // The first stunt has no entry in the price list, and must be passed over without ending the
    // search for others.
    characters->Characters[0].Stunts = {{.StuntType = StuntType::Boo_1},  // has no levels
                                        {.StuntType = StuntType::Zuzzle_1, .StuntSaveValue = IntValueKey::Dovrin_Stunt_1}};
    player->userData.SetInt(IntValueKey::MissionsCompletedCount, 2);
    // The exact price is enough: 99 coins don't light the badge, 100 do. At level 1 the same 100
    // are too few. With only one of two missions claimed, nothing is told even though the money is
    // there.
    struct {
        int claimedMissions, level, coins;
        bool isTold;
    } cases[] = {{2, 0, 99, false},  {2, 0, 100, true}, {1, 0, 100, false},
                 {2, 1, 100, false}, {2, 1, 500, true}, {2, 2, 900, false}};
    for (auto& [claimed, level, coins, isTold] : cases) {
        player->userData.SetInt(IntValueKey::MissionsClaimedCount, claimed);
        player->userData.SetInt(IntValueKey::Dovrin_Stunt_1, level);
        player->userData.SetInt(IntValueKey::Coins, coins);
        EXPECT_EQ(IsShown(OpenHome()->CharacterNotificationImage), isTold) << claimed << " " << level << " " << coins;
    }
}

}  // namespace
}  // namespace game
