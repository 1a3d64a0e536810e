/*
 * Makes the app's components and its audio asset known to the engine under fixed names, then has
 * the configuration types registered too, so one call to RegisterAppTypes covers both. The names
 * are strings of their own: renaming a class doesn't change the name it is registered under.
 */
#include "game/app/Types.h"

#include "engine/assets/AssetKinds.h"
#include "engine/scene/ComponentType.h"
#include "game/app/ApplicationReload.h"
#include "game/app/AudioHandler.h"
#include "game/app/AudioSystem.h"
#include "game/app/GameSetting.h"
#include "game/app/KeepAliveMarker.h"
#include "game/app/Loading.h"
#include "game/app/LoadingScreen.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/config/AudioBaseAsset.h"
#include "game/config/ConfigurationTypes.h"
#include "game/texts/LanguageFonts.h"
#include "game/texts/LanguageSelect.h"
#include "game/texts/LocalizationUIElement.h"

namespace game {

void RegisterAppTypes() {
    // These measure the frame for all others.
    ComponentType::Register<Main>("Main").Order(-1000);
    ComponentType::Register<Loading>("Loading").Order(-1000);

    // None of these sets an order, so they keep the default one.
    ComponentType::Register<ApplicationReload>("ApplicationReload");
    ComponentType::Register<AudioHandler>("AudioHandler");
    ComponentType::Register<AudioSystem>("AudioSystem");
    ComponentType::Register<GameSetting>("GameSetting");
    ComponentType::Register<KeepAliveMarker>("KeepAliveMarker");
    ComponentType::Register<LanguageFonts>("LanguageFonts");
    ComponentType::Register<LanguageSelect>("LanguageSelect");
    ComponentType::Register<LoadingScreen>("LoadingScreen");
    ComponentType::Register<LocalizationUIElement>("LocalizationUIElement");
    // SettingsBase has no entry because it is abstract: it leaves PluginInitRoutine to Settings.
    ComponentType::Register<Settings>("Settings");

    AssetKinds::Register<AudioBaseAsset>("AudioBaseAsset");
    RegisterConfigurationTypes();
}

}  // namespace game
