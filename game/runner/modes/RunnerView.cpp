#include "game/runner/modes/RunnerView.h"

#include "engine/core/Time.h"
#include "game/render/camera/CameraController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/track/LevelController.h"

namespace game {

namespace {

constexpr float Share = 0.7f;          // of the runner's height; of what is above a usual jump all
constexpr float Lag = 0.08f;           // seconds until the view is two thirds there
constexpr float WideningLag = 0.8f;    // the same for its width
constexpr float Widening = 0.4f;       // degrees for each unit a second above the first speed
constexpr float NoticedWidth = 0.01f;  // degrees

float Follow(float now, float target, float lag) {
    return target + (now - target) * std::exp(-Time::Delta() / lag);
}

}  // namespace

BasicRunnerController& RunnerView::Controller() {
    return static_cast<BasicRunnerController&>(*this);
}

void RunnerView::FollowWithView() {
    const BasicRunnerController& mode = Controller();
    if (!CameraController::instance) return;
    const float speed = mode.SpeedIncreased();
    Widen(Follow(widened, Widening * speed, WideningLag));
    if (mode.StuntInProgress()) return;  // it has a view of its own
    const float ground = LevelController::GetGroundYPos();
    const float above = std::max(mode.node->Position().y - ground, 0.0f);
    const float beyond = std::max(above - mode.MySettings->JumpHeight, 0.0f);
    height = Follow(height, Share * above + (1 - Share) * beyond, Lag);
    CameraController::instance->runningCameraDolly->TriggerY(ground + height, true);
}

void RunnerView::ResetView() {
    if (CameraController::instance) Widen(0);
}

void RunnerView::Widen(float degrees) {
    const float more = degrees - widened;
    if (std::abs(more) < NoticedWidth && degrees != 0) return;
    for (VirtualCamera* view : CameraController::instance->runningCameraDolly->node->GetAllBelow<VirtualCamera>(true))
        view->fieldOfView += more;
    widened = degrees;
}

}  // namespace game
