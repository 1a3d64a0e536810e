#include "engine/animation/CameraBrain.h"
#include "engine/animation/CameraTypes.h"
#include "engine/animation/ImpulseSource.h"
#include "game/app/MainBase.h"
#include "game/render/CameraController.h"
#include "game/render/ShaderWarmup.h"
#include "game/render/Types.h"
#include "tests/engine/graphics/GraphicsTest.h"

namespace game {
namespace {

class RigTest : public SceneTest {
protected:
    static void SetUpTestSuite() {
        RegisterCameraTypes();
        RegisterRenderTypes();
    }
    RigTest() {
        top->SetActive(false);  // until all of it is there, as in a scene
        rig = top->Add<CameraController>();
        Node* views = Node::Make("Views", top);
        for (auto [name, x] : {std::pair{"Middle", 0.0f}, {"Left", -10}, {"Right", 10}}) {
            Node* view = Node::Make(name, views);
            view->SetPosition({x, 0, 0});
            view->Add<VirtualCamera>()->priority = 7;
        }
        auto* crash = Node::Make("Crash", Node::Make("Shakes", top))->Add<ImpulseSource>();
        crash->signal = std::make_shared<ShakeSignal>();
        crash->signal->offset = {0, 1, 0};
        Node* eye = Node::Make("Camera", top);
        rig->mainCamera = eye->Add<Camera>();
        eye->Add<CameraBrain>()->defaultBlend = 1;
        top->SetActive(true);
        rig->Show(CameraView::Middle);
        RunFrames();
    }
    Vector3 Eye() const { return rig->mainCamera->node->Position(); }

    Node* top = Node::Make("Rig");
    CameraController* rig = nullptr;
};

TEST_F(RigTest, GoesFromViewToView) {
    EXPECT_EQ(MainBase::ActiveCamera, rig->mainCamera);
    rig->Show(CameraView::Right);
    RunFrames(1, 0.1f);
    EXPECT_TRUE(rig->Brain()->IsBlending());
    RunFrames(11, 0.1f);
    EXPECT_EQ(Eye().x, 10);
    rig->Show(CameraView::Right);
    rig->Show(CameraView::Victory);  // which this scene doesn't have
    RunFrames(2, 0.1f);
    EXPECT_EQ(Eye().x, 10);
    rig->Show(CameraView::Left, true);
    RunFrames();
    EXPECT_EQ(Eye().x, -10);
    EXPECT_EQ(rig->Shown(), CameraView::Left);
}

TEST_F(RigTest, ShakesAndComesToRest) {
    rig->Shake(CameraShake::Bump);  // which this scene doesn't have
    RunFrames(3, 0.03f);
    EXPECT_EQ(Eye().y, 0);
    rig->Shake(CameraShake::Crash);
    float farthest = 0;
    for (int i = 0; i < 10; i++) {
        RunFrames(1, 0.01f);
        farthest = std::max(farthest, std::abs(Eye().y));
    }
    EXPECT_GT(farthest, 0.05f);
    RunFrames(20, 0.1f);
    EXPECT_EQ(Eye().y, 0);
}

class WarmupTest : public GraphicsTest {};

TEST_F(WarmupTest, ALaterDrawCompilesNothing) {
    RoutineScheduler::JoinFrame();
    std::string source = "#pragma keywords A B\n" + std::string(R"(
#ifdef VERTEX
void main() { gl_Position = ToScreen(ToWorld(position)); }
#else
out vec4 result;
void main() { result = vec4(1.0); }
#endif
)");
    auto list = std::make_shared<ShaderWarmup>();
    auto first = std::make_shared<Shader>(source), second = std::make_shared<Shader>(source);
    list->ShaderInfos = {{first, {"A", "B"}}, {nullptr, {}}, {second, {}}};
    int before = Graphics::GetCounts().programs;
    RoutineHandle warming = Routines().Start(ShaderWarmup::Warm(list));
    for (int i = 0; i < 20 && warming.IsRunning(); i++) RunFrames();
    EXPECT_FALSE(warming.IsRunning());
    EXPECT_EQ(Graphics::GetCounts().programs - before, 4);
    Material material(first);
    material.SetKeyword("B", true);
    first->ProgramFor(material);
    EXPECT_EQ(Graphics::GetCounts().programs - before, 4);
}

}  // namespace
}  // namespace game
