/*
 * Plays through choosing, buying, borrowing, dressing and upgrading characters on four menu
 * screens. The fixture sets up characters, prices and services, and gives the screens a node or
 * component for their reference fields, so no prefab is needed. A test opens a screen with its
 * arguments, sends the events that its buttons send, and then checks coins, unlock flags, the
 * selected character and the panels that are open. Many events are sent twice or with wrong
 * arguments, because a second press must not pay twice and a bad argument must change nothing.
 */
#include "engine/graphics/Camera.h"
#include "engine/platform/Preferences.h"
#include "game/app/RunSession.h"
#include "game/app/services/MenuService.h"
#include "game/foundation/FileEndings.h"
#include "game/ui/menu/characters/UiCanvas_CharacterSelect.h"
#include "game/ui/menu/characters/UiCanvas_CharacterUpgrade.h"
#include "game/ui/menu/characters/UiCanvas_SingleRunUnlock.h"
#include "game/ui/menu/characters/UiCanvas_StuntUpgrade.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/game/ui/menu/MenuTest.h"

namespace game {
namespace {

using enum Vantor::Input::ID;
using CharacterType::Brova, CharacterType::Dovrin, CharacterType::Kelpa, CharacterType::Tamsk, CharacterType::Wumbel;

// Plays no video but keeps the callback of each request in order. A test can count the requests
// and answer one when it likes, even after the screen that asked is gone. The callback for a
// failure is dropped, so a video here is either watched or still unanswered.
struct Videos final : SdkService {
    Videos() { Use(this); }
    bool isReady = true;
    std::vector<std::function<void()>> asked;
    bool GetVideoFlag() const override { return isReady; }
    void ShowVideo(const std::string&, std::function<void()> onSuccess, std::function<void()>) override {
        asked.push_back(std::move(onSuccess));
    }
};

// Overrides nothing. It is there so that the screens find a menu service in use.
struct Menu final : MenuService {
    Menu() { Use(this); }
};

// Tells a Ref<T> from other types at compile time, so that GiveParts can decide for each field
// whether it needs a part.
template <class T>
constexpr bool IsRef = false;
template <class T>
constexpr bool IsRef<Ref<T>> = true;

// Dovrin has a stunt of three levels, and another one. Brova costs 1000 coins, the others wait for missions.
class CharacterScreens : public MenuTest {
protected:
    CharacterScreens() {
        characters->Characters.resize(5);
        configs->characterUnlocks.unlockValues.resize(5);
        constexpr FlagValueKey unlocked[] = {FlagValueKey::Dovrin_Unlocked, FlagValueKey::Kelpa_Unlocked,
                                             FlagValueKey::Brova_Unlocked, FlagValueKey::Tamsk_Unlocked,
                                             FlagValueKey::Wumbel_Unlocked};
        for (int i = 0; i < 5; i++) {
            CharacterUnlockValues& unlock = configs->characterUnlocks.unlockValues[i];
            // Index i holds the character numbered i + 1, and the events use that number: "3"
            // means Brova, who is at index 2. The list of flags above has to keep the same order,
            // or buying one character would unlock another.
            unlock.characterType = characters->Characters[i].Character = static_cast<CharacterType>(i + 1);
            unlock.UnlockType = UnlockType::CompleteMissions;
            unlock.UnlockPriceRuntime = 50;
            characters->Characters[i].UnlockSaveValue = unlocked[i];
        }
        configs->characterUnlocks.unlockValues[2].UnlockType = UnlockType::Coins;
        configs->characterUnlocks.unlockValues[2].UnlockPrice = 1000;
        for (auto [type, level] :
             {std::pair(StuntType::Zuzzle_1, IntValueKey::Dovrin_Stunt_1), {StuntType::Zuzzle_2, IntValueKey::Dovrin_Stunt_2}}) {
            // Four entries for three levels. The first number of an entry is the price of the step
            // to the next level, 100, 200 and 300, and the 0 at the end belongs to the last level,
            // after which nothing is for sale.
            configs->stuntPrices.stuntLevels.push_back(
                std::make_shared<CharacterStuntLevel>(CharacterStuntLevel{type, {{100, 0}, {200, 10}, {300, 20}, {0, 30}}}));
            Stunt stunt;
            stunt.StuntType = type;
            stunt.StuntSaveValue = level;
            stunt.PriceCurrency = GlobalType::Currency_Coins;
            characters->Characters[0].Stunts.push_back(stunt);
        }
        ResLoad::instance->characterInfoAsset = characters;
        ResLoad::instance->accessoriesAsset = accessories;
        ResLoad::instance->SetEnabled(true);
        // Loads are finished in the input phase and new ones started at the end of a frame, so a
        // picture asked for in one frame is there in the next.
        Frame::Join(Phase::Input, [] { ResLoadBase::mainmenuRes->CompleteLoads(); });  // pictures
        Frame::Join(Phase::End, [] { ResLoadBase::mainmenuRes->StartLoads(); });
        missions->Missions.resize(9);
        configs->MissionEnergyMax = 5;
        configs->runBonuses.runBonuses.resize(1);
        player->userData.SetInt(IntValueKey::Mission_Energy, 1);
        player->userData.SetFlag(FlagValueKey::CharacterSelectionHintShowed, true);
        GameConstants::PlayerTransform = Node::Make("Player");
        main->SetGameState(GameState::MainMenu);

        AddPart<UiCanvas_CharacterSelect>(PanelId::UiCanvas_CharacterSelect);
        upgrade = AddPart<UiCanvas_CharacterUpgrade>(PanelId::UiCanvas_CharacterUpgrade);
        AddPart<UiCanvas_SingleRunUnlock>(PanelId::UiCanvas_SingleRunUnlock);
        AddPart<UiCanvas_StuntUpgrade>(PanelId::UiCanvas_StuntUpgrade);
        AddPanel(PanelId::UiCanvas_Home);
        AddPanel(PanelId::UiCanvas_MissionJournal);
        AddPanel(PanelId::UiCanvas_Popup, true);
        // ChooseWhoRuns recognises the hand by this StateMachine, so the template needs one on its
        // root.
        AddTemplate("Prefabs/Menu/Tutorial/Tutorial_Hand_Click-Here")->root->Add<StateMachine>();
        // Three friends with a bonus: one who is there, and two who aren't.
        RunBonusCharacters bonuses;
        bonuses.BonusCharacters[0].BonusCharacter = Kelpa;
        bonuses.BonusCharacters[1].BonusCharacter = Dovrin;
        bonuses.BonusCharacters[2].BonusCharacter = Brova;
        // The two kinds of run have separate lists, so a loan for a mission can be told from one
        // for a free run.
        main->CurrentFreeRunBonusCharacters = main->CurrentMissionBonusCharacters = bonuses;
    }
    // These fields are static and would carry the way back and the choice of one test into the
    // next.
    ~CharacterScreens() override {
        UiCanvas_CharacterSelect::fromPanel = UiCanvas_CharacterUpgrade::fromPanel = PanelId::None;
        UiCanvas_CharacterSelect::characterSelected = false;
    }

    // With all the parts that it has fields for.
    template <class T>
    T* AddPart(PanelId id) {
        // The parts are hung on the template, so the screens opened from it have them too.
        T& screen = AddScreen<T>(id);
        GiveParts(screen);
        return &screen;
    }
    template <class T>
    static void GiveParts(T& owner) {
        // Goes by the type of each field: a Ref gets one new part, a list of images or nodes gets
        // three, and the rest keep their values. A screen that gains a reference field gets a part
        // for it without a change here.
        owner.VisitFields([&]<class Field>(std::string_view name, Field& field) {
            if constexpr (IsRef<Field>) {
                // These stay empty. The test of the stage puts its own Stage and ModelCamera on
                // the template and counts cameras afterwards, which extra ones would upset.
                if (name != "Stage" && name != "ModelCamera" && name != "ResizableContent") field = MakePart(field, owner.node);
            } else if constexpr (std::is_same_v<Field, std::vector<Ref<Image>>> ||
                                 std::is_same_v<Field, std::vector<Ref<Node>>>) {
                field.resize(3);
                for (auto& part : field) part = MakePart(part, owner.node);
            }
        });
    }
    // The first argument is never read. It is there so that the compiler can deduce T from the
    // field.
    template <class T>
    static T* MakePart(const Ref<T>&, Node* parent) {
        Node* node = Node::Make("Part", parent);
        node->Add<Rectangle>();
        node->Add<Image>();
        // A field for a Node takes the node itself, anything else is a component on it. GetOrAdd
        // is needed because a Rectangle and an Image are already there and must not be added
        // twice.
        if constexpr (std::is_same_v<T, Node>) {
            return node;
        } else {
            T* part = node->GetOrAdd<T>();
            // These types have reference fields of their own, which are filled in the same way.
            // For other types the descent ends here.
            if constexpr (std::is_same_v<T, CharacterTemplate> || std::is_same_v<T, StuntTemplate> ||
                          std::is_same_v<T, AccessoryTemplate> || std::is_same_v<T, Wardrobe>)
                GiveParts(*part);
            return part;
        }
    }

    template <class T>
    T* OpenScreen(PanelArgs args = {}) {
        // The panel is found by the name of the class, so a screen must be called exactly like its
        // entry in PanelId. The result is null if the opened panel isn't a T.
        return dynamic_cast<T*>(Open(Parse<PanelId>(ComponentType::Of<T>().Name()).value(), std::move(args)));
    }
    // As a button does: at most one in a frame, and none in the moment after a purchase.
    void Click(Vantor::Input::ID event, const std::string& argument = "") {
        events->EventReceivedTarget(event, argument, nullptr);
        RunFrames(1);
    }
    int Coins() const { return player->CurrentCoinAmount(); }
    void SetCoins(int coins) const { player->userData.SetInt(IntValueKey::Coins, coins); }

    DataFolder folder;
    Videos videos;
    Menu menu;
    UiCanvas_CharacterUpgrade* upgrade = nullptr;  // its template
    std::shared_ptr<CharacterInfoAsset> characters = std::make_shared<CharacterInfoAsset>();
    std::shared_ptr<AccessoriesAsset> accessories = std::make_shared<AccessoriesAsset>();
};

// ------------------------------------------------------------------------------------------ buying

TEST_F(CharacterScreens, SellStuntsLevelByLevel) {
    // Both screens sell the same stunt, so the second round has to start from the same level and
    // coins as the first.
    for (bool onItsOwnScreen : {false, true}) {
        player->userData.SetInt(IntValueKey::Dovrin_Stunt_1, 0);
        // Otherwise the first click of the second round could fall into the pause after the last
        // purchase and be lost.
        events->inputPressDelay = 0;
        SetCoins(650);
        if (onItsOwnScreen)
            OpenScreen<UiCanvas_StuntUpgrade>(UiCanvas_StuntUpgrade::GetArgs(Dovrin, StuntType::Zuzzle_1, MissionType::None));
        else
            OpenScreen<UiCanvas_CharacterUpgrade>(
                UiCanvas_CharacterUpgrade::GetArgs(Dovrin, PanelId::UiCanvas_Home, MissionType::None));
        // 650 coins pay for 100, 200 and 300 and leave 50. The fourth round finds the stunt at its
        // last level, so neither number changes.
        struct {
            int level, coins;
        } expected[] = {{1, 550}, {2, 350}, {3, 50}, {3, 50}};
        for (auto& [level, coins] : expected) {
            // Three clicks in three frames may buy one level and not three.
            for (int i = 0; i < 3; i++) Click(onItsOwnScreen ? Button_UpgradeStunt : Button_ViewStunt, "1");  // hastily
            EXPECT_EQ(player->GetCharacterStuntLevel(Dovrin, StuntType::Zuzzle_1), level);
            EXPECT_EQ(Coins(), coins);
            // Lets the pause after a purchase run out, so that the next round is heard.
            RunFrames(60);
        }
    }
    // Stunts are counted from 1 and Dovrin has two. An empty argument, a word, 0 and numbers past
    // the end must all buy nothing.
    for (const char* wrong : {"", "x", "0", "28", "4"}) Do(Button_ViewStunt, wrong);
    EXPECT_EQ(Coins(), 50);
}

TEST_F(CharacterScreens, SellACharacterOnce) {
    for (bool forGood : {false, true}) {
        player->userData.SetFlag(FlagValueKey::Brova_Unlocked, false);
        // A purchase also selects the character. Without going back to Dovrin, the last check
        // would hold in the second round even if nothing had been selected.
        player->SelectCharacter(Dovrin);
        if (forGood)
            OpenScreen<UiCanvas_SingleRunUnlock>(
                UiCanvas_SingleRunUnlock::GetArgs(PanelId::UiCanvas_CharacterSelect, MissionType::None, Brova));
        else
            OpenScreen<UiCanvas_CharacterUpgrade>(
                UiCanvas_CharacterUpgrade::GetArgs(Brova, PanelId::UiCanvas_Home, MissionType::None));
        // 999 is one coin short of the price. 2000 would pay for both presses, so the 1000 left
        // over prove that the second one bought nothing.
        SetCoins(999);
        Do(Button_UnlockCharacter, "3");
        EXPECT_FALSE(player->IsCharacterUnlocked(Brova));
        SetCoins(2000);
        for (int i = 0; i < 2; i++) Do(Button_UnlockCharacter, "3");
        EXPECT_EQ(Coins(), 1000);
        EXPECT_EQ(player->GetSelectedCharacter(), Brova);
    }
}

// While one looks at his countdown.
TEST_F(CharacterScreens, GiveWhomOneHasWaitedFor) {
    // Index 3 is Tamsk. He becomes free 1000 seconds after the install date.
    configs->characterUnlocks.unlockValues[3].UnlockType = UnlockType::TimeInSeconds;
    configs->characterUnlocks.unlockValues[3].UnlockPrice = 1000;
    // Moves the install date back instead of waiting, so 900 leaves him 100 seconds short. The
    // frames, a little over a second at 60 a second, let the open screen notice.
    auto wait = [&](int seconds) {
        player->userData.SetInt(IntValueKey::InstallDate, Main::SecondsSinceEpoch() - seconds);
        RunFrames(70);
    };
    // The screen stays open through the whole check, so it has to react to the end of the
    // countdown by itself. Afterwards date and flag are put back, or he would already be there
    // when the next screen opens.
    auto expectHim = [&](const char* where, auto canRun) {
        EXPECT_FALSE(canRun()) << where;
        wait(1000);
        EXPECT_TRUE(canRun()) << where;
        wait(900);
        player->userData.SetFlag(FlagValueKey::Tamsk_Unlocked, false);
    };
    wait(900);
    auto* all = OpenScreen<UiCanvas_CharacterSelect>();
    expectHim("among all", [all] {
        return std::ranges::any_of(all->node->GetAllBelow<CharacterTemplate>(), [](const CharacterTemplate* row) {
            return row->character == Tamsk && row->CharacterSelectButton->node->IsActive();
        });
    });
    auto* own = OpenScreen<UiCanvas_CharacterUpgrade>(
        UiCanvas_CharacterUpgrade::GetArgs(Tamsk, PanelId::UiCanvas_Home, MissionType::None));
    expectHim("on his own screen", [own] { return own->StartMissionButton->IsEnabled(); });
    auto* offer =
        OpenScreen<UiCanvas_SingleRunUnlock>(UiCanvas_SingleRunUnlock::GetArgs(PanelId::UiCanvas_Home, MissionType::None, Tamsk));
    // Once he is there for good, the offer has nothing left to sell, so the button for buying must
    // go as well.
    expectHim("for one run", [offer] { return offer->StartRunButton->IsEnabled() && !offer->BuyButton->node->IsActive(); });
}

TEST_F(CharacterScreens, CountVideosForACharacter) {
    // Wumbel takes five videos. The loop watches four, and each moves the text on by one, up to
    // 4/5. The fifth, after the loop, unlocks and selects him.
    configs->characterUnlocks.unlockValues[4].UnlockType = UnlockType::Coins;
    auto open = [&] {
        return OpenScreen<UiCanvas_CharacterUpgrade>(
            UiCanvas_CharacterUpgrade::GetArgs(Wumbel, PanelId::UiCanvas_Home, MissionType::None));
    };
    auto* screen = open();
    for (int watched = 1; watched <= 4; watched++) {
        screen->VideoUnlockCharacter();
        screen->VideoUnlockCharacter();  // while the first one is still to come
        ASSERT_EQ(videos.asked.size(), watched);
        // The player may have left, and the answer comes all the same.
        if (watched == 2) DestroyNow(screen->node);
        // The second answer comes when its screen is already destroyed, and the one opened next
        // must still read 2/5. So the count has to live outside the screen, and the callback can't
        // rely on the screen that asked.
        videos.asked.back()();
        if (watched == 2) screen = open();
        EXPECT_EQ(screen->VideoCharacterUnlockButtonText->text, fmt::format("{}/5", watched));
        EXPECT_FALSE(player->IsCharacterUnlocked(Wumbel));
    }
    screen->VideoUnlockCharacter();
    videos.asked.back()();
    EXPECT_TRUE(player->IsCharacterUnlocked(Wumbel));
    EXPECT_EQ(player->GetSelectedCharacter(), Wumbel);
    // He is there now, so there is nothing to watch for, and the number of requests stays at five.
    screen->VideoUnlockCharacter();
    EXPECT_EQ(videos.asked.size(), 5);
}

// ------------------------------------------------------------------------------------------ browsing, dressing

TEST_F(CharacterScreens, BrowseInACircle) {
    // Leaves Dovrin, Brova, Tamsk and Wumbel in the circle. Brova is the one of them with a price
    // in coins, so a visible buy button tells that she is on view.
    configs->characterUnlocks.unlockValues[1].UnlockType = UnlockType::OnlySingleRun;
    for (int i = 0; i < 5; i++) characters->Characters[i].AccessoryEquippedSaveValue = IntValueKey::Dovrin_Accessory;
    auto* screen = OpenScreen<UiCanvas_CharacterUpgrade>(
        UiCanvas_CharacterUpgrade::GetArgs(Dovrin, PanelId::UiCanvas_CharacterSelect, MissionType::Run));
    auto isBuyable = [&] { return screen->CharacterBuyButton->IsActive(); };
    // A step is 1 or -1. These are neither, so Dovrin stays on view, and he can start.
    for (const char* wrong : {"", "0", "2"}) Do(Button_ChangeCharacter, wrong);
    EXPECT_TRUE(screen->StartMissionButton->IsEnabled());
    Do(Button_ChangeCharacter, "1");  // Kelpa is left out
    EXPECT_TRUE(isBuyable());
    EXPECT_FALSE(screen->StartMissionButton->IsEnabled());
    // From Brova back to Dovrin, on round the end to Wumbel, then forward to Dovrin and to Brova
    // again.
    for (const char* step : {"-1", "-1", "1", "1"}) Do(Button_ChangeCharacter, step);
    EXPECT_TRUE(isBuyable());

    // A locked one isn't chosen.
    Do(Button_Panel_CloseButton_Clicked, "23");
    RunFrames(6);
    // Brova was on view when the screen closed, but she isn't unlocked, so the selection stays
    // with Dovrin.
    EXPECT_EQ(player->GetSelectedCharacter(), Dovrin);
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_CharacterSelect");

    // Now nobody is left to step to, not even Dovrin. A search that goes on until it finds someone
    // would never return.
    for (CharacterUnlockValues& unlock : configs->characterUnlocks.unlockValues) unlock.UnlockType = UnlockType::OnlySingleRun;
    OpenScreen<UiCanvas_CharacterUpgrade>(UiCanvas_CharacterUpgrade::GetArgs(Dovrin, PanelId::UiCanvas_Home, MissionType::None));
    Do(Button_ChangeCharacter, "1");  // and ends
}

TEST_F(CharacterScreens, DressWhoIsThere) {
    accessories->Accessories.resize(2);
    // Both are tied to missions. The second asks for 4, and the fixture completes none, so it
    // can't be worn.
    accessories->Accessories[0].UnlockType = accessories->Accessories[1].UnlockType = UnlockType::CompleteMissions;
    accessories->Accessories[1].UnlockPrice = 4;
    characters->Characters[0].AccessoryEquippedSaveValue = IntValueKey::Dovrin_Accessory;
    auto* screen = OpenScreen<UiCanvas_CharacterUpgrade>(
        UiCanvas_CharacterUpgrade::GetArgs(Dovrin, PanelId::UiCanvas_Home, MissionType::None));
    screen->WardrobeClicked();
    struct {
        const char* thing;
        int worn;
    } cases[] = {{"1", 1}, {"2", 1}, {"x", 1}, {"12", 1}, {"0", 0}};
    // Things are counted from 1, and 0 takes off what is worn. A locked or unknown thing, or no
    // number at all, leaves the choice before it, so 1 stays on through the middle cases.
    for (auto& [thing, worn] : cases) {
        screen->SelectAccessoryClicked(thing);
        EXPECT_EQ(player->GetInt(IntValueKey::Dovrin_Accessory), worn) << thing;
    }
}

// ------------------------------------------------------------------------------------------ who runs next

TEST_F(CharacterScreens, ChooseWhoRuns) {
    auto* screen =
        OpenScreen<UiCanvas_CharacterSelect>(UiCanvas_CharacterSelect::GetArgs(PanelId::UiCanvas_Home, MissionType::Run, false));
    // Counts the pointing hands by the StateMachine that their template has on its root, and looks
    // at direct children alone.
    auto hands = [&] {
        return std::ranges::count_if(screen->node->Children(), [](Node* child) { return child->Get<StateMachine>() != nullptr; });
    };
    // Nobody is chosen yet, so the run doesn't start and a hand points the way. The second press
    // must not bring a second hand.
    for (int i = 0; i < 2; i++) {
        Do(Button_RunClicked);
        RunFrames(10);
    }
    EXPECT_EQ(hands(), 1);
    EXPECT_EQ(main->GetGameState(), GameState::MainMenu);

    const auto& bonuses = main->CurrentMissionBonusCharacters->BonusCharacters;
    // Bonuses are counted from 1, so "3" opens index 2. Index 0, which wasn't asked for, stays
    // closed until a character is selected, and then the other two are open as well.
    Do(Button_OpenRuntimeBonus, "3");
    Do(Button_OpenRuntimeBonus, "2");
    EXPECT_TRUE(bonuses[2].Open && !bonuses[0].Open);
    // 0 and 6 lie just outside the five characters.
    for (const char* wrong : {"", "0", "6"}) Do(Button_SelectCharacter, wrong);
    EXPECT_FALSE(UiCanvas_CharacterSelect::characterSelected);
    Do(Button_SelectCharacter, "1");
    EXPECT_TRUE(bonuses[0].Open && bonuses[1].Open);

    // No energy: all stays as it is.
    player->userData.SetInt(IntValueKey::Mission_Energy, 0);
    player->userData.SetLong(LongValueKey::Mission_Timer, 0);
    Do(Button_RunClicked);
    RunFrames(5);
    EXPECT_TRUE(panels->isPanelActive(PanelId::UiCanvas_CharacterSelect));
    EXPECT_EQ(main->GetGameState(), GameState::MainMenu);
    // It isn't taken for a run that can't start.
    player->userData.SetInt(IntValueKey::Mission_Energy, 1);
    // Without an active player node the run can't start, and the one unit of energy must still be
    // there after the press. With the node back, the same press takes it, starts a mission and
    // closes the screen.
    GameConstants::PlayerTransform->SetActive(false);
    Do(Button_RunClicked);
    EXPECT_EQ(player->GetEnergyAmount(), 1);
    GameConstants::PlayerTransform->SetActive(true);
    Do(Button_RunClicked);
    EXPECT_EQ(player->GetEnergyAmount(), 0);
    EXPECT_EQ(main->RuntimeStatisticsValues->PlayMode, RunKind::mission);
    EXPECT_FALSE(panels->isPanelActive(PanelId::UiCanvas_CharacterSelect));
}

TEST_F(CharacterScreens, BorrowACharacterForOneRun) {
    OpenScreen<UiCanvas_CharacterSelect>(
        UiCanvas_CharacterSelect::GetArgs(PanelId::UiCanvas_MissionJournal, MissionType::Run, false));
    // Number 2 is Kelpa, who is locked. Selecting him leads to the offer for one run instead.
    Do(Button_SelectCharacter, "2");
    RunFrames(6);
    auto* offer = panels->GetInstance<UiCanvas_SingleRunUnlock>();
    ASSERT_TRUE(offer);
    Do(Button_RunClicked);
    EXPECT_EQ(main->GetGameState(), GameState::MainMenu);  // not before he is lent
    // The counter must stand at 1 after two presses. The loan is noted in the list for missions
    // alone and doesn't unlock Kelpa, though he is selected like one who is there.
    for (int i = 0; i < 2; i++) Do(Button_GetForOneRun);
    EXPECT_EQ(player->GetInt(IntValueKey::ForcedSingleRunBonusCharOfferShowCounter), 1);
    EXPECT_TRUE(main->CurrentMissionBonusCharacters->BonusCharacters[0].CharacterUnlockedForRun);
    EXPECT_FALSE(main->CurrentFreeRunBonusCharacters->BonusCharacters[0].CharacterUnlockedForRun);
    EXPECT_FALSE(player->IsCharacterUnlocked(Kelpa));
    EXPECT_EQ(player->GetSelectedCharacter(), Kelpa);

    // Back to the selection, where he is the chosen one, and from there to the journal, without him.
    Do(Button_Panel_CloseButton_Clicked, "17");
    RunFrames(6);
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_CharacterSelect");
    EXPECT_TRUE(UiCanvas_CharacterSelect::characterSelected);
    // The second press meets a screen that is already on its way out and must not lead any further
    // back than the journal. Leaving also undoes the choice of the borrowed character.
    for (int i = 0; i < 2; i++) Do(Button_CharacterSelect_CloseButton);
    RunFrames(12);
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_MissionJournal");
    EXPECT_EQ(player->GetSelectedCharacter(), Dovrin);

    // For nobody it doesn't stay.
    Open(PanelId::UiCanvas_SingleRunUnlock);
    RunFrames(6);
    EXPECT_EQ(panels->ActivePanelsDebug(), "UiCanvas_Home");
}

TEST_F(CharacterScreens, LendACharacterForAVideoWhereThereIsAdvertising) {
    // Makes the player one who sees advertising. Together with the feature flag this turns the
    // loan, which was given at once in the test before, into one that costs a video.
    struct : PlayerDataService {
        bool HasNoAds() const override { return false; }
    } readerOfAds;
    PlayerDataService::Use(&readerOfAds);
    features->showAdsEnabled = true;
    auto* offer = OpenScreen<UiCanvas_SingleRunUnlock>(
        UiCanvas_SingleRunUnlock::GetArgs(PanelId::UiCanvas_CharacterSelect, MissionType::Run, Kelpa));
    // A reference, so the checks below read the flag as it is at that moment and not as it was
    // here.
    const bool& isLent = main->CurrentMissionBonusCharacters->BonusCharacters[0].CharacterUnlockedForRun;
    for (int i = 0; i < 2; i++) Do(Button_GetForOneRun);
    ASSERT_EQ(videos.asked.size(), 1);
    // While the video is unanswered, the close button must do nothing, and the loan is not yet
    // given.
    Do(Button_Panel_CloseButton_Clicked, "17");
    EXPECT_FALSE(offer->isClosing() || isLent);
    videos.asked[0]();
    EXPECT_TRUE(isLent);
}

// ------------------------------------------------------------------------------------------ the stage

TEST_F(CharacterScreens, ShowTheTownAgainWhateverClosesThem) {
    auto* town = Node::Make("Eye")->Add<Camera>();
    MainBase::ActiveCamera = town;
    upgrade->Stage = Node::Make("Stage", upgrade->node);
    // Inactive in the template. The opened screen has to turn on its own stage and switch the
    // town's camera off for as long as it is seen.
    upgrade->Stage->SetActive(false);
    upgrade->ModelCamera = Node::Make("Camera", upgrade->Stage.Get())->Add<Camera>();
    // Three ways to go: by the button, with all panels at once, and by destruction of the node,
    // where no closing call comes first.
    for (int way = 0; way < 3; way++) {
        // A Ref and not a bare pointer, because it becomes empty when the screen is destroyed, and
        // the check below asks it whether the screen still exists.
        Ref open = OpenScreen<UiCanvas_CharacterUpgrade>(
            UiCanvas_CharacterUpgrade::GetArgs(Dovrin, PanelId::UiCanvas_Home, MissionType::None));
        EXPECT_FALSE(town->IsEnabled());
        if (way == 0) Do(Button_Panel_CloseButton_Clicked, "23");
        if (way == 1) panels->CloseAllGUIPanels(PanelId::None, true);
        if (way == 2) DestroyNow(open->node);
        EXPECT_EQ(town->IsEnabled(), !open);  // as long as the screen is seen, so is its stage
        RunFrames(1);
        EXPECT_TRUE(town->IsEnabled());
        // The screen's own camera has to be gone with it, so that none piles up from round to
        // round.
        EXPECT_EQ(World::All<Camera>().size(), 1);
        RunFrames(5);
    }
}

}  // namespace
}  // namespace game
