/*
 * Brings a won run to a halt, moves the runner to a cleared place and lets him celebrate before
 * the result is shown. One long routine does it in a fixed order: it waits until he can stop, ends
 * the running, plays the timeline of the object he has run after if it has one, and then walks him
 * to the final place. The lane starts as that object's lane or the middle, but ClearFinalPosition
 * may change it back to his own, so the camera and the last move use it only after that call.
 */
#include "game/runner/MissionVictory.h"

#include "engine/animation/Tween.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/World.h"
#include "game/app/AudioSystem.h"
#include "game/app/Main.h"
#include "game/app/services/PlayerDataService.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/MissionObject.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/ResLoadBase.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/foundation/tools/TransformExtensions.h"
#include "game/render/camera/CameraController.h"
#include "game/render/cutscene/TimelineController.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/skills/FirstPersonSkill.h"
#include "game/track/LevelController.h"
#include "game/track/objects/LaneAsset.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/objects/LevelTrigger.h"
#include "game/ui/UIController.h"

namespace game {

namespace {

constexpr const char* Name = "MissionVictory";
constexpr float StopSeconds = 0.07f;  // for which he would go on at his speed

}  // namespace

// The cast is unchecked, so this class may only be used as a base of MainCharacterController; in
// any other object the result would be undefined.
MainCharacterController& MissionVictory::Controller() {
    return static_cast<MainCharacterController&>(*this);
}

void MissionVictory::PlayMissionVictorySequence() {
    // Done at once and not in the routine, which may wait many frames for a place to stop while he
    // runs on.
    Controller().SetInvulnerable(true, 0);
    if (UIController::instance) UIController::instance->SetGameplayItemsVisibility(false);
    ownRoutines.Start(MissionVictoryRoutine(), {.owner = LevelController::instance.Get()});  // the player may leave meanwhile
}

bool MissionVictory::CanStopHere() {
    MainCharacterController& runner = Controller();
    return !runner.IsLaneHeightChangeOngoing() && !LevelController::instance->RotatingWithJunction &&
           !runner.BasicRunner->IsAtStuntRamp() && !runner.IsOffRoad() &&
           !runner.IsAboveHole(runner.node->Position(), StopSeconds * runner.GetMovementSpeed());
}

Routine MissionVictory::MissionVictoryRoutine() {
    MainCharacterController& runner = Controller();
    LevelController& level = *LevelController::instance;
    CameraController& cameras = *CameraController::instance;
    DebugLog::Log(Name, DebugLevel::DLevel2, "MissionVictorySequence started");
    BasicRunnerController& mode = *runner.BasicRunner;
    co_await NextFrame();  // a stunt that wins is still being counted
    while (!CanStopHere()) co_await NextFrame();

    // ---- he comes to a stop, and the way ahead is cleared
    if (runner.ActiveController != &mode) runner.ChangeActiveController(mode, 0, true);
    level.RunEnding = true;
    if (mode.StuntInProgress()) mode.EndStunt(false);
    mode.TargetReached();
    // Kept now because CurrentLane is overwritten further down, and ClearFinalPosition needs the
    // lane he really ran in to fall back on.
    const Lane ownLane = mode.CurrentLane;
    while (mode.SpeedUpModifier > 0) co_await NextFrame();
    // Requested early, so that it is prepared while he walks to his place; the routine waits for
    // it only just before the celebration. There may be no job at all.
    std::shared_ptr<FrameJob> confetti = level.CreateEffectPool(EffectId::Effect_Win_Confetti_in_Game, 1, level.node, 1);
    level.DisableLaneObjectsInCurrentBlock(runner.node->Position().z + 4, {.flyOff = false, .all = true});

    // ---- whom he has run after
    Lane lane = Lane::Middle;
    // Holds for the walk when no timeline plays; otherwise the length of the timeline replaces it,
    // so that both end together.
    float duration = cameras.GetDefaultBlendDuration();
    MissionObject* target = level.missionObject.Get();
    if (target && target->missionEndTimeline == TimelineType::None) target->node->SetActive(false);
    if (target && target->missionEndTimeline != TimelineType::None) {
        const TimelineType timeline = target->missionEndTimeline;
        lane = static_cast<Lane>(target->currentLane);
        // He is set into the lane of the object at once, and the timeline waits until the camera
        // has had time to follow. In the same lane there is nothing to wait for.
        if (lane != ownLane) {
            mode.AdjustCameraToLane(lane);
            runner.node->SetPosition(
                {LevelController::GetLaneXPos(lane), LevelController::GetGroundYPos(), runner.node->Position().z});
            co_await Seconds(duration);
        }
        auto load = ResLoadBase::LoadBundleAssetAsync("Timeline/" + NameOf(timeline), TemplateEnding, 0, 1);
        while (!load->IsDone()) co_await NextFrame();
        // If loading fails or no director comes back, the sequence goes on with the default
        // duration and no timeline.
        if (load->GetTransform())
            if (const Director* director = TimelineController::PlayTimeline(timeline, load->GetTransform()))
                duration = director->Duration();
    }
    co_await NextFrame();

    // ---- to where he will stand
    const Vector3 place = ClearFinalPosition(lane, ownLane);
    co_await NextFrame();
    cameras.runningCameraDolly->TriggerY(place.y, false);
    mode.CurrentLane = lane;
    mode.AdjustCameraToLane(lane);
    GameplayHelpers::TweenPosition(runner.node, {runner.node->Position().x, place.y, place.z}, duration);
    Tweens::MoveX(runner.node, place.x, Configs().BasicRunnerSettings->LaneChangeDuration);  // with the view
    co_await Seconds(duration);
    if (FirstPersonSkill::FirstPersonActive) {
        Main::instance->skillExecuter->KillAllSkills();
        // Only after a first person skill: the camera needs its blend time to come back before he
        // is shown from outside.
        co_await Seconds(cameras.GetDefaultBlendDuration());
    }
    runner.SetBool(RunnerParameters::OnGroundId, true);
    runner.SetCapeTrigger(RunnerParameters::RunId);
    cameras.runningCameraDolly->TriggerAll(true);
    cameras.mainCamera->node->SetPosition(cameras.ActiveCamera->node->Position());
    while (confetti && !confetti->IsDone()) co_await NextFrame();
    co_await Ended(ownRoutines.Start(Celebrate(place.y)));
    co_await Ended(level.ShowResult());
}

// Plays confetti, sound and music, then the goal animation, and ends two seconds after it. Without
// a model or visible looks only the animation and its wait are left out.
Routine MissionVictory::Celebrate(float ground) {
    MainCharacterController& runner = Controller();
    LevelController::instance->PlayEffect(EffectId::Effect_Win_Confetti_in_Game, runner.node->Position(), runner.node);
    AudioSystem::Play(SoundEffectId::Completed, true);
    PlayMusic();
    co_await NextFrame();
    if (StateMachine* model = runner.GetMyAnimator(); model && runner.Visuals && runner.Visuals->IsActiveInTree()) {
        runner.node->SetLocalRotation(NoRotation);
        // Has to come before SetTrigger, or the goal trigger would be cleared with the old ones.
        runner.ResetTriggers();
        model->SetInt(RunnerParameters::GoalType, 0);
        runner.SetTrigger(RunnerParameters::CompleteGoalID);
        co_await Seconds(model->ClipLength("Super_Zuz_Comp_Mission_General_Phase_1"));
    }
    co_await NextFrame();
    // Puts him back on the height of the final place, in case the clip has left him elsewhere.
    TransformExtensions::SetPositionY(runner.node, ground);
    co_await Seconds(2);
}

void MissionVictory::PlayMusic() {
    if (AudioSystem::instance && PlayerDataService::Get().isMusicEnabled())
        AudioSystem::instance->playBackgroundMusic(MusicTrack::Win, 0.1f, ".wav", false);
}

bool MissionVictory::HasStuntRampAt(const Vector3& place) {
    const float radius = Controller().BasicRunner->StandCollider->Radius();
    return std::ranges::any_of(World::All<LevelTrigger>(), [&](const LevelTrigger* trigger) {
        const auto* ramp = trigger->GlobalType == GlobalType::StuntTrigger ? trigger->Get<BoxCollider>() : nullptr;
        if (!ramp) return false;
        const Bounds bounds = ramp->WorldBounds();
        // Along the track a ramp counts from one radius before it to ViewWay behind it: starting
        // at z 100, with radius 0.5, from 99.5 on. Sideways its centre must be within half a lane,
        // so with lanes 3 wide a ramp in the next lane, 3 away, does not count.
        return place.z > bounds.min.z - radius && place.z < bounds.max.z + RunnerStunts::ViewWay &&
               std::abs(bounds.Center().x - place.x) < LevelController::LaneWidth() / 2;
    });
}

// Picks where he will stand and switches off what is in the way there. The lane is changed for the
// caller too when the wanted one has a ramp, a hole or a solid piece; height and z stay as they
// were first taken.
Vector3 MissionVictory::ClearFinalPosition(Lane& lane, Lane ownLane) {
    MainCharacterController& runner = Controller();
    const float width = LevelController::LaneWidth(), radius = runner.BasicRunner->StandCollider->Radius();
    Vector3 place(LevelController::GetLaneXPos(lane), LevelController::GetGroundYPos(), runner.node->Position().z);
    if (HasStuntRampAt(place) || runner.IsAboveHole(place)) lane = ownLane;
    place.x = LevelController::GetLaneXPos(lane);
    std::array<Hit, 8> hits;
    // The box is narrower than the lane: 3 wide, it reaches 1.2 to each side of the middle, short
    // of the edge at 1.5, so the neighbouring lanes keep their objects. The layer mask -1 takes in
    // all layers.
    int count = Physics::BoxCast(place, {0.4f * width, 6 * width, 3 * radius}, Forward, 3 * radius, -1, hits);
    for (const Hit& hit : std::span(hits).first(count)) {
        auto* object = GameplayHelpers::GetLaneObject(hit.collider.Get());
        if (!object) continue;
        DebugLog::Log(Name, DebugLevel::DLevel2, "Found something on player final position during victory sequence {}",
                      object->node->Path());
        // Switched off before the test for a solid lane, so the object goes even when he then
        // moves to his own lane.
        object->node->SetActive(false);
        const LaneAsset* piece = object->node->GetAbove<LaneAsset>(true);
        bool isSolidLane = object->ObjectType == LaneObjectType::Obstacle_Trigger &&
                           hit.collider->node->Layer() == GameConstants::layer_Obstacle && piece &&
                           piece->LaneType == LanePieceType::Solid;
        // Once the lane is his own, this skips the rest, so the change happens at most once while
        // the remaining hits are still switched off.
        if (!isSolidLane || lane == ownLane) continue;
        lane = ownLane;
        place.x = LevelController::GetLaneXPos(lane);
        DebugLog::Log(Name, DebugLevel::DLevel2, "Solid lane found on final position, trying to stay on current lane instead: {}",
                      NameOf(lane));
    }
    return place;
}

}  // namespace game
