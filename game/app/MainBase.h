// MainBase: the object that holds the game together from scene to scene.
//
// It comes with the scene "init" and stays. It owns the state of the game and its statistics, measures the frame for all
// others, answers the back key, and leads from scene to scene: every way goes through the scene "LoadingScreen", behind a
// dark picture.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/MainThread.h"
#include "engine/graphics/Camera.h"
#include "engine/routine/Routine.h"
#include "engine/ui/EventSystem.h"
#include "game/app/ErrorReports.h"
#include "game/app/GameState.h"
#include "game/app/SkillExecuterBase.h"
#include "game/foundation/MTRandom.h"

namespace game {

class RuntimeStatistics;
class UserData;
struct AccountRecord;

// Why the program may lose its focus for a while without the player having left.
ENGINE_ENUM(IgnorePauseReason, int32_t, None, GooglePlayLogin, FacebookLogin, ShowAd, InAppBilling)

class MainBase : public Component, public ErrorReports {
public:
    static inline Ref<MainBase> _instance;

    // ---- what everybody shares
    static inline Ref<Camera> ActiveCamera;  // through which the player looks
    static inline Ref<EventSystem> DummyEventSystemInstance;
    static inline std::shared_ptr<AccountRecord> account;  // the current one
    static inline MTRandom RandomGenerator;                // for menus and the preparation of runs
    static UserData* UserDataInstance();

    static void SetActiveCamera(Camera* camera, const Component& caller);
    static bool IsMainThread() { return engine::IsMainThread(); }
    // From any thread: in the next tick, or in this one if it isn't over.
    static void CallOnMainThread(std::function<void()> action);

    // ---- the frame, for all who count time. Before this object exists, the start-up measures it.
    static void FirstUpdate();
    static inline float deltaTime = 0;          // seconds
    static inline int deltaTimeMillis = 0;      // over many frames they add up to the true time
    static inline float unscaledDeltaTime = 0;  // at most 1
    static inline int unscaledDeltaTimeMillis = 0;
    static inline float deltaTimeMillisRemainder = 0, unscaledDeltaTimeMillisRemainder = 0;  // left over for the next frame
    static inline uint8_t byteFrameCounter = 1;                                              // 1 to 127, then 1 again

    // ---- state
    game::GameState GetGameState() const;
    void SetGameState(game::GameState state);
    std::unique_ptr<RuntimeStatistics> RuntimeStatisticsBaseValues;
    std::string GameStartType;     // by which button the run was started
    bool GameStartTiming = false;  // whether GameTime runs
    float GameTime = 0;            // seconds of the run
    bool IsResurrection = false;   // the run goes on after its end
    std::string currentCulture;    // as it was when the program was seen last
    // "de_AT", "de", or "??" for an unknown language.
    static std::string GetCurrentCultureString();

    // ---- scenes
    bool menuIsLoading = false;
    // Does nothing outside the menu.
    void loadLevel();
    void loadMenu();
    // Waits behind fades and clean-ups, then changes the scene.
    Routine LoadScene(std::string scene);
    static bool CanActivateScene();
    // The last stage of the start-up, and the part of loadMenu that takes its time.
    Routine MenuLoading();

    // ---- the end of the program
    static inline bool quitting = false;
    static void quit();
    // With what is missing, which the player gets to read. The exit code is not 0, and nothing may be saved any more.
    static void quit(const std::string& failure);

    // ---- slow motion of the whole game: leads to that time scale, and from there back to 1
    void slowDownTime(float scale, float speed);

    // ---- a while in which losing the focus is no pause
    void ignoreApplicationPause(bool ignore, IgnorePauseReason reason);
    bool _ignoreApplicationPause = false;

    // ---- videos of the game's own: there are none
    bool IsAdAvailable() const { return false; }
    bool IsInterstitialAdAvailable(const std::string& /*placement*/) const { return false; }

    // Starts the program anew, without ending it.
    void doApplicationReload();

    Ref<SkillExecuterBase> skillExecuter;        // its skills end with the run
    Ref<SkillExecuterBase> skillExecuterNoKill;  // these go on
    FIELDS(skillExecuter, skillExecuterNoKill)

    // What the back key does.
    virtual void HandleEscapeButton() = 0;
    // Adds to the text about what is being loaded, and brings the other ones up to date.
    virtual void AppendErrorReportState(std::string& text) = 0;
    // There is nobody to send it to.
    virtual void SendErrorReport(const ErrorReport&) {}

    void OnCreate() override;

protected:
    void Tick();

    // ---- what the game adds. Where a routine is given back, the flow waits for it.
    virtual std::unique_ptr<RuntimeStatistics> CreateRuntimeStatistics() = 0;
    virtual RoutineHandle BeforeLevelLoad() = 0;
    virtual void AfterLevelLoad() = 0;
    virtual void CleanRunValues();
    virtual void OnRunValuesCleaned() = 0;
    virtual void OnLoadingScreenLoaded() = 0;
    virtual RoutineHandle OnMenuLoaded() = 0;
    virtual void OnIgnorePauseEnded(IgnorePauseReason reason) = 0;

    // Those of the shared scheduler end with the run, these don't.
    bool sceneHasFailed = false;  // the one that was loaded last
    RoutineScheduler ownRoutines;

private:
    void BlendTimeScale();
    bool AnswerBackKey();
    void CountDownIgnoredPause();
    static void RunMainThreadActions();
    Routine CleanRunValuesRoutine();
    Routine LevelLoading();

    RoutineScheduler noKillRoutines;  // of skillExecuterNoKill
    float customTime = 0;             // the shaders' clock, from 0 to 100 seconds
    bool runValueCleanOngoing = false;
    bool ResStartLoad = false;  // whether ResLoadTime runs
    float ResLoadTime = 0;      // seconds that the level takes to load

    bool slowTime = false;
    float slowTimeValue = 1, slowTimeLerpSpeed = 50;

    float _ignoreApplicationPauseTime = 0;  // seconds left
    IgnorePauseReason _ignoreApplicationPauseReason = IgnorePauseReason::None;
};

}  // namespace game
