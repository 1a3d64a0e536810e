/*
 * Checks who stands beside the chosen character in the menu, how they come and change places, and
 * who is offered for a single run. The fixture's constructor makes what the controller needs: an
 * entry and a model for each character, a figure to copy, an open home screen and three slots. A
 * test then writes unlock rules with Allow or UnlockOf, calls LoadMenuCharacter first and
 * ResetCharacters after later changes, and reads the result from the slots with Seen or from the
 * controller's own answers.
 */
#include "engine/graphics/MeshRenderer.h"
#include "game/config/CharacterModelAsset.h"
#include "game/render/camera/MainMenuCamera.h"
#include "game/runner/Types.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/ui/menu/MenuCharController.h"
#include "tests/game/ui/menu/MenuTest.h"

namespace game {
namespace {

using enum CharacterType;

// Three places, and all who could stand there. The home screen is open.
class Friends : public MenuTest {
protected:
    Friends() {
        // The constructor runs for each test, but a static local is set up once, so the types are
        // registered a single time. The comma turns the call into a value that can be stored.
        static const bool isRegistered = (RegisterRunnerTypes(), true);
        (void)isRegistered;
        auto infos = std::make_shared<CharacterInfoAsset>();
        // Value 0 gets no entry, so character i lies at index i - 1. UnlockOf subtracts the same
        // one; both have to change together.
        for (int i = 1; i < static_cast<int>(CharacterType::COUNT); i++) {
            auto look = std::make_shared<CharacterModelAsset>();
            look->model = std::make_shared<Template>("Model");
            look->model->root->Add<StateMachine>();
            Node::Make("Body", look->model->root)->Add<MeshRenderer>();
            infos->Characters.push_back({.Character = static_cast<CharacterType>(i), .characterModelAsset = look});
        }
        ResLoad::instance->characterInfoAsset = infos;
        ResLoad::instance->accessoriesAsset = std::make_shared<AccessoriesAsset>();
        ResLoad::instance->SetEnabled(true);
        configs->characterUnlocks.unlockValues.resize(infos->Characters.size());

        Node* figure = AddTemplate("Prefabs/MainCharacter")->root;
        auto* modes = static_cast<BasicRunnerController*>(figure->Add("BasicRunnerController"));
        static_cast<MainCharacterController*>(figure->Add("MainCharacterController"))->BasicRunner = modes;
        AddPanel(PanelId::UiCanvas_Home);
        panels->ShowGUIPanel(PanelId::UiCanvas_Home);

        Node::Make("View")->Add<MainMenuCamera>();
        Node* group = Node::Make("Characters");
        // The group stays off until its three slots are in the list, so the controller is never
        // active with an incomplete one.
        group->SetActive(false);
        friends = group->Add<MenuCharController>();
        for (int i = 0; i < 3; i++) friends->characterTeleportSlots.push_back(Node::Make("Slot", group)->Add<StateMachine>());
        group->SetActive(true);
    }

    CharacterUnlockValues& UnlockOf(CharacterType character) {
        return configs->characterUnlocks.unlockValues[static_cast<size_t>(character) - 1];
    }
    // All but these can't be had in the menu.
    void Allow(const std::vector<CharacterType>& characters) {
        // All entries are locked first, so nothing is left over from an earlier call.
        for (CharacterUnlockValues& unlock : configs->characterUnlocks.unlockValues) unlock.UnlockType = UnlockType::Only_IAP;
        for (CharacterType character : characters) UnlockOf(character).UnlockType = UnlockType::Coins;
    }
    // By place, as they are seen.
    std::string Seen() const {
        std::string all;
        for (const auto& slot : friends->characterTeleportSlots) {
            // A figure counts as seen at a scale of exactly 1. One that is still growing or
            // shrinking reads as "-", like an empty place.
            const Node* character = slot->node->Child(0);
            const bool isSeen = character && character->LocalScale() == Vector3(1);
            all += isSeen ? NameOf(character->Get<MainCharacterController>()->currentCharacter) + " " : "- ";
        }
        return all;
    }

    Ref<MenuCharController> friends;
};

TEST_F(Friends, OnlySomeMayStandInTheMenu) {
    constexpr int Hour = 3600;
    struct Case {
        UnlockType type;
        int runs, hours;
        int begun;  // seconds ago; 0: never
        bool isThere;
    };
    // With two missions completed, a need of 2 is met and a need of 3 isn't. Of a wait of two
    // hours, 7140 seconds are too few and 7260 enough. A timer at 0 was never started, so even a
    // wait of no hours doesn't end.
    for (const Case& c : {Case{UnlockType::Coins, 0, 0, 0, true}, Case{UnlockType::CompleteMissions, 2, 0, 0, true},
                          Case{UnlockType::Coins, 3, 0, 0, false}, Case{UnlockType::Only_IAP, 0, 0, 0, false},
                          Case{UnlockType::Coins_AfterTimedIAP, 0, 0, 0, false},
                          Case{UnlockType::Coins_AfterTimedIAP, 0, 2, 2 * Hour - 60, false},
                          Case{UnlockType::Coins_AfterTimedIAP, 0, 2, 2 * Hour + 60, true},
                          Case{UnlockType::OnlySingleRun_AfterTimedIAP, 0, 0, 60, true}}) {
        Allow({});
        player->userData.SetInt(IntValueKey::MissionsCompletedCount, 2);
        player->userData.SetInt(IntValueKey::Kelpa_PoolTimer, c.begun ? Main::SecondsSinceEpoch() - c.begun : 0);
        UnlockOf(Kelpa) = {.UnlockType = c.type,
                           .RunsToGetIntoPool = c.runs,
                           .GetIntoPoolTimerSaveValue = IntValueKey::Kelpa_PoolTimer,
                           .GetIntoPoolAfterHours = c.hours};
        if (friends->charModels.empty())
            friends->LoadMenuCharacter();
        else
            friends->ResetCharacters();
        EXPECT_EQ(friends->CharacterInBackground(Kelpa), c.isThere) << NameOf(c.type) << " " << c.runs << " " << c.begun;
        EXPECT_EQ(friends->GetSingleRunBonusCharacter(), None) << "nobody who sees no advertising gets one";
    }
    // Kelpa is still allowed from the last case. Dovrin is now both chosen and allowed, and would
    // stand there twice if he were drawn again. Sorting takes the order of the places out of the
    // comparison.
    UnlockOf(Dovrin).UnlockType = UnlockType::Coins;
    UnlockOf(Tamsk).UnlockType = UnlockType::Coins;
    friends->ResetCharacters();
    std::vector<CharacterType> there = friends->GetCharacterTypes();
    std::ranges::sort(there);
    EXPECT_EQ(there, std::vector({Dovrin, Kelpa, Tamsk})) << "the chosen one stands there once";
}

TEST_F(Friends, AppearOneAfterTheOtherAndChangePlaces) {
    Allow({Kelpa});
    friends->LoadMenuCharacter();
    EXPECT_EQ(Seen(), "Dovrin - - ");
    EXPECT_FALSE(friends->AllowInput());
    RunFrames(10, 0.1f);
    EXPECT_EQ(Seen(), "Dovrin Kelpa - ");
    EXPECT_TRUE(friends->AllowInput());

    friends->SwapPositions(Dovrin, Dovrin, false);
    EXPECT_TRUE(friends->AllowInput());
    // The second request comes while the first is under way and is dropped. If it counted, the
    // places would end up as they began.
    friends->SwapPositions(Kelpa, Dovrin, false);
    friends->SwapPositions(Dovrin, Kelpa, false);  // not now
    EXPECT_FALSE(friends->AllowInput());
    RunFrames(20, 0.1f);
    EXPECT_TRUE(friends->AllowInput());
    EXPECT_EQ(Seen(), "Kelpa Dovrin - ");
    EXPECT_EQ(friends->GetCharacterID(Kelpa), 0);
    EXPECT_EQ(friends->GetCharacterTeleporter(Dovrin), friends->characterTeleportSlots[1]);

    // A run begins in the middle of a change: all go on from where they are.
    friends->SwapPositions(Dovrin, Kelpa, false);
    RunFrames(2, 0.1f);
    // No frame runs between this call and the check, so input has to be free again at once.
    friends->CancelSwap();
    EXPECT_TRUE(friends->AllowInput());
}

TEST_F(Friends, SomebodyCanBeHadForOneRunWhereThereIsAdvertising) {
    struct : PlayerDataService {
        bool HasNoAds() const override { return false; }
    } player;
    PlayerDataService::Use(&player);
    Allow({});
    friends->LoadMenuCharacter();
    EXPECT_EQ(friends->singleRunBonusChar, None);
    // Brova is the one candidate, so the choice is certain however it is drawn.
    Allow({Brova});
    friends->ResetCharacters();
    EXPECT_EQ(friends->singleRunBonusChar, Brova);
}

}  // namespace
}  // namespace game
