/*
 * Times whole frames of a small scene that is built by hand: a runner, a follower, the curves, and
 * a rig whose three lane cameras hang on a dolly that follows the runner. Each iteration moves the
 * runner and switches the camera before it runs the frame, so the frame works with the new state.
 */
#include <benchmark/benchmark.h>

#include "engine/animation/CameraTypes.h"
#include "engine/core/Time.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"
#include "game/config/GameConstants.h"
#include "game/foundation/DebugLog.h"
#include "game/render/CurveController.h"
#include "game/render/Types.h"
#include "game/render/camera/CameraController.h"
#include "game/render/camera/ViewPoint.h"
#include "game/render/motion/SimpleTargetFollower.h"

namespace game {
namespace {

// What cameras, bends and followers cost in a frame of a run. The runner changes his lane twice a second.
void FrameOfARun(benchmark::State& state) {
    DebugLog::SetEnabledLevels(DebugLevel::DLevel1);
    RegisterCameraTypes();
    RegisterRenderTypes();
    Node* runner = Node::Make("Runner");
    runner->Add<ViewPoint>();
    GameConstants::PlayerTransform = runner;
    Node::Make("Shadow")->Add<SimpleTargetFollower>()->Target = runner;
    auto* curves = Node::Make("Curves")->Add<CurveController>();
    curves->ChangeCurveSettings(std::make_shared<CurveSettings>());

    auto* dolly = Node::Make("Dolly")->Add<TargetFollower>();
    dolly->Settings.Z.AxisStyle = AxisStyle::Instant;
    dolly->SetTarget(runner);
    Node* top = Node::Make("Rig");
    // The rig stays inactive until its cameras are set, so that it doesn't start with empty
    // references.
    top->SetActive(false);
    auto* rig = top->Add<CameraController>();
    Node* eye = Node::Make("Eye", top);
    rig->mainCamera = eye->Add<Camera>();
    eye->Add<CameraBrain>()->defaultBlend = 0.3f;
    for (Ref<VirtualCamera>* lane : {&rig->Middle, &rig->Left, &rig->Right})
        *lane = Node::Make("Lane", dolly->node)->Add<VirtualCamera>();
    top->SetActive(true);

    int frame = 0;
    for (auto _ : state) {
        Time::Advance(1 / 60.0f);
        // 0.3 a frame makes 18 units a second at 60 frames.
        runner->SetPosition({0, 0, static_cast<float>(frame) * 0.3f});
        // Left at frames 0, 60 and 120, middle at 30, 90 and 150.
        if (frame % 60 == 0) rig->ActivateLeftCamera();
        if (frame % 60 == 30) rig->ActivateMiddleCamera();
        frame++;
        Frame::Run();
    }
    World::Quit();
}
BENCHMARK(FrameOfARun);

}  // namespace
}  // namespace game
