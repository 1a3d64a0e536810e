/*
 * Checks what the view components hand to shaders and cameras. The first fixture runs frames with
 * a view component and reads the published global shader values, or counts bundle reads and
 * service calls. The second one puts projection components on a real camera, compares matrices and
 * points, and looks at pixels of drawn pictures. In both, a component's effect is read after a
 * frame has run or a picture was drawn, and some tests disable it again to see its effect end.
 */
#include "engine/graphics/ShaderValues.h"
#include "game/app/MainBase.h"
#include "game/app/services/LevelService.h"
#include "game/render/Types.h"
#include "game/render/camera/CustomProjection.h"
#include "game/render/camera/FlipCameraProjection.h"
#include "game/render/camera/ViewMatrixSetter.h"
#include "game/render/camera/ViewPoint.h"
#include "tests/engine/graphics/GraphicsTest.h"
#include "tests/game/foundation/FakeBundle.h"

namespace game {
namespace {

class ViewTest : public ContentTest {
protected:
    static void SetUpTestSuite() { RegisterRenderTypes(); }
    // The member view has its initializer, so it exists before this body runs although it is
    // declared further down. The dummy camera sits on an inactive node.
    ViewTest() {
        Node* dummy = Node::Make("Dummy");
        dummy->SetActive(false);
        view->DummyCamera = dummy->Add<Camera>();
    }
    static Matrix Published() { return ShaderValues::Global().GetMatrix("_ViewMatrixNoTranslate"); }

    ViewMatrixSetter* view = Node::Make("View")->Add<ViewMatrixSetter>();
};

TEST_F(ViewTest, LoadsGoOnWithoutACamera) {
    Node::Make("Resources")->Add<ResLoadBase>();
    auto load = ResLoadBase::LoadBundleAssetAsync("Coin", ".prefab", 0, 1);
    // Frames of the view component drive the load queue: while it is disabled the request waits,
    // and one frame after enabling it the bundle is read.
    view->SetEnabled(false);
    RunFrames();
    EXPECT_TRUE(bundle->reads.empty());
    view->SetEnabled(true);
    RunFrames();
    EXPECT_EQ(bundle->reads.size(), 1u);
}

TEST_F(ViewTest, TheMatrixForgetsHowFarTheCameraHasCome) {
    auto* camera = Node::Make("Camera")->Add<Camera>();
    MainBase::ActiveCamera = camera;
    camera->node->SetPlace({3, 4, 0}, FromAngles({20, 30, 0}));
    // Taken at z = 0 with the same x, y and angles that the camera has later at z = 500.
    Matrix atStart = camera->WorldToCamera();
    camera->node->SetPosition({3, 4, 500});
    RunFrames();
    // The last column holds the translation, so x and y must still be in the matrix while the 500
    // must not.
    for (int column = 0; column < 4; column++) EXPECT_LT(glm::length(Published()[column] - atStart[column]), 1e-3f) << column;
}

TEST_F(ViewTest, TheBackgroundFollowsOnceTheLevelIsReady) {
    struct Level final : LevelService {
        bool ready = false;
        int follows = 0;
        bool IsInitialized() const override { return ready; }
        void BackgroundFollow() override { follows++; }
    } level;
    LevelService::Use(&level);
    MainBase::ActiveCamera = Node::Make("Camera")->Add<Camera>();
    RunFrames();
    // The service is asked for its readiness in the frame, so nothing may follow before it says
    // yes.
    EXPECT_EQ(level.follows, 0);
    level.ready = true;
    RunFrames();
    // One frame makes exactly one call.
    EXPECT_EQ(level.follows, 1);
}

TEST_F(ViewTest, TheWorldBendsFromTheViewPointOn) {
    Node* runner = Node::Make("Runner");
    runner->Add<ViewPoint>();
    runner->SetPosition({2, 3, 50});
    RunFrames();
    // The published z lies 0.01 ahead of the node: 50 becomes 50.01.
    EXPECT_EQ(ShaderValues::Global().GetVector("_ViewPoint"), Vector4(2, 3, 50.01f, 0));
}

class ProjectionTest : public GraphicsTest {
protected:
    static void SetUpTestSuite() {
        // This function hides the one of the base class, so the graphics setup has to be called
        // explicitly.
        GraphicsTest::SetUpTestSuite();
        RegisterRenderTypes();
    }
    Camera* camera = MakeCamera();
};

TEST_F(ProjectionTest, WhatLiesFartherAwayAppearsLower) {
    auto* slant = camera->node->Add<CustomProjection>();
    RunFrames();
    auto seen = [&](Vector3 point) { return Vector3(camera->WorldToCamera() * Vector4(point, 1)); };
    // The difference cancels the camera's own place. One unit farther in z lowers a point by a
    // whole unit and changes its depth by just 0.001.
    EXPECT_LT(glm::distance(seen({0, 0, 1}) - seen({0, 0, 0}), {0, -1, -0.001f}), 1e-5f);

    // Where a point of the ground stands in the picture, and back.
    const Vector3 place = camera->WorldToViewport({0.5f, 0.25f, 0});
    // The viewport runs from 0 to 1, so multiplying by the picture's size gives the pixels that
    // the way back expects.
    const Vector2 back = slant->ScreenToWorldPoint(Vector2(place) * static_cast<float>(Size));
    EXPECT_LT(glm::distance(back, {0.5f, 0.25f}), 1e-3f);
    slant->SetEnabled(false);
    // Disabling must hand the matrix back to the camera, or the slant would stay.
    EXPECT_FALSE(camera->ownWorldToCamera);
}

TEST_F(ProjectionTest, AMirroredPictureShowsFrontsAsBefore) {
    auto* flip = camera->node->Add<FlipCameraProjection>();
    Show(Square(0.3f), Paint(Red), {0.5f, 0, 0});  // its back is never drawn
    // Mirroring one axis reverses the winding of triangles, and mirroring two restores it. As
    // backs are not drawn, red at the mirrored place shows that culling was adapted in both cases.
    for (auto [axis, x] : {std::pair{Vector3(1, 1, 1), 0.5f}, {{-1, 1, 1}, -0.5f}, {{-1, -1, 1}, -0.5f}}) {
        flip->flipAxis = axis;
        const Picture picture = Look();
        EXPECT_EQ(At(picture, x, 0), Red) << axis.x << " " << axis.y;
        EXPECT_NE(At(picture, -x, 0), Red) << axis.x << " " << axis.y;
    }
    flip->SetEnabled(false);
    EXPECT_EQ(At(Look(), 0.5f, 0), Red);
}

}  // namespace
}  // namespace game
