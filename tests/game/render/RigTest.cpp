/*
 * Tests the camera controller on a rig whose cameras stand apart, so the main camera's position
 * tells which view it shows. Activating a camera changes priorities at once, the brain then blends
 * over the following frames, and cameras that are no longer needed go off when their blend is
 * over. Timing therefore matters: the default blend lasts one second, and the frames are counted
 * to stop before or after that.
 */
#include "tests/game/render/Rig.h"

#include <gmock/gmock.h>

#include "engine/graphics/ShaderValues.h"
#include "game/config/GameConstants.h"
#include "game/render/camera/ViewMatrixSetter.h"
#include "game/render/camera/ViewPoint.h"

namespace game {
namespace {

TEST_F(RigTest, StartsWithTheLanesAlone) {
    EXPECT_TRUE(IsOn(rig->Middle) && IsOn(rig->Right) && IsOn(rig->Left));
    EXPECT_FALSE(IsOn(rig->LookUp) || IsOn(rig->FirstPersonRunning) || rig->menuCameras->node->IsActive());
    EXPECT_EQ(rig->Left->priority, rig->lowPrio);
    // The rig notes at the start where the first person camera stands.
    EXPECT_EQ(rig->FirstPersonRunningPos, rig->FirstPersonRunning->node->Position());
    rig->EnableMenuCameras();
    EXPECT_TRUE(rig->menuCameras->node->IsActive());
}

TEST_F(RigTest, BlendsBetweenLanesAndKeepsThemOn) {
    rig->ActivateMiddleCamera();
    // A frame has to show the middle lane first, or there would be nothing to blend from.
    RunFrames();
    rig->ActivateRightCamera();
    EXPECT_EQ(rig->Middle->priority, rig->lowPrio);
    EXPECT_EQ(rig->Right->priority, rig->highPrio);
    RunFrames(1, 0.1f);
    EXPECT_TRUE(brain->IsBlending());
    // Together with the frame before this makes 1.3 s, past the blend of one second. Lanes stay on
    // even when the view has left them, unlike the other cameras.
    RunFrames(12, 0.1f);
    EXPECT_EQ(rig->mainCamera->node->Position(), rig->Right->node->Position());
    EXPECT_TRUE(IsOn(rig->Middle));
}

TEST_F(RigTest, TheWorldBendsFromWhereTheCameraIsNow) {
    rig->mainCamera->node->Add<ViewPoint>();
    rig->ActivateRightCamera();
    RunFrames();
    // A single frame has run, so the value must have been taken after the main camera was moved in
    // that frame.
    EXPECT_EQ(ShaderValues::Global().GetVector("_ViewPoint").x, rig->Right->node->Position().x);
}

TEST_F(RigTest, SwitchesOffWhatTheViewHasLeft) {
    rig->ActivateLookUpCamera();
    RunFrames();
    rig->ActivateMiddleCamera();
    RunFrames(5, 0.1f);
    EXPECT_TRUE(IsOn(rig->LookUp)) << "its blend is under way";
    RunFrames(8, 0.1f);
    EXPECT_FALSE(IsOn(rig->LookUp));

    // A second change cuts what still blends out of the first one.
    rig->ActivateLookUpCamera();
    RunFrames(2, 0.1f);
    rig->ActivateMiddleCamera();
    RunFrames(2, 0.1f);
    rig->ActivateRightCamera();
    // No frame lies between the change and this check: the activation itself switches the camera
    // off and does not wait for its blend.
    EXPECT_FALSE(IsOn(rig->LookUp));
    EXPECT_TRUE(IsOn(rig->Middle));
    EXPECT_EQ(rig->PrevCamera, rig->Middle);

    // Back to the camera that has just been left.
    rig->ActivateLookUpCamera();
    RunFrames(2, 0.1f);
    rig->ActivateLookDownCamera();
    RunFrames(2, 0.1f);
    rig->ActivateLookUpCamera();
    // Two seconds are more than the blends need, so a switching off still due from the first
    // departure would have hit LookUp by now.
    RunFrames(20, 0.1f);
    EXPECT_TRUE(IsOn(rig->LookUp));
    EXPECT_FALSE(IsOn(rig->LookDown));
}

TEST_F(RigTest, TheActiveCameraIsNotActivatedAgain) {
    // The message is written only at this level of logging.
    DebugLog::SetEnabledLevels(DebugLevel::DLevel2);
    rig->ActivateMiddleCamera();
    rig->ActivateMiddleCamera();
    // A second activation that went through would have made the middle camera its own predecessor.
    EXPECT_FALSE(rig->PrevCamera);
    EXPECT_THAT(log.Text(), testing::HasSubstr("Tried to set same camera active twice Middle"));
}

TEST_F(RigTest, TellsHowLongABlendTakes) {
    brain->blends = std::make_shared<CameraBlends>();
    // An entry holds for one direction, from the first name to the second, so the way back takes
    // the default. The names are those of the nodes, which the rig takes from its fields.
    brain->blends->blends = {{"Middle", "LookUp", 0.3f}};
    EXPECT_EQ(rig->GetBlendDuration(*rig->Middle, *rig->LookUp), 0.3f);
    EXPECT_EQ(rig->GetBlendDuration(*rig->LookUp, *rig->Middle), rig->GetDefaultBlendDuration());
}

TEST_F(RigTest, ShakesWithTheSignalsThatCouldBeLoaded) {
    auto* source = Node::Make("Runner")->Add<ImpulseSource>();
    GameConstants::PlayerTransform = source->node;
    rig->ShakeCamera(CameraShakeType::Character_Power_Boom_Shake, 1, 1);
    EXPECT_FALSE(source->signal) << "nothing is loaded yet";

    RoutineScheduler::JoinFrame();
    auto signal = std::make_shared<ShakeSignal>();
    signal->duration = 0.5f;
    // Only this one signal can be found. Loading has to come to its end all the same, without the
    // others.
    bundle->assets["XFiles/Shakes/Character_Power_Boom_Shake.asset"] = signal;
    Node::Make("Resources")->Add<ResLoadBase>();
    Node::Make("View")->Add<ViewMatrixSetter>();
    RoutineHandle loading = Routines().Start(rig->LoadSignalSources());
    // The limit of 100 frames makes a loading that never ends fail at the check below and not hang
    // the test.
    for (int i = 0; i < 100 && loading.IsRunning(); i++) {
        ResLoadBase::_instance->FirstUpdate();
        RunFrames();
    }
    ASSERT_FALSE(loading.IsRunning());

    rig->ShakeCamera(CameraShakeType::Character_Power_Boom_Shake, 1.25f, 1.5f);
    EXPECT_EQ(source->signal, signal);
    EXPECT_FLOAT_EQ(source->sustainTime, 0.75f);
    EXPECT_FLOAT_EQ(source->decayTime, 0.75f);
    EXPECT_FLOAT_EQ(source->gain, 1.5f);
    rig->ShakeCamera(CameraShakeType::Default_Shake, 1, 1);
    // A shake without a signal leaves the source with the one it had.
    EXPECT_EQ(source->signal, signal) << "of which there is no signal";
}

TEST_F(RigTest, AnOffsetLeadsBackToWhereItBegan) {
    RoutineScheduler::JoinFrame();
    rig->ActivateMiddleCamera();
    const Vector3 home = rig->Middle->node->Position();
    rig->AddOffset({0, 2, 0}, 0);
    // An offset that lasts no time has no effect.
    EXPECT_EQ(rig->Middle->node->Position(), home);
    rig->AddOffset({0, 2, 0}, 3);
    // Halfway through its 3 s the offset is at its full 2 units. After 2.4 s it is on the way
    // back, and after 3.6 s the camera stands exactly at home, with no rounding left over.
    RunFrames(15, 0.1f);
    EXPECT_NEAR(rig->Middle->node->Position().y, 2, 0.01f);
    RunFrames(9, 0.1f);
    EXPECT_LT(rig->Middle->node->Position().y, 1.9f);
    RunFrames(12, 0.1f);
    EXPECT_EQ(rig->Middle->node->Position(), home);
}

TEST_F(RigTest, ChangesWhatTheCameraDraws) {
    rig->mainCamera->layers = 0;
    rig->AddLayerToCullingMask(33);
    // The layer is taken modulo 32: 33 gives bit 1, whose value is 2, and so removing layer 1
    // clears it again.
    EXPECT_EQ(rig->mainCamera->layers, 2);
    rig->RemoveLayerFromCullingMask(1);
    EXPECT_EQ(rig->mainCamera->layers, 0);

    rig->mainCamera->node->SetPosition({0, 0, 100});
    rig->SetNewCullingMatrixSize(10);
    // A point is found if the culling matrix takes it into the cube from -1 to 1. There is no
    // division by w, which suits a box without perspective.
    auto finds = [&](Vector3 point) {
        const Vector4 place = *rig->mainCamera->cullingView * Vector4(point, 1);
        return std::abs(place.x) <= 1 && std::abs(place.y) <= 1 && std::abs(place.z) <= 1;
    };
    // Around the camera at z 100 the box ends between 9 and 11 units to the side, and between 4
    // and 6 units ahead and behind.
    EXPECT_TRUE(finds({9, -9, 104}) && finds({0, 0, 96}));
    EXPECT_FALSE(finds({11, 0, 100}) || finds({0, 0, 106}) || finds({0, 0, 94}));
    rig->ResetCullingMatrix();
    EXPECT_FALSE(rig->mainCamera->cullingView);
}

}  // namespace
}  // namespace game
