// Settings: the switches of the program, its language, and what follows when saved data has been loaded.
//
// It stands in the first scene and lives as long as the program.
#pragma once

#include <chrono>
#include <memory>
#include <string>

#include "engine/routine/Routine.h"
#include "engine/scene/Component.h"
#include "game/config/FeatureOnOff.h"
#include "game/config/GeneralAssetsSettings.h"
#include "game/config/enums/DeviceKey.h"

namespace game {

class SettingsBase : public Component {
public:
    static inline Ref<SettingsBase> _instance;

    std::shared_ptr<FeatureOnOff> featuresAssetBase;
    std::shared_ptr<GeneralAssetsSettings> generalAssetsSettings;
    FIELDS(featuresAssetBase, generalAssetsSettings)

    // From now on these count for everybody.
    void UseFeatures(std::shared_ptr<FeatureOnOff> features);

    // Shows all texts in the language of this column, and remembers it for this device.
    void langIndexChanged(int column);

    void SetSettingDevice(DeviceKey key, const std::string& value, bool saveNow);
    std::string GetSettingDevice(DeviceKey key) const;  // empty when there is none

    // What follows when saved values have been read, from the disk or the server. While the player hasn't agreed yet, no
    // session begins.
    void saveDataLoaded(bool justLaunched, bool saveChanged, bool waitingForConsent);

    // Set a time ahead by as much as the game's clock is.
    static void OffsetSecondsSinceEpoch(int& seconds);
    static void OffsetDateTime(std::chrono::sys_seconds& time);

    void OnCreate() override;

protected:
    virtual Routine PluginInitRoutine(bool justLaunched) = 0;

private:
    RoutineScheduler ownRoutines;
};

class Settings final : public SettingsBase {
public:
    static inline Ref<Settings> instance;
    // The defaults while there are none.
    static const FeatureOnOff& features();

    // Whether others may hear how the player came to the game: once it is known, only with his consent.
    static bool CheckAppsFlyerTrackingOptions();

    bool pluginsInitialized = false;  // the first session has begun

    // Whether the game fills the screen; it does so again at the next start. F11 changes it too.
    static void SetFullScreen(bool on);

    void OnCreate() override;
    void OnUpdate() override;

private:
    Routine PluginInitRoutine(bool justLaunched) override;
};

}  // namespace game
