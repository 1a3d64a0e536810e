/*
 * Drives the game from frame to frame and from scene to scene. Tick measures the frame, answers
 * the back key, counts down the ignored pause and runs what other threads have queued. loadLevel
 * and loadMenu start routines that change scenes through LoadScene, which holds a new scene back
 * until CanActivateScene allows it; a level that fails to load leads into loadMenu. These flows
 * run in ownRoutines, because CleanRunValuesRoutine kills what is in the shared scheduler.
 * ResStartLoad links them: with it Tick times the loading, and MenuLoading sees that a new run has
 * taken over.
 */
#include "game/app/MainBase.h"

#include <deque>
#include <mutex>

#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/graphics/ShaderValues.h"
#include "engine/input/Input.h"
#include "engine/platform/Application.h"
#include "engine/scene/World.h"
#include "game/app/ApplicationReload.h"
#include "game/app/Loading.h"
#include "game/app/LoadingScreen.h"
#include "game/app/RuntimeStatistics.h"
#include "game/app/services/DebugService.h"
#include "game/app/services/InputService.h"
#include "game/app/services/NetworkService.h"
#include "game/app/services/PanelService.h"
#include "game/app/services/PlayerDataService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/app/services/UiEventService.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/ResLoadBase.h"
#include "game/foundation/tools/ClassName.h"

namespace game {

namespace {

constexpr std::string_view Name = "MainBase";
constexpr float PhysicsStep = 0.02f, SlowPhysicsStep = 0.001f;

std::mutex actionsLock;
std::deque<std::function<void()>> mainThreadActions;

// Whole milliseconds; what is left over counts in the next frame.
int ToMillis(float seconds, float& remainder) {
    // At 0.0167 seconds a frame, the first call gives 16 and leaves 0.7; the next one has 16.7 +
    // 0.7 = 17.4 and gives 17. Without the remainder the sum would fall behind the true time.
    float millis = seconds * 1000 + remainder;
    int whole = static_cast<int>(millis);
    remainder = millis - static_cast<float>(whole);
    return whole;
}

}  // namespace

void MainBase::OnCreate() {
    // Has to come first, for SetGameState reads and writes the state in this object.
    RuntimeStatisticsBaseValues = CreateRuntimeStatistics();
    SetGameState(GameState::Init);
    _instance = this;
    World::Persist(node);
    if (LoadingBase::_instance) ActiveCamera = LoadingBase::_instance->MyMainCamera;
    // The first executer's routines go to the shared scheduler, which CleanRunValuesRoutine
    // empties; the second one's go to a scheduler that the clean-up doesn't touch.
    if (skillExecuter) skillExecuter->routineScheduler = &Routines();
    if (skillExecuterNoKill) skillExecuterNoKill->routineScheduler = &noKillRoutines;
    DebugService::Get().AddWindow(node, false);
    RandomGenerator.SeedFromCrypto();
    currentCulture = GetCurrentCultureString();
}

UserData* MainBase::UserDataInstance() {
    return PlayerDataService::Get().GetUserData();
}

void MainBase::SetActiveCamera(Camera* camera, const Component& caller) {
    DebugLog::Log(Name, "SetActiveCamera changed by {}", ClassName(caller));
    ActiveCamera = camera;
}

std::string MainBase::GetCurrentCultureString() {
    std::string language = Application::LanguageCode(), country = Application::CountryCode();
    std::string culture = language.empty() ? "??" : language;
    return country.empty() ? culture : culture + "_" + country;
}

GameState MainBase::GetGameState() const {
    return RuntimeStatisticsBaseValues->GameState;
}

void MainBase::SetGameState(game::GameState state) {
    if (state == GetGameState()) return;
    DebugLog::Log(Name, "SetGameState from {} to {}", NameOf(GetGameState()), NameOf(state));
    RuntimeStatisticsBaseValues->GameState = state;
    InputService::Get().IgnoreAllCurrentTouches();
}

void MainBase::quit() {
    quitting = true;
    if (_instance) _instance->menuIsLoading = true;
    Application::Quit();
}

void MainBase::quit(const std::string& failure) {
    Application::Fail(failure);
    quit();
}

void MainBase::doApplicationReload() {
    Node::Make("Application reload")->Add<ApplicationReload>();
}

// ---------------------------------------------------------------------------------------------------- the frame

void MainBase::FirstUpdate() {
    ++DebugLog::FrameCount;
    byteFrameCounter = byteFrameCounter == 127 ? 1 : byteFrameCounter + 1;
    deltaTime = Time::Delta();
    deltaTimeMillis = ToMillis(deltaTime, deltaTimeMillisRemainder);
    unscaledDeltaTime = std::min(1.0f, Time::UnscaledDelta());
    unscaledDeltaTimeMillis = ToMillis(unscaledDeltaTime, unscaledDeltaTimeMillisRemainder);
}

// The timers before FirstUpdate ask Time directly, since deltaTime still holds the last frame's
// value there. When AnswerBackKey returns true, the loader gets no update, the ignored pause
// doesn't count down, and queued actions stay for a later tick.
void MainBase::Tick() {
    if (ResStartLoad) ResLoadTime += Time::Delta();
    if (GameStartTiming) GameTime += Time::Delta();
    if (slowTime) BlendTimeScale();

    customTime += Time::Delta();
    // Subtracting instead of setting 0 keeps the surplus: 100.01 goes on at 0.01.
    if (customTime >= 100) customTime -= 100;
    ShaderValues::Global().SetFloat(GameConstants::shader_id_customTime, customTime);

    FirstUpdate();
    if (AnswerBackKey()) return;
    if (ResLoadBase::_instance) ResLoadBase::_instance->FirstUpdate();
    CountDownIgnoredPause();
    RunMainThreadActions();
}

void MainBase::slowDownTime(float scale, float speed) {
    slowTime = true;
    slowTimeValue = scale;
    slowTimeLerpSpeed = speed;
}

void MainBase::BlendTimeScale() {
    // With speed 50 and a frame of 0.02 seconds, share is 1: the time scale goes half the way,
    // from 1 towards 0.2 that is 0.6, and the physics step goes all the way to 0.001.
    float share = Time::Delta() * slowTimeLerpSpeed;
    Time::SetScale(Lerp(Time::Scale(), slowTimeValue, share / 2));
    Time::SetPhysicsStep(Lerp(Time::PhysicsStep(), SlowPhysicsStep, share));
    // Within 0.1 of the target the slow motion is over, and scale and physics step jump back to
    // normal at once instead of blending back.
    if (std::abs(Time::Scale() - slowTimeValue) >= 0.1f) return;
    Time::SetScale(1);
    Time::SetPhysicsStep(PhysicsStep);
    slowTime = false;
}

// True when the key has to wait, for somebody has just used input: then the frame's other work waits too.
bool MainBase::AnswerBackKey() {
    if (!Input::WentDown(Key::Escape)) return false;
    if (InputService::Get().WasInputUsed()) return true;
    UiEventService::Get().EventReceivedTarget(Vantor::Input::ID::Button_Back, "", node);
    return false;
}

// A call with true starts the countdown anew: 120 seconds for an ad, 60 for a purchase, 30 for
// other reasons. A call with false ends it early; with the time at 0, CountDownIgnoredPause
// returns at once, so OnIgnorePauseEnded is left for a time that has run out.
void MainBase::ignoreApplicationPause(bool ignore, IgnorePauseReason reason) {
    _ignoreApplicationPause = ignore;
    if (!ignore) {
        _ignoreApplicationPauseTime = 0;
        NetworkService::Get().sendPing(0, nullptr, true);
        return;
    }
    _ignoreApplicationPauseReason = reason;
    _ignoreApplicationPauseTime = reason == IgnorePauseReason::ShowAd ? 120 : reason == IgnorePauseReason::InAppBilling ? 60 : 30;
}

void MainBase::CountDownIgnoredPause() {
    if (_ignoreApplicationPauseTime <= 0) return;
    // Unscaled, so slow motion doesn't prolong it. FirstUpdate caps the value, so one long frame
    // takes off at most 1 second.
    _ignoreApplicationPauseTime -= unscaledDeltaTime;
    if (_ignoreApplicationPauseTime > 0) return;
    _ignoreApplicationPause = false;
    OnIgnorePauseEnded(_ignoreApplicationPauseReason);
    _ignoreApplicationPauseReason = IgnorePauseReason::None;
}

void MainBase::CallOnMainThread(std::function<void()> action) {
    std::lock_guard guard(actionsLock);
    mainThreadActions.push_back(std::move(action));
}

void MainBase::RunMainThreadActions() {
    while (true) {
        std::function<void()> action;
        {
            // The lock covers the taking of an action, not its run. So an action may itself call
            // CallOnMainThread without locking the same mutex twice, and what it adds runs in this
            // same loop.
            std::lock_guard guard(actionsLock);
            if (mainThreadActions.empty()) return;
            action = std::move(mainThreadActions.front());
            mainThreadActions.pop_front();
        }
        try {
            action();
        } catch (...) {
            engine::Log::CurrentException("an action for the main thread");
        }
    }
}

// ---------------------------------------------------------------------------------------------------- scenes

bool MainBase::CanActivateScene() {
    bool isFading = LoadingScreenBase::_instance && LoadingScreenBase::_instance->darkenLerpEnabled;
    return !isFading && !(_instance && _instance->runValueCleanOngoing);
}

// The name is taken by value because the routine uses it after its waits, when a caller's string
// may be gone.
Routine MainBase::LoadScene(std::string scene) {
    DebugLog::Log(Name, "LoadScene start {}", scene);
    // Here loading and changing are one step, so the wait comes before it. The way below loads in
    // the background and holds back just the activation.
    if (LoadingBase::fastStartup || !LoadingBase::useAssetBundles) {
        co_await Until(CanActivateScene);
        if (ResLoadBase::_instance) ResLoadBase::_instance->ClearCaches();
        ResLoadBase::LoadBundledScene(scene);
        co_await NextFrame();
        DebugLog::Log(Name, "LoadScene done {}", scene);
        co_return;
    }
    std::shared_ptr<SceneLoad> load = ResLoadBase::LoadBundledSceneAsync(scene);
    load->allowActivation = false;
    // An extra delay, if the queue has one set: with 2 it lasts between 0.5 and 2 seconds.
    if (float slowest = ResLoadBase::asyncLoadQueue ? ResLoadBase::asyncLoadQueue->randomSlowLoad : 0; slowest > 0)
        co_await RealSeconds(Random::Float(slowest / 4, slowest));
    co_await NextFrame();
    if (ResLoadBase::_instance) ResLoadBase::_instance->ClearCaches();
    while (!load->IsDone()) {
        // Asked anew in each frame, so that a fade or clean-up that begins during the loading
        // still holds the scene back.
        load->allowActivation = CanActivateScene();
        co_await NextFrame();
    }
    sceneHasFailed = load->HasFailed();
    DebugLog::Log(Name, "LoadScene done {}", scene);
}

void MainBase::CleanRunValues() {
    Routines().Start(CleanRunValuesRoutine());
}

Routine MainBase::CleanRunValuesRoutine() {
    runValueCleanOngoing = true;
    if (skillExecuter) {
        skillExecuter->KillAllSkills();
        co_await NextFrame();
    }
    OnRunValuesCleaned();
    // Has to come before KillAll: this routine runs in that same scheduler and may not get any
    // further. Left set, the flag would keep CanActivateScene false.
    runValueCleanOngoing = false;
    Routines().KillAll();
}

void MainBase::loadMenu() {
    menuIsLoading = true;
    // LevelLoading sets this and comes here when it fails. Left true, MenuLoading would take it
    // for a new run and stop after the loading screen.
    ResStartLoad = false;
    UiEventService::Get().BlockFrameEvents();
    CleanRunValues();
    PanelService::Get().SetGraphicsRaycaster(false);
    // In ownRoutines, for the clean-up started above kills what runs in the shared scheduler.
    ownRoutines.Start(MenuLoading());
}

Routine MainBase::MenuLoading() {
    DebugLog::Log(Name, "MenuLoading start");
    const float fade = Configs().uiSettings.MenuLoadingScreenFadeDuration;
    // Read once before the first wait, so that the fade and the scene change go by the same
    // answer: the start-up skips both, a return to the menu needs them.
    const bool isStarting = static_cast<bool>(LoadingBase::_instance);
    if (LoadingScreenBase::_instance && !isStarting)
        LoadingScreenBase::_instance->LerpScreenDarkenTransparentToBlack(fade, false);
    DebugLog::InvokeCustomMetadataCallback();

    if (isStarting) {
        co_await Until(CanActivateScene);
    } else {
        SetGameState(GameState::LoadingScreen);
        co_await Ended(ownRoutines.Start(LoadScene("LoadingScreen")));
    }
    OnLoadingScreenLoaded();
    if (ResStartLoad) {  // the next run loads already, behind the same dark picture
        menuIsLoading = false;
        co_return;
    }
    co_await Ended(ownRoutines.Start(LoadScene("MainMenu")));
    SetGameState(GameState::MainMenu);
    if (RoutineHandle opening = OnMenuLoaded(); opening.IsRunning()) co_await Ended(opening);
    Time::SetScale(1);
    if (GetGameState() != GameState::MainMenu) {  // a run loads already
        menuIsLoading = false;
        co_return;
    }
    // The dark picture stays until the loader's queue is idle and no panel is loading, so the menu
    // appears complete.
    co_await Until([] {
        bool hasWork = ResLoadBase::_instance && !ResLoadBase::_instance->myJobQueue->IsIdle();
        return !hasWork && !PanelService::Get().IsLoadingPanels();
    });

    LoadingScreenBase* screen = LoadingScreenBase::_instance.Get();
    if (LoadingBase::_instance && screen) LoadingBase::_instance->DestroyLoadingCanvas();
    // The state is checked again because a run may have been started during the wait; then the
    // picture stays dark for its loading.
    if (screen && screen->LoadingScreenVisible() && GetGameState() == GameState::MainMenu)
        screen->LerpScreenDarkenBlackToTransparent(fade, true);
    menuIsLoading = false;
    DebugLog::Log(Name, "MenuLoading done");
}

void MainBase::loadLevel() {
    if (GetGameState() != GameState::MainMenu) return;
    // Set before the loading starts, so that a second call fails the check above and can't start
    // it twice.
    SetGameState(GameState::LoadingScreen);
    PanelService::Get().SetGraphicsRaycaster(false);
    UiEventService::Get().BlockFrameEvents();
    DebugService::Get().populateInGame();
    ownRoutines.Start(LevelLoading());
}

Routine MainBase::LevelLoading() {
    bool hasFailed = false;
    try {
        ResLoadTime = 0;
        ResStartLoad = true;
        engine::Log::Info("SDK：LevelStartLoading");
        co_await NextFrame();

        DebugLog::InvokeCustomMetadataCallback();
        if (RoutineHandle preparation = BeforeLevelLoad(); preparation.IsRunning()) co_await Ended(preparation);
        RuntimeStatisticsBaseValues->CommitToUserData(true, false);
        if (!Scenes::Current().ends_with("/LoadingScreen.scene")) co_await Ended(ownRoutines.Start(LoadScene("LoadingScreen")));
        if (!LoadingBase::fastStartup) {
            Assets::UnloadUnused();
            PlayerDataService::Get().QueueSave();
        }
        co_await Ended(ownRoutines.Start(LoadScene("Level")));
        if (quitting) co_return;
        // Thrown so that an unreadable scene takes the same way as other errors here: it is
        // logged, then loadMenu follows.
        if (sceneHasFailed) throw std::runtime_error("the scene of the level can't be read");

        AfterLevelLoad();
        ResStartLoad = false;
        // Cuts to hundredths: 12.3456 becomes 12.34.
        ResLoadTime = std::floor(ResLoadTime * 100) / 100;
        engine::Log::Info("SDK：LevelEndLoading");
        engine::Log::Info("SDK：ResLoadTime  {}", ResLoadTime);
        JsonMap report;
        report["scene"] = GameStartType;
        report["load_time"] = ResLoadTime;
        SdkService::Get().DoEventMultiple("LevelStart", report);
        GameTime = 0;
        GameStartTiming = true;
        IsResurrection = false;
    } catch (...) {
        engine::Log::CurrentException("the loading of the level");
        hasFailed = true;
    }
    if (hasFailed) loadMenu();  // nobody could go on behind the dark picture
}

}  // namespace game
