/*
 * Drives the track while the player runs, and makes the runner himself. OnCreate starts the
 * initialization as a routine; until that is done, OnUpdate only animates coins and fog.
 * Afterwards each frame follows the runner in whole units, which may queue jobs, change the site
 * or ask for more track, then gives the job queue what is left of its time and last tunes the
 * slice builder. The other methods switch game modes, set up the player's figure and write the
 * state to the log.
 */
#include "game/track/LevelController.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/platform/Window.h"
#include "engine/scene/World.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/Settings.h"
#include "game/app/services/DebugService.h"
#include "game/app/services/MenuService.h"
#include "game/app/services/PanelService.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/GameConstants.h"
#include "game/config/enums/BlockId.h"
#include "game/data/DataHandler.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/ObjectPool.h"
#include "game/foundation/jobs/DelegateJob.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/render/ShadowController.h"
#include "game/render/camera/CameraController.h"
#include "game/render/camera/MainMenuCamera.h"
#include "game/render/motion/SimpleTargetFollower.h"
#include "game/resources/ResLoad.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/energy/EnergyController.h"
#include "game/runner/modes/MovementController.h"
#include "game/skills/FirstPersonSkill.h"
#include "game/skills/ItemAsset.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/LevelGenerationStartJob.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/blocks/RemoveOldBlocksJob.h"
#include "game/track/grid/PathSliceBuilder.h"
#include "game/track/sites/SiteTemplate.h"
#include "game/track/ways/JunctionResolveJob.h"
#include "game/track/ways/PathSliceBuilderResetJob.h"

namespace game {

namespace {

constexpr int CheckInterval = 20;            // units
constexpr float ShortestTrackAhead = 120;    // units
constexpr float BlockCheckInterval = 0.25f;  // seconds

// Of a frame.
constexpr float JobShare = 0.2f, LeastJobSeconds = 0.003f, SecondsOfABusyFrame = 0.001f, SecondsWhenSlowed = 0.0001f;

// 15 seconds at the speed of the game.
int FramesUntilToggled() {
    // Counted in frames, as RunJobQueue divides the frame number by it. At 60 frames a second and
    // a time scale of 2 it is 15 * 60 / 2 = 450. A scale below 1 counts as 1, so a stopped clock
    // doesn't divide by zero.
    const int inASecond = Window::TargetFrameRate() > 0 ? Window::TargetFrameRate() : 60;
    return static_cast<int>(std::ceil(15 * static_cast<float>(inASecond) / std::max(Time::Scale(), 1.0f)));
}

void EndFirstPerson() {
    if (!FirstPersonSkill::FirstPersonActive) return;
    FirstPersonSkill::FirstPersonActive = false;
    // Clearing the flag alone would leave the skill's own clock as it was. Infinity lies past any
    // finite duration it may be compared with.
    auto item = std::dynamic_pointer_cast<ItemAsset>(ResLoad::instance->FindItemAsset(GlobalType::Skill_FirstPerson));
    if (item && !item->SkillGroups.empty() && !item->SkillGroups[0].Skills.empty())
        item->SkillGroups[0].Skills[0]->Elapsed = std::numeric_limits<float>::infinity();
}

}  // namespace

void LevelController::OnCreate() {
    instance = this;
    // LevelService holds the address of forCore from here on, until OnDestroy takes it back.
    LevelService::Use(&forCore);
    CurrentGroundY = 0;
    // What an earlier run may have left.
    LevelGenerationStartJob::PausedState1 = false;
    PathSliceBuilderResetJob::Done = false;
    CurrentGameMode = Main::instance->StartingGameMode;
    if (CameraController::instance) MainBase::SetActiveCamera(CameraController::instance->mainCamera.Get(), *this);
    initializeRoutine = ownRoutines.Start(initialization.Run());
    // The second routine watches the first, so it needs the handle that the line above stores.
    ownRoutines.Start(initialization.Watch(initializeRoutine));
}

void LevelController::OnDestroy() {
    forCore.StopInitialization();
    // He outlives the track by a moment.
    if (MainCharacterController) MainCharacterController->DisableCharacter();
    // Undoes the Use of OnCreate, so that the service doesn't keep pointing at a controller that
    // is gone.
    LevelService::Use(nullptr);
    for (int i = 0; i < DictObjectPools.Count(); i++)
        if (auto pool = DictObjectPools.ValueAt(i)) pool->DestroyAllItems();
}

// ---------------------------------------------------------------------------------------------------- the frame

void LevelController::OnUpdate() {
    // Everything from here to RunJobQueue is measured and taken off the time for jobs, so a costly
    // frame does less building.
    double begin = Time::RealNow();
    AnimateCoins(Time::Delta());
    BlendFog(Time::Delta());
    if (!InitializeDone() || !GameConstants::PlayerTransform) return;
    checkCurrentBlockDelay -= Time::Delta();
    if (checkCurrentBlockDelay < 0) {
        // Adding the interval keeps the remainder: from -0.01 the delay goes to 0.24, not 0.25.
        // After a frame longer than the interval it may stay negative, and the next frames check
        // again until it has caught up.
        checkCurrentBlockDelay += BlockCheckInterval;
        CheckCurrentBlockChanged();
    }
    FollowRunner();
    // Comes after FollowRunner, so that a job queued there can already start in this frame.
    RunJobQueue(static_cast<float>(Time::RealNow() - begin));
    CheckEnablePathSliceBuilder();
}

void LevelController::FollowRunner() {
    // The units are taken and set to 0 at once, so none is followed twice. z starts that far
    // behind the runner's whole position and ends on it: at 103.7 with 3 units it starts at 100
    // and the passes see 101, 102 and 103. Without units there is a single pass at 103, which
    // moves no counter but still checks the hold and the track ahead.
    int units = std::exchange(unitsToFollow, 0);
    float z = std::floor(GameConstants::PlayerTransform->Position().z) - static_cast<float>(units);
    // Unit by unit: then the track doesn't depend on how long the frames are.
    for (int unit = 0; unit < std::max(units, 1); unit++) {
        if (units > 0) {
            z++;
            checkPlayerPosDistanceCounter++;
            checkSiteChangeDistanceCounter++;
        }
        // Once he is past the held place, the hold is lifted and a job resolves the junction. This
        // stands before the two checks below, so they see the lifted hold in the same pass. In
        // SuperHero mode the hold stays.
        if (WaitingToEnterJunctionNoActiveCheck() && z > BlockGenerationOnHoldUntil && CurrentGameMode != GameMode::SuperHero) {
            BlockGenerationOnHoldUntil = NoHold;
            MyJobQueue.AddJob(std::make_shared<JunctionResolveJob>());
        }
        if (units > 0 && checkSiteChangeDistanceCounter >= CheckInterval && z > BlockGenerationOnHoldUntil) {
            // The counter also rises during a hold, and taking off one interval keeps the rest. If
            // it stands at 50 when the hold ends, this unit checks and leaves 30, the next one
            // makes 31, checks and leaves 11, and then nine more units pass before the next check.
            checkSiteChangeDistanceCounter -= CheckInterval;
            if (!Settings::features().NoTransitionBlocks) CheckSiteChange();
        }
        if (z <= BlockGenerationOnHoldUntil) continue;
        // Checkpoints count twice: after some of them he would run out of track.
        float ahead = zPosForNextBlock - z;
        // The less track lies ahead, the higher the count: with 90 units left it becomes the
        // minimum distance less 90. If that is at least CheckInterval, the position is checked in
        // this very pass instead of up to 20 units later.
        if (ahead < ShortestTrackAhead && CurrentGameMode != GameMode::SuperHero)
            checkPlayerPosDistanceCounter = static_cast<int>(GameConstants::MinimumBlockGenerationDistance - ahead);
        if (checkPlayerPosDistanceCounter >= CheckInterval) CheckPlayerPosition();
    }
}

void LevelController::RunJobQueue(float spent) {
    float share = JobShare * Time::UnscaledDelta();
    // With no time passed since the last frame, no job runs.
    if (share <= 0) return;
    MyJobQueue.IterCount = 0;
    // At 50 frames a second the share is 0.2 * 0.02 = 0.004 seconds; with 0.001 spent, 0.003
    // remain. At 100 frames the share would be 0.002, so the least of 0.003 counts. What was spent
    // comes off after that choice and can make the result negative.
    float seconds = std::max(share, LeastJobSeconds) - spent;
    int frame = DebugLog::FrameCount;
    switch (DebugService::Get().GetJobQueueMode()) {
        case DebugToggleMode::Pause:
            return;
        case DebugToggleMode::Slow:
            // Four of five frames do nothing, except while the track turns with a junction.
            if (frame % 5 != 0 && !RotatingWithJunction) return;
            seconds = SecondsWhenSlowed;
            break;
        case DebugToggleMode::OnOff:
            // The frames fall into blocks of equal length that run and rest in turn. With a length
            // of 900, frames 0 to 899 run jobs and 900 to 1799 don't.
            if (frame / FramesUntilToggled() % 2 != 0) return;
            seconds = SecondsWhenSlowed;
            break;
        default:
            break;
    }
    // If the frame has used up its time, the queue still gets a millisecond; otherwise a run of
    // busy frames would stop the building while the runner goes on.
    MyJobQueue.RunFrame(seconds > 0 ? seconds : SecondsOfABusyFrame);
}

void LevelController::CheckEnablePathSliceBuilder() {
    PathSliceBuilder* grid = PathSliceBuilder::Instance.Get();
    if (!grid) return;
    // The builder's far limit stays 40 units short of the end of the activated track.
    grid->LimitFarZ = zPosFarActivated - 40;
    // Without a camera controller the builder follows the runner instead.
    const Node* camera =
        CameraController::instance ? CameraController::instance->mainCamera->node : GameConstants::PlayerTransform.Get();
    if (camera) grid->FollowTargetZ = camera->Position().z;
    if (MainCharacterController && MainCharacterController->ActiveController)
        grid->SpeedFactor = MainCharacterController->ActiveController->SpeedModifiedMult();
    // An infinite delay holds the builder back until the placed track reaches past its
    // MaxDistanceAfterTarget. The 0 makes the delay finite, so this doesn't happen again unless
    // something sets it to infinity anew.
    if (std::isinf(grid->DelaySeconds) && zPosForNextBlock > grid->MaxDistanceAfterTarget) grid->DelaySeconds = 0;
}

// ---------------------------------------------------------------------------------------------------- modes

void LevelController::ChangeGameMode(GameMode mode, float startDistance) {
    if (mode == CurrentGameMode) return;
    if (mode == GameMode::SuperHero) {
        // Returns before anything has changed: the old mode goes on and the energy isn't paused.
        if (Settings::features().IgnoreCollectables) return;
        EndFirstPerson();
        energyController->paused = true;
    }
    CurrentGameMode = mode;
    // CheckGameMode is handed only the distance, so the mode is stored before the call.
    MainCharacterController->CheckGameMode(startDistance);
}

void LevelController::EndGameMode(float startDistance) {
    if (CurrentGameMode == GameMode::Default) return;
    // Pairs with the pause in ChangeGameMode. It has to be asked before the next line overwrites
    // the mode.
    if (CurrentGameMode == GameMode::SuperHero) energyController->paused = false;
    CurrentGameMode = GameMode::Default;
    MainCharacterController->CheckGameMode(startDistance);
    if (startDistance == 0) MainCharacterController->Continue();  // else he has yet to get there
}

std::shared_ptr<FrameJob> LevelController::StartSuperHeroLanding() {
    // Set at once, while the rest waits for its turn in the queue. The returned job is done as
    // soon as it has queued the LevelGenerationStartJob, not when the track is there; a caller who
    // waits for it must not take it for the end of the generation.
    LevelGenerationStartJob::PausedState1 = true;
    auto job = std::make_shared<DelegateJob>([](FrameJobScheduler& queue) {
        queue.AddJob(std::make_shared<LevelGenerationStartJob>(0.0f)->SetRandomIndex(RandomStream::Blocks));
        PathSliceBuilderResetJob::Done = false;
        return JobStatus::Done;
    });
    MyJobQueue.AddJob(job);
    return job;
}

// ---------------------------------------------------------------------------------------------------- who runs

namespace {

// So that a report shows how far it came.
void LogStep(int step) {
    DebugLog::Log("LevelController", "instantiatePlayer{}", step);
}

Node* MakePlayer() {
    return Instantiate(ResLoadBase::LoadBundleAsset<Template>("Prefabs/MainCharacter", TemplateEnding, 0));
}

// He runs, and stays when the scene changes.
game::MainCharacterController* FindOrMakeRunner() {
    // The runner is made only while there is none, and a persisted one from an earlier scene is
    // used again. If a level exists, the controller it already holds wins over the one on the
    // node; without a level the node's own is returned.
    if (!GameConstants::PlayerTransform) {
        Node* made = MakePlayer();
        if (!made) return nullptr;
        World::Persist(made);
        GameConstants::PlayerTransform = made;
        LogStep(2);
    }
    auto* runner = GameConstants::PlayerTransform->Get<game::MainCharacterController>();
    if (LevelController* level = LevelController::instance.Get()) {
        if (!level->MainCharacterController) level->MainCharacterController = runner;
        return level->MainCharacterController.Get();
    }
    return runner;
}

void GiveShadow(game::MainCharacterController& runner) {
    // A runner keeps his first shadow, so repeated calls don't pile them up. It starts inactive,
    // with both of its components aimed at his node.
    if (runner.Shadow) return;
    runner.Shadow = Instantiate(ResLoadBase::LoadBundleAsset<Template>("Prefabs/MainCharacterShadow", TemplateEnding, 0));
    if (!runner.Shadow) return;
    runner.Shadow->Get<SimpleTargetFollower>()->Target = runner.node;
    runner.Shadow->Get<ShadowController>()->Target = runner.node;
    runner.Shadow->SetActive(false);
}

}  // namespace

// For a level it sets up the one shared runner and stores a selected character if there was none;
// otherwise it makes a separate figure whose controller is switched off. Only the first case
// replaces a character of None by the selected one. Gives null if no figure could be made.
Node* LevelController::InstantiatePlayer(CharacterType character, AccessoryType accessory, bool forLevel) {
    LogStep(1);
    DataHandler& player = *DataHandler::instance;
    game::MainCharacterController* runner = nullptr;
    if (forLevel) {
        runner = FindOrMakeRunner();
        if (player.GetSelectedCharacter() == CharacterType::None) player.SelectCharacter(CharacterType::Dovrin);
        if (character == CharacterType::None) character = player.GetSelectedCharacter();
    } else if (Node* made = MakePlayer()) {
        runner = made->Get<game::MainCharacterController>();
        runner->SetEnabled(false);
        LogStep(2);
    }
    if (!runner) return nullptr;
    LogStep(3);

    // Has to be asked before ShowCharacter, which is given the new character; it is used only for
    // the log.
    const bool isNew = runner->currentCharacter != character || !runner->Visuals;
    LogStep(4);
    if (isNew) LogStep(5);
    runner->ShowCharacter(character);
    if (isNew) LogStep(6);
    GiveShadow(*runner);
    const bool inMenu = static_cast<bool>(MainMenuCamera::instance);
    // On the home panel the level's runner hangs below the first teleport slot and keeps his local
    // place, so he stands relative to it.
    if (forLevel && inMenu && PanelService::Get().isPanelActiveOrLoading(PanelId::UiCanvas_Home))
        if (std::vector<Ref<StateMachine>> slots = MenuService::Get().GetTeleportSlots(); !slots.empty())
            runner->node->SetParent(slots[0]->node, Keep::LocalPlace);

    // A character's default accessory wins over the one passed in. Without such a default, COUNT
    // asks for the one the player has equipped, and any other value, None included, is used as it
    // is.
    const AccessoryType always = ResLoad::instance->GetCharacterInfo(character).defaultAccessory;
    if (always != AccessoryType::None && always != AccessoryType::COUNT)
        accessory = always;
    else if (accessory == AccessoryType::COUNT)
        accessory = player.GetCharactersEquippedAccessory(character);
    runner->LoadAccessory(accessory);
    runner->HandleCharacterAppearance(character, accessory, true);
    if (isNew) DebugLog::Log("LevelController", DebugLevel::DLevel2, "Generated visuals for {}", NameOf(character));
    // In the menu he only stands there: he gets the idle trigger and is then disabled, whether he
    // is the shared runner or a separate figure.
    if (inMenu) {
        runner->SetTrigger("Idle");
        runner->DisableCharacter();
        const bool isUpgraded = PanelService::Get().isPanelActiveOrLoading(PanelId::UiCanvas_CharacterUpgrade);
        if (forLevel && !isUpgraded && MenuService::Get().CharacterInBackground(character)) MenuService::Get().ResetCharacters();
    }
    LogStep(7);
    return runner->node;
}

// ---------------------------------------------------------------------------------------------------- reports

namespace {

std::string Text(const Vector3& place) {
    return fmt::format("({:.1f}, {:.1f}, {:.1f})", place.x, place.y, place.z);
}

}  // namespace

// Only reads and logs. A placed block without its Block is listed as "block null" and a missing
// player as "null", but Level, Main::instance and the run's statistics have to exist. "combined"
// says that there is a combiner and the block is activated, not that its meshes are finished.
void LevelController::DebugMe() const {
    Log::Info("ActiveBlocks.Count {}", ActiveBlocks.size());
    for (size_t i = 0; i < ActiveBlocks.size(); i++) {
        const PlacedBlock& placed = *ActiveBlocks[i];
        std::string built = "\nblock null";
        if (const Block* block = placed.Block.Get())
            built = fmt::format(
                " realPos {} status {} endPos {:.1f}\ncombined {} combineOngoing {} visited {} alternativeRoute {}",
                Text(block->node->Position()), NameOf(block->MyStatus), placed.EndZ(), MyMeshCombiner && placed.IsActivated(),
                bool(block->meshCombineGroupList), block->PlayerVisitedBlock, block->AlternativeRoute);
        Log::Info("ActiveBlocks[{}] {} pos {}{} rotation {}", i, NameOf(placed.Template.BlockIdentifier), Text(placed.Position),
                  built, placed.RotationY);
    }
    Log::Info("Level.childCount {}", Level->ChildCount());
    for (const Node* child : Level->Children())
        if (const auto* block = child->Get<Block>())
            Log::Info("Level[{}] {}\npos {} active {} status {}", child->Index(), SceneTools::getFullPath(child),
                      Text(child->Position()), child->IsActive(), NameOf(block->MyStatus));

    const Node* player = GameConstants::PlayerTransform.Get();
    Log::Info(
        "Player pos {}\nBlockGenerationOnHoldUntil {}\ncheckPlayerPosDistanceCounter {}\nsiteDistanceTimer {}\n"
        "BlockGenY {}\nCurrentGroundY {}",
        player ? Text(player->Position()) : "null", BlockGenerationOnHoldUntil, checkPlayerPosDistanceCounter, siteDistanceTimer,
        BlockGenYPosition, CurrentGroundY);
    const RunSession& run = *Main::instance->RuntimeStatisticsValues;
    Log::Info("mission progress {} target {}", run.GetMissionProgress(-1), run.GetMissionTarget(-1, false));
    Log::Info("WaitingToEnterJunction {}\nAllBlocksActivated {}\nCouldPoolFirst {}\nRunEnding {}", WaitingToEnterJunction(),
              AllBlocksActivated(), RemoveOldBlocksJob::HasBlockToRemove(), RunEnding);
    std::string statistics = "RuntimeStatistics";
    // The bound is a plain number: a statistic above 24 shows up here only if it is raised.
    for (int i = 1; i <= 24; i++) statistics += fmt::format("\nstat {} {}", i, run.GetStat(static_cast<StatValueKey>(i)));
    Log::Info("{}", statistics);
    DebugSiteRandomWeights();
}

void LevelController::DebugSiteRandomWeights() const {
    std::string text = fmt::format("Site weights {}\n", NameOf(CurrentSite()));
    // Starts at 1, so the site with the value 0 isn't listed; sites without a template are passed
    // over.
    for (size_t site = 1; site < static_cast<size_t>(SiteId::COUNT); site++)
        if (const SiteTemplate* found = SiteTemplate::Of(static_cast<SiteId>(site)))
            text += fmt::format("{} weight {} optional {} forced {}\n", NameOf(found->site),
                                found->WeightPickByRandom->WeightAccumulated, found->WeightOptionalTransition->WeightAccumulated,
                                found->WeightForcedTransition->WeightAccumulated);
    Log::Info("{}", text);
}

// Gives an empty text without a level or a player, and a single entry if no second block is found.
std::string LevelController::GetCurrentBlockString() {
    if (!instance || !GameConstants::PlayerTransform) return "";
    float z = GameConstants::PlayerTransform->Position().z;
    std::string text;
    // The block where he is, and the one behind it.
    for (int i = 0; i < 2; i++) {
        const Block* block = instance->GetBlockFromPositionZ(z, false);
        if (!block) break;
        const PlacedBlock& placed = *block->MyBlockPromise;
        text += fmt::format("{}{} z{:.1f}->{:.1f} y{:.1f}{}{}", text.empty() ? "" : " ", NameOf(placed.Template.BlockIdentifier),
                            placed.Position.z, placed.EndZ(), placed.Position.y, placed.Template.TransitionBlock ? " tr" : "",
                            block->AlternativeRoute ? " alt" : "");
        // The second search begins where this block ends: for a runner at 110 in a block from 100
        // to 130 it looks at 130.
        z = placed.EndZ();
    }
    return text;
}

}  // namespace game
