/*
 * Renders the views of the real camera prefabs one after the other and looks for gaps in the
 * background of the run. The clear colour is red and the background must come out white, so a
 * point that it fails to cover shows up at once.
 */
#include "engine/animation/VirtualCamera.h"
#include "engine/scene/Template.h"
#include "game/render/Types.h"
#include "game/render/camera/CameraController.h"
#include "tests/engine/graphics/GraphicsTest.h"
#include "tests/game/app/Content.h"

namespace game {
namespace {

class RigContentTest : public GraphicsTest {
protected:
    // This hides the function of the same name in the base class, which therefore has to be called
    // here.
    static void SetUpTestSuite() {
        GraphicsTest::SetUpTestSuite();
        RegisterRenderTypes();
    }
};

// While it stands in for the street's own sky, nothing else clears the picture.
TEST_F(RigContentTest, TheRunsBackgroundFillsEachViewOfTheBentWorld) {
    ShaderValues::Global().SetFloat("_ConstantVCurveStrength", -0.0011f);
    Node* dolly = Instantiate(Content::Read<Template>("Prefabs/Camera/RunningDolly.prefab"));
    Node* top = Instantiate(Content::Read<Template>("Prefabs/Camera/Rig.prefab"));
    auto* rig = top->Get<CameraController>();
    // With cuts instead of blends a single picture shows the chosen view and no mixture with the
    // one before.
    rig->cameraBrain->blends = rig->cutAllBlends;
    rig->highPrio = 1;  // the views of the dolly know nothing of the rig yet
    rig->runBackground->SetActive(true);
    rig->mainCamera->background = ToColor(Red);
    for (Node* views : {dolly, top})
        for (VirtualCamera* view : views->GetAllBelow<VirtualCamera>(true)) {
            // The menu's views are left out, as it is the run's background that is being tested.
            if (view->node->Parent() == rig->menuCameras->node) continue;
            rig->SetCameraActive(view);
            const Picture picture = Look();
            for (float x : {-0.98f, 0.0f, 0.98f})
                for (float y : {0.0f, 0.5f, 0.98f})
                    EXPECT_EQ(At(picture, x, y), White) << view->NodeName() << " " << x << " " << y;
        }
}

}  // namespace
}  // namespace game
