/*
 * Turns a touched trigger box into what happens to the runner. Handle measures the box, finds the
 * block and the lane object above it, and chooses by GlobalType; most cases pass on to the mode,
 * its view, the level or a service, while junctions and holes have helpers here that first decide
 * whether and how they count. A stunt under way is ended before a turn or a change of the game
 * mode. IsChoice names the triggers whose effect depends on the lane he wants.
 */
#include "game/runner/modes/RunnerTriggers.h"

#include "game/app/AudioSystem.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/TutorialService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/foundation/DebugLog.h"
#include "game/render/camera/CameraController.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/skills/FirstPersonSkill.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/objects/LevelTrigger.h"
#include "game/track/sites/SiteTemplate.h"

namespace game {

namespace {

constexpr const char* Name = "RunnerTriggers";

bool IsTurn(const LevelTrigger& trigger) {
    return trigger.GlobalType == GlobalType::Junction_Left || trigger.GlobalType == GlobalType::Junction_Right;
}

// The turn of the junction that is taken from that lane.
const LevelTrigger* FindTurn(const Block& junction, Lane lane) {
    // Compares lanes, not exact positions. If several turns lie in the lane the first one counts,
    // and without any the result is null.
    const auto triggers = junction.node->GetAllBelow<LevelTrigger>();
    const auto found = std::ranges::find_if(triggers, [lane](const LevelTrigger* trigger) {
        return IsTurn(*trigger) && LevelController::GetClosestLane(trigger->node->Position().x) == lane;
    });
    return found == triggers.end() ? nullptr : *found;
}

// He may still change his mind: the lane that he wants counts.
void EnterJunction(BasicRunnerController& mode, Block& junction) {
    // The box he touched doesn't matter, only the block: if he touches the left one but already
    // wants the right lane, he turns right. If there is no turn in the wanted lane, he runs on.
    const LevelTrigger* turn = FindTurn(junction, mode.WantedLane());
    // He can touch the junction again while the level is turning with it; that must not start a
    // second turn.
    if (!turn || LevelController::instance->RotatingWithJunction) return;
    const BlockTemplate& design = junction.Design();
    // Only a block with both turns has a second site, for its right one. A block with a single
    // turn uses TargetSite, whichever side it is.
    const bool isSecond = design.BlockType == BlockType::Junction_LeftAndRight && turn->GlobalType == GlobalType::Junction_Right;
    // Ended without a power boom, and before control is taken away, so that no stunt routine goes
    // on moving him through the turn.
    if (mode.StuntInProgress()) mode.EndStunt(false);
    mode.ControlState = ControlStateFlags::NoControl;
    mode.CollidedOnThisFrame = MovingObject::NoContacts;
    mode.CollectsAnyway = true;  // a magnet pulls coins from the new street
    LevelController::instance->JunctionEntered(turn->GlobalType, junction.MyBlockPromise,
                                               isSecond ? design.TargetSite2 : design.TargetSite);
}

// `farEdge`: how far its end is away. The last bit of a hole only makes him stumble.
void EnterHole(BasicRunnerController& mode, LevelTrigger& trigger, float farEdge) {
    MainCharacterController& runner = mode.Runner();
    LevelController& level = *LevelController::instance;
    // Comes before the stumble and the fall, so that an invulnerable runner loses nothing and is
    // just moved.
    if (runner.IsInvulnerable()) {
        DebugLog::Log(Name, DebugLevel::DLevel2, "Entered hole trigger while invulnerable, warping to safe position");
        return runner.MoveToSafeContinueSpot();
    }
    // With a threshold of 1 and a hole that ends at 50, he stumbles at 49.4, as 0.6 is left, and
    // falls at 48. If he is in free fall already, even the last bit counts as the hole.
    if (farEdge < Configs().BasicRunnerSettings->SafeEdgeThreshold && mode.GetMovementState() != MovementState::FreeFalling) {
        mode.RequestQuickLanding();
        return runner.SideCollision();
    }
    Vector3 place = mode.node->Position();
    // Two steps ahead of him, as he is still moving on.
    if (trigger.effectType != EffectId::None) level.PlayEffectUnpooled(trigger.effectType, place + 2.0f * mode.Movement);
    runner.ZeroEnergy(RunEndCause::Drop);
    level.reasonOfDeath = LevelRunEnd::ReasonOfDeath_Hole;
    if (const Block* block = trigger.node->GetAbove<Block>())
        level.reasonOfDeathOffset = trigger.node->Position() - block->node->Position();
    mode.CollidedOnThisFrame = 1;
}

}  // namespace

bool RunnerTriggers::IsChoice(const LevelTrigger& trigger) {
    return IsTurn(trigger) || trigger.GlobalType == GlobalType::StuntTrigger;
}

void RunnerTriggers::Handle(BasicRunnerController& mode, LevelTrigger& trigger, const Hit& hit) {
    LevelController& level = *LevelController::instance;
    // Holes still count while the run ends, so he can fall into one even then.
    if (level.RunEnding && trigger.GlobalType != GlobalType::Hole) return;  // he stops here
    const Bounds bounds = hit.collider->WorldBounds();
    // What is left of the box in front of him, negative once he is past it. EnterHole and both
    // changes of the game mode get it.
    const float farEdge = bounds.max.z - mode.node->Position().z;
    // Both may be null. The cases that need one of them check it and otherwise do nothing.
    Block* block = trigger.node->GetAbove<Block>();
    auto* object = trigger.node->GetAbove<LaneObject>();
    switch (trigger.GlobalType) {
        case GlobalType::Junction_Right:
        case GlobalType::Junction_Left:
            if (block) EnterJunction(mode, *block);
            return;
        case GlobalType::Lane_Up:
        case GlobalType::Lane_Down:
            if (object)
                mode.EnteredLayerChanger(LevelController::GetClosestLane(bounds.Center().x), trigger.TargetSite,
                                         trigger.CustomValue, trigger.node->Position().z, *object);
            return;
        case GlobalType::Trigger_SiteChangeTeleport:
            if (object && block) mode.EnteredWormhole(block->Design().TargetSite, *object);
            return;
        case GlobalType::Hole:
            return EnterHole(mode, trigger, farEdge);
        case GlobalType::GameModeChanger:
            // Also holds while the area waits for its late end. It returns before anything is
            // stopped, so he rides on as if the box weren't there.
            if (trigger.TargetGameMode == GameMode::SuperHero && mode.InStuntArea != StuntAreaState::No) return;
            if (mode.StuntInProgress()) mode.EndStunt(false);
            mode.ForceStopAllMovement();
            // Set before the level is told, so that the activator is already known during the
            // change.
            mode.Runner().GameModeActivator = &trigger;
            return level.ChangeGameMode(trigger.TargetGameMode, farEdge);
        case GlobalType::GameModeEnd:
            mode.Runner().GameModeActivator = &trigger;
            return level.EndGameMode(farEdge);
        case GlobalType::StartingBlockTrigger:
            // Done even without a block; only the fog needs its site.
            mode.CheckStartingBlockSpeedup();
            if (block) level.ChangeFogSiteTemplate(SiteTemplate::Of(block->Design().Site));
            return;
        case GlobalType::CameraLookUpTrigger:
            DebugLog::Log(Name, DebugLevel::DLevel2, "CameraLookUpTrigger");
            CameraController::instance->ActivateLookAtDistanceCamera();
            // Stays restricted until a CameraReturnTrigger gives him full control again.
            mode.ControlState = ControlStateFlags::MovementControl;
            return AudioSystem::Play(SoundEffectId::Enter, true);
        case GlobalType::CameraReturnTrigger:
            DebugLog::Log(Name, DebugLevel::DLevel2, "CameraReturnTrigger");
            mode.ControlState = ControlStateFlags::FullControl;
            if (FirstPersonSkill::FirstPersonActive) mode.AdjustCameraToLane(mode.CurrentLane);
            return mode.view.FollowRun();
        case GlobalType::CameraDownTrigger:
            // Ignored while he is 3 or more above the ground and not dropping. With the ground at
            // 0, he passes it at 3.5 when running up there, but the view goes down if he is
            // dropping at 3.5 or is at 2.
            if (mode.node->Position().y >= LevelController::GetGroundYPos() + 3 && !mode.DropInProgress) return;
            DebugLog::Log(Name, DebugLevel::DLevel2, "CameraDownTrigger");
            return mode.view.LookFromLow();
        case GlobalType::WaitForSwipeUpTrigger:
        case GlobalType::WaitForSwipeDownTrigger:
        case GlobalType::WaitForSwipeLeftTrigger:
        case GlobalType::WaitForSwipeRightTrigger:
            return TutorialService::Get().StartWaitingForInput(trigger.GlobalType);
        case GlobalType::TutorialDoneTriggerStage0:
        case GlobalType::TutorialStartTriggerStage0:
            return TutorialService::Get().TriggerTutorialDone(trigger.GlobalType);
        case GlobalType::StuntTrigger:
            return mode.EnterStuntArea(trigger);
        case GlobalType::StuntEndTrigger:
            // Unlike at a junction, he may come down with a power boom here, which EndStunt notes
            // if he is in the air.
            if (mode.StuntInProgress()) mode.EndStunt(true);
            return;
        default:
            return;
    }
}

}  // namespace game
