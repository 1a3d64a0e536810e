/*
 * Takes a run from the menu to the moving runner, as one routine spread over many frames while
 * game time stands still. Run sets up the runner, picks the place, fills pools through the level's
 * job queue and lays the first blocks. Then he runs in or lands from above, and StartRun sends him
 * off. Side routines live in ownRoutines, so that Abort can end them together. InitializeState
 * rises along the way, and Watch takes a final value below 10020 for a failure. Failed checks go
 * through GiveUp, which returns to the menu.
 */
#include "game/track/LevelInitialization.h"

#include <chrono>
#include <thread>

#include "engine/assets/AssetReader.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "game/app/AudioHandler.h"
#include "game/app/AudioSystem.h"
#include "game/app/LoadingScreen.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/Settings.h"
#include "game/app/services/DebugService.h"
#include "game/app/services/PanelService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/UiEventService.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/data/DataHandler.h"
#include "game/data/MissionObject.h"
#include "game/foundation/BundleAssetLoad.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/jobs/NumberedTemplateLoadJob.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/render/CurveController.h"
#include "game/render/ShadowController.h"
#include "game/render/camera/CameraController.h"
#include "game/render/camera/MainMenuCamera.h"
#include "game/render/cutscene/AnimatorParameterCache.h"
#include "game/render/motion/SimpleTargetFollower.h"
#include "game/resources/ResLoad.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/runner/modes/SuperHeroController.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/BlockSequencer.h"
#include "game/track/blocks/MeshCombinerQuenby.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/grid/PathSliceBuilder.h"
#include "game/track/objects/CollectablePoolCreateJob.h"
#include "game/track/sites/SiteTemplate.h"

namespace game {

namespace {

constexpr int CoinsBeforeTheFirstBlocks = 100, CoinsAfterwards = 100;

constexpr float ClearingSeconds = 0.25f;  // until the dark picture has gone

// Read side by side, before each is asked for in its turn.
constexpr const char* NeededSoon[] = {"Prefabs/MainCharacter", "Prefabs/MainCharacterShadow",
                                      "Prefabs/Characters/Item_High_Jump_Left", "Prefabs/Characters/Item_High_Jump_Right",
                                      SuperHeroController::LandingClouds};

// Takes up what is there, without waiting for the next frame.
void ReadTemplates() {
    // FinishJobs calls this between two shares of work, so a job that waits for a template can go
    // on within the same frame. Loads that are still queued are started first. The short sleep
    // leaves the processor to the reading threads instead of spinning, and is skipped when nothing
    // is pending.
    BundleLoader& templates = *ResLoadBase::asyncLoadQueue;
    auto isNew = [](const auto& load) { return load->started == BundleAssetLoad::Queued; };
    if (std::ranges::any_of(templates.listLoads, isNew)) templates.StartLoads();
    if (!templates.listLoads.empty()) std::this_thread::sleep_for(std::chrono::microseconds(100));
    AssetReader::Get().FinishReads(Time::FollowsFrames());
    templates.CompleteLoads();
}

const RunSession& Session() {
    return *Main::instance->RuntimeStatisticsValues;
}

bool LandsFromAbove() {
    return Session().levelStartType == LevelStartType::TeleportToTargetSite;
}

// Unless the player has stopped the game already.
void LetTimeGoOn() {
    if (!PanelService::Get().IsRunPaused()) Main::SetTimescale(1, true);
}

// The array for a type is made before the job is queued, because the job gets it to fill. An entry
// that exists already is used again, so a second call for the same type doesn't replace templates
// that others may hold.
void QueueSeries(FrameJobScheduler& queue, LaneObjectType type, int variants) {
    auto& table = ResLoad::instance->DictToCollectableTemplateArray;
    const auto key = static_cast<int16_t>(type);
    if (!table.ContainsKey(key)) table.Add(key, std::make_shared<ResLoad::Templates>(variants));
    std::string prefix = "Prefabs/LaneObjects/Collectables/" + NameOf(type) + "/";
    queue.AddJob(std::make_shared<NumberedTemplateLoadJob>(variants + 1, prefix, table.Get(key)));
}

}  // namespace

// The order matters: the runner comes before the place, the place before the blocks, and the pools
// before the coin material is taken. Each co_return after GiveUp leaves the later steps undone, as
// they use what was found missing without asking again.
Routine LevelInitialization::Run() {
    level.InitializeState = 1;
    // Time stands still from here until LetTimeGoOn, so whatever has to move before that must
    // ignore the time scale or count real seconds.
    Time::SetScale(0);
    auto block = ResLoadBase::LoadBundleAssetAsync("Prefabs/Block", TemplateEnding, 0, 1);
    for (const char* path : NeededSoon) ResLoadBase::LoadBundleAssetAsync(path, TemplateEnding, 0, 0);
    ResLoadBase::asyncLoadQueue->StartLoads();
    co_await NextFrame();

    SetUpRunner();
    // SetUpRunner returns early when no player could be made, and everything below needs the
    // controller.
    if (!level.MainCharacterController) co_return GiveUp("there is no runner");
    MainCharacterController& runner = *level.MainCharacterController;
    // Without this the camera couldn't blend while the scale is 0. StartRun takes it back, and so
    // does Abort if the start is cut short.
    CameraController::instance->cameraBrain->ignoresTimeScale = true;
    level.InitializeState = 200;
    CurveController::Instance->ChangeCurveSettings(runner.BasicRunner->GetCurveSettings());
    CurveController::Instance->CurveStrength = 1;
    CreateContainers();

    level.InitializeState = 300;
    DebugService::Get().MeasureFramesAfter(INFINITY);
    DebugService::Get().ResetMeasurements();
    while (!block->IsDone()) co_await NextFrame();
    level.BlockPrefab = block->GetTransform();
    if (!level.BlockPrefab) co_return GiveUp("there is no empty block");
    level.zPosForNextBlock += Main::instance->StartingLevelGenZPos;
    // A start offset for debugging moves track and runner together, and 0 means none. With 100,
    // the next block begins at 95 and he stands at 100, so there are 5 units of ground behind him.
    if (int offset = DebugService::Get().GetStartOffset()) {
        level.zPosForNextBlock = level.zPosFarActivated = static_cast<float>(offset - 5);
        runner.node->SetPosition({0, 0, static_cast<float>(offset)});
    }
    // ChooseSite follows this pointer without a check, so a missing template has to be caught
    // here.
    if (!SiteTemplate::Of(Session().levelStartingSite))
        co_return GiveUp("there is no place " + NameOf(Session().levelStartingSite));
    SiteTemplate& site = ChooseSite();

    level.InitializeState = 600;
    // The runner's own z is used, so this has to come after a start offset has moved him.
    level.PowerupSpawnLimits.Start(runner.node->Position().z, RandomStream::Start);
    SetSpeedOfMission();
    Main::instance->SetGameState(GameState::Game);
    QueueCollectablePools();
    // LoadMissionObjects reads the current mission without a null check, hence the condition. Its
    // loads are awaited before the pools are finished.
    if (GameplayHelpers::GetCurrentMission()) co_await Ended(ownRoutines.Start(LoadMissionObjects()));
    while (!FinishJobs()) co_await NextFrame();
    // Must wait for the queue to be empty, since the coins' templates come from jobs that
    // QueueCollectablePools has added.
    level.SetupCoinMaterials(level.FirstPersonCoinTexture);
    if (!level.CoinMaterial) co_return GiveUp("there are no coins");

    level.InitializeState = 1000;
    const float length = QueueFirstBlocks(site);
    // Both conditions must hold to give up: one long block is enough to run on, and so are two
    // blocks that fall short of the distance.
    if (level.ActiveBlocks.size() < 2 && length < GameConstants::MinimumBlockGenerationDistance)
        co_return GiveUp("nothing follows its first block");
    level.ResetCheckPosDistanceCounter(length);
    level.SetSiteDistanceTimer(level.CurrentSite(), length);
    PathSliceBuilder::Instance->ResetToNewYHeight(LevelController::GetGroundYPos());
    while (!FinishJobs()) co_await NextFrame();

    CreateEffectPools();
    // The other 100 coins are made only now, when the first blocks are ready. RunIn and
    // LandFromAbove run the queue once a frame, so this work spreads over frames in which
    // something is already seen. The job is kept in a member to be awaited further down.
    secondHalfOfCoins = std::make_shared<CollectablePoolCreateJob>(LaneObjectType::Collectable_Coin, CoinsAfterwards, level.node);
    level.MyJobQueue.AddJob(secondHalfOfCoins);
    // Started in ownRoutines rather than awaited directly, so that Abort can kill it as well.
    co_await Ended(ownRoutines.Start(LandsFromAbove() ? LandFromAbove() : RunIn()));
    if (level.missionObject && level.missionObject->startAnimDuration > 0) co_await Ended(ownRoutines.Start(ShowMissionObject()));
    StartRun();

    constexpr int FramesUntilShakes = 10;
    for (int i = 0; i < FramesUntilShakes; i++) co_await NextFrame();
    ownRoutines.Start(CameraController::instance->LoadSignalSources());
    constexpr float BehindTheMenu = 10;
    // The menu's scenery may still be in view, so it is kept until he is 10 units past its far
    // end. A player that has gone ends the wait too, as it could never be fulfilled otherwise.
    co_await Until([] {
        const Node* player = GameConstants::PlayerTransform.Get();
        return !player || player->Position().z >= MainMenuCamera::ZuzBaseWorldPosFarZ + BehindTheMenu;
    });
    level.CheckSiteChange();
    co_await Until([this] { return secondHalfOfCoins->IsDone(); });
    level.InitializeState = 10010;
    Main::instance->DestroyLoadingScreenObjects();
    // He is looked up again instead of using the reference from above, because many frames have
    // passed and the wait also ends without him.
    if (level.MainCharacterController)
        level.MainCharacterController->EnableShadow(level.MainCharacterController->node->Position());
    CameraController::instance->DisableMenuCameras();
    DebugService::Get().MeasureFramesAfter(1);
    // This value tells Watch that the start is complete, so it has to stay the last step.
    level.InitializeState = 10020;
}

// Waits for the end of the run routine, however it came about. Abort and GiveUp set wasStopped, so
// a stop that is already dealt with isn't reported again. Only a routine that broke off on its
// own, with a state below 10020, leads to the menu from here.
Routine LevelInitialization::Watch(RoutineHandle run) {
    co_await Ended(run);
    if (!wasStopped && level.InitializeState < 10020) GiveUp("its start has failed");
}

// Puts back what a half-finished start may have changed, whatever step it had reached. The side
// routines are killed first, so none of them can change time or cameras again afterwards.
void LevelInitialization::Abort() {
    wasStopped = true;
    ownRoutines.KillAll();
    Main::SetTimescale(1, true);
    if (CameraController* rig = CameraController::instance.Get()) {
        rig->cameraBrain->ignoresTimeScale = false;
        // LandFromAbove replaces the blends with hard cuts for a few frames. If it is stopped
        // within them, this is the line that brings the usual ones back.
        rig->cameraBrain->blends = rig->defaultCustomBlends;
    }
    if (level.MainCharacterController) level.MainCharacterController->SetIgnoresTimeScale(false);
}

// Setting the flag keeps Watch from reporting the same failure a second time. It doesn't end the
// caller, which has to return by itself, as Run does with co_return.
void LevelInitialization::GiveUp(const std::string& reason) {
    wasStopped = true;
    DebugLog::LogError("A run can't begin: " + reason);
    Main::instance->loadMenu("", GameState::MainMenu);
}

// ---------------------------------------------------------------------------------------------------- who runs, and where

void LevelInitialization::SetUpRunner() {
    level.InitializeState = 20;
    Node* player = LevelController::InstantiatePlayer(CharacterType::None, AccessoryType::COUNT, true);
    // The controller then stays unset unless there was one before, and Run decides what to do
    // about it.
    if (!player) return;
    level.InitializeState = 21;
    if (!level.MainCharacterController) level.MainCharacterController = player->Get<MainCharacterController>();
    if (AudioHandler::Instance) AudioHandler::Instance->FollowTarget = player;
    MainCharacterController& runner = *level.MainCharacterController;
    // Where he lands, whatever carried him in the menu.
    player->SetParent(nullptr);
    player->SetPlace({0, LevelController::GetGroundYPos(), 0}, NoRotation);
    player->SetLocalScale(Vector3(1));
    level.InitializeState = 22;
    // The dolly is put where he stands before it gets him as its target, so it doesn't begin from
    // its old place.
    CameraController::instance->runningCameraDolly->node->SetPosition(player->Position());
    CameraController::instance->runningCameraDolly->SetTarget(player);
    // Two components of the shadow keep a target of their own, and both must get the new player.
    if (runner.Shadow) {
        level.InitializeState = 26;
        runner.Shadow->Get<SimpleTargetFollower>()->Target = player;
        runner.Shadow->Get<ShadowController>()->Target = player;
    }
    level.InitializeState = 40;
    // Has to come before SetOff, which sets the trigger for his first steps: a reset afterwards
    // would clear it.
    runner.ResetTriggers();
    // A landing has its own animation and camera change in LandFromAbove, so the steps out of the
    // menu are left out.
    if (!LandsFromAbove()) SetOff();
    runner.ActiveController = runner.BasicRunner.Get();
    level.InitializeState = 80;
}

void LevelInitialization::CreateContainers() {
    level.goEffects = Node::Make("effects");
    // A reference, so a seed drawn here is stored in Main and can be read there later. 0 means
    // that none was given. A configured limit of 0 or 1 counts as no limit, and the largest int
    // takes its place.
    uint32_t& seed = Main::instance->LevelGenerationSeed;
    if (seed == 0) {
        const auto limit = static_cast<int>(Settings::features().LevelGenerationSeedMax);
        seed = static_cast<uint32_t>(Random::Int(1, limit > 1 ? limit : std::numeric_limits<int>::max()));
    }
    // Must come before the first draw from the random streams, or the same seed wouldn't give the
    // same track.
    LevelController::SeedStreams(seed);
    AnimatorParameterCache::ClearCache();
    // The level gets a copy of its own, so changes to it don't reach the shared material.
    if (level.FlashMaterial) level.FlashMaterial = ResLoadBase::InstantiateMaterial(*level.FlashMaterial);
    const GeneralConfigsAsset& configs = Configs();
    if (configs.HasFlag(GeneralFlag::ObjectBatchingEnabled) && configs.HasFlag(GeneralFlag::ObjectBatchingCombine))
        level.MyMeshCombiner = level.node->Add<MeshCombinerQuenby>();
    // One bit for each unlocked site, at the position of its number: site 3 sets the value 8.
    // Number 0 is passed over, so bit 0 isn't set here.
    for (int i = 1; i < static_cast<int>(SiteId::COUNT); i++)
        if (DataHandler::instance->IsSiteUnlocked(static_cast<SiteId>(i))) level.unlockedSitesFlag.bits |= 1 << i;
}

// Ground height and block order must be settled before the site becomes the current one and the
// first blocks are laid. The template is known to exist, because Run has checked it.
SiteTemplate& LevelInitialization::ChooseSite() {
    level.InitializeState = 400;
    SiteTemplate& site = *SiteTemplate::Of(Session().levelStartingSite);
    LevelController::CurrentGroundY = level.BlockGenYPosition = site.GroundY();
    PrepareBlockOrder();
    level.InitializeState = 500;
    level.ChangeCurrentSiteTemplate(site);
    level.SetFogSiteTemplate(&site);
    level.BackgroundFollow();
    return site;
}

// A mission's first star may ask for certain blocks, in their order.
void LevelInitialization::PrepareBlockOrder() {
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    // A completion of 0 means that no star has been earned yet. Later attempts get the ordinary
    // random order.
    const bool predefined = mission && !mission->PredefinedBlocks.empty() && mission->completion == 0;
    const bool keep = Configs().HasFlag(GeneralFlag::KeepBlockRandomizationListBetweenRuns);
    for (int i = 1; i < static_cast<int>(SiteId::COUNT); i++) {
        SiteTemplate* site = SiteTemplate::Of(static_cast<SiteId>(i));
        if (!site) continue;
        site->predefinedBlocksUsed = PredefinedBlocksState::No;
        // The one case in which a site's list survives from the last run. With predefined blocks
        // the list is cleared even when the flag asks to keep it, as old entries would mix with
        // the mission's order.
        if (keep && !predefined) continue;
        site->ClearAvailableBlocks();
        if (!predefined) continue;
        site->predefinedBlocksUsed = PredefinedBlocksState::Yes;
        site->PrepareAvailableBlocks(RandomStream::Start, true, true);
        // None of the mission's blocks belongs to this site, so it is marked at once as done with
        // them.
        if (site->GetAvailableBlockCount() == 0) site->predefinedBlocksUsed = PredefinedBlocksState::StoppedUsing;
    }
}

void LevelInitialization::SetSpeedOfMission() {
    level.InitializeState = 700;
    const GeneralConfigsAsset& configs = Configs();
    const Mission* mission = GameplayHelpers::GetCurrentMission();
    if (!mission || !configs.HasFlag(GeneralFlag::PerMissionMinMaxSpeed)) return;
    // A speed of 0 means that the mission names none, and the default for the same star is taken.
    // The result is at least 1, and the statistic counts from 0: a speed of 4 is stored as 4 and
    // counted as 3, while 0 with a default of 0 gives 1 and 0.
    int speed = mission->GetMinSpeed(mission->completion);
    if (speed == 0) speed = configs.missionSettings.GetDefaultMinSpeed(mission->completion);
    level.BlockGenSpeedIncrease = static_cast<uint8_t>(std::max(speed, 1));
    Main::instance->RuntimeStatisticsValues->SetStat(StatValueKey::SpeedIncreaseCount, level.BlockGenSpeedIncrease - 1);
}

// ---------------------------------------------------------------------------------------------------- stocks and track

void LevelInitialization::QueueCollectablePools() {
    using enum LaneObjectType;
    struct Stock {
        LaneObjectType type;
        int count;
    };
    constexpr std::array Usual{Stock{Collectable_Coin, CoinsBeforeTheFirstBlocks},
                               Stock{Collectable_Magnet, 2},
                               Stock{Collectable_DoubleCoins, 2},
                               Stock{Collectable_FirstPerson, 2},
                               Stock{Collectable_Pogostick, 2},
                               Stock{Collectable_SuperHero, 2},
                               Stock{Collectable_SuperPowers, 2},
                               Stock{Collectable_PowerIcon, 5},
                               Stock{Collectable_EnergyIcon, 2}};
    constexpr int KindsOfPowerUps = 5;

    level.InitializeState = 800;
    std::vector<Stock> stocks(Usual.begin(), Usual.end());
    if (Session().MissionType == MissionType::None && Settings::features().disablePowerupLimits)
        stocks.push_back({Collectable_VillainToken, 5});
    level.InitializeState = 900;
    const LaneObjectType target = ResLoad::instance->GetCurrentMissionTargetType();
    auto isTarget = [target](const Stock& stock) { return stock.type == target; };
    // The target is added only if the list lacks it, since a second entry would load and pool the
    // same type twice. A mission for coins therefore keeps the 100 of the usual stock instead of
    // adding 5.
    if (target != None && std::none_of(stocks.begin(), stocks.end(), isTarget)) stocks.push_back({target, 5});

    // Power-ups get their five templates but no pool in this method.
    QueueSeries(level.MyJobQueue, Collectable_PowerUp, KindsOfPowerUps);
    // Two loops rather than one, so that all templates stand in the queue ahead of the pools that
    // are made from them.
    for (const Stock& stock : stocks) QueueSeries(level.MyJobQueue, stock.type, 1);
    for (const Stock& stock : stocks)
        level.MyJobQueue.AddJob(std::make_shared<CollectablePoolCreateJob>(stock.type, stock.count, level.node));
}

// The mission's event names them. They lie in a folder of their own, and nowhere else.
Routine LevelInitialization::LoadMissionObjects() {
    level.InitializeState = 910;
    // Paths left over from an earlier mission would otherwise be loaded too.
    level.MissionPrefabPaths.clear();
    const Vantor::Input::ID event = GameplayHelpers::GetCurrentMission()->MissionEvent;
    if (event != Vantor::Input::ID::None) UiEventService::Get().DefaultBehaviour(event, "", level.node);
    level.InitializeState = 920;
    // The list is moved out of the level before the first wait. The loop then walks over its own
    // copy, which a change to the member can't disturb, and the member is left empty.
    for (const std::string& path : std::exchange(level.MissionPrefabPaths, {})) {
        // Paths are joined to the mission folder, so one that starts at the root or contains two
        // dots in a row is skipped.
        if (path.starts_with('/') || path.find("..") != std::string::npos) continue;
        auto load =
            ResLoadBase::LoadBundleAssetAsync(ResLoad::instance->missionsAsset->missionAssetsPath + path, TemplateEnding, 0, 1);
        co_await Until([load] { return load->IsDone(); });
        // With several paths, each object that loads takes the place of the one before in this
        // member, so the last one is shown. A path without a template changes nothing.
        if (load->GetTransform()) level.missionObject = Instantiate(load->GetTransform())->Get<MissionObject>();
    }
}

// Returns the length of track that was queued, which Run compares with the minimum. A spawner that
// returns nothing adds no length but uses up a try, so the loop ends after 22 rounds even if no
// block fits. With a minimum of 100 and blocks of 30, the first block and three more give 120.
float LevelInitialization::QueueFirstBlocks(SiteTemplate& site) {
    constexpr int MostTries = 22;

    const BlockOrder order{.queue = level.MyJobQueue, .stream = RandomStream::Start};
    float length = 0;
    if (auto first = BlockSpawner::QueueBlock(order, site, 0)) length = first->GetLength();
    for (int i = 0; i < MostTries && length < GameConstants::MinimumBlockGenerationDistance; i++)
        if (auto next = BlockSequencer::QueueNextBlock(order, *level.CurrentSiteTemplate, true)) length += next->GetLength();
    return length;
}

// The pools hang under goEffects, so CreateContainers must have run before.
void LevelInitialization::CreateEffectPools() {
    using enum EffectId;
    struct Stock {
        EffectId effect;
        int count;
    };
    // As many as may be seen at once: a row of coins that a magnet pulls in, and all that a power boom throws aside.
    for (const Stock& stock :
         {Stock{Collect_Coin, 16}, Stock{Effect_Collect_Powerup, 3}, Stock{Character_Hit, 3},
          Stock{Effect_Character_Obstacle_Collision_01, 3}, Stock{Effect_Lawnmower_GrassTrail, 3},
          Stock{Effect_Trick_Get_Vehicle, 1}, Stock{Effect_Trick_Performed_BASIC, 1}, Stock{Effect_Trick_Performed_GREAT, 1},
          Stock{Effect_Trick_Performed_PERFECT, 1}, Stock{Effect_Trick_Trail_BASIC, 1}, Stock{Effect_Trick_Trail_GREAT, 1},
          Stock{Effect_Trick_Trail_PERFECT, 1}, Stock{Effect_ObstacleDestroy_Shockwave, 1}, Stock{Effect_Rocket_Fire, 1},
          Stock{Effect_SpeedLines_in_Space, 1}, Stock{Effect_Scooter_Fire, 1}, Stock{Effect_Character_Power_Boom, 8}})
        level.CreateEffectPool(stock.effect, stock.count, level.goEffects.Get(), stock.count);
}

// Nobody sees these frames: they last as long as there is work, and what it waits for is read meanwhile.
bool LevelInitialization::FinishJobs() {
    constexpr double BusySeconds = 0.05;  // at most, for the window has to answer
    constexpr float ShortShare = 1;       // as if this frame had been busy already: what is read is taken up between two shares
    const double end = Time::RealNow() + BusySeconds;
    do {
        level.RunJobQueue(ShortShare);
        if (level.MyMeshCombiner) level.MyMeshCombiner->GoOn();
        ReadTemplates();
    } while (!level.MyJobQueue.IsIdle() && Time::RealNow() < end);
    level.CheckEnablePathSliceBuilder();
    return level.MyJobQueue.IsIdle();
}

// ---------------------------------------------------------------------------------------------------- he comes

void LevelInitialization::LightRunner(float share) {
    const Light* light = level.SceneDirectionalLight.Get();
    if (!light || !level.MainCharacterController) return;
    auto shining = [](const Color& color, float intensity) {
        return Color(color.r * intensity, color.g * intensity, color.b * intensity, color.a * intensity);
    };
    level.MainCharacterController->SetLightingValuesLerpFromMenu(Vector4(light->node->Forward(), 0),
                                                                 shining(light->color, light->intensity),
                                                                 shining(light->ambientColor, light->ambientIntensity), share);
}

void LevelInitialization::SetOff() {
    constexpr float UntilHeIsFollowed = 0.7f;  // share of his first steps

    MainCharacterController& runner = *level.MainCharacterController;
    const float steps = runner.PlayAnimation("MoveToPos", "Super_Zuz_MM_Move_To_Position");
    // Game time is still 0, and without this he would stand frozen in his first pose.
    runner.SetIgnoresTimeScale(true);
    runner.SetTrigger(RunnerParameters::PrepareID);
    // The length is a parameter and not a capture: the lambda is gone after this statement, while
    // a routine keeps its own copy of its parameters. Real seconds are used as game time stands
    // still. For steps of 2 seconds the camera changes after 1.4.
    ownRoutines.Start([](float seconds) -> Routine {
        co_await RealSeconds(seconds);
        CameraController::instance->ActivateMiddleCamera();
    }(UntilHeIsFollowed * steps));
}

Routine LevelInitialization::RunIn() {
    // The wait for the camera ends early only when both limits are passed. At 60 frames a second
    // that is after about 5 seconds, at 20 it takes 151 frames, or about 7.5 seconds. A single
    // long frame counts as 0.33 at most, so one stall can't use up the patience.
    constexpr float Patience = 5, LongestFrame = 0.33f;  // seconds
    constexpr int LeastFrames = 150;                     // that it lasts too

    const CameraController& rig = *CameraController::instance;
    LoadingScreenBase* screen = LoadingScreenBase::_instance.Get();
    if (screen && screen->LoadingScreenVisible()) screen->LerpScreenDarkenBlackToTransparent(ClearingSeconds, true);
    float left = Patience;
    // SetOff's side routine switches to the middle camera some time later, so at first this waits
    // for the switch itself and then for the blend to end.
    for (int frames = 0; rig.ActiveCamera != rig.Middle || rig.cameraBrain->IsBlending(); frames++) {
        if (left < 0 && frames > LeastFrames) break;
        co_await NextFrame();
        // Keeps the second half of the coins coming while he is on his way.
        level.RunJobQueue(0);
        left -= std::min(LongestFrame, Time::UnscaledDelta());
    }
    // What came along from the menu has its own end, and his light changes with it.
    for (bool isBusy = true; isBusy;) {
        isBusy = false;
        float share = 0;
        for (const Ref<Node>& thing : Main::instance->LoadingScreenObjects) {
            auto* animator = thing ? thing->Get<StateMachine>() : nullptr;
            if (!animator || !animator->Controller()) continue;
            // These animators come from the menu and would stand still at a time scale of 0.
            animator->unscaledTime = true;
            // An animator that is still off gets started here, and as it is on from then on, the
            // door is heard once for each.
            if (!animator->IsEnabled()) {
                animator->SetEnabled(true);
                AudioSystem::Play(SoundEffectId::OpenDoor);
            }
            // This goes past 1 when a clip has played through, so reaching 1 counts as finished
            // even if the clip repeats.
            const float played = animator->CurrentState().normalizedTime;
            isBusy |= played < 1 || animator->IsInTransition();
            // The light follows whichever animation is furthest along, and the share is capped at
            // 1 below.
            share = std::max(share, played);
        }
        if (!isBusy) break;
        LightRunner(std::min(share, 1.0f));
        co_await NextFrame();
        level.RunJobQueue(0);
    }
    // Sets the final light in any case, also when there was no animation to wait for. Only then
    // may time go on.
    LightRunner();
    LetTimeGoOn();
}

Routine LevelInitialization::LandFromAbove() {
    MainCharacterController& runner = *level.MainCharacterController;
    CameraController& rig = *CameraController::instance;
    Main::instance->DestroyLoadingScreenObjects();
    // He is centred and put on the ground, but keeps his z, which a start offset may have changed.
    runner.node->SetPosition({0, LevelController::GetGroundYPos(), runner.node->Position().z});
    rig.runningCameraDolly->TriggerAll(true);
    // The camera has to jump to its place behind the dark picture, not glide there. Two frames
    // pass before the usual blends return, so that the cut can take effect.
    rig.cameraBrain->blends = rig.cutAllBlends;
    rig.ActivateMiddleCamera();
    // Stays empty when particle effects are disabled. The wait below allows for that, and
    // HitGround is handed the empty pointer.
    std::shared_ptr<BundleAssetLoad> landing;
    if (!Settings::features().DisableParticleEffects)
        landing = ResLoadBase::LoadBundleAssetAsync(SuperHeroController::LandingClouds, TemplateEnding, 0, 1);
    for (int i = 0; i < 2; i++) {
        co_await NextFrame();
        level.RunJobQueue(0);
    }
    rig.cameraBrain->blends = rig.defaultCustomBlends;
    LightRunner();
    // The fall would stutter or lack its clouds if it began earlier, so the picture stays dark
    // until clouds and panels are loaded.
    while ((landing && !landing->IsDone()) || PanelService::Get().IsLoadingPanels()) {
        co_await NextFrame();
        level.RunJobQueue(0);
    }

    // While he falls, the picture clears.
    constexpr float InTheDark = 0.7f, Crouching = 0.1f;  // shares of his fall, which begins unseen, and of his getting up
    constexpr std::string_view Falling = "Super Hero Land Phase 1";
    const CharacterInfoAsset& clips = *ResLoad::instance->characterInfoAsset;
    auto lengthOf = [&](CharacterAnimation animation) {
        const std::shared_ptr<AnimationClip> clip = clips.GetAnimationClip(runner.currentCharacter, animation);
        // A character without such a clip gets a length of 0, which shortens the loop below or
        // skips it altogether.
        return clip ? clip->length : 0;
    };
    // With a fall of 1 second and a rise of 2, the whole is 1.2. As the fall begins at its share
    // of 0.7, the loop then lasts half a second.
    const float fall = lengthOf(CharacterAnimation::SHL_Part_3_Phase_1_Landing);
    const float whole = fall + Crouching * lengthOf(CharacterAnimation::SHL_Part_3_Phase_2_Landing);
    // Must come before the loop, which adds up scaled time. While the player has paused, elapsed
    // stands still and the loop simply waits.
    LetTimeGoOn();
    runner.EnableCharacter();
    level.ChangeGameMode(GameMode::SuperHero, 0);
    runner.ResetTriggers();
    // The animation alone moves him until he has landed, and full control returns after the loop.
    runner.SuperHeroRunner->ControlState = ControlStateFlags::AnimationControl;
    runner.MyAnimator->Play(Falling, 0, InTheDark);
    DebugLog::Log("LevelController", "super hero effect");
    if (LoadingScreenBase* screen = LoadingScreenBase::_instance.Get())
        screen->LerpScreenDarkenBlackToTransparent(ClearingSeconds, true);
    runner.EnableShadow(runner.node->Position());
    auto* shadow = runner.Shadow ? runner.Shadow->Get<ShadowController>() : nullptr;
    // Makes the impact happen once. The flag is flipped last in the condition below, so a pause
    // delays the impact instead of using it up.
    bool touchedGround = false;
    // Starts at the same share of the fall as the animation, so that shadow and body stay in step.
    for (float elapsed = InTheDark * fall; elapsed < whole; elapsed += Time::Delta()) {
        // The lower bound prevents a division by zero when the fall has no clip.
        const float share = elapsed / std::max(fall, 0.01f);
        // The shadow grows as he nears the ground, from 0.71 at a share of 0.7 to about 1, and is
        // set to zero from the moment he is down.
        if (shadow) shadow->customScale = share < 1 ? Vector3(share + 0.01f) : Vector3(0);
        // Who has paused already sees and hears him land when the run goes on.
        if (share >= 0.5f && Time::Scale() > 0 && !std::exchange(touchedGround, true)) runner.SuperHeroRunner->HitGround(landing);
        co_await NextFrame();
        level.RunJobQueue(0);
    }
    if (shadow) shadow->customScale = Vector3(0);
    // The animator is told that the flight is over before control is given back and the game mode
    // ends.
    runner.SetBool(RunnerParameters::SuperHeroID, false);
    runner.SetBool(RunnerParameters::OnGroundId, true);
    runner.SuperHeroRunner->ControlState = ControlStateFlags::FullControl;
    level.EndGameMode(0);  // meters that a landing has paused go on
}

Routine LevelInitialization::ShowMissionObject() {
    constexpr Vector3 BesideIt(-2.36f, 0.046f, -0.175f);

    // Counts game time, which already runs here, so a pause stretches the wait. The object may
    // have gone in the meantime, hence the second check.
    co_await Seconds(level.missionObject->startAnimDuration);
    if (!level.missionObject) co_return;
    for (const Ref<Node>& prop : level.missionObject->startProps)
        if (prop) Destroy(prop.Get());
    if (level.missionObject->prop) level.missionObject->prop->SetLocalPosition(BesideIt);
}

// Common end of both arrivals. From here runner and camera follow the time scale again, so that a
// pause holds them too.
void LevelInitialization::StartRun() {
    level.InitializeState = 9000;
    BackgroundLoading::priority = GameConstants::defaultbgLoadingPrio;
    MainCharacterController& runner = *level.MainCharacterController;
    runner.trackStuntLaneMisses = DataHandler::instance->IsStuntsUnlocked();
    runner.EnableCharacter();
    runner.SetIgnoresTimeScale(false);
    CameraController::instance->cameraBrain->ignoresTimeScale = false;
    runner.SetTrigger(RunnerParameters::RunId);
    // Not yet the final value: Run still has to wait for the coins and clear away the menu.
    level.InitializeState = 10000;
}

}  // namespace game
