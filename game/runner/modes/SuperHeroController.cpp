/*
 * Takes the runner off the track into space, lets him collect a line of coins there, and lands him
 * on the track again. SuperHeroFlightRoutine plays the parts one after the other through Do, and
 * white flashes hide the jumps between places. Lane changes run beside it in a routine of their
 * own, fed by the swipes. A flight may be broken off in any part, so what the parts create is kept
 * in members, where EndFlight and CleanUp find it.
 */
#include "game/runner/modes/SuperHeroController.h"

#include "engine/animation/CameraNoise.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/platform/Application.h"
#include "engine/scene/World.h"
#include "game/app/AudioSystem.h"
#include "game/app/LoadingScreen.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/Settings.h"
#include "game/app/services/ResourceService.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/data/MissionObject.h"
#include "game/foundation/BundleAssetLoad.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/jobs/FrameJob.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/render/CurveController.h"
#include "game/render/EffectPlayer.h"
#include "game/render/ShadowController.h"
#include "game/render/camera/CameraController.h"
#include "game/resources/ResLoad.h"
#include "game/runner/GameplayCanvas.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/energy/EnergyController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/LevelGenerationStartJob.h"
#include "game/track/grid/PathSliceBuilder.h"
#include "game/track/objects/Collectable.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/objects/LevelTrigger.h"
#include "game/track/ways/PathSliceBuilderResetJob.h"

namespace game {

namespace {

constexpr float LeapSeconds = 0.5835f, LeapHeight = 16;
constexpr float TouchDown = 0.3f;  // of the fall's clip
constexpr float SpaceFogOffset = 100, SpaceFogDensity = 0.06f;

void Progress(const Ref<TransformLerp>& lerp, float share) {
    if (lerp) lerp->DoProgress(share);
}

void ShowWaiting(bool waits, LoadingScreenReason reason) {
    if (LoadingScreenBase::_instance) LoadingScreenBase::_instance->SetTransparentLoadingScreenVisible(waits, reason);
}

void BendWorldBy(const std::shared_ptr<CurveSettings>& settings) {
    if (!CurveController::Instance) return;
    CurveController::Instance->ChangeCurveSettings(settings);
    CurveController::Instance->CurveStrength = 1;
}

// All three landing views get the same gain, as a lane change may switch between them during the
// flight. CleanUp sets it to 0.
void LetViewTremble(float gain) {
    const CameraController* cameras = CameraController::instance.Get();
    if (!cameras) return;
    for (const Ref<VirtualCamera>& view :
         {cameras->SuperHeroLandingMiddle, cameras->SuperHeroLandingRight, cameras->SuperHeroLandingLeft})
        if (auto* noise = view ? view->Get<CameraNoise>() : nullptr) noise->gain = gain;
}

void ShowWhomHeChases(bool show) {
    if (MissionObject* chased = LevelController::instance->missionObject.Get()) chased->EnableVisuals(show);
}

// The flight holds the white picture until both are true, so that he does not land before the
// blocks are active.
bool IsTrackReady() {
    return PathSliceBuilderResetJob::Done && LevelController::instance->AllBlocksActivated();
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- life cycle

void SuperHeroController::InitSettings(const GeneralConfigsAsset& configs) {
    ModeSettings = MySettings = configs.SuperHeroSettings;
}

void SuperHeroController::OnCreate() {
    MovementController::OnCreate();
    InitSettings(Configs());
}

void SuperHeroController::OnStart() {
    // This routine runs on without end and waits for requests; it is not part of the flight, and
    // EndFlight does not stop it.
    ownRoutines.Start(SuperHeroLaneChangeRoutine(), {.owner = this});
}

void SuperHeroController::ActivateController(float startDistance) {
    MovementController::ActivateController(startDistance);
    Runner().SetBool(SuperHeroID, true);
    Runner().SetBool(OnGroundId, false);
    if (!LevelController::instance->InitializeDone()) return;  // he only lands: the run begins
    const MovementController* before = Runner().PreviousController.Get();
    // LaunchRoutine runs and leaps at this speed, so that he goes on as fast as he came. Without a
    // controller before this one, the mode's own speed serves.
    previousMovementSpeed = before ? before->BaseMovementSpeed() : MySettings->MovementSpeed;
    FlyHandle = ownRoutines.Start(SuperHeroFlightRoutine(), {.owner = this});
}

void SuperHeroController::OnUpdate() {
    // This may be called frame after frame, since EndFlight returns at once when no flight runs.
    if (LevelController::instance->RunEnding) EndFlight();
    MovementController::OnUpdate();
    LevelController::instance->timeLastInSuperHero = static_cast<float>(Time::Now());
}

void SuperHeroController::OnLateUpdate() {
    // The base's late step is left out while the flag is missing; LaunchRoutine, for one, sets the
    // node's position itself.
    if (ControlState.Has(ControlStateFlags::MovementControl)) MovementController::OnLateUpdate();
}

// Who gives up is in space until the picture is dark.
void SuperHeroController::OnDisable() {
    // Leaving the mode in the middle of a flight must also give back the controls, the coins and
    // the sounds.
    EndFlight();
    const CameraController* cameras = CameraController::instance.Get();
    if (cameras && cameras->spaceBackground) cameras->spaceBackground->SetActive(false);
}

void SuperHeroController::RunEnded() {
    EndFlight();
    MovementController::RunEnded();
}

// ---------------------------------------------------------------------------------------------------- lanes

void SuperHeroController::MoveRight(float) {
    // CurrentLane is the lane he is heading for, not the one he is over: the routine sets it as a
    // change begins. So a second swipe during the way from left to middle already asks for the
    // right lane. At the outermost lane a swipe neither counts in the statistics nor asks for
    // anything.
    if (!ControlState.Has(ControlStateFlags::InputControl) || CurrentLane == Lane::Right) return;
    Main::instance->RuntimeStatisticsValues->AddStat(StatValueKey::CountSwipeRight, 1);
    RequestLane(CurrentLane == Lane::Left ? Lane::Middle : Lane::Right);
}

void SuperHeroController::MoveLeft(float) {
    if (!ControlState.Has(ControlStateFlags::InputControl) || CurrentLane == Lane::Left) return;
    Main::instance->RuntimeStatisticsValues->AddStat(StatValueKey::CountSwipeLeft, 1);
    RequestLane(CurrentLane == Lane::Right ? Lane::Middle : Lane::Left);
}

// There is no queue: a newer request takes the place of one that the routine has not picked up
// yet.
void SuperHeroController::RequestLane(Lane lane) {
    RequestedLane = lane;
    LaneChangeRequestPending = true;
}

// Switches between the landing views, unlike the base's method of this name, which LaunchRoutine
// calls while he is still on the track.
void SuperHeroController::AdjustCameraToLane(Lane lane) {
    CameraController* cameras = CameraController::instance.Get();
    if (!cameras) return;
    if (lane == Lane::Middle) cameras->ActivateSuperHeroLandingMiddleCamera();
    if (lane == Lane::Right) cameras->ActivateSuperHeroLandingRightCamera();
    if (lane == Lane::Left) cameras->ActivateSuperHeroLandingLeftCamera();
}

// Each way begins where he is: so he may turn around in the middle of it, and is back sooner.
Routine SuperHeroController::SuperHeroLaneChangeRoutine() {
    while (true) {
        if (!LaneChangeRequestPending) {
            co_await NextFrame();
            continue;
        }
        // Cleared before the move starts, so that a flag found set later means a new swipe, which
        // breaks the move off.
        LaneChangeRequestPending = false;
        CurrentLane = RequestedLane;
        const float start = node->Position().x, end = LevelController::GetLaneXPos(CurrentLane);
        // With half a lane to go, way is 0.5 and the change takes half of LaneChangeDuration.
        // Longer ways count as one lane, and the lower bound below keeps the division by duration
        // sound when he is already there.
        const float way = std::min(std::abs(end - start) / LevelController::LaneWidth(), 1.0f);
        const float duration = std::max(MySettings->LaneChangeDuration * way, 0.001f);
        AdjustCameraToLane(CurrentLane);
        Runner().ResetTriggers();
        Runner().SetTrigger(start < end ? ChangeLaneRightId : ChangeLaneLeftId);
        for (float share = 0; share < 1 && !LaneChangeRequestPending;) {
            share = std::min(share + Time::Delta() / duration, 1.0f);
            // The step is measured from where he is now, not from the last point on the curve, so
            // small errors do not add up.
            Movement.x = Lerp(start, end, MySettings->LaneChangeMovementCurve.At(share)) - node->Position().x;
            co_await NextFrame();
        }
        // Only a finished change counts: if he turns around between left and middle, PreviousLane
        // is still the left one.
        if (!LaneChangeRequestPending) PreviousLane = CurrentLane;
    }
}

// ---------------------------------------------------------------------------------------------------- the flight

void SuperHeroController::EndFlight() {
    // OnUpdate, RunEnded and OnDisable may all come here for the same flight; this check lets only
    // the first of them clean up.
    if (!FlyHandle.IsRunning()) return;
    // The flight goes before its part: if the part were ended first, the flight waiting for it
    // could go on to the next one.
    FlyHandle.Kill();
    if (!Application::IsQuitting()) CleanUp();
}

// Runs one part of the flight as its own routine and gives back a wait for its end. The handle is
// kept so that CleanUp can stop the part as well; there is room for one, so parts must follow each
// other and not overlap.
Wait SuperHeroController::Do(Routine part) {
    partHandle = ownRoutines.Start(std::move(part), {.owner = this});
    return Ended(partHandle);
}

Routine SuperHeroController::SuperHeroFlightRoutine() {
    // The energy and the slice builder rest during the flight; CleanUp sets both going again,
    // however the flight ends.
    LevelController::instance->energyController->paused = true;
    if (PathSliceBuilder::Instance) PathSliceBuilder::Instance->SetEnabled(false);
    ControlState = ControlStateFlags::AnimationControl;
    Runner().ResetTriggers();
    co_await Do(LaunchRoutine());
    co_await Do(FlashRoutine(true));
    co_await Do(EnterSpace());
    co_await Do(FlashRoutine(false));
    ShowWhomHeChases(false);
    // The coins are placed from FlyStartPosition, where EnterSpace has put him, and FlyRoutine
    // reckons its way from the same settings.
    SpawnFlightCoins();
    co_await Do(FlyRoutine());
    co_await Do(FlashRoutine(true));
    ReturnFlightCoins();
    // The waiting sign is shown only if there is something to wait for; ArriveOnTrack takes it
    // away.
    if (!IsTrackReady()) ShowWaiting(true, LoadingScreenReason::SuperHeroWaitBlocksToActivate);
    while (!IsTrackReady()) co_await NextFrame();
    ArriveOnTrack();
    co_await Do(LandRoutine());
    LevelController::instance->EndGameMode(0);  // which ends this too
}

// Takes half of FlashDuration to go to full white, or from white back to clear. The share is
// capped at 1, so the last step sets exactly 1 or 0 and leaves no tint. The fade after the arrival
// is not done here but in LandRoutine, while he falls.
Routine SuperHeroController::FlashRoutine(bool in) {
    const float duration = std::max(MySettings->FlashDuration / 2, 0.001f);
    for (float share = 0; share < 1;) {
        share = std::min(share + Time::Delta() / duration, 1.0f);
        GameplayCanvas::Get().SetFlashColor({1, 1, 1, in ? share : 1 - share});
        co_await NextFrame();
    }
}

// He runs onto what has started the flight, and a rocket takes him off it.
Routine SuperHeroController::LaunchRoutine() {
    MainCharacterController& runner = Runner();
    // Without an activator, or without its bone, there is no goal: the run up to it is left out,
    // and he leaps from where he is.
    const LevelTrigger* activator = runner.GameModeActivator.Get();
    const Ref<Node> goal = activator ? activator->ActivatorBone : nullptr;
    MovementController::AdjustCameraToLane(LevelController::GetClosestLane((goal ? *goal : *node).Position().x));
    const auto load =
        ResLoadBase::LoadBundleAssetAsync("Prefabs/Characters/Character_select_teleportation", TemplateEnding, 0, 1);
    while (!load->IsDone()) co_await NextFrame();
    if (goal) {
        const Vector3 end = goal->Position();
        while (glm::distance(node->Position(), end) > 0.1f) {
            // At least 1 unit a second, or a previous speed of 0 would keep him in this loop for
            // good.
            node->SetPosition(MoveTowards(node->Position(), end, std::max(previousMovementSpeed, 1.0f) * Time::Delta()));
            co_await NextFrame();
        }
        // The activator is asked for anew, as it may have gone during the frames waited above.
        if (auto* collectable = runner.GameModeActivator ? runner.GameModeActivator->node->GetAbove<Collectable>() : nullptr)
            collectable->CollectedByPlayer();
    }

    // Kept in a member, so that CleanUp can remove it if the flight ends during the leap.
    launcher = Instantiate(load->GetTransform(), node->Position(), NoRotation);
    if (auto* rocket = launcher ? launcher->GetBelow<StateMachine>() : nullptr) rocket->SetTrigger("Play");
    EffectPlayer* fire =
        LevelController::instance->PlayEffect(EffectId::Effect_Rocket_Fire, node->Position(), node, nullptr, LeapSeconds);
    const Ref<EffectPlayer> flames = fire;
    AudioSystem::Play(SoundEffectId::Fly, true);
    runner.SetTrigger(JumpId);
    const Vector3 start = node->Position();
    for (float share = 0; share < 1;) {
        share = std::min(share + Time::Delta() / LeapSeconds, 1.0f);
        const float ahead = previousMovementSpeed * LeapSeconds * share;
        // Forward he keeps an even speed, while the height grows with the square: halfway through
        // he is 16 * 0.25 = 4 units up, at the end 16.
        node->SetPosition(start + Vector3(0, LeapHeight * share * share, ahead));
        if (launcher) launcher->SetPosition(node->Position());
        co_await NextFrame();
    }
    if (flames) flames->Stop();
    LeaveLauncher();
}

// Both the end of the leap and CleanUp call this; the second call finds nothing and does nothing.
void SuperHeroController::LeaveLauncher() {
    if (launcher) SceneTools::Destroy(launcher.Get());
    launcher = {};
}

// Behind the white picture.
Routine SuperHeroController::EnterSpace() {
    LevelController& level = *LevelController::instance;
    MainCharacterController& runner = Runner();
    CameraController& cameras = *CameraController::instance;
    node->SetPosition(FlyStartPosition);
    CurrentLane = PreviousLane = Lane::Middle;
    // He has just jumped to another place, so the view must cut there and not glide. The usual
    // blends come back two frames later.
    cameras.cameraBrain->blends = cameras.cutAllBlends;
    AdjustCameraToLane(Lane::Middle);
    cameras.runningCameraDolly->TriggerAll(true);
    for (int i = 0; i < 2; i++) co_await NextFrame();  // until the view is there, which the background has to fill
    cameras.cameraBrain->blends = cameras.defaultCustomBlends;

    if (CurveController::Instance)
        CurveController::Instance->SetOverrideFogSettings(true, {1, 1, 1, 1}, SpaceFogOffset, SpaceFogDensity);
    level.ChangeToSpaceBackground();
    // The track for the landing is prepared while he flies; FlyRoutine waits for this job at half
    // of the way.
    landingJob = level.StartSuperHeroLanding();
    BendWorldBy(GetCurveSettings());
    // Back to their beginnings, as an earlier flight may have left them further on.
    Progress(cameras.earthPreparationLerp, 0);
    Progress(cameras.spacePreparationLerp, 0);
    Progress(cameras.earthMovementLerp, 0);
    runner.SetBool(SkipSuperHeroStartAnimId, true);
    runner.SetTrigger(StartSuperHeroFlyId);
    // sfxON remembers whether the loop really started, so the volume is changed and the loop
    // stopped only in that case.
    sfxON = AudioSystem::instance && AudioSystem::instance->CreateLoopingEffectSound(LoopingSound::Wind, 0, 1, true, 300);
}

// Puts one effect in place of the last, so there are never two at a time. With an empty name it
// only removes what is there.
void SuperHeroController::ShowSpeedLines(std::string_view name) {
    if (speedLines) SceneTools::Destroy(speedLines.Get());
    speedLines = {};
    if (name.empty()) return;
    speedLines =
        Instantiate(ResLoadBase::LoadBundleAsset<Template>(fmt::format("Prefabs/Effects/{}", name), TemplateEnding, 0), node);
    if (auto* effect = speedLines ? speedLines->Get<EffectPlayer>() : nullptr) effect->Play(node, nullptr, 0);
}

void SuperHeroController::StopWind() {
    // The flag is cleared in the same step as it is read, so CleanUp does not stop the sound again
    // after FlyRoutine has done so.
    if (std::exchange(sfxON, false) && AudioSystem::instance) AudioSystem::instance->ClearLoopingEffectSound();
}

Routine SuperHeroController::FlyRoutine() {
    // A copy, so that the numbers stay the same over the many frames of the flight.
    const SuperHeroSettings settings = *MySettings;
    const CameraController& cameras = *CameraController::instance;
    LevelController& level = *LevelController::instance;
    const std::shared_ptr<AnimationClip> dive = ResLoad::instance->characterInfoAsset->GetAnimationClip(
        Runner().currentCharacter, CharacterAnimation::SHL_Part_2_Phase_2_Drop_to_World_Pivot);
    // A clip of 2 seconds at a CannonShootSpeed of 1 gives 1 second. Without a clip it is 0, the
    // loop below is skipped, and nothing is divided by 0.
    const float diveSeconds = dive ? dive->length / std::max(2 * settings.CannonShootSpeed, 0.01f) : 0;
    for (float seconds = 0; seconds < diveSeconds; seconds += Time::Delta()) {
        Progress(cameras.earthPreparationLerp, seconds / diveSeconds);
        Progress(cameras.spacePreparationLerp, seconds / diveSeconds);
        co_await NextFrame();
    }

    // Only now does the flight count and can he be steered; one broken off during the dive is not
    // counted.
    DataHandler::instance->IncreaseSuperHeroCount();
    ControlState = ControlStateFlags::FullControl;
    ShowSpeedLines("Effect_SpeedLines_in_Space");
    const float start = node->Position().z, speed = std::max(settings.MovementSpeed, 1.0f);
    // Distances of 20 and 30 with 50 coins 2 apart make a way of 150. The flight lasts until he
    // has covered it, not for a set time.
    const float way = settings.CoinsDistanceFromStart + settings.CoinsDistanceFromEnd +
                      settings.CoinsGap * static_cast<float>(settings.NumberOfCoins);
    bool isTrackBegun = false;
    float share = 0;
    for (float seconds = 0; share <= 1; seconds += Time::Delta()) {
        share = (node->Position().z - start) / std::max(way, 1.0f);
        // With an Acceleration of 5 and a speed of 50, faster is 0.4 after 4 seconds, so he flies
        // at 70 units a second. The animation and the trembling of the view grow from the same
        // share.
        const float faster = seconds * settings.Acceleration / speed;  // by this share
        SpeedUpModifier = 1 + faster;
        Movement.z = speed * (1 + faster) * Time::Delta();
        if (StateMachine* model = Runner().GetMyAnimator())
            model->SetFloat(FlyLoopSpeedId, settings.InitialFlyLoopSpeed * (1 + faster * settings.FlyLoopSpeedMultiplier));
        LetViewTremble(faster * settings.CameraShakeMultiplier);
        Progress(cameras.earthMovementLerp, share);
        if (sfxON) AudioSystem::instance->SetLoopingSoundVolume(share, share, 7000);
        // Once, at half of the way, the flight needs the landing job to be done. While it waits
        // here seconds stands still, so he is not suddenly faster afterwards.
        if (share >= 0.5f && !isTrackBegun) {
            isTrackBegun = true;
            ShowSpeedLines("Effect_SpeedLines_in_Space_Intense");
            if (!landingJob->IsDone()) ShowWaiting(true, LoadingScreenReason::SuperHeroWaitJob);
            while (!landingJob->IsDone()) co_await NextFrame();
            ShowWaiting(false, LoadingScreenReason::SuperHeroWaitJob);
            LevelGenerationStartJob::PausedState1 = false;
            level.CheckEnergyCheckpointMissed();
        }
        co_await NextFrame();
    }
    // Control is taken back before the flash, so that the rest of the flight plays by itself.
    ControlState = ControlStateFlags::AnimationControl;
    ShowSpeedLines("");
    StopWind();
}

// Behind the white picture again.
void SuperHeroController::ArriveOnTrack() {
    LevelController& level = *LevelController::instance;
    MainCharacterController& runner = Runner();
    if (CurveController::Instance) CurveController::Instance->SetOverrideFogSettings(false, {}, 0, 0);
    level.ChangeToRunBackground();
    CameraController::instance->ActivateMiddleCamera();
    // He will be running again after the landing, so the world takes the bend of the running mode.
    BendWorldBy(runner.BasicRunner->GetCurveSettings());
    if (PathSliceBuilder::Instance) PathSliceBuilder::Instance->FollowTargetZOverride = std::numeric_limits<float>::quiet_NaN();
    ShowWaiting(false, LoadingScreenReason::SuperHeroWaitBlocksToActivate);
    node->SetPlace({0, LevelController::CurrentGroundY, 0}, NoRotation);
    // The lanes must agree with the x of 0 set above, or the next swipe would count from the wrong
    // lane.
    CurrentLane = PreviousLane = Lane::Middle;
    runner.ResetTriggers();
    runner.SetTrigger(SuperHeroLandId);
    CameraController::instance->runningCameraDolly->TriggerAll(true);
    ShowWhomHeChases(true);
}

Routine SuperHeroController::LandRoutine() {
    MainCharacterController& runner = Runner();
    const CharacterInfoAsset& clips = *ResLoad::instance->characterInfoAsset;
    auto lengthOf = [&](CharacterAnimation animation) {
        const std::shared_ptr<AnimationClip> clip = clips.GetAnimationClip(runner.currentCharacter, animation);
        // A missing clip counts as 0 seconds, so the landing is shorter but still comes to its
        // end.
        return clip ? clip->length : 0;
    };
    const float flash = std::max(MySettings->FlashDuration / 2, 0.001f);
    // The fall lasts at least as long as the fade, so the white is gone before he gets up.
    const float fall = std::max(lengthOf(CharacterAnimation::SHL_Part_3_Phase_1_Landing), flash);
    const float rise = lengthOf(CharacterAnimation::SHL_Part_3_Phase_2_Landing);
    std::shared_ptr<BundleAssetLoad> clouds;
    if (!Settings::features().DisableParticleEffects) {
        // Loaded now, so that the clouds can be there when he touches the ground.
        clouds = ResLoadBase::LoadBundleAssetAsync(LandingClouds, TemplateEnding, 0, 1);
        Log::Info("SDK：Effect_SuperHero_Landing_Land_2");
    }

    runner.EnableShadow(node->Position());
    auto* shadow = runner.Shadow ? runner.Shadow->Get<ShadowController>() : nullptr;
    bool hasTouchedGround = false;
    for (float seconds = 0; seconds < fall; seconds += Time::Delta()) {
        GameplayCanvas::Get().SetFlashColor({1, 1, 1, std::max(1 - seconds / flash, 0.0f)});
        // Starts only when the white has gone: with a flash of 0.2 and a fall of 1.2 seconds,
        // share is 0.3 at 0.5 seconds, and there he hits the ground. The shadow grows with it.
        const float share = std::max(seconds - flash, 0.0f) / std::max(fall - flash, 0.01f);
        if (shadow) shadow->customScale = Vector3(share + 0.01f);
        // The flag is set only once share is far enough, and from then on it keeps the impact from
        // repeating.
        if (share >= TouchDown && !std::exchange(hasTouchedGround, true)) HitGround(clouds);
        co_await NextFrame();
    }
    if (shadow) shadow->customScale = Vector3(0);
    co_await Seconds(rise);
}

void SuperHeroController::HitGround(const std::shared_ptr<BundleAssetLoad>& clouds) const {
    // The clouds are left out if they are turned off or not loaded yet; the shake and the sound
    // come all the same.
    if (clouds && clouds->GetTransform()) Destroy(Instantiate(clouds->GetTransform(), node->Position(), NoRotation), 2);
    CameraController::instance->ShakeCamera(CameraShakeType::Superhero_Landing_Shake, 1, 1);
    AudioSystem::Play(SoundEffectId::Landing);
}

// Has to work after any part of the flight, so its steps accept that there may be no launcher,
// wind or coins yet, or no longer. The running part is stopped first, or it could go on and change
// again what is set back here.
void SuperHeroController::CleanUp() {
    partHandle.Kill();
    landingJob = nullptr;
    LeaveLauncher();
    ShowSpeedLines("");
    SpeedUpModifier = 1;
    ControlState = ControlStateFlags::FullControl;
    StopWind();
    LetViewTremble(0);
    GameplayCanvas::Get().SetFlashColor({1, 1, 1, 0});
    for (LoadingScreenReason reason : {LoadingScreenReason::SuperHeroWaitJob, LoadingScreenReason::SuperHeroWaitBlocksToActivate})
        ShowWaiting(false, reason);
    if (CurveController::Instance) CurveController::Instance->SetOverrideFogSettings(false, {}, 0, 0);
    if (PathSliceBuilder::Instance) PathSliceBuilder::Instance->SetEnabled(true);
    // FlyRoutine does this at half of the way; here it is done for flights that ended sooner.
    LevelGenerationStartJob::PausedState1 = false;
    ReturnFlightCoins();
    Runner().SetBool(SuperHeroID, false);
    Runner().SetBool(OnGroundId, true);
    LevelController* level = LevelController::instance.Get();
    if (level && level->energyController) level->energyController->paused = false;
}

// ---------------------------------------------------------------------------------------------------- coins

// In a line that now and then leads into another lane.
void SuperHeroController::SpawnFlightCoins() {
    const SuperHeroSettings& settings = *MySettings;
    const LevelController& level = *LevelController::instance;
    const auto pool = Block::GetObjectPool(LaneObjectType::Collectable_Coin);
    // The block stands for no piece of track: it holds the handles of the coins, so that
    // ReturnFlightCoins can give them back together.
    auto* block = Node::Make("SHL_coinHolderBLock")->Add<Block>();
    FlightCoinBlock = block;
    Lane lane = Lane::Middle, before = lane;
    int sinceChange = settings.CoinsPerLaneChange, untilChange = settings.CoinLaneChangeRange.GetRandom();
    for (int i = 0; pool && i < settings.NumberOfCoins; i++, sinceChange++) {
        // With untilChange at 3, three coins keep the lane and the fourth begins the change.
        if (untilChange-- <= 0) {
            before = lane;
            // From an outer lane the line leads only to the middle, so it never crosses two lanes
            // at once.
            lane = lane != Lane::Middle ? Lane::Middle : Random::Int(0, 2) == 0 ? Lane::Left : Lane::Right;
            sinceChange = 0;
            // At least CoinsPerLaneChange, so that one slanting stretch is finished before the
            // next begins.
            untilChange = std::max(settings.CoinLaneChangeRange.GetRandom(), settings.CoinsPerLaneChange);
        }
        const PooledObjectHandle handle = pool->TakeHandle(true);
        auto* coin = handle.IsValid() ? handle.Item->ObjectTransform->Get<LaneObject>() : nullptr;
        // If the pool has no coin to give, the line just ends here; the coins placed so far stay.
        if (!coin) return;
        coin->MyPoolItem = handle.Item;
        coin->MyBlock = block;
        coin->isExtraCollectable = 2;
        block->ExtraCollectables.push_back(handle);
        // With 4 coins for a change, the shares are 0, 0.25, 0.5, 0.75 and 1: the first still lies
        // in the old lane. Later ones are capped at 1 and stay in the new lane.
        const float share = static_cast<float>(sinceChange) / static_cast<float>(std::max(settings.CoinsPerLaneChange, 1));
        const float x = Lerp(LevelController::GetLaneXPos(before), LevelController::GetLaneXPos(lane), std::min(share, 1.0f));
        const float z = settings.CoinsDistanceFromStart + settings.CoinsGap * static_cast<float>(i);
        coin->node->SetPosition(FlyStartPosition + Vector3(x, 0, z));
        handle.Item->UpdateSortPosition();
        if (auto* collectable = coin->Get<Collectable>()) {
            // An interval of 10 picks the 10th, 20th and 30th coin; 0 picks none and must not
            // reach the remainder.
            const bool countsTen = settings.x10CoinInterval > 0 && (i + 1) % settings.x10CoinInterval == 0;
            // Set for both kinds, as a coin from the pool may still have the look of its last use.
            collectable->SetMaterial(countsTen ? level.CoinMaterial10x : level.CoinMaterial);
            collectable->Doubled = false;
        }
    }
}

void SuperHeroController::ReturnFlightCoins() {
    if (!FlightCoinBlock) return;
    // The coins go back before the block is destroyed, since it holds their handles.
    if (LevelController::instance) FlightCoinBlock->ReturnCollectablesToPool(false);
    SceneTools::Destroy(FlightCoinBlock->node);
    FlightCoinBlock = {};
}

}  // namespace game
