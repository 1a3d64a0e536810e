/*
 * Chooses which virtual camera is seen by giving it the high priority and the others the low one;
 * the brain blends between them. ActiveCamera and PrevCamera carry the state: the one left behind
 * stays switched on while the brain still shows it, and the late update then switches it off.
 * Beside this it loads and plays shakes, and moves the active camera away and back for a while.
 */
#include "game/render/camera/CameraController.h"

#include "engine/animation/ImpulseSource.h"
#include "engine/core/Time.h"
#include "engine/graphics/MeshRenderer.h"
#include "game/app/services/LevelService.h"
#include "game/config/GameConstants.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/ResLoadBase.h"

namespace game {

namespace {

constexpr const char* Name = "CameraController";

// A component that is not set counts as standing at the origin.
Vector3 PlaceOf(const auto& component) {
    return component ? component->node->Position() : Vector3{0};
}

// Slower and slower towards the goal, where it arrives in time.
Routine Glide(Ref<Node> moved, Vector3 goal, float seconds) {
    for (float elapsed = Time::Delta(); moved; elapsed += Time::Delta()) {
        // The share is of the way that is left, not of the whole. With frames of 0.25 s and one
        // second in all, 0.75, 0.375, 0.09 and at last 0 of the way remain.
        moved->SetPosition(Lerp(moved->Position(), goal, elapsed / seconds));
        if (elapsed >= seconds) co_return;
        co_await NextFrame();
    }
}

}  // namespace

void CameraController::OnCreate() {
    instance = this;
    RenderService::Use(&renderForCore);
    // The brain must be on the first child: the late update and GetBlendDuration rely on it.
    if (const Node* eye = node->Child(0)) cameraBrain = eye->Get<CameraBrain>();
    FirstPersonRunningPos = PlaceOf(FirstPersonRunning);
    FirstPersonSlidingPos = PlaceOf(FirstPersonSliding);
    mainCamOriginPos = PlaceOf(mainCamera);
    if (const Node* picture = runBackground ? runBackground->Child(0) : nullptr)
        if (const auto* renderer = picture->Get<MeshRenderer>()) mainCamOriginalBgMat = renderer->SharedMaterial();
    DisableAllCameras();
}

void CameraController::DisableAllCameras() {
    for (const Ref<VirtualCamera>& camera :
         {Middle, Right, Left, LookUp, LookDown, LookAtDistance, WallRunMiddle, WallRunRight, WallRunLeft, FirstPersonRunning,
          FirstPersonSliding, SuperHeroLandingMiddle, SuperHeroLandingRight, SuperHeroLandingLeft}) {
        if (!camera) continue;
        camera->priority = lowPrio;
        // The cameras of the lanes keep their nodes switched on and lose only their priority.
        if (!IsOfLane(camera)) camera->node->SetActive(false);
    }
    if (!menuCameras) return;
    if (menuCameras->node->IsActiveInTree()) menuCameras->ResetPriority(lowPrio);
    DisableMenuCameras();
}

void CameraController::SetCameraActive(VirtualCamera* camera) {
    if (!camera) return;
    if (ActiveCamera == camera) {
        DebugLog::Log(Name, DebugLevel::DLevel2, "Tried to set same camera active twice {}", camera->NodeName());
        return;
    }
    if (ActiveCamera) {
        // Must come before PrevCamera is overwritten, or the older camera would stay on with
        // nobody left to switch it off. On the way from A to B and back to A this switches A off;
        // it is switched on again below.
        SwitchOffPrevious();
        PrevCamera = ActiveCamera;
        PrevCamera->priority = lowPrio;
    }
    camera->node->SetActive(true);
    camera->priority = highPrio;
    ActiveCamera = camera;
    DebugLog::Log(Name, DebugLevel::DLevel2, "Setting camera active: {}", camera->NodeName());
}

void CameraController::SwitchOffPrevious() {
    if (PrevCamera && !IsOfLane(PrevCamera) && PrevCamera != ActiveCamera.Get()) PrevCamera->node->SetActive(false);
}

void CameraController::OnLateUpdate() {
    // As long as the brain still shows the previous camera, its node has to stay on, or the blend
    // would lose its starting point.
    if (!cameraBrain->IsLive(PrevCamera.Get())) SwitchOffPrevious();
}

float CameraController::GetBlendDuration(const VirtualCamera& from, const VirtualCamera& to) const {
    return cameraBrain->BlendSeconds(from.NodeName(), to.NodeName());
}

void CameraController::ShakeCamera(CameraShakeType type, float timeScale, float amplitudeScale) {
    const std::shared_ptr<ShakeSignal>& signal = shakeSignalSources.at(static_cast<size_t>(type));
    // The shake starts from the runner: the level's own if there is a level, else the one in
    // GameConstants.
    const Node* runner = LevelService::IsThere() ? LevelService::Get().GetRunner() : GameConstants::PlayerTransform.Get();
    auto* source = runner ? runner->Get<ImpulseSource>() : nullptr;
    if (!signal || !source) return;
    source->signal = signal;
    // Both times get the full value: 0.5 s of sustain and a signal of 1 s at time scale 2 make 3 s
    // each.
    source->sustainTime = source->decayTime = (sustainTime + signal->duration) * timeScale;
    source->gain = amplitudeGain * amplitudeScale;
    source->Generate();
}

Routine CameraController::LoadSignalSources() {
    // Tells after each wait whether this object still exists; members may be touched only after
    // that check.
    Ref self = this;
    std::vector<std::shared_ptr<BundleAssetLoad>> loads;
    for (size_t i = 0; i < shakeSignalSources.size(); i++) {
        std::string path = "XFiles/Shakes/" + NameOf(static_cast<CameraShakeType>(i));
        // A signal that is already there gets an empty entry, so that both lists keep the same
        // index. All loads are started before the first is waited for.
        loads.push_back(shakeSignalSources[i] ? nullptr : ResLoadBase::LoadBundleAssetAsync(path, ".asset", 0, 1));
    }
    for (size_t i = 0; i < loads.size(); i++) {
        if (!loads[i]) continue;
        while (!loads[i]->IsDone()) co_await NextFrame();
        if (!self) co_return;
        shakeSignalSources[i] = loads[i]->Get<ShakeSignal>();
    }
}

void CameraController::AddOffset(const Vector3& offset, float seconds) {
    // `seconds` must be above 0 because Glide divides by it.
    if (ActiveCamera && seconds > 0) ownRoutines.Start(MoveThereAndBack(ActiveCamera->node, offset, seconds));
}

Routine CameraController::MoveThereAndBack(Ref<Node> camera, Vector3 offset, float seconds) {
    // Noted once at the start, so whatever else moves this camera in the meantime is undone at the
    // end.
    const Vector3 home = camera->Position();
    // Each part takes a third: 3 s are one to go, one to stay and one to return.
    co_await Ended(ownRoutines.Start(Glide(camera, home + offset, seconds / 3)));
    co_await Seconds(seconds / 3);
    co_await Ended(ownRoutines.Start(Glide(camera, home, seconds / 3)));
    // Sets the exact place again, whatever the last step of the glide left over.
    if (camera) camera->SetPosition(home);
}

void CameraController::SetNewCullingMatrixSize(float size) {
    // A box twice `size` wide and high and nearly `size` deep, shifted by half of that. It is
    // worked out from the view at this moment, so a later move of the camera needs a new call.
    mainCamera->cullingView = glm::orthoRH_NO(-size, size, -size, size, 0.001f, size) *
                              glm::translate(Matrix(1), Forward * (-size / 2)) * mainCamera->WorldToCamera();
}

}  // namespace game
