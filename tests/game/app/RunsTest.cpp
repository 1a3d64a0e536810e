#include <gmock/gmock.h>

#include "game/app/Loading.h"
#include "game/app/ShadowOwner.h"
#include "game/app/services/LevelService.h"
#include "tests/ProjectFolder.h"
#include "tests/game/app/CoreTest.h"

namespace game {
namespace {

using testing::UnorderedElementsAre;

class RunBonusOffer : public CoreTest {
protected:
    // The two flags decide where a bonus is offered: the first for missions, the second for free
    // runs. Indexes 0 and 1 have both, 2 the first, 3 the second, and 4 turns up in neither
    // because of its last value, 9. That leaves exactly three for the three slots of each kind.
    RunBonusOffer() {
        resources.configs.runBonuses.runBonuses = {{RunBonusType::Coins, 1.9f, 3, true, true, 0},
                                                   {RunBonusType::Attack, 1, 2, true, true, 0},
                                                   {RunBonusType::EnergyGain, 2, 3, true, false, 0},
                                                   {RunBonusType::StuntScore, 2, 3, false, true, 0},
                                                   {RunBonusType::MagnetDuration, 2, 3, true, true, 9}};
        for (int i = 1; i <= 5; i++)
            resources.configs.characterUnlocks.unlockValues.push_back({.characterType = static_cast<CharacterType>(i)});
        // Of the five characters the player owns two, so an offer can have both an owned and a
        // locked one.
        player.characters = {CharacterType::Dovrin, CharacterType::Kelpa};
    }
    // A set drops the order, which is random, and would come out too small if a bonus had been
    // drawn twice. The offer must have been drawn before, as the optional is read without a check.
    std::set<int> Bonuses(const std::optional<RunBonusCharacters>& set) {
        std::set<int> all;
        for (const RunBonusCharacter& offer : set->BonusCharacters) all.insert(offer.RunBonusIndex);
        return all;
    }
};

TEST_F(RunBonusOffer, IsDrawnOnceARun) {
    // Before the first draw there is nothing to show: an empty text and the value -1.
    EXPECT_EQ(main->GetBonusText(MissionType::Run, 0), "");
    EXPECT_EQ(main->GetBonusValue(MissionType::Run, 0), -1);
    // The player's run number is itself the loop variable, so every round is a new run with a new
    // draw. Fifty of them give a rule broken by chance a good opportunity to show.
    for (player.runs = 0; player.runs < 50; player.runs++) {
        main->CheckBonusCharacters(MissionType::Run);
        main->CheckBonusCharacters(MissionType::None);
        EXPECT_THAT(Bonuses(main->CurrentMissionBonusCharacters), UnorderedElementsAre(0, 1, 2));
        EXPECT_THAT(Bonuses(main->CurrentFreeRunBonusCharacters), UnorderedElementsAre(0, 1, 3));

        auto offers = main->CurrentMissionBonusCharacters->BonusCharacters;
        // Slot 0 holds a character the player lacks, slot 1 one that is owned.
        EXPECT_FALSE(main->IsBonusCharacterUnlocked(MissionType::Run, 0));
        EXPECT_TRUE(main->IsBonusCharacterUnlocked(MissionType::Run, 1));
        std::set<CharacterType> different;
        for (const RunBonusCharacter& offer : offers) different.insert(offer.BonusCharacter);
        EXPECT_EQ(different.size(), 3u);

        // A second check in the same run must keep the draw, or the offer would change before the
        // player's eyes.
        main->CheckBonusCharacters(MissionType::Run);
        for (int slot = 0; slot < 3; slot++)
            EXPECT_EQ(main->CurrentMissionBonusCharacters->BonusCharacters[slot].BonusCharacter, offers[slot].BonusCharacter);
    }
}

TEST_F(RunBonusOffer, CountsForTheNextRunOnly) {
    struct : RunBonusOffers {
        // The session has already counted its own run when the bonus is applied, so the offer must
        // still hold at that point.
        RunBonusType Begin() const {
            RunSession run;
            run.AddStat(StatValueKey::CountRuns, 1);
            ApplyRunBonus(run);
            return run.CurrentRunBonus.RunBounusType;
        }
    } offers;
    offers.CheckBonusCharacters(MissionType::None);
    // The bonus depends on the chosen character, so the player takes one from the offer.
    player.character = offers.CurrentFreeRunBonusCharacters->BonusCharacters[0].BonusCharacter;
    EXPECT_NE(offers.Begin(), RunBonusType::None);
    // With another run behind the player the old offer has expired, though it is still stored and
    // the character is the same.
    player.runs++;
    EXPECT_EQ(offers.Begin(), RunBonusType::None);
}

TEST_F(RunBonusOffer, SaysWhatItBrings) {
    std::string texts;
    // Reads the real translations of the project, so the expected texts depend on that content.
    ReadFile(ProjectFolder + "/content/bundleconfig/XFiles/translations.txt", texts);
    LocalizationTexts::Create(texts).LoadLang("English");
    // Set by hand instead of drawn, so that it is known who brings what: Dovrin and Brova share
    // bonus 0, one of them owned and the other locked.
    main->CurrentFreeRunBonusCharacters = {
        {0, {{{CharacterType::Dovrin, 0}, {CharacterType::Brova, 0}, {CharacterType::Kelpa, 1}}}}};
    // Dovrin is owned and gets the first value, 1.9, which is shown without its fraction.
    EXPECT_EQ(main->GetBonusText(MissionType::None, 0), "x1 Coins");
    EXPECT_EQ(main->GetBonusText(MissionType::None, CharacterType::Brova), "x3 Coins");  // locked: the better value
    EXPECT_EQ(main->GetBonusText(MissionType::None, 2), "1 Extra\nSwords");
    // A character outside the offer has no text.
    EXPECT_EQ(main->GetBonusText(MissionType::None, CharacterType::Tamsk), "");
}

// ------------------------------------------------------------------------------------------ where a run begins

TEST_F(CoreTest, RunsBeginAtASiteOfThePlayer) {
    using enum SiteId;
    // The restriction is a mask of sites: 1 << 2 leaves MiniScene_SweetTown. Both 0 and -1 mean no
    // restriction, and if nothing the player owns passes the mask, MiniScene_MiniTown steps in.
    struct {
        std::set<SiteId> owned;
        int restriction;
        std::set<SiteId> expected;
    } cases[] = {
        {{}, 0, {MiniScene_MiniTown}},
        {{MiniScene_Plante}, 0, {MiniScene_MiniTown}},  // never there
        {{MiniScene_SweetTown, Mountains_LavaCaves}, 0, {MiniScene_SweetTown, Mountains_LavaCaves}},
        {{MiniScene_SweetTown, Mountains_LavaCaves}, -1, {MiniScene_SweetTown, Mountains_LavaCaves}},
        {{MiniScene_SweetTown, Mountains_LavaCaves}, 1 << 2, {MiniScene_SweetTown}},
        {{MiniScene_SweetTown}, 1 << 3, {MiniScene_MiniTown}},
    };
    for (auto& [owned, restriction, expected] : cases) {
        player.sites = owned;
        std::set<SiteId> seen;
        // Sites are drawn at random. If two are equally likely, sixty draws miss one of them with
        // a chance of about 2 in 2^60.
        for (int i = 0; i < 60; i++) seen.insert(main->GetRandomStartingSite(restriction));
        EXPECT_EQ(seen, expected) << restriction;
    }
    player.sites = {MiniScene_SweetTown};
    resources.missingSites = {MiniScene_SweetTown};  // the player has it, but the track doesn't
    EXPECT_EQ(main->GetRandomStartingSite(0), MiniScene_MiniTown);
}

// ------------------------------------------------------------------------------------------ from scene to scene

class SceneFlow : public CoreTest {
protected:
    SceneFlow() {
        // A short fade keeps the number of frames per load small.
        resources.configs.uiSettings.MenuLoadingScreenFadeDuration = 0.1f;
        resources.missions.Missions.resize(10);
        Assets::JoinFrame(true);
        Scenes::ReadWith([this](const std::string& path, bool) -> Scenes::Pending {
            // Keeps what follows the last slash. Without a slash, rfind gives npos, and adding 1
            // wraps to 0, so the whole path stays.
            std::string name = path.substr(path.rfind('/') + 1);
            calls.Note("read {}", name);
            // Holds its own copy of the name, as the outer call is over when this runs. It
            // delivers an empty scene and reports at once that it is done.
            return [name](std::shared_ptr<Template>& scene) {
                scene = std::make_shared<Template>(name);
                return true;
            };
        });
        screen = &AddLoadingScreen();
    }
    // The reader refers to this object and must not outlive it.
    ~SceneFlow() override { Scenes::ReadWith(nullptr); }

    // Empties the calls first, so that a later Take shows this load alone. The limit of 600 frames
    // turns a load that hangs into a failed test instead of an endless loop.
    void LoadMenu(const std::string& argument, GameState request) {
        calls.Take();
        main->loadMenu(argument, request);
        for (int i = 0; i < 600 && main->menuIsLoading; i++) RunFrames();
        EXPECT_FALSE(main->menuIsLoading);
    }

    LoadingScreen* screen;
};

TEST_F(SceneFlow, LeadsToTheMenuAndWhatWasAskedFor) {
    // The argument is a panel's number as text. Coming home, a text that is no number counts as no
    // panel; without home, an empty one opens nothing.
    struct {
        const char* argument;
        GameState request;
        const char* expected;
    } cases[] = {
        {"", GameState::MainMenu, "open home with None\n"},
        {"17", GameState::MainMenu, "open home with UiCanvas_SingleRunUnlock\n"},
        {"x", GameState::MainMenu, "open home with None\n"},
        {"", GameState::MenuWithoutHome, ""},
        {"32", GameState::MenuWithoutHome, "open UiCanvas_Home\n"},
        {"11", GameState::MenuWithoutHome, "open UiCanvas_MissionJournal\n"},
        {"", GameState::RestartMission, "select character for Run\n"},
    };
    player.completedMissions = 10;
    for (auto& [argument, request, expected] : cases) {
        // The player and a node marked to survive scene changes are both left from a run. Going to
        // the menu has to remove them.
        GameConstants::PlayerTransform = Node::Make("Player");
        Ref<Node> carried = Node::Make("Ground");
        World::Persist(carried.Get());
        main->LoadingScreenObjects = {carried};
        LoadMenu(argument, request);
        // The order matters: the loading scene comes in between, and the panels are closed before
        // the menu's scene is read.
        EXPECT_EQ(calls.Take(),
                  "ignore touches\nread LoadingScreen.scene\nclose all at once\nread MainMenu.scene\nignore touches\n" +
                      std::string(expected));
        EXPECT_EQ(main->GetGameState(), GameState::MainMenu);
        EXPECT_FALSE(GameConstants::PlayerTransform);
        EXPECT_FALSE(carried);
        // The picture still has to fade away after the load itself has ended.
        RunFrames(20);
        EXPECT_FALSE(screen->LoadingScreenVisible());
    }
    // All ten missions are done, so the selection stops at the last valid index, 9.
    EXPECT_EQ(player.selectedMission, 9);
}

TEST_F(SceneFlow, StartsTheNextRunAtOnce) {
    // Stands in for the listener that starts a level when the start event arrives.
    events.onEvent = [this] { main->loadLevel(); };
    LoadMenu("2", GameState::Game);
    EXPECT_THAT(calls.Take(), testing::HasSubstr("do Button_StartGame 2\n"));
    // Nobody sees the empty menu, nor the level before it is ready.
    for (int i = 0; i < 600 && !main->GameStartTiming; i++) {
        // Checked before every frame, so a single one in which the picture opens too early stops
        // the test.
        ASSERT_TRUE(screen->LoadingScreenVisible());
        ASSERT_EQ(screen->darkenLerpImage->color.a, 1);
        RunFrames();
    }
    EXPECT_TRUE(main->GameStartTiming);
    LoadMenu("", GameState::MainMenu);
    EXPECT_THAT(calls.Take(), testing::EndsWith("open home with None\n"));  // only once
}

TEST_F(SceneFlow, LeadsToTheMenuWhenARunCantBegin) {
    LoadMenu("2", GameState::Game);  // nobody takes the event
    EXPECT_THAT(calls.Take(), testing::EndsWith("do Button_StartGame 2\nread MainMenu.scene\nopen home with None\n"));
    // Past the end of the ten missions, so there is none to restart.
    player.selectedMission = 99;
    LoadMenu("", GameState::RestartMission);
    EXPECT_THAT(calls.Take(), testing::EndsWith("open home with None\n"));

    main->RuntimeStatisticsValues->PlayMode = RunKind::mission;  // but there is no such mission
    main->loadLevel();
    RunFrames(3);
    // The failed level sends the player back by itself. Without this check the loop below could
    // end at once and prove nothing.
    EXPECT_TRUE(main->menuIsLoading);
    for (int i = 0; i < 600 && main->menuIsLoading; i++) RunFrames();
    EXPECT_THAT(calls.Take(), testing::EndsWith("open home with None\n"));
    EXPECT_EQ(main->GetGameState(), GameState::MainMenu);
    RunFrames(20);
    EXPECT_FALSE(screen->LoadingScreenVisible());
}

TEST_F(SceneFlow, ChoosesWhoStandsInTheMenu) {
    player.character = CharacterType::Wumbel;  // not the player's own any more
    LoadMenu("", GameState::MainMenu);
    EXPECT_EQ(player.character, CharacterType::Dovrin);

    player.characters.insert(CharacterType::Kelpa);
    // The new character alone doesn't change who stands there; that takes the flag
    // SimplifiedUIFlow as well.
    main->characterUnlockedInPreviousMission = CharacterType::Kelpa;
    LoadMenu("", GameState::MainMenu);
    EXPECT_EQ(player.character, CharacterType::Dovrin);
    resources.configs.BooleanFlags = GeneralFlag::SimplifiedUIFlow;
    // Set again, so the second load has it whatever the first one did with it.
    main->characterUnlockedInPreviousMission = CharacterType::Kelpa;
    LoadMenu("", GameState::MainMenu);
    EXPECT_EQ(player.character, CharacterType::Kelpa);
}

struct Runner final : Component, ShadowOwner {
    Ref<Node> shadow;
    Node* GetShadow() const override { return shadow.Get(); }
};

TEST_F(SceneFlow, TakesThePlayerIntoTheRun) {
    main->loadLevel();
    EXPECT_EQ(main->GetGameState(), GameState::Init);  // only from the menu

    // This load clears PlayerTransform, so the player is made after it.
    LoadMenu("", GameState::MainMenu);
    Node* node = Node::Make("Player");
    GameConstants::PlayerTransform = node;
    // The shadow is a node of its own and no child of the player, so it survives the change of
    // scene only if it is fetched through ShadowOwner and carried along.
    node->Add<Runner>()->shadow = Node::Make("Shadow");
    Ref<Node> shadow = node->Get<Runner>()->shadow;
    Time::SetScale(0);  // frozen time holds nothing up
    calls.Take();
    main->loadLevel();
    for (int i = 0; i < 600 && !main->GameStartTiming; i++) RunFrames();
    // Saving is queued between the two scenes, and the game's panel opens once the level has been
    // read.
    EXPECT_EQ(calls.Take(),
              "ignore touches\nclose UiCanvas_Home\nclose all\nread LoadingScreen.scene\nqueue save\nread Level.scene\n"
              "open UiCanvas_GamePlay\n");
    EXPECT_TRUE(main->GameStartTiming);
    EXPECT_TRUE(GameConstants::PlayerTransform);
    EXPECT_TRUE(shadow);
    // The run is ready, but the picture hasn't been opened yet.
    EXPECT_TRUE(screen->LoadingScreenVisible());
    EXPECT_EQ(main->StartingLevelGenZPos, -5);
    EXPECT_EQ(log.Count("SDK：LevelEndLoading"), 1);

    LoadMenu("", GameState::MainMenu);
    EXPECT_FALSE(GameConstants::PlayerTransform);
    // Back in the menu the shadow has to go together with its player.
    EXPECT_FALSE(shadow);
}

TEST_F(SceneFlow, CanReadScenesAtOnce) {
    LoadingBase::fastStartup = true;
    LoadMenu("", GameState::MainMenu);
    // The switch is static and is put back at once, or later tests would load that way too.
    LoadingBase::fastStartup = false;
    EXPECT_THAT(calls.Take(), testing::HasSubstr("read MainMenu.scene\n"));
    EXPECT_EQ(main->GetGameState(), GameState::MainMenu);
}

}  // namespace
}  // namespace game
