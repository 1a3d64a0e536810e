// CameraController: the camera rig. It decides from where the player looks, and shakes the view.
//
//     CameraController::instance->ActivateLeftCamera();
//     CameraController::instance->ShakeCamera(CameraShakeType::Side_Collision_Shake, 1, 1);
//
// There is a virtual camera for each way to look at the run and at the menu. One of them is active: it has the highest
// priority, and the brain's table says how long the way to it takes. All but the three lanes' are switched off once the
// view has left them. The scene gives them their places; the brain sits on the first child, with the camera that draws.
#pragma once

#include <array>

#include "engine/animation/CameraBrain.h"
#include "engine/animation/ShakeSignal.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Material.h"
#include "engine/routine/Routine.h"
#include "game/render/RenderForCore.h"
#include "game/render/camera/CameraShakeType.h"
#include "game/render/camera/MenuCameras.h"
#include "game/render/motion/TargetFollower.h"
#include "game/render/motion/TransformLerp.h"

namespace game {

class CameraController final : public Component {
public:
    static inline Ref<CameraController> instance;

    Ref<Camera> mainCamera;                  // the one that draws
    Ref<TargetFollower> runningCameraDolly;  // carries the cameras of the run
    Ref<MenuCameras> menuCameras;
    Ref<VirtualCamera> Middle, Right, Left;  // for the runner's lane
    Ref<VirtualCamera> LookUp, LookDown;     // on ramps
    Ref<VirtualCamera> LookAtDistance;       // where the track asks for it
    Ref<VirtualCamera> WallRunMiddle, WallRunRight, WallRunLeft;
    Ref<VirtualCamera> FirstPersonRunning, FirstPersonSliding;
    Ref<VirtualCamera> SuperHeroLandingMiddle, SuperHeroLandingRight, SuperHeroLandingLeft;
    std::shared_ptr<CameraBlends> cutAllBlends, defaultCustomBlends;  // for the brain
    Ref<Node> runBackground, spaceBackground;
    Ref<TransformLerp> earthPreparationLerp, spacePreparationLerp, earthMovementLerp;
    int32_t lowPrio = INT32_MIN;   // of all cameras but
    int32_t highPrio = INT32_MAX;  // the active one
    float sustainTime = 0.1f;      // seconds that a shake goes on after its signal's end
    float amplitudeGain = 1;
    float decayTime = 0.7f;  // seconds in which it would fade; the signals do that themselves
    FIELDS(mainCamera, runningCameraDolly, menuCameras, Middle, Right, Left, LookUp, LookDown, LookAtDistance, WallRunMiddle,
           WallRunRight, WallRunLeft, FirstPersonRunning, FirstPersonSliding, SuperHeroLandingMiddle, SuperHeroLandingRight,
           SuperHeroLandingLeft, cutAllBlends, defaultCustomBlends, runBackground, spaceBackground, earthPreparationLerp,
           spacePreparationLerp, earthMovementLerp, lowPrio, highPrio, sustainTime, amplitudeGain, decayTime)

    Ref<CameraBrain> cameraBrain;
    Ref<VirtualCamera> ActiveCamera, PrevCamera;
    // As the scene has them: for first person they are the way from the runner to his eyes.
    Vector3 FirstPersonRunningPos{0}, FirstPersonSlidingPos{0}, mainCamOriginPos{0};
    std::shared_ptr<Material> mainCamOriginalBgMat;  // of the run's background

    // ---- from where to look
    void SetCameraActive(VirtualCamera* camera);  // none, as in a scene that lacks it, changes nothing
    void ActivateMiddleCamera() { SetCameraActive(Middle.Get()); }
    void ActivateRightCamera() { SetCameraActive(Right.Get()); }
    void ActivateLeftCamera() { SetCameraActive(Left.Get()); }
    void ActivateLookUpCamera() { SetCameraActive(LookUp.Get()); }
    void ActivateLookDownCamera() { SetCameraActive(LookDown.Get()); }
    void ActivateLookAtDistanceCamera() { SetCameraActive(LookAtDistance.Get()); }
    void ActivateWallRunMiddleCamera() { SetCameraActive(WallRunMiddle.Get()); }
    void ActivateWallRunRightCamera() { SetCameraActive(WallRunRight.Get()); }
    void ActivateWallRunLeftCamera() { SetCameraActive(WallRunLeft.Get()); }
    void ActivateFirstPersonRunningCamera() { SetCameraActive(FirstPersonRunning.Get()); }
    void ActivateFirstPersonSlidingCamera() { SetCameraActive(FirstPersonSliding.Get()); }
    void ActivateSuperHeroLandingMiddleCamera() { SetCameraActive(SuperHeroLandingMiddle.Get()); }
    void ActivateSuperHeroLandingRightCamera() { SetCameraActive(SuperHeroLandingRight.Get()); }
    void ActivateSuperHeroLandingLeftCamera() { SetCameraActive(SuperHeroLandingLeft.Get()); }
    void ActivateMainMenuCamera() { ActivateMenuCamera(&MenuCameras::MainMenuCamera); }
    void ActivateMenuCharacterCamera() { ActivateMenuCamera(&MenuCameras::MenuCharacterCamera); }
    void ActivateMenuMissionCompleteCamera() { ActivateMenuCamera(&MenuCameras::MenuMissionCompleteCamera); }
    void ActivateMetaSurfaceCamera() { ActivateMenuCamera(&MenuCameras::MetaSurface); }
    void ActivateMetaBasementCamera() { ActivateMenuCamera(&MenuCameras::MetaBasement); }
    void ActivateMetaGeneratorCamera() { ActivateMenuCamera(&MenuCameras::MetaGenerator); }

    void EnableMenuCameras() { menuCameras->node->SetActive(true); }
    void DisableMenuCameras() { menuCameras->node->SetActive(false); }
    // Leaves on only those of the lanes.
    void DisableAllCameras();

    // Seconds; that of two cameras is the table's, else the default.
    float GetDefaultBlendDuration() const { return cameraBrain->defaultBlend; }
    float GetBlendDuration(const VirtualCamera& from, const VirtualCamera& to) const;

    // ---- shaking and moving
    // Does nothing until the signals are loaded. The scales are those of its duration and its strength.
    void ShakeCamera(CameraShakeType type, float timeScale, float amplitudeScale);
    // Loads those that are missing.
    Routine LoadSignalSources();
    std::array<std::shared_ptr<ShakeSignal>, static_cast<size_t>(CameraShakeType::COUNT)> shakeSignalSources;

    // Moves the active camera away and back again: a third of the time each way, and a third there.
    void AddOffset(const Vector3& offset, float seconds);

    // ---- the camera that draws
    void SetMainCameraClearFlags(ClearMode mode) { mainCamera->clearMode = mode; }
    void AddLayerToCullingMask(int layer) { mainCamera->layers |= Bit(layer); }
    void RemoveLayerFromCullingMask(int layer) { mainCamera->layers &= ~Bit(layer); }
    // It draws what lies within that size to its sides, and half of it ahead and behind, and nothing else.
    void SetNewCullingMatrixSize(float size);
    void ResetCullingMatrix() { mainCamera->cullingView.reset(); }

    void StopRoutines() { ownRoutines.KillAll(); }

    void OnCreate() override;
    void OnLateUpdate() override;

private:
    static int Bit(int layer) { return static_cast<int>(1u << (layer & 31)); }
    bool IsOfLane(const Ref<VirtualCamera>& camera) const { return camera == Middle || camera == Right || camera == Left; }
    void ActivateMenuCamera(Ref<VirtualCamera> MenuCameras::*camera) {
        if (menuCameras) SetCameraActive(((*menuCameras).*camera).Get());
    }
    void SwitchOffPrevious();
    Routine MoveThereAndBack(Ref<Node> camera, Vector3 offset, float seconds);

    RenderForCore renderForCore{*this};
    RoutineScheduler ownRoutines;
};

}  // namespace game
