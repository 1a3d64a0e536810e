/*
 * Shows the run through the runner's eyes. Starting activates a first person camera, changes the
 * clear mode and swaps the coin texture; each step carries the views along with him and hides or
 * shows his body. Stopping undoes this, but leaves a routine behind that shows him only once the
 * camera is out of his head. FirstPersonActive tells that routine whether the skill has begun
 * again meanwhile.
 */
#include "game/skills/FirstPersonSkill.h"

#include "engine/core/Time.h"
#include "game/render/camera/CameraController.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/track/LevelController.h"

namespace game {

namespace {

constexpr float HeadRoom = 1.8f;     // from his eyes: nearer than that his head fills the picture
// Limits the wait in ShowRunnerOnceSeen, so he reappears even if the camera stays close.
constexpr double LongestWait = 1.5;  // seconds

MainCharacterController* Runner() {
    return LevelController::instance ? LevelController::instance->MainCharacterController.Get() : nullptr;
}

bool LooksThroughHisEyes(const CameraController& cameras) {
    return cameras.ActiveCamera == cameras.FirstPersonRunning || cameras.ActiveCamera == cameras.FirstPersonSliding;
}

// Measures from the main camera itself, not from the view that is active, so it stays false while
// the camera is still on its way. At 1 unit from his eyes it is true, at 2 units false.
bool IsCameraInHisHead(const MainCharacterController& runner) {
    const CameraController* cameras = CameraController::instance.Get();
    if (!cameras || !cameras->mainCamera) return false;
    const Vector3 eyes = runner.node->Position() + cameras->FirstPersonRunningPos;
    return glm::distance(cameras->mainCamera->node->Position(), eyes) < HeadRoom;
}

}  // namespace

// Moves both views, whichever is active, so that a change between running and sliding finds the
// other one in place.
void FirstPersonSkill::PutViewsInHisHead(const Node& runner) {
    const CameraController* cameras = CameraController::instance.Get();
    if (!cameras || !cameras->FirstPersonRunning || !cameras->FirstPersonSliding) return;  // a scene may lack them
    const Vector3 feet = runner.Position();
    cameras->FirstPersonRunning->node->SetPosition(feet + cameras->FirstPersonRunningPos);
    cameras->FirstPersonSliding->node->SetPosition(feet + cameras->FirstPersonSlidingPos);
}

void FirstPersonSkill::OnSkillStarted() {
    FirstPersonActive = true;
    CameraController& cameras = *CameraController::instance;
    // Places the views before one of them is activated; otherwise the camera would head for where
    // they last stood.
    OnSkillStep();
    if (Runner() && Runner()->BasicRunner && Runner()->BasicRunner->IsLow())
        cameras.ActivateFirstPersonSlidingCamera();
    else
        cameras.ActivateFirstPersonRunningCamera();
    // Must be read before the next line overwrites it, as OnSkillStopped gives it back.
    clearMode = cameras.mainCamera->clearMode;
    cameras.SetMainCameraClearFlags(ClearMode::ColorAndDepth);
    ShowCoins(true);
}

// One sees him until the camera is in his head, and again once it has left, as when he has fallen. On its way he stays as he is:
// whoever is hidden forgets how he has moved.
void FirstPersonSkill::OnSkillStep() {
    const MainCharacterController* runner = Runner();
    if (!runner) return;
    PutViewsInHisHead(*runner->node);
    const bool isInHead = IsCameraInHisHead(*runner);
    Node* visuals = runner->Visuals.Get();
    // Acts only when both agree: both true hides him, both false shows him. With the first person
    // view active but the camera still outside, false meets true and nothing changes.
    if (visuals && isInHead == LooksThroughHisEyes(*CameraController::instance)) visuals->SetActive(!isInHead);
}

void FirstPersonSkill::OnSkillStopped() {
    FirstPersonActive = false;
    if (CameraController::instance) CameraController::instance->SetMainCameraClearFlags(clearMode);
    MainCharacterController* runner = Runner();
    if (!runner) return;
    ShowCoins(false);
    Routines().Start(ShowRunnerOnceSeen());
    const CameraController* cameras = CameraController::instance.Get();
    MovementController* mode = runner->ActiveController.Get();
    // Only a first person view is replaced by the lane's camera. If another one has taken over, it
    // stays.
    if (mode && cameras && LooksThroughHisEyes(*cameras)) mode->AdjustCameraToLane(mode->CurrentLane);
}

Routine FirstPersonSkill::ShowRunnerOnceSeen() {
    // Ends early when the skill starts anew, the runner is gone or the camera has left his head.
    for (const double end = Time::Now() + LongestWait; Time::Now() < end; co_await NextFrame())
        if (FirstPersonActive || !Runner() || !IsCameraInHisHead(*Runner())) break;
    // Tested again because the loop ends for several reasons. If the skill runs again, its own
    // steps decide whether he is seen.
    if (FirstPersonActive || !Runner()) co_return;
    // Triggers are cleared before he is shown, or a lane change or landing made while hidden could
    // play late.
    if (StateMachine* model = Runner()->GetMyAnimator())  // what he did unseen is over
        for (const ParameterId move :
             {RunnerParameters::ChangeLaneLeftId, RunnerParameters::ChangeLaneRightId, RunnerParameters::LandId,
              RunnerParameters::HitID, RunnerParameters::SideCollisionLeftId, RunnerParameters::SideCollisionRightId})
            model->ResetTrigger(move);
    if (Node* visuals = Runner()->Visuals.Get()) visuals->SetActive(true);
}

void FirstPersonSkill::ShowCoins(bool countTen) {
    // Changes the texture on the level's material rather than coin by coin. Needs a level.
    const LevelController& level = *LevelController::instance;
    if (level.CoinMaterial) level.CoinMaterial->SetMainTexture(countTen ? level.FirstPersonCoinTexture : level.DefaultCoinTex);
}

}  // namespace game
