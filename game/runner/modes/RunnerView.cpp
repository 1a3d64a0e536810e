#include "game/runner/modes/RunnerView.h"

#include "engine/core/Time.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/render/EffectPlayer.h"
#include "game/render/camera/CameraController.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/skills/FirstPersonSkill.h"
#include "game/track/LevelController.h"
#include "game/track/objects/LaneObject.h"

namespace game {

namespace {

constexpr float Share = 0.7f;                     // of the runner's height; of what is above a usual jump all
constexpr float Lag = 0.08f;                      // seconds until the view is two thirds there
constexpr float StuntLag = 0.2f;                  // the same while he takes off for a stunt
constexpr float DazedView = -1, DazedLag = 0.4f;  // who sits there is looked at from as low
constexpr float Waist = 0.4f;                     // of who sits
constexpr float Reach = 1;                        // behind him: what lies there he still takes when he runs on
constexpr float HighestView = 0.8f;               // above his feet, however fast he falls
constexpr float WideningLag = 0.8f;               // seconds until it has widened by two thirds
constexpr float Widening = 0.4f;                  // degrees for each unit a second above the first speed
constexpr float NoticedWidth = 0.01f;             // degrees
constexpr float AsideShare = 0.875f;              // of the way to his lane, as the views of the lanes have it
constexpr float FastFrom = 26;                    // units a second

float Follow(float now, float target, float lag) {
    return target + (now - target) * std::exp(-Time::Delta() / lag);
}

TargetFollower& Dolly() {
    return *CameraController::instance->runningCameraDolly;
}

void WidenAllBelow(const Node& node, float degrees) {
    if (auto* view = node.Get<VirtualCamera>()) view->fieldOfView += degrees;
    for (const Node* child : node.Children()) WidenAllBelow(*child, degrees);
}

}  // namespace

void RunnerView::GoAlong() {
    if (!CameraController::instance) return;
    const float speed = mode.SpeedIncreased();
    Widen(Follow(widened, Widening * speed, WideningLag));
    GoAside();
    FirstPersonSkill::PutViewsInHisHead(*mode.node);
    ShowWind(mode.CurrentMovementSpeed() >= FastFrom || mode.InStuntArea == StuntAreaState::Yes);
    GoUpAndDown();
}

void RunnerView::GoUpAndDown() {
    const float ground = LevelController::GetGroundYPos();
    TargetFollower& dolly = Dolly();
    if (dolly.Settings.Y.AxisInterval == AxisInterval::Automatic) {
        float& below = dolly.Settings.Y.OffsetValue;  // him
        below = Follow(below, Configs().stuntVehicleSettings.stuntCameraOffsetY, StuntLag);
        height = dolly.node->Position().y - ground;
        return;
    }
    const float above = std::max(mode.node->Position().y - ground, 0.0f);
    const float beyond = std::max(above - Configs().BasicRunnerSettings->JumpHeight, 0.0f);
    const bool isDazed = mode.GetMovementState() == MovementState::Dead;
    const float wanted = isDazed ? above + DazedView : Share * above + (1 - Share) * beyond;
    const bool isGettingUp = mode.SpeedUpModifier == 0 && mode.Runner().State() == CharacterLifeState::Alive;
    if (isDazed || isGettingUp) ClearView();
    height = std::min(Follow(height, wanted, isDazed || height < 0 ? DazedLag : Lag), above + HighestView);
    dolly.TriggerY(ground + height, true);
}

// Who sits right behind what he has run on, past or jumped over, would not be seen, nor who gets up there out of a hole.
void RunnerView::ClearView() {
    constexpr int Hiding = GameConstants::LayerMask_Ground | GameConstants::LayerMask_Collectable;
    const Camera* camera = CameraController::instance->mainCamera.Get();
    const Vector3 place = mode.node->Position(), waist = place + Vector3(0, Waist, 0);
    const auto hit = camera ? Physics::Line(camera->node->Position(), waist, Hiding) : std::nullopt;
    auto* object = hit ? GameplayHelpers::GetLaneObject(hit->collider.Get()) : nullptr;
    if (!object || (object->IsCollectable() && object->node->Position().z > place.z - Reach)) return;
    object->node->SetActive(false);
}

void RunnerView::FollowStunt() {
    if (!CameraController::instance) return;
    TargetFollower::Axis& y = Dolly().Settings.Y;
    y.Offset = AxisOffset::Fixed;
    y.OffsetValue = y.CurrentValue - mode.node->Position().y;
    y.AxisInterval = AxisInterval::Automatic;
    y.Smoothening = Configs().stuntVehicleSettings.stuntCameraSmootheningY;
}

void RunnerView::FollowRun() {
    if (!CameraController::instance || mode.StuntState == StuntState::OnStuntRamp) return;
    TargetFollower::Axis& y = Dolly().Settings.Y;
    y.Offset = AxisOffset::NoOffset;
    y.AxisInterval = AxisInterval::Triggered;
    y.Smoothening = 10;
    height = Dolly().node->Position().y - LevelController::GetGroundYPos();
}

void RunnerView::LookFromLow() {
    TargetFollower::Axis& y = Dolly().Settings.Y;
    y.Offset = AxisOffset::Fixed;
    y.OffsetValue = -2;
    if (mode.JumpInProgress || mode.DropInProgress) y.Smoothening = 20;
}

void RunnerView::Leave() {
    ShowWind(false);
}

void RunnerView::Reset() {
    if (CameraController::instance) Widen(0);
}

// The lanes have views of their own. These are for all of them.
void RunnerView::GoAside() {
    const CameraController& cameras = *CameraController::instance;
    aside = Follow(aside, AsideShare * mode.node->Position().x, Lag);
    for (const Ref<VirtualCamera>& view : {cameras.LookUp, cameras.LookDown, cameras.LookAtDistance}) {
        if (!view) continue;
        const Vector3& place = view->node->LocalPosition();
        view->node->SetLocalPosition({aside, place.y, place.z});
    }
}

void RunnerView::ShowWind(bool show) {
    if (show == static_cast<bool>(wind)) return;
    if (show && LevelController::instance)
        wind = LevelController::instance->PlayEffect(EffectId::Effect_SpeedLines_in_Space, mode.node->Position(), mode.node);
    if (show) return;
    wind->Stop();
    wind = {};
}

void RunnerView::Widen(float degrees) {
    const float more = degrees - widened;
    if (more == 0 || (std::abs(more) < NoticedWidth && degrees != 0)) return;
    WidenAllBelow(*Dolly().node, more);
    widened = degrees;
}

}  // namespace game
