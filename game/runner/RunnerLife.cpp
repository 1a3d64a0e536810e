/*
 * Decides what hits, lost energy and reached targets do to the runner, who is alive, dead or
 * paused. A head-on hit costs energy and, if he survives it, makes him invulnerable for a moment;
 * ZeroEnergy carries out a death and starts a delayed routine that either asks whether he goes on
 * or resumes by itself. Changes of life go through SetLifeState, so that the energy meters stand
 * still whenever he isn't alive. Two handles hold the pending work, afterDeath and
 * InvulnerabilityHandle, and each is killed before a new routine takes its place.
 */
#include "game/runner/RunnerLife.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/scene/Calls.h"
#include "game/app/AudioSystem.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/Settings.h"
#include "game/app/services/PanelService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/TutorialService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/Mission.h"
#include "game/data/DataHandler.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/ResLoadBase.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/render/camera/CameraController.h"
#include "game/runner/AutopilotController.h"
#include "game/runner/GameplayCanvas.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/energy/EnergyController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/skills/SuperPowersSkill.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/objects/LaneObject.h"
#include "game/ui/panels/GUIPanelsBase.h"

namespace game {

namespace {

constexpr float ContinueDelay = 3;  // seconds from his death to the question whether he goes on
constexpr float SafeAfterHit = 1;   // seconds
constexpr float Blink = 0.2f;       // seconds; so he shows that he is safe
// KeepRunningUsed from 0 to 4 still brings the question, 5 does not. Missions have no such limit.
constexpr int ContinuesInFreeRun = 5;

void Shake(CameraShakeType type) {
    if (CameraController::instance) CameraController::instance->ShakeCamera(type, 1, 1);
}

// Neither pointer is checked, so whatever touches the meters needs a level with its
// energyController in place.
EnergyController& Meters() {
    return *LevelController::instance->energyController;
}

}  // namespace

// The cast is unchecked. It holds only while this object is the base part of a
// MainCharacterController.
MainCharacterController& RunnerLife::Controller() {
    return static_cast<MainCharacterController&>(*this);
}

// The power is set before the pause is lifted. Someone who comes back from Dead or Paused
// therefore keeps what he has, and it takes another SetPower after this call to fill it, as in
// ContinueRun.
void RunnerLife::SetLifeState(CharacterLifeState state) {
    lifeState = state;
    // While it is paused, as at the start, it keeps the power that it has.
    if (state == CharacterLifeState::Alive) Meters().SetPower(Configs().MaxPower);
    Meters().paused = state != CharacterLifeState::Alive;
}

// ---------------------------------------------------------------------------------------------------- hits

void RunnerLife::HeadOnCollision(LaneObject& obstacle) {
    // This comes first, so that such a ramp causes no shake, no damage and no punch.
    if (IsRampOnOwnLane(obstacle)) return;
    MainCharacterController& runner = Controller();
    Shake(CameraShakeType::Full_Collision_Shake);
    if (auto* autopilot = runner.Get<AutopilotController>()) autopilot->DestroyCurrentSequence();
    // An immortal runner still punches the obstacle, but loses no energy and gets neither sound
    // nor hit effect.
    if (Settings::features().Immortal) {
        runner.ActiveController->PerformPunch(obstacle);
        return;
    }
    // While he is invulnerable the damage is skipped altogether. ApplyHeadOnHitDamage returns true
    // for a fatal hit, so the block below runs only when he has survived, which includes hits
    // during super powers.
    if (!isInvulnerable && !ApplyHeadOnHitDamage(obstacle)) {
        SetInvulnerable(SafeAfterHit);
        bool mayExplain = !Configs().HasFlag(GeneralFlag::EnableInstakill) && TutorialService::IsThere();
        // Asked last, so the first collision isn't looked up when instant kill is on or no
        // tutorial is there.
        if (mayExplain && DataHandler::instance->CheckIfFirstCollision()) {
            TutorialService::Get().ExplainPower();
            GameplayHelpers::SlowMotion(0.3f, 0.5f, 0);
        }
    }
    // Reached after fatal and harmless hits alike. The result of the punch chooses between the
    // sound and the effect on his body.
    if (runner.ActiveController->PerformPunch(obstacle))
        AudioSystem::Play(SoundEffectId::ZhuangJi);
    else
        LevelController::instance->PlayEffect(EffectId::Character_Hit, runner.node->Position(), runner.node);
}

bool RunnerLife::IsRampOnOwnLane(const LaneObject& obstacle) {
    if (!obstacle.RampCollider) return false;
    const MainCharacterController& runner = Controller();
    const BasicRunnerController* basic = runner.BasicRunner.Get();
    Lane lane = LevelController::GetClosestLane(obstacle.RampCollider->Position().x);
    // During a lane change the lane he is heading for counts as his own. If he goes from the
    // middle to the right, a ramp on the right is let through even while CurrentLane is still the
    // middle.
    bool changesThere = runner.ActiveController == basic && basic->LaneChangeInProgress && basic->RequestedLane == lane;
    if (!changesThere && runner.ActiveController->CurrentLane != lane) return false;
    DebugLog::Log("RunnerLife", DebugLevel::DLevel2, "Blocked head on collision with ramp {}",
                  changesThere ? "during lane change" : "that is on same lane as character");
    return true;
}

// Returns true only if the hit kills him. It doesn't change his life state; it just leaves the
// reason of death for the level.
bool RunnerLife::ApplyHeadOnHitDamage(const LaneObject& obstacle) {
    if (SuperPowersSkill::SuperPowersActive) return false;
    Meters().ProcessHeadOnCollisionEnergyLoss();
    if (!Controller().ActiveController->CheckCollisionEnergyDeath()) return false;
    LevelController& level = *LevelController::instance;
    level.reasonOfDeath = NameOf(obstacle.ObjectType);
    // The offset is measured from the block that holds the obstacle. Without such a block the
    // former offset stays.
    if (const Block* block = obstacle.node->GetAbove<Block>())
        level.reasonOfDeathOffset = obstacle.node->Position() - block->node->Position();
    return true;
}

// Touching something sideways costs no energy here; he only sees, hears and feels it.
void RunnerLife::SideCollision() {
    if (Settings::features().Immortal) return;
    Node* runner = Controller().node;
    LevelController::instance->PlayEffect(EffectId::Character_Hit, runner->Position(), runner);
    AudioSystem::Play(SoundEffectId::Minor);
    Shake(CameraShakeType::Side_Collision_Shake);
}

void RunnerLife::SetInvulnerable(bool on, float duration) {
    // The old routine must end first, or it would switch off the new protection when its own time
    // is up.
    InvulnerabilityHandle.Kill();
    isInvulnerable = on;
    // The killed routine may have stopped in the dark part of a blink, which would leave him
    // invisible.
    ShowBody(true);
    // Without a positive duration no routine starts, and he stays invulnerable until the next
    // call.
    if (on && duration > 0) InvulnerabilityHandle = ownRoutines.Start(InvulnerabilityRoutine(duration));
}

Routine RunnerLife::InvulnerabilityRoutine(float duration) {
    for (float seconds = 0; seconds < duration; seconds += Time::Delta()) {
        const bool isPaused = Time::Scale() == 0;  // for as long as that lasts he would be gone
        // Each blink of 0.2 seconds shows him for the first 0.12 and hides him for the other 0.08.
        // At 0.15 he is hidden, at 0.25 the remainder is 0.05 and he is visible again.
        ShowBody(isPaused || std::fmod(seconds, Blink) < 0.6f * Blink);
        co_await NextFrame();
    }
    ShowBody(true);
    isInvulnerable = false;
}

// With all that he wears. Flames would begin anew each time.
void RunnerLife::ShowBody(bool show) {
    const Node* visuals = Controller().Visuals.Get();
    if (!visuals) return;
    for (Renderer* part : visuals->GetAllBelow<Renderer>(true))
        if (!dynamic_cast<ParticleSystem*>(part)) part->SetEnabled(show);
}

// ---------------------------------------------------------------------------------------------------- death

void RunnerLife::ZeroEnergy(RunEndCause cause) {
    const FeatureOnOff& features = Settings::features();
    // Only a living runner can die, so a second cause during the same death neither counts another
    // fail nor restarts the wait.
    if (lifeState != CharacterLifeState::Alive || features.Immortal) return;
    MainCharacterController& runner = Controller();
    if (cause == RunEndCause::Drop) runner.ActiveController->DropDownDeath();
    if (cause == RunEndCause::Collision) runner.ActiveController->CollisionDeath();
    SetLifeState(CharacterLifeState::Dead);

    UserData& player = *DataHandler::instance->GetUserData();
    player.AddInt(IntValueKey::DailyFailCount, 1);
    afterDeath.Kill();
    // This way out comes before the leaderboard score and the save, so a run that resumes by
    // itself does neither at this point.
    if (features.AutoResumeRun) {
        afterDeath = ownRoutines.Start(ResumeByItself());
        return;
    }
    int distance = Main::instance->RuntimeStatisticsValues->GetStat(StatValueKey::FreeRunDistanceRunned);
    // The score only ever rises here; a shorter run leaves it alone.
    if (distance > player.GetInt(IntValueKey::FreeRunLeaderboardScore))
        player.SetInt(IntValueKey::FreeRunLeaderboardScore, distance);
    DataHandler::instance->QueueSave();
    afterDeath = ownRoutines.Start(OfferContinue());
}

// Waits, then asks or ends the run. ContinueRun, Rescue and CancelPending kill it through
// afterDeath, so the question can't pop up once he is back.
Routine RunnerLife::OfferContinue() {
    co_await Seconds(ContinueDelay);
    const RunSession& run = *Main::instance->RuntimeStatisticsValues;
    PanelService& panels = PanelService::Get();
    if (run.PlayMode == RunKind::mission || run.GetStat(StatValueKey::KeepRunningUsed) < ContinuesInFreeRun)
        panels.ShowGUIPanel(PanelId::UiCanvas_ContinueRun);
    // Nobody waits for a question that isn't asked.
    if (!panels.isPanelActive(PanelId::UiCanvas_ContinueRun)) Controller().EndRun();
}

Routine RunnerLife::ResumeByItself() {
    co_await Seconds(Random::Float(0.5f, 4));
    AutoResumeRun();
}

// Goes through the panel as a player would, by calling its click handler by name. Renaming
// ContinueRunClicked would break this without an error from the compiler. If there is no such
// panel, he goes on directly.
void RunnerLife::AutoResumeRun() {
    PanelService::Get().ShowGUIPanel(PanelId::UiCanvas_ContinueRun);
    GUIPanelBase* offer =
        GUIPanelsBase::_instance ? GUIPanelsBase::_instance->GetInstance(PanelId::UiCanvas_ContinueRun) : nullptr;
    if (offer) return CallByName(offer, "ContinueRunClicked");
    ContinueRun();
}

void RunnerLife::ContinueRun() {
    afterDeath.Kill();
    SetLifeState(CharacterLifeState::Alive);
    // The call within SetLifeState came while the meters were still paused, so it has to be
    // repeated.
    Meters().SetPower(Configs().MaxPower);  // now it counts
    if (Main::instance->RuntimeStatisticsValues->MissionType == MissionType::Refill_Timed)
        Meters().SetEnergyValue(EnergyType::Mission_Refill_Timed, 1);
    Controller().ActiveController->RunContinued();
}

// Brings back only a dead runner; one who is paused, as after a victory, stays so. Unlike
// ContinueRun it neither sets the power again after the pause nor calls RunContinued.
void RunnerLife::Rescue() {
    afterDeath.Kill();
    if (lifeState == CharacterLifeState::Dead) SetLifeState(CharacterLifeState::Alive);
}

void RunnerLife::CancelPending() {
    afterDeath.Kill();
    Controller().ActiveController->CancelPending();
}

// ---------------------------------------------------------------------------------------------------- victory

bool RunnerLife::IsWinConditionReached(RunEndCause cause) {
    // More than a question: with a reached target each call completes the mission step, counts a
    // star and queues a save, so it must be called once per target.
    if (cause != RunEndCause::MissionTargetReached) return false;
    MainCharacterController& runner = Controller();
    const GeneralConfigsAsset& configs = Configs();
    RunSession& run = *Main::instance->RuntimeStatisticsValues;
    run.MissionRewards = DataHandler::instance->TryCompleteMission(run.MissionIndex);
    run.StarsGained = true;
    run.AddStat(StatValueKey::StarsGained, 1);
    DataHandler::instance->QueueSave();  // he sees it now
    if (configs.HasFlag(GeneralFlag::ApplyMinSpeedImmediately)) runner.CheckMinSpeedReached();

    const bool hasOneStar = configs.HasFlag(GeneralFlag::UseOneStarMissions);
    // Read after TryCompleteMission, so that the step just completed can count.
    const int stars = GameplayHelpers::GetCurrentMission()->completion;
    // With UseOneStarMissions one star wins. Without it one star is not enough: the star is shown,
    // the meters are set up anew for the same mission type, and the run goes on.
    const bool isWon = stars >= Mission::Stars || (stars > 0 && hasOneStar);
    if (!hasOneStar) ShowStar(stars);
    if (!isWon) {
        Meters().InitMission(run.MissionType);
        return false;
    }
    LevelController::instance->RunEnded(RunEndReason::mission_complete);
    runner.PlayMissionVictorySequence();
    SetLifeState(CharacterLifeState::Paused);
    return true;
}

// Doesn't ask how many stars there are. It plays the victory for a mission target and pauses him
// for whatever cause.
void RunnerLife::WinConditionReached(RunEndCause cause) {
    if (cause == RunEndCause::MissionTargetReached) {
        RunSession& run = *Main::instance->RuntimeStatisticsValues;
        run.MissionRewards = DataHandler::instance->TryCompleteMission(run.MissionIndex);
        Controller().PlayMissionVictorySequence();
    }
    SetLifeState(CharacterLifeState::Paused);
}

void RunnerLife::LoadMissionCompletedMenu() {
    MissionVictory::PlayMusic();
    LevelController::instance->ShowResult();
}

void RunnerLife::ShowStar(int stars) {
    const MissionType type = Main::instance->RuntimeStatisticsValues->MissionType;
    // Anything below two stars, even none, gets the single star.
    const SpriteId icon = stars >= Mission::Stars ? SpriteId::Icon_3Stars
                          : stars == 2            ? SpriteId::Icon_2Stars
                                                  : SpriteId::Icon_Star;
    // The path ends in the name of the mission type, so renaming a type means renaming its prefab
    // too.
    const std::string info = "Prefabs/Menu/Templates/MissionTargetInfos/MissionType_" + NameOf(type);
    GameplayCanvas::Get().ShowStar(stars >= Mission::Stars, {ResourceService::Get().GetImageAsync(icon),
                                                             ResLoadBase::LoadBundleAssetAsync(info, TemplateEnding, 0, 1)});
}

}  // namespace game
