// FeatureOnOff: switches of the whole program, most of them for development. One asset, read first of all.
#pragma once

#include <string>

#include "engine/core/FieldTypes.h"
#include "game/config/enums/GameMode.h"
#include "game/config/enums/SiteId.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/Namespace.h"

namespace game {

class FeatureOnOffAssetBase : public Asset {
public:
    bool showAdsEnabled = false;  // videos may be offered
    bool networking = false;      // there is a server to talk to
    bool showTutorial = false;
    Flags<DebugLevel> detailedDebugLevels;  // what the log shows
    bool Immortal = false;
    bool lanNetworking = false, officeServerTest = false;  // other servers, named in GeneralAssetsSettings
    bool disable_ipv6 = false, disable_ipv4 = false;
    bool debugMessageTimestamp = false, debugMessageFrameNumber = false;
    int CurrentTimeAddHours = 0;                      // the game's clock is ahead by these
    int RandomlyInstantiatePooledItemPercentage = 0;  // objects made anew although the pool has one
    float SplashScreenExtraTime = 0;                  // seconds, from 0.1 up
    int RandomlyFailResourceLoadPercentage = 0;       // loads that find nothing
    bool simulateNoAdsAvailable = false;
    bool debug_window = false;  // developers may open it

    // Assets may name these; nothing reads them.
    bool analytics = false, analyticsLiveMode = false, facebookPlugin = false, attributionTracking = false;
    bool localNotifications = false, tryGoogleLoginOnce = false, NativeTouchE7 = true;
    bool show_debug = false, show_debugdetailed = false, show_error = false, reporter = false;
    bool analyticsDebug = false, unitTests = false, perfTests = false, offlineBuild = false;
    bool Automation = false, AutomationKillPlayerOnHit = true, AutomationQuitIfSaveExists = false;
    std::string force_language;

    FIELDS(showAdsEnabled, networking, showTutorial, detailedDebugLevels, Immortal, lanNetworking, officeServerTest, disable_ipv6,
           disable_ipv4, debugMessageTimestamp, debugMessageFrameNumber, CurrentTimeAddHours,
           RandomlyInstantiatePooledItemPercentage, SplashScreenExtraTime, RandomlyFailResourceLoadPercentage,
           simulateNoAdsAvailable, analytics, analyticsLiveMode, facebookPlugin, attributionTracking, localNotifications,
           tryGoogleLoginOnce, NativeTouchE7, show_debug, show_debugdetailed, show_error, debug_window, reporter, analyticsDebug,
           unitTests, perfTests, offlineBuild, Automation, AutomationKillPlayerOnHit, AutomationQuitIfSaveExists, force_language)
};

class FeatureOnOff final : public FeatureOnOffAssetBase {
public:
    uint32_t LevelGenerationSeedMax = 10000;
    bool NoTransitionBlocks = false;  // the track stays at its site
    bool AutoResumeRun = false;       // goes on by itself after a death
    bool UnlockAll = false;
    bool disableSuperHero = false;
    bool disablePowerupLimits = false;
    bool pauseOnLoadingScreen = false;
    bool onlyOptionalSiteChanges = false, onlyForcedSiteChanges = false;
    bool DisableParticleEffects = false;
    bool IgnoreCollectables = false;

    // Assets may name these; nothing reads them.
    bool test_slomoOnKill = false, disableWallrun = false;
    int TestingMissionIndex = -1;
    GameMode TestingGameMode = GameMode::Default;
    SiteId TestingSite = SiteId::None;
    bool alwaysForceMissionIndex = false, DontExitTestingGameMode = false, sliceBuilder = false, DisablePowerMechanic = false;

    FIELDS_OF(FeatureOnOffAssetBase, LevelGenerationSeedMax, NoTransitionBlocks, AutoResumeRun, UnlockAll, disableSuperHero,
              disablePowerupLimits, TestingMissionIndex, pauseOnLoadingScreen, onlyOptionalSiteChanges, onlyForcedSiteChanges,
              DisableParticleEffects, IgnoreCollectables, test_slomoOnKill, disableWallrun, TestingGameMode, TestingSite,
              alwaysForceMissionIndex, DontExitTestingGameMode, sliceBuilder, DisablePowerMechanic)

    std::string KindName() const override { return "FeatureOnOff"; }
};

}  // namespace game
