/*
 * Runs the start of the game as one long routine: database, asset bundles, the "init" scene,
 * features, translations, save data, network and menu, in an order in which later steps use what
 * earlier ones loaded. Each finished stage calls LoadDone, which moves the progress on; OnUpdate
 * turns that into the movement of the bar. Beside it a second routine plays the logo, and
 * OnLateUpdate may stop time for it until the logo in the right language is there. LoadingBase
 * holds the sequence, while Loading adds the estimates, the reading of the save, the music and the
 * splash.
 */
#include "game/app/Loading.h"

#include <algorithm>

#include "engine/animation/ClipPlayer.h"
#include "engine/assets/BackgroundLoading.h"
#include "engine/assets/TextAsset.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/platform/Application.h"
#include "engine/scene/World.h"
#include "engine/ui/EventSystem.h"
#include "game/app/AudioHandler.h"
#include "game/app/AudioSystem.h"
#include "game/app/MainBase.h"
#include "game/app/Settings.h"
#include "game/app/services/DatabaseService.h"
#include "game/app/services/DebugService.h"
#include "game/app/services/InputService.h"
#include "game/app/services/NetworkService.h"
#include "game/app/services/PanelService.h"
#include "game/app/services/PlayerDataService.h"
#include "game/app/services/RenderService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/foundation/CoreHooks.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/ResLoadBase.h"
#include "game/texts/LocalizationTexts.h"

namespace game {

namespace {

// The publisher's side is no reason not to play.
template <class Work>
void TellSdk(Work work) {
    // Fetching the service is inside the try as well, so a failure there is also only logged and
    // the start goes on.
    try {
        work(SdkService::Get());
    } catch (...) {
        engine::Log::CurrentException("a call of the publisher's SDK at the start");
    }
}

// Sends one event "Load" with a single entry, for example load_time with 7.38.
void ReportLoad(const char* what, const JsonValue& value) {
    JsonMap report;
    report[what] = value;
    TellSdk([&](SdkService& sdk) { sdk.DoEventMultiple("Load", report); });
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- progress

void LoadingBase::OnCreate() {
    _instance = this;
    DebugLog::ExceptionsToLog = 10;
    // Has to come before the sum: the weights are shares of the total, so at least one estimate
    // must be above 0.
    SetStageEstimates();
    float sum = 0;
    for (const LoadStageTiming& timing : stageTimings) sum += static_cast<float>(timing.estimatedMillis);
    for (LoadStageTiming& timing : stageTimings) timing.weight = static_cast<float>(timing.estimatedMillis) / sum;
    // The bar and this object must survive the loading of the "init" scene, which happens in the
    // middle of the boot routine.
    World::Persist(node);
    World::Persist(LoadingSlider->node);
}

// Stages have to be reported in their order, because OnUpdate takes the next one to be the current
// one plus 1. The whole weight is added however long the stage took, so a wrong estimate does not
// shift the later ones.
void LoadingBase::LoadDone(LoadProgressStage stage) {
    LoadStageTiming& timing = stageTimings[EntryOf(stage)];
    timing.actualMillis = static_cast<int>((Time::RealNow() - TimeEnterState) * 1000);
    CurrentProgress = stage;
    TimeEnterState = Time::RealNow();
    SliderValue += timing.weight;
}

void LoadingBase::OnUpdate() {
    if (!MainBase::_instance) MainBase::FirstUpdate();
    loadTime += Time::Delta();
    if (!LoadingSlider) return;
    if (CurrentProgress == LoadProgressStage::MainMenuActivated) return LoadingSlider->SetValue(1);

    auto next = static_cast<LoadProgressStage>(static_cast<int>(CurrentProgress) + 1);
    float passed = static_cast<float>(Time::RealNow() - TimeEnterState) * 1000;
    auto estimate = static_cast<float>(GetEstimatedMillis(next));
    // Within a stage the bar creeps on with time and then waits at the stage's end: of 1270
    // estimated millis, 635 give a share of 0.5, and 3000 still give 1. A stage without an
    // estimate gives 0 instead of a division by zero.
    float share = estimate > 0 ? std::min(1.0f, passed / estimate) : 0;
    LoadingSlider->SetValue(SliderValue + GetProgressIncrement(next) * share);
}

void LoadingBase::DestroyLoadingCanvas() {
    if (!LoadingSlider) return;
    // Expects the slider exactly two levels below the node to remove. Clearing the reference makes
    // a second call do nothing and tells OnUpdate and the logo routine that the bar is gone.
    Destroy(LoadingSlider->node->Parent()->Parent());
    LoadingSlider = {};
}

void LoadingBase::PrintLoadTimes() const {
    std::string text = "load times";
    for (size_t i = 1; i < stageTimings.size(); i++)
        text += fmt::format("\n{} millis {}", NameOf(static_cast<LoadProgressStage>(i)), stageTimings[i].actualMillis);
    engine::Log::Info("{}", text);
}

void LoadingBase::ForwardError(Log::Kind kind, const std::string& message, const std::string& stack) {
    if (kind == Log::Kind::Information) return;
    // The counter and the report texts belong to the main thread. The lambda copies both strings,
    // as the references may be gone by the time it runs.
    if (!MainBase::IsMainThread()) return MainBase::CallOnMainThread([=] { ForwardError(kind, message, stack); });
    if (DebugLog::ExceptionsToLog < 1) return;
    // Counted before sending, so errors that the sending itself raises also use up the budget of
    // 10 and cannot go on forever.
    --DebugLog::ExceptionsToLog;
    MainBase::SendErrorMessageToServer(message, stack);
}

// ---------------------------------------------------------------------------------------------------- the stages

void LoadingBase::OnStart() {
    Node* events = Node::Make("EventSystem");
    MainBase::DummyEventSystemInstance = events->Add<EventSystem>();
    World::Persist(events);
    // The first stage is measured from here.
    TimeEnterState = Time::RealNow();
    if (Node* camera = World::FindTagged("MainCamera")) MyMainCamera = camera->Get<Camera>();
    ownRoutines.Start(BootSequenceRoutine());
}

Routine LoadingBase::BootSequenceRoutine() {
    engine::Log::Info("SDK：Init");
    BackgroundLoading::priority = LoadingPriority::High;
    // Two frames pass before the fingers and F12 are looked at. If the window opens, the start
    // stands still until it is closed.
    co_await NextFrame();
    co_await NextFrame();
    if (TryOpenDebugWindow()) co_await Until([] { return !DebugService::Get().HasWindow(); });

    ownRoutines.Start(LogoAnimationRoutine());
    // Runs beside the database stages and is awaited only after them, so both loads share the
    // time.
    RoutineHandle bundles = ownRoutines.Start(ResLoadBase::LoadBuiltinAssetBundles());
    node->SetTag("Untagged");
    Ref<Node> database = Node::Make("db");
    World::Persist(database.Get());
    if (ComponentType::Find("Database")) database->Add("Database");
    co_await Ended(DatabaseService::Get().StartLoad1());
    LoadDone(LoadProgressStage::LoadDatabase1);
    co_await Ended(DatabaseService::Get().StartLoad2());
    LoadDone(LoadProgressStage::LoadDatabase2);

    co_await Ended(bundles);
    engine::Log::Info("UnloadUnusedAssets");  // only says how far the start is: there is nothing to unload yet
    if (AudioHandler::Instance) {
        // Without a parent it cannot be destroyed along with one when the scene changes.
        AudioHandler::Instance->node->SetParent(nullptr);
        World::Persist(AudioHandler::Instance->node);
    }
    co_await Seconds(1.25);
    ResLoadBase::LoadBundledScene("init");
    LoadDone(LoadProgressStage::InitSceneLoadDone);
    co_await NextFrame();
    // The scene should have brought the main object by now. If not, the scene itself is named as
    // missing; otherwise an empty name means that nothing is.
    if (std::string missing = MainBase::_instance ? ResourceService::Get().FindMissingContent() : "init.scene";
        !missing.empty()) {
        MainBase::quit(CoreHooks::Get().damagedContent(missing));
        co_return;
    }

    // Comes before the network and the extra time of the splash, which are decided by the
    // features.
    if (!LoadFeatures()) co_return;
    InputService::Get().Warmup();
    co_await Ended(RenderService::Get().StartShaderWarmup());
    // Must be done before the save is read, since the message about a save that takes too long is
    // a translated text.
    if (!LoadTranslations()) co_return;
    co_await Until([] { return ResourceService::Get().IsFirstLoadDone(); });
    if (ResLoadBase::_instance) database->SetParent(ResLoadBase::_instance->node);
    co_await Ended(ownRoutines.Start(LoadSaveDataRoutine()));
    // The qualified name passes over the override in Loading, which would start the music. The
    // save has to be read first, because the switches are the player's.
    LoadingBase::ApplySoundSettings();  // the music still waits for the menu
    LoadDone(LoadProgressStage::InitSceneActivated);

    StartNetwork();
    if (WaitForServerConnection()) co_await Until([] { return NetworkService::Get().canSendPackets(); });
    SettingsBase::_instance->saveDataLoaded(true, true, true);
    DebugLog::InvokeCustomMetadataCallback();
    LoadDone(LoadProgressStage::ConnectedToServer);
    if (float extra = Settings::features().SplashScreenExtraTime; extra > 0.1f) co_await RealSeconds(extra);

    // The player is asked for his age once.
    PlayerDataService& player = PlayerDataService::Get();
    // Only 0 is replaced; once -2 or another value is saved, later starts leave it alone.
    if (player.GetInt(IntValueKey::UserAge) == 0) player.SetInt(IntValueKey::UserAge, -2);
    DebugLog::InvokeCustomMetadataCallback();
    SettingsBase::_instance->saveDataLoaded(false, false, false);
    co_await Ended(ownRoutines.Start(MainBase::_instance->MenuLoading()));
    // Waits until the menu has loaded, so that what it uses is in use and only leftovers of the
    // start are dropped.
    std::shared_ptr<AssetRead> unloading = Assets::UnloadUnused();
    co_await Until([unloading] { return unloading->IsDone(); });
    DebugLog::InvokeCustomMetadataCallback();
    BackgroundLoading::priority = LoadingPriority::Normal;
    // This time the override is called, and the music begins.
    ApplySoundSettings();

    _instance = {};
    LoadDone(LoadProgressStage::MainMenuActivated);
    if (printLoadTimes) PrintLoadTimes();
    LoadDone(LoadProgressStage::Done);
    // Cuts to two decimals without rounding up: 7.389 becomes 7.38.
    loadTime = std::floor(loadTime * 100) / 100;
    engine::Log::Info("SDK：InitEnd");
    ReportLoad("load_time", loadTime);
    Destroy(node);
    DestroyLoadingCanvas();
}

// Three fingers on the screen or F12 held, in builds that have the window.
bool LoadingBase::TryOpenDebugWindow() {
    const bool isAskedFor = Input::Touches().size() >= 3 || Input::IsDown(Key::F12);
    if (!Settings::features().debug_window || !isAskedFor) return false;
    DebugService::Get().AddWindow(node, true);
    return true;
}

Routine LoadingBase::LogoAnimationRoutine() {
    Ref<ClipPlayer> player = logos ? logos->Get<ClipPlayer>() : nullptr;
    if (!player) co_return;
    // OnLateUpdate works only while this is set. The loop below looks at the slider and the player
    // again in each frame, as both can be destroyed while it waits.
    logoAnimationOngoing = true;
    player->Play();
    while (LoadingSlider && player && player->IsPlaying()) co_await NextFrame();
    logoAnimationOngoing = false;
}

// On failure the quit is already asked for, and false makes the boot routine end at once, before
// anything reads the features.
bool LoadingBase::LoadFeatures() {
    auto features = ResLoadBase::LoadBundleAsset<FeatureOnOff>("XFiles/Features", ".asset", 0);
    if (features)
        SettingsBase::_instance->UseFeatures(features);
    else
        MainBase::quit(CoreHooks::Get().damagedContent("Features.asset"));
    return features != nullptr;
}

bool LoadingBase::LoadTranslations() {
    auto table = ResLoadBase::LoadBundleAsset<TextAsset>("XFiles/translations", ".txt", 0);
    if (!table) {
        MainBase::quit(CoreHooks::Get().damagedContent("translations.txt"));
        return false;
    }
    const LocalizationTexts& texts = LocalizationTexts::Create(table->text);
    std::string language = SettingsBase::_instance->GetSettingDevice(DeviceKey::Lang);
    // The language of the device setting wins if the table has it, else that of the system is
    // taken. The choice is not written back to the setting here.
    if (!texts.HasLanguage(language)) language = NameOf(Application::SystemLanguage());
    int column = texts.GetLanguageIndex(language);
    engine::Log::Info("sLang {} loadedLang {}", language, column);
    SettingsBase::_instance->langIndexChanged(column);
    return true;
}

void LoadingBase::StartNetwork() {
    NetworkService& network = NetworkService::Get();
    if (Settings::features().networking)
        network.startConnecting();
    else if (Node* handler = network.GetNode())
        Destroy(handler);
}

void LoadingBase::ApplySoundSettings() {
    AudioSystem* audio = AudioSystem::instance.Get();
    if (!audio) return;
    // Only ever switches off, so calling it twice during the start does no harm.
    if (!PlayerDataService::Get().isMusicEnabled()) audio->enableMusic(false, -1, ".wav");
    if (!PlayerDataService::Get().isEffectSoundsEnabled()) audio->enabledSounds(false);
}

// ---------------------------------------------------------------------------------------------------- the game's

// As measured on a desktop, so that the bar moves evenly.
void Loading::SetStageEstimates() {
    // Only the proportions count. With no other entries the sum is 1900, so the "init" scene takes
    // 1270 / 1900, about 0.67 of the bar, and the connection about 0.003.
    auto estimate = [this](LoadProgressStage stage, int millis) { stageTimings[EntryOf(stage)].estimatedMillis = millis; };
    estimate(LoadProgressStage::LoadDatabase1, 100);
    estimate(LoadProgressStage::LoadDatabase2, 50);
    estimate(LoadProgressStage::InitSceneLoadDone, 1270);
    estimate(LoadProgressStage::InitSceneActivated, 250);
    estimate(LoadProgressStage::ConnectedToServer, 5);
    estimate(LoadProgressStage::MainMenuActivated, 225);
}

void Loading::OnStart() {
    LoadingBase::OnStart();
    // Both calls share one guard: if Build throws, Login is left out, but the report below is
    // still tried.
    TellSdk([](SdkService& sdk) {
        sdk.Build();
        sdk.Login();
    });
    ReportLoad("first", 1);
}

Routine Loading::LoadSaveDataRoutine() {
    DatabaseService::Get().StartReadingSave();
    float seconds = 0;
    int frames = 0;
    while (!DatabaseService::Get().IsSaveRead()) {
        co_await NextFrame();
        // Unscaled, because the splash may have set the time scale to 0 meanwhile.
        seconds += Time::UnscaledDelta();
        frames++;
        // Both limits must be passed, so one frame that lasts 12 seconds does not end the game. At
        // 120 frames a second the 10 seconds decide; at 30 it takes the 601 frames, about 20
        // seconds.
        if (seconds >= 10 && frames > 600) {
            MainBase::quit(LocalizationTexts::GetText(TextId::txt_save_too_late));
            break;
        }
    }
    co_await NextFrame();
}

Routine Loading::ShowAgeGate() {
    // The panel is loaded in the background, so the loop also has to wait while it is loading, or
    // it would end before the panel appears.
    PanelService::Get().ShowGuiPanelAsync(PanelId::UiCanvas_AgeGate);
    while (PanelService::Get().isPanelActiveOrLoading(PanelId::UiCanvas_AgeGate)) co_await NextFrame();
}

// With the music of the menu.
void Loading::ApplySoundSettings() {
    // The call of the base follows in either case, as it also looks after the sound effects.
    if (AudioSystem::instance && PlayerDataService::Get().isMusicEnabled())
        AudioSystem::instance->playBackgroundMusic(MusicTrack::Menu, -1, ".wav", true);
    LoadingBase::ApplySoundSettings();
}

// ---------------------------------------------------------------------------------------------------- the splash

void Loading::OnLateUpdate() {
    if (!logoAnimationOngoing) return;
    // The language is not known before the second database stage, so both images are kept
    // invisible in each frame until then.
    if (CurrentProgress < LoadProgressStage::LoadDatabase2) {
        for (Image* image : {splashScreenImage.Get(), localizedLogoImage.Get()})
            if (image) image->color = {1, 1, 1, 0};
    } else if (logoLanguage.empty()) {
        ChooseLogo();
    }

    auto* player = logos->Get<ClipPlayer>();
    // Played seconds times the frame rate give the frame of the clip: 1.5 seconds at 30 are frame
    // 45. Holding and releasing are branches of one chain, so time stands still for at least one
    // frame.
    if (logoPauseState == LogoPause::Running && player->PlayedTime() * player->clip->frameRate >= animationPauseFrame) {
        logoPauseState = LogoPause::Held;
        // Stops everything that runs on scaled time, not just the logo.
        Time::SetScale(0);
    } else if (logoPauseState == LogoPause::Held && CurrentProgress >= LoadProgressStage::LoadDatabase2 && !logoRequest) {
        logoPauseState = LogoPause::Released;
        Time::SetScale(1);
    }

    if (!logoRequest || !logoRequest->IsDone()) return;
    auto logo = AssetAs<Sprite>(logoRequest->Result());
    // Cleared even if the image could not be read, since a pending request would keep the splash
    // held.
    logoRequest = nullptr;
    if (!logo || !localizedLogoImage) return;
    localizedLogoImage->sprite = logo;
    // A logo that comes before the pause frame makes the pause needless. A held splash must stay
    // Held here: the branch above releases it in the next frame and sets the scale back to 1,
    // which would not happen if the state were changed now.
    if (logoPauseState != LogoPause::Held) logoPauseState = LogoPause::Released;
}

// The menu may be there in the very moment in which the splash begins to wait. Then time has to go on for it.
void Loading::OnDisable() {
    // Time is touched only if the splash was what stopped it, and the new state keeps it from
    // being held again.
    if (std::exchange(logoPauseState, LogoPause::Released) == LogoPause::Held) Time::SetScale(1);
}

// English is what the image shows already.
void Loading::ChooseLogo() {
    logoLanguage = DatabaseService::Get().GetDeviceSetting(DeviceKey::Lang);
    // Also keeps the name from staying empty, so OnLateUpdate makes this choice only once. German,
    // for example, asks for "Sprites/SplashScreenLogo/German.png".
    if (logoLanguage.empty()) logoLanguage = "English";
    if (logoLanguage != "English") logoRequest = Assets::BuiltIn().ReadAsync("Sprites/SplashScreenLogo/" + logoLanguage + ".png");
}

}  // namespace game
