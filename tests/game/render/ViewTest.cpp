#include "engine/graphics/ShaderValues.h"
#include "game/app/LevelService.h"
#include "game/app/MainBase.h"
#include "game/render/Types.h"
#include "game/render/ViewMatrixSetter.h"
#include "tests/game/foundation/FakeBundle.h"

namespace game {
namespace {

class ViewTest : public ContentTest {
protected:
    static void SetUpTestSuite() { RegisterRenderTypes(); }
    static Matrix Published() { return ShaderValues::Global().GetMatrix("_ViewMatrixNoTranslate"); }
};

TEST_F(ViewTest, LoadsGoOnWithoutACamera) {
    Node::Make("Resources")->Add<ResLoadBase>();
    auto load = ResLoadBase::LoadBundleAssetAsync("Coin", ".prefab", 0, 1);
    RunFrames();
    EXPECT_TRUE(bundle->reads.empty());
    Node::Make("View")->Add<ViewMatrixSetter>();
    RunFrames();
    EXPECT_EQ(bundle->reads.size(), 1u);
}

TEST_F(ViewTest, TheMatrixForgetsHowFarTheCameraHasCome) {
    Node::Make("View")->Add<ViewMatrixSetter>();
    auto* camera = Node::Make("Camera")->Add<Camera>();
    MainBase::ActiveCamera = camera;
    camera->node->SetPlace({3, 4, 0}, FromAngles({20, 30, 0}));
    Matrix atStart = camera->WorldToCamera();
    camera->node->SetPosition({3, 4, 500});
    RunFrames();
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
    Node::Make("View")->Add<ViewMatrixSetter>();
    MainBase::ActiveCamera = Node::Make("Camera")->Add<Camera>();
    RunFrames();
    EXPECT_EQ(level.follows, 0);
    level.ready = true;
    RunFrames();
    EXPECT_EQ(level.follows, 1);
}

}  // namespace
}  // namespace game
