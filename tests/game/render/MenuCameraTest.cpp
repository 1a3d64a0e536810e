/*
 * These tests build small scenes on the camera rig of RigTest, run frames and read back where the
 * nodes and the main camera have ended up. What they check of the menu goes through shared
 * statics: the active camera, the player's node, and the light and depth the menu camera hands
 * out. Missions, frozen axes, facing and shaking are tried one component at a time.
 */
#include "game/app/MainBase.h"
#include "game/app/services/MenuService.h"
#include "game/config/GameConstants.h"
#include "game/render/camera/CCamXFreeze.h"
#include "game/render/camera/MissionCamera.h"
#include "game/render/camera/cameraShake.h"
#include "game/render/motion/CenterOnTarget.h"
#include "tests/game/render/FakeRunner.h"
#include "tests/game/render/Rig.h"

namespace game {
namespace {

class MenuCameraTest : public RigTest {};

// Counts the loads instead of loading anything, so a test can tell that showing the menu asked for
// the character exactly once.
struct Characters final : Component, MenuService {
    int loads = 0;
    void LoadMenuCharacter() override { loads++; }
};

TEST_F(MenuCameraTest, ShowsTheMenuAtOnce) {
    auto* menu = Node::Make("Menu")->Add<MainMenuCamera>();
    auto* characters = Node::Make("Characters")->Add<Characters>();
    menu->MenuCharacterController = characters->node;
    // The middle lane is activated at priority 0, so the scene's own view needs no more than
    // priority 1 to go before it.
    rig->highPrio = 0;
    rig->ActivateMiddleCamera();
    RunFrames();
    rig->EnableMenuCameras();
    menu->ShowMenuCharacter(true);
    RunFrames();
    EXPECT_EQ(rig->mainCamera->node->Position(), rig->menuCameras->MainMenuCamera->node->Position());
    EXPECT_EQ(MainBase::ActiveCamera, rig->mainCamera);
    EXPECT_EQ(characters->loads, 1);

    // A view of the scene's own goes before, as soon as the scene is there.
    auto* own = Node::Make("Home", menu->node)->Add<VirtualCamera>();
    own->priority = 1;
    // The cameras of the rig stand at y 0 and z 0, so a main camera at exactly this place can only
    // be showing the scene's own view.
    own->node->SetPosition({1, 2, 3});
    RunFrames();
    menu->ShowMenuCharacter(true);
    RunFrames();
    EXPECT_EQ(rig->mainCamera->node->Position(), Vector3(1, 2, 3));

    menu->ShowMenuCharacter(false);
    EXPECT_FALSE(characters->node->IsActive());
}

TEST_F(MenuCameraTest, GivesTheMenusLightToThePlayer) {
    auto* player = Node::Make("Player")->Add<FakeRunner>();
    GameConstants::PlayerTransform = player->node;
    Node* place = Node::Make("Menu");
    // The node is off while the fields are filled, because the menu hands out its values when it
    // is switched on: the depth of 7 is checked right after that, before a frame has run.
    place->SetActive(false);
    auto* menu = place->Add<MainMenuCamera>();
    menu->ZuzBaseZDepth = 7;
    menu->MainMenuDirectionalLight = Node::Make("Sun")->Add<Light>();
    menu->MainMenuDirectionalLight->node->SetForward({1, 0, 0});
    menu->MainMenuDirectionalLight->color = {0.5f, 0.25f, 0};
    menu->MainMenuDirectionalLight->intensity = 2;
    place->SetActive(true);
    EXPECT_EQ(MainMenuCamera::ZuzBaseWorldPosFarZ, 7);
    RunFrames();
    EXPECT_NEAR(player->light.x, 1, 1e-5f);
    // The colour handed out is already multiplied by the intensity: 0.5 * 2 = 1 for red and 0.25 *
    // 2 = 0.5 for green.
    EXPECT_EQ(MainMenuCamera::MainMenuLightColor.r, 1);
    EXPECT_EQ(MainMenuCamera::MainMenuLightColor.g, 0.5f);
}

TEST_F(MenuCameraTest, AFrozenXIsThatOfTheViewAlone) {
    auto* freeze = rig->Right->node->Add<CCamXFreeze>();
    freeze->m_XPosition = 3;
    rig->ActivateRightCamera();
    rig->Right->node->SetPosition({10, 1, 2});
    RunFrames();
    EXPECT_EQ(rig->mainCamera->node->Position(), Vector3(3, 1, 2));
    // The freeze changes the resulting view, not the node: the camera's own x stays 10, which is
    // why switching the freeze off brings 10 back a frame later.
    EXPECT_EQ(rig->Right->node->Position(), Vector3(10, 1, 2));
    freeze->SetEnabled(false);
    RunFrames();
    EXPECT_EQ(rig->mainCamera->node->Position().x, 10);
}

TEST_F(MenuCameraTest, TheMissionAreaIsPannedWithinItsLimits) {
    auto* camera = Node::Make("Area")->Add<MissionCamera>();
    camera->LeftLimit = -10;
    camera->RightLimit = 10;
    // The drag is subtracted, then the limits apply: 8 - (-5) = 13 is held at 10, while 8 - (-1) =
    // 9 passes. The last row shows that no drag means no movement.
    for (auto [from, delta, to] : {std::array{8.0f, -5.0f, 10.0f}, {8, -1, 9}, {-8, 5, -10}, {-8, 1, -9}, {0, 0, 0}}) {
        camera->node->SetPosition({from, 1, 2});
        // The two sevens must have no effect, since only x is panned.
        camera->MoveCamera({delta, 7, 7});
        EXPECT_EQ(camera->node->Position(), Vector3(to, 1, 2)) << from << " " << delta;
    }
    DestroyNow(camera->node);
    EXPECT_FALSE(MissionCamera::instance);
}

TEST_F(MenuCameraTest, FacesItsTarget) {
    auto* facing = Node::Make("Eye")->Add<CenterOnTarget>();
    RunFrames();
    // Without a target the component has to leave the rotation alone.
    EXPECT_EQ(facing->node->Rotation(), NoRotation);
    Node* target = Node::Make("Target");
    target->SetPosition({5, 0, 0});
    facing->SetTarget(target);
    RunFrames();
    EXPECT_NEAR(facing->node->Forward().x, 1, 1e-5f);
}

TEST_F(MenuCameraTest, AShakeLeadsBackToRest) {
    auto* shake = Node::Make("Holder")->Add<cameraShake>();
    Node* shaken = Node::Make("Eye", shake->node);
    shaken->SetLocalPosition({0, 1, 0});
    RunFrames(40, 0.1f);  // until the time after its start is over
    shake->shakeCamera(1, 0.5f, 4, 4, true);
    float farthest = 0, tilt = 0;
    for (int i = 0; i < 10; i++) {
        RunFrames(1, 0.1f);
        // The largest values over ten frames are kept, because a single frame may happen to fall
        // close to rest.
        farthest = std::max(farthest, glm::distance(shaken->LocalPosition(), {0, 1, 0}));
        tilt = std::max(tilt, Angle(shaken->LocalRotation(), NoRotation));
        // This limit is measured from the holder, not from the place of rest. At rest the distance
        // is 1, so the shaken node may swing around but not move further out.
        EXPECT_LE(glm::length(shaken->LocalPosition()), 1.001f);
    }
    EXPECT_GT(farthest, 0.3f);
    EXPECT_GT(tilt, 0.01f);
    RunFrames(25, 0.1f);
    EXPECT_LT(glm::distance(shaken->LocalPosition(), {0, 1, 0}), 1e-4f);
    EXPECT_LT(Angle(shaken->LocalRotation(), NoRotation), 0.1f);
}

}  // namespace
}  // namespace game
