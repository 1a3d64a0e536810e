/*
 * Applies the program's switches, language and window mode, and leads from loaded save data to a
 * running session. OnCreate must come first, since it puts the feature switches in place that
 * later calls dereference. saveDataLoaded then brings the player's data up to date, saves it if it
 * changed, applies the client configurations, opens the session once and starts PluginInitRoutine,
 * which sets pluginsInitialized a frame later. It can be called again after further loads, and its
 * flags decide which of these steps are taken.
 */
#include "game/app/Settings.h"

#include "engine/input/Input.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Window.h"
#include "engine/scene/World.h"
#include "game/app/FillCoreHooks.h"
#include "game/app/services/DatabaseService.h"
#include "game/app/services/NetworkService.h"
#include "game/app/services/PlayerDataService.h"
#include "game/foundation/DebugLog.h"
#include "game/texts/LanguageFonts.h"
#include "game/texts/LocalizationTexts.h"
#include "game/texts/LocalizationUIElement.h"

namespace game {

namespace {
constexpr const char* FullScreen = "FullScreen";  // the key of the preference
}

void SettingsBase::OnCreate() {
    _instance = this;
    FillCoreHooks();
    // Without an asset a default set of switches is made, so that the code that dereferences
    // featuresAssetBase later finds one.
    UseFeatures(featuresAssetBase ? featuresAssetBase : std::make_shared<FeatureOnOff>());
    Window::SetTargetFrameRate(60);
}

void SettingsBase::UseFeatures(std::shared_ptr<FeatureOnOff> features) {
    featuresAssetBase = std::move(features);
    DebugLog::ShowTimestamp = featuresAssetBase->debugMessageTimestamp;
    DebugLog::ShowFrameNumber = featuresAssetBase->debugMessageFrameNumber;
    DebugLog::SetEnabledLevels(featuresAssetBase->detailedDebugLevels);
}

void SettingsBase::langIndexChanged(int column) {
    LocalizationTexts* texts = LocalizationTexts::instance.get();
    texts->LoadLang(column);
    // The choice is stored only when loadedLang is above 0, but the elements on screen are
    // refreshed in either case.
    if (texts->loadedLang > 0) {
        std::string language = texts->GetLanguageCode(texts->loadedLang);
        SetSettingDevice(DeviceKey::Lang, language, true);
        if (LanguageFonts::instance) LanguageFonts::instance->Prefer(language);
    }
    for (LocalizationUIElement* element : World::All<LocalizationUIElement>()) element->refresh();
}

void SettingsBase::SetSettingDevice(DeviceKey key, const std::string& value, bool saveNow) {
    DatabaseService::Get().SetDeviceSetting(key, value, saveNow);
}

std::string SettingsBase::GetSettingDevice(DeviceKey key) const {
    return DatabaseService::Get().GetDeviceSetting(key);
}

void SettingsBase::saveDataLoaded(bool justLaunched, bool saveChanged, bool waitingForConsent) {
    DebugLog::Log("SettingsBase", "saveDataLoaded justLaunched {} saveChanged {} waitingForConsent {}",
                  justLaunched ? "True" : "False", saveChanged ? "True" : "False", waitingForConsent ? "True" : "False");
    PlayerDataService& player = PlayerDataService::Get();
    if (justLaunched || saveChanged) {
        int version = player.GetInt(IntValueKey::Version);
        // A version that differs from the stored one counts as a change, so the data is checked
        // and saved below even if the caller reported none.
        if (player.initUserData(version) != version) saveChanged = true;
    }
    if (saveChanged) {
        player.checkUserData();
        player.SaveAndSend();
    }
    if (featuresAssetBase->networking && justLaunched) {
        NetworkService::Get().clientConfigsApplied = true;
        NetworkService::Get().ApplyAllClientConfigs();
    }
    // This comes after saving and configurations, which don't wait for consent. A later call
    // without this flag goes on to the session.
    if (waitingForConsent) return;

    if (!player.sessionOpenOnce) {
        player.sessionOpenOnce = true;
        player.OpenSession();
        player.sessionOpen = true;
        // The call that opens the session counts as a launch even if it came later, as after a
        // delayed consent, so that PluginInitRoutine still raises LaunchCount.
        justLaunched = true;
    }
    ownRoutines.Start(PluginInitRoutine(justLaunched));
}

void SettingsBase::OffsetSecondsSinceEpoch(int& seconds) {
    // With CurrentTimeAddHours at 2 this adds 7200 seconds; a negative value sets the time back.
    seconds += Settings::features().CurrentTimeAddHours * 3600;
}

void SettingsBase::OffsetDateTime(std::chrono::sys_seconds& time) {
    time += std::chrono::hours(Settings::features().CurrentTimeAddHours);
}

// ---------------------------------------------------------------------------------------------------- the game's

void Settings::OnCreate() {
    instance = this;
    SettingsBase::OnCreate();
    // Only a stored true acts here; otherwise the window keeps the mode it was created with.
    if (Preferences::GetBool(FullScreen)) Window::SetFullScreen(true);
}

void Settings::OnUpdate() {
    if (Input::WentDown(Key::F11)) SetFullScreen(!Window::IsFullScreen());
}

void Settings::SetFullScreen(bool on) {
    Window::SetFullScreen(on);
    Preferences::SetBool(FullScreen, on);
}

const FeatureOnOff& Settings::features() {
    // Static, because the caller gets a reference that must outlive this call.
    static const FeatureOnOff defaults;
    return instance ? *instance->featuresAssetBase : defaults;
}

bool Settings::CheckAppsFlyerTrackingOptions() {
    const PlayerDataService& player = PlayerDataService::Get();
    return !player.GetFlag(FlagValueKey::Attribution_ConversionDataReceived) ||
           player.GetFlag(FlagValueKey::ConsentGiven_PersonalizedAds);
}

Routine Settings::PluginInitRoutine(bool justLaunched) {
    // The rest waits for the next frame, so saveDataLoaded has returned before the launch is
    // counted.
    co_await NextFrame();
    if (justLaunched) {
        PlayerDataService& player = PlayerDataService::Get();
        player.SetInt(IntValueKey::LaunchCount, player.GetInt(IntValueKey::LaunchCount) + 1);
        player.SaveAndSend();
    }
    pluginsInitialized = true;
}

}  // namespace game
