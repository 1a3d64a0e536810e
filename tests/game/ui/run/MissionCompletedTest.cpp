/*
 * Checks the screen after a won mission: which rewards it lists, and that it switches the main
 * camera off while it covers the world and on again when it closes. The fixture builds a small
 * camera rig and the screen with its parts. The test fills the run, the user data and the mission
 * with the numbers of a case, opens the screen, presses its button and looks at what is shown.
 * Cameras and run are kept from one case to the next, so closing has to put the camera back for
 * the next case to pass.
 */
#include "engine/animation/CameraBrain.h"
#include "game/render/camera/CameraController.h"
#include "game/ui/run/Types.h"
#include "game/ui/run/UiCanvas_MissionCompleted.h"
#include "tests/game/ui/GameUiTest.h"

namespace game {
namespace {

class MissionCompleted : public GameUiTest {
protected:
    MissionCompleted() {
        static const bool isRegistered = (RegisterRunScreenTypes(), true);
        (void)isRegistered;
        missions->Missions.resize(2);
        missions->Missions[0].MissionRewards.resize(3);
        main->RuntimeStatisticsValues->MissionIndex = 0;
        auto infos = std::make_shared<CharacterInfoAsset>();
        // Five entries, so that character 2, which the run unlocks below, is a valid index.
        infos->Characters.resize(5);
        ResLoad::instance->characterInfoAsset = infos;
        MakeCameras();
        MakeScreen();
    }

    void MakeCameras() {
        Node* top = Node::Make("Cameras");
        // The tree is inactive while it is put together and goes active as a whole, when the
        // controller already has its main camera and its menu cameras.
        top->SetActive(false);
        rig = top->Add<CameraController>();
        Node* eye = Node::Make("Eye", top);
        rig->mainCamera = eye->Add<Camera>();
        eye->Add<CameraBrain>();
        rig->menuCameras = Node::Make("Menu", top)->Add<MenuCameras>();
        rig->menuCameras->MenuMissionCompleteCamera = Node::Make("Won", rig->menuCameras->node)->Add<VirtualCamera>();
        top->SetActive(true);
    }

    void MakeScreen() {
        auto* made = &AddScreen<UiCanvas_MissionCompleted>(PanelId::UiCanvas_MissionCompleted);
        Node* root = made->node;
        made->GraphicRaycaster = root->Get<Raycaster>();
        auto part = [root](Node* parent = nullptr) {
            Node* node = Node::Make("Part", parent ? parent : root);
            node->Add<Rectangle>();
            return node;
        };
        made->PanelCamera = Node::Make("World", root)->Add<Camera>();
        made->BGImage = part()->Add<RawImage>();
        // These three start hidden, so that finding one of them active later proves that the
        // screen has shown it.
        for (Ref<Node>* hidden : {&made->GoodJobHolder, &made->RewardsText, &made->UnlocksRect}) {
            *hidden = part();
            (*hidden)->SetActive(false);
        }
        made->StuntScoresRect = part();
        made->StuntCoinsText = part()->Add<Label>();
        made->RewardsLayout = part();
        made->UnlocksLayout = part();
        Node* row = part();
        row->SetActive(false);
        made->RewardTemplate = row->Add<RewardTemplate>();
        made->RewardTemplate->RewardImage = part(row)->Add<Image>();
        made->RewardTemplate->RewardAmountText = part(row)->Add<Label>();
    }
    UiCanvas_MissionCompleted* OpenScreen() {
        return static_cast<UiCanvas_MissionCompleted*>(panels->ShowGUIPanel(PanelId::UiCanvas_MissionCompleted));
    }
    // Gives one pair of brackets per row, so a row without an amount, "[]", can be told from no
    // row at all, "".
    static std::string Rows(const Ref<Node>& layout) {
        std::string all;
        for (const Node* row : layout->Children()) all += "[" + row->Get<RewardTemplate>()->RewardAmountText->text + "]";
        return all;
    }

    Ref<CameraController> rig;
};

TEST_F(MissionCompleted, ListsWhatItHasBroughtAndGivesTheWorldBack) {
    struct Case {
        int points, completedMissions, stars;
        std::string coins, rewards, unlocks;
    };
    // A hundred points make a coin and the rest is dropped: 1999 gives 19, and 99 gives 0. The
    // stunt scores are shown from the second completed mission on. The mission has three rewards,
    // so a third star still brings something, while a completion of 4 leaves both lists empty.
    for (const Case& c :
         {Case{1999, 2, 1, "19", "[x250]", "[]"}, Case{99, 1, 3, "0", "[x250]", "[]"}, Case{0, 2, 4, "0", "", ""}}) {
        RunSession& run = *main->RuntimeStatisticsValues;
        run.MissionRewards = {{GlobalType::Currency_Coins, 250}, {GlobalType::Reward_UnlockCharacter, 2}};
        // The run is shared by the cases, so the difference is added to arrive at the wanted
        // value: from 1999 to 99 it is -1900.
        run.AddStat(StatValueKey::StuntScoreGained, c.points - run.GetStat(StatValueKey::StuntScoreGained));
        player->userData.SetInt(IntValueKey::MissionsCompletedCount, c.completedMissions);
        missions->Missions[0].completion = c.stars;

        auto* screen = OpenScreen();
        RunFrames(10, 0.1f);
        // Opening isn't enough to switch the world off: until the button is pressed the main
        // camera goes on drawing.
        EXPECT_FALSE(screen->GoodJobHolder->IsActive()) << "it still covers the world";
        EXPECT_TRUE(rig->mainCamera->IsEnabled());
        screen->ButtonMissionCompleted();
        RunFrames(2);
        EXPECT_TRUE(screen->GoodJobHolder->IsActive());
        EXPECT_FALSE(rig->mainCamera->IsEnabled());
        EXPECT_EQ(screen->StuntCoinsText->text, c.coins);
        EXPECT_EQ(screen->StuntScoresRect->IsActive(), c.completedMissions > 1);
        EXPECT_EQ(Rows(screen->RewardsLayout), c.rewards);
        EXPECT_EQ(Rows(screen->UnlocksLayout), c.unlocks);
        EXPECT_EQ(screen->UnlocksRect->IsActive(), !c.unlocks.empty());

        panels->CloseGUIPanel(PanelId::UiCanvas_MissionCompleted, true, false);
        RunFrames(2);
        EXPECT_TRUE(rig->mainCamera->IsEnabled());
        // -1 has all bits set, so no layer is left out once the screen is gone.
        EXPECT_EQ(rig->mainCamera->layers, -1);
    }
}

}  // namespace
}  // namespace game
