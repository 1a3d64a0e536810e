/*
 * Collects the facts of a run into a map and sends them as one event at its start and one at its
 * end, taking them from Main and DataHandler.
 */
#include "game/ui/RunReports.h"

#include <cmath>

#include "engine/core/Log.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/services/SdkService.h"
#include "game/data/DataHandler.h"

namespace game {

namespace {

// The flags are sent as words, not as JSON booleans.
std::string TextOf(bool value) {
    return value ? "True" : "False";
}

}  // namespace

void RunReports::LevelEnd(const std::string& scene) {
    Main& main = *Main::instance;
    main.GameStartTiming = false;
    const bool isFree = main.RuntimeStatisticsValues->PlayMode == RunKind::free_run;
    JsonMap report;
    report["scene"] = scene;
    // Only a mission has a number here; LevelStart sends one for endless runs too.
    if (!isFree) report["level_num"] = DataHandler::instance->GetSelectedMissionIndex();
    report["Is_endless"] = TextOf(isFree);
    report["Is_resurrection"] = TextOf(main.IsResurrection);
    // Cuts to hundredths without rounding up: 83.456 becomes 83.45. The key depends on the kind of
    // run.
    report[isFree ? "endless_time" : "game_time"] = std::floor(main.GameTime * 100) / 100;
    SdkService::Get().DoEventMultiple("LevelEnd", report);
}

void RunReports::LevelStart(const std::string& scene, bool isEndless) {
    JsonMap report;
    report["scene"] = scene;
    report["level_num"] = DataHandler::instance->GetSelectedMissionIndex();
    report["Is_endless"] = TextOf(isEndless);
    SdkService::Get().DoEventMultiple("LevelStart", report);
    Main::instance->GameStartType = scene;
    engine::Log::Info("SDK：{}", scene);
}

}  // namespace game
