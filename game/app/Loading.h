// Loading: the start of the program, from the first scene to the menu.
//
// It shows the splash screen, opens what the game needs stage by stage, and ends itself when the menu is up. The stages, and
// how long they took, stand in the log.
#pragma once

#include <array>
#include <memory>
#include <string>

#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/graphics/Camera.h"
#include "engine/routine/Routine.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "game/foundation/Namespace.h"

namespace game {

// Each is recorded when it ends. Nothing records AccountCreated and GooglePlayLinked.
ENGINE_ENUM(LoadProgressStage, int32_t, Start, LoadDatabase1, LoadDatabase2, InitSceneLoadDone, InitSceneActivated,
            ConnectedToServer, AccountCreated, GooglePlayLinked, MainMenuActivated, Done)

struct LoadStageTiming {
    int estimatedMillis = 0;
    int actualMillis = 0;
    float weight = 0;  // share of the progress bar
};

class LoadingBase : public Component {
public:
    static inline Ref<LoadingBase> _instance;  // there while the program starts
    // Scenes are read in the background. Without bundles, or for a fast start, they are read at once: then the picture stands
    // still meanwhile.
    static inline bool useAssetBundles = true, fastStartup = false;

    Ref<Camera> MyMainCamera;  // the first scene's
    // Two levels below the loading canvas.
    Ref<Slider> LoadingSlider;
    Ref<Node> logos;  // plays the splash
    bool printLoadTimes = false;
    bool newAccountCreated = false;  // at the server, meanwhile
    FIELDS(LoadingSlider, logos, printLoadTimes)

    void DestroyLoadingCanvas();

    // Reports what the engine's log says of errors, as long as ExceptionsToLog lasts. Any thread. The log isn't told to call it:
    // what matters is reported where it happens.
    static void ForwardError(Log::Kind kind, const std::string& message, const std::string& stack);

    // ---- progress
    LoadProgressStage CurrentProgress = LoadProgressStage::Start;  // the last one that has ended
    void LoadDone(LoadProgressStage stage);
    float GetProgressIncrement(LoadProgressStage stage) const { return stageTimings[EntryOf(stage)].weight; }
    int GetEstimatedMillis(LoadProgressStage stage) const { return stageTimings[EntryOf(stage)].estimatedMillis; }

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

protected:
    virtual void SetStageEstimates() = 0;  // in stageTimings
    virtual Routine LoadSaveDataRoutine() = 0;
    virtual void ApplySoundSettings();  // the player's switches
    virtual bool WaitForServerConnection() const { return false; }

    // Without an entry of their own, stages share the first one.
    static size_t EntryOf(LoadProgressStage stage) {
        bool hasOwn = stage >= LoadProgressStage::LoadDatabase1 && stage <= LoadProgressStage::MainMenuActivated;
        return hasOwn ? static_cast<size_t>(stage) : 0;
    }
    std::array<LoadStageTiming, 9> stageTimings;
    bool logoAnimationOngoing = false;

private:
    Routine BootSequenceRoutine();
    Routine LogoAnimationRoutine();
    bool TryOpenDebugWindow();
    bool LoadFeatures();
    bool LoadTranslations();
    void StartNetwork();
    void PrintLoadTimes() const;

    RoutineScheduler ownRoutines;
    float SliderValue = 0;      // what the stages that have ended add up to
    double TimeEnterState = 0;  // when the running stage began
    float loadTime = 0;         // seconds
};

class Loading final : public LoadingBase {
public:
    static constexpr const char* FirstScene = "Scenes/First.scene";  // built in

    Ref<Image> splashScreenImage, localizedLogoImage;
    float animationPauseFrame = 145;  // at which the splash waits for the database
    FIELDS_OF(LoadingBase, splashScreenImage, localizedLogoImage, animationPauseFrame)

    void OnStart() override;
    void OnLateUpdate() override;
    void OnDisable() override;

    // Asks the player, and waits until he has answered.
    static Routine ShowAgeGate();

private:
    void SetStageEstimates() override;
    Routine LoadSaveDataRoutine() override;
    void ApplySoundSettings() override;

    void ChooseLogo();
    enum class LogoPause { Running, Held, Released };

    LogoPause logoPauseState = LogoPause::Running;
    std::string logoLanguage;                // empty until it is chosen
    std::shared_ptr<AssetRead> logoRequest;  // of the logo in that language
};

}  // namespace game
