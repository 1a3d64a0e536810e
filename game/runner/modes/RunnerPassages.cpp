/*
 * Takes the runner from one site to another, over a ramp or through a wormhole. The Entered
 * methods start a routine unless a passage is under way, and the routine holds a Passage while it
 * runs, which keeps solid contacts from being reported. On a ramp he goes on moving, and the
 * ground level follows his share of the way. In a wormhole he has no control, is set to z 0, and
 * waits until the new track is ready.
 */
#include "game/runner/modes/RunnerPassages.h"

#include "engine/core/Time.h"
#include "game/app/LoadingScreen.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/foundation/DebugLog.h"
#include "game/render/camera/CameraController.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/skills/FirstPersonSkill.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/LevelGenerationStartJob.h"
#include "game/track/grid/PathSliceBuilder.h"
#include "game/track/objects/LaneAsset.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/sites/SiteTemplate.h"
#include "game/track/ways/PathSliceBuilderResetJob.h"

namespace game {

namespace {

// None for a site that the track doesn't know, and for none: then he stays at this one.
SiteTemplate& SiteBehind(const Block& exit, SiteId wanted) {
    for (SiteId site : {wanted, exit.Design().TargetSite})
        if (SiteTemplate* found = SiteTemplate::Of(site)) return *found;
    // The exit's own site must be known to SiteTemplate, as there is nothing left to fall back on.
    return *SiteTemplate::Of(exit.Design().Site);
}

void RevealWhatLiesBehind(const Block& exit) {
    for (LaneAsset* piece : exit.LaneHolder->GetAllBelow<LaneAsset>())
        if (piece->VisibilityBlocker) return piece->VisibilityBlocker->SetActive(false);
}

Color Clear(Color color) {
    // The same colour with no opacity, so that a fade between the two doesn't change the hue.
    color.a = 0;
    return color;
}

}  // namespace

// A local of the routine, so its destructor runs however the routine ends, and he can't stay
// marked as passing. It doesn't put ControlState back; both routines call Continue as their last
// step.
struct RunnerPassages::Passage {
    explicit Passage(RunnerPassages& runner, ControlStateFlags control) : runner(runner) {
        BasicRunnerController& mode = runner.Controller();
        runner.LaneHeightChangeInProgress = true;
        // MovingObject::ReportHits skips solid hits while this is 1 or more, and OnLateUpdate
        // takes one off each frame, so the value has to outlast the passage.
        mode.CollidedOnThisFrame = MovingObject::NoContacts;
        if (mode.StuntInProgress()) mode.EndStunt(false);
        mode.ForceStopAllMovement();
        mode.CancelJump(Configs().MovementTransitionDuration, true);
        mode.ControlState = control;
        LevelController::instance->ClearFlyingLaneObjects();
    }
    Passage(const Passage&) = delete;
    ~Passage() {
        runner.LaneHeightChangeInProgress = false;
        runner.Controller().CollidedOnThisFrame = 0;
        runner.Controller().CollectsAnyway = false;
    }

    RunnerPassages& runner;
};

BasicRunnerController& RunnerPassages::Controller() {
    // Valid only while a RunnerPassages is the base part of a BasicRunnerController; the cast
    // doesn't check it.
    return static_cast<BasicRunnerController&>(*this);
}

void RunnerPassages::EnteredLayerChanger(Lane lane, SiteId target, int steps, float edgeZ, LaneObject& ramp) {
    // Two passages at once would share their marks, and the first to end would clear them for the
    // other.
    if (LaneHeightChangeInProgress)
        return DebugLog::Log("RunnerPassages", DebugLevel::DLevel2, "LaneHeightChange already in progress");
    float length = static_cast<float>(steps) * GameConstants::LanePieceLength;
    if (ramp.MyBlock) routines.Start(LayerChangeRampRoutine(target, lane, length, edgeZ, ramp.MyBlock));
}

void RunnerPassages::EnteredWormhole(SiteId target, LaneObject& portal) {
    if (!LaneHeightChangeInProgress && portal.MyBlock) routines.Start(WormholeRoutine(target, portal.MyBlock));
}

// The ground rises or sinks with him, and so does all that follows it: the view, what he can reach.
Routine RunnerPassages::LayerChangeRampRoutine(SiteId target, Lane lane, float length, float edgeZ, Ref<Block> exit) {
    LevelController& level = *LevelController::instance;
    BasicRunnerController& mode = Controller();
    Passage passage(*this, ControlStateFlags::MovementControl);
    const BlockTemplate& design = exit->Design();
    // The ground is kept from the start, since CurrentGroundY changes on the way and share applies
    // to the whole height.
    const float height = design.GetHeightChange(), ground = exit->node->Position().y;
    mode.CollectsAnyway = true;  // a magnet pulls coins from behind the ramp
    mode.WarpToLane(lane, Configs().MovementTransitionDuration);
    mode.Runner().DisableShadow();  // it lies flat, and would hang in the air
    if (CameraController::instance && !FirstPersonSkill::FirstPersonActive)
        height > 0 ? CameraController::instance->ActivateLookUpCamera() : CameraController::instance->ActivateLookDownCamera();
    RevealWhatLiesBehind(*exit);
    level.ChangeSite(SiteBehind(*exit, target).site, design.EndOfRoad, height, exit.Get(), false);

    float share = 0;
    while (true) {
        const Vector3 place = mode.node->Position();
        const float before = share;
        // Movement.z is added because the node gets it only later in the frame. With the edge at
        // 100, a length of 20, z 104 and a step of 1 the share is 0.25, and a height of 8 raises
        // the ground by 2. The lower bound keeps the ground from going back, and the least length
        // of 1 prevents a division by zero.
        share = std::clamp((place.z + mode.Movement.z - edgeZ) / std::max(length, 1.0f), share, 1.0f);
        // In time: the view from above would touch the gate at the lower end.
        if (before < 0.5f && share >= 0.5f) mode.FollowToLane(mode.CurrentLane);
        LevelController::CurrentGroundY = ground + height * share;
        // Set, not added, so that he comes to the ground exactly, whatever his height was.
        mode.Movement.y = LevelController::CurrentGroundY - place.y;
        mode.LaneChangeHopActive = true;  // he needs no ground of his own
        // Tested after the height is set, so that the last pass takes him all the way.
        if (share >= 1) break;
        co_await NextFrame();
    }
    if (PathSliceBuilder::Instance) PathSliceBuilder::Instance->ResetToNewYHeight(LevelController::CurrentGroundY);
    mode.Runner().EnableShadow(mode.node->Position());
    mode.Runner().Continue();
}

// In the mist of the new place the old track goes, and another one begins under his feet.
Routine RunnerPassages::WormholeRoutine(SiteId target, Ref<Block> exit) {
    LevelController& level = *LevelController::instance;
    BasicRunnerController& mode = Controller();
    // Without MovementControl, MovingObject::OnUpdate gives him no way, and HoldAtEndOfTrack
    // doesn't show its own loading screen while there is no track ahead.
    Passage passage(*this, ControlStateFlags::NoControl);
    SiteTemplate& site = SiteBehind(*exit, target);
    level.ExitingBlockBecauseOfTransition(exit.Get());
    level.BlockGenerationOnHoldUntil = LevelBlocks::HoldForGood;
    const GameplayUiSettings& settings = Configs().gameplayUiSettings;
    LoadingScreenBase* screen = LoadingScreenBase::_instance.Get();
    if (screen) {
        screen->LerpScreenDarken(false, settings.teleporter_wormholeAppearDuration, Clear(site.FogColor), site.FogColor);
        screen->ShowWhirl(true);
    }
    co_await Seconds(settings.teleporter_wormholeAppearDuration);

    // Taken after the fade: with a minimum of 2 seconds and a track that is ready after 0.5, he
    // waits 1.5 more.
    const double begin = Time::Now();
    level.timeLastTeleport = static_cast<float>(begin);
    level.SetFogSiteTemplate(&site);
    LevelController::CurrentGroundY = site.GroundY();
    // Placed directly and not through Movement, so the jump is neither swept for hits nor counted
    // as distance.
    mode.node->SetPosition({LevelController::GetLaneXPos(mode.CurrentLane), site.GroundY(), 0});
    mode.Runner().EnableShadow(mode.node->Position());
    // Cleared before the job is queued, or a true left from an earlier reset could end the wait
    // too soon.
    PathSliceBuilderResetJob::Done = false;
    level.MyJobQueue.AddJob(
        std::make_shared<LevelGenerationStartJob>(std::numeric_limits<float>::quiet_NaN())->SetRandomIndex(RandomStream::Blocks));
    while (!PathSliceBuilderResetJob::Done || !level.AllBlocksActivated()) co_await NextFrame();
    while (Time::Now() - begin < settings.teleporter_wormholeMinimumDuration) co_await NextFrame();

    if (CameraController::instance) CameraController::instance->runningCameraDolly->TriggerAll(true);
    if (screen) screen->LerpScreenDarken(true, settings.teleporter_wormholeFadeOutDuration, site.FogColor, Clear(site.FogColor));
    mode.Continue();
}

}  // namespace game
