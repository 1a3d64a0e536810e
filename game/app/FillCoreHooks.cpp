/*
 * Fills the table of functions through which the foundation reaches the main object, the services
 * and the settings without including them. Nothing is looked up while the table is filled: each
 * lambda finds its object when it is called, so later changes of those objects are seen. Several
 * hooks answer with a neutral value while their object is missing, such as an empty path, null or
 * false; the others go straight to their service and have no such answer here.
 */
#include "game/app/FillCoreHooks.h"

#include "game/app/LoadingScreen.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/services/DatabaseService.h"
#include "game/app/services/LevelService.h"
#include "game/app/services/PanelService.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GameConstants.h"
#include "game/config/MissionsAsset.h"
#include "game/foundation/CoreHooks.h"
#include "game/texts/FirstTexts.h"
#include "game/texts/LocalizationTexts.h"

namespace game {

void FillCoreHooks() {
    CoreHooks& hooks = CoreHooks::Get();
    hooks.errorMetadata = MainBase::GetErrorReportingMetaDatasString;
    // A lambda, because the function has a third parameter whose default value a plain pointer to
    // it would not carry.
    hooks.sendError = [](const std::string& message, const std::string& stack) {
        MainBase::SendErrorMessageToServer(message, stack);
    };
    // The count starts with this lambda, so it and the next two functions above it stay out of the
    // text.
    hooks.stackTrace = [] { return MainBase::GetStackTraceString(3); };
    hooks.runOnMainThread = MainBase::CallOnMainThread;

    hooks.instantiatePooledItemPercentage = [] { return Settings::features().RandomlyInstantiatePooledItemPercentage; };

    hooks.bundleResourcesPath = [](int pathIndex) {
        SettingsBase* settings = SettingsBase::_instance.Get();
        bool isSet = settings && settings->generalAssetsSettings;
        return isSet ? settings->generalAssetsSettings->GetBundleResourcePath(pathIndex) : std::string();
    };
    hooks.unscaledDeltaTimeMillis = [] { return MainBase::unscaledDeltaTimeMillis; };
    hooks.asyncLoadStuck = [](const BundleAssetLoad& load) {
        if (LoadingScreenBase::_instance) LoadingScreenBase::_instance->AsyncLoadStuck(load);
    };
    hooks.stuckAsyncLoadFinished = [](const BundleAssetLoad& load) {
        if (LoadingScreenBase::_instance) LoadingScreenBase::_instance->StuckAsyncLoadFinished(load);
    };
    hooks.menuIsLoading = [] { return MainBase::_instance && MainBase::_instance->menuIsLoading; };

    // Loading asks for this text before the translations are loaded, even because they are
    // missing. So it comes from FirstTexts, by the language stored on the device.
    hooks.damagedContent = [](const std::string& file) {
        return FirstTexts::DamagedContent(DatabaseService::Get().GetDeviceSetting(DeviceKey::Lang), file);
    };
    hooks.durationFormat = [] { return LocalizationTexts::GetText(TextId::txt_duration); };

    // The pointer leads into the vector of the missions asset and is good only while that vector
    // stays unchanged.
    hooks.currentMission = []() -> const Mission* {
        const RunSession* run = Main::instance ? Main::instance->RuntimeStatisticsValues : nullptr;
        if (!run || run->MissionType == MissionType::None) return nullptr;
        const std::vector<Mission>& missions = ResourceService::Get().GetMissions().Missions;
        // The cast turns a negative index into a huge one, so the single comparison below refuses
        // both ends: of 10 missions, -1 and 10 both give null.
        auto index = static_cast<size_t>(run->MissionIndex);
        return index < missions.size() ? &missions[index] : nullptr;
    };
    hooks.runnerZ = [] {
        Node* runner = LevelService::IsThere() ? GameConstants::PlayerTransform.Get() : nullptr;
        // Without a runner the answer is smaller than every finite z, so comparisons need no
        // special case.
        return runner ? runner->Position().z : -INFINITY;
    };
    hooks.pauseMenuIsOpen = [] { return PanelService::Get().IsRunPaused(); };
    hooks.activeCamera = [] { return MainBase::ActiveCamera.Get(); };
    // The return type is spelled out to hand over the generator itself. Without it the lambda
    // would return a copy, and drawing from that would not advance the shared sequence.
    hooks.generalRandom = []() -> MTRandom& { return MainBase::RandomGenerator; };
}

}  // namespace game
