/*
 * Sends one "SDKVideo" event per call with action and scene; only "Success" also writes a log line
 * and adds num = 1.
 */
#include "game/ui/VideoReport.h"

#include "engine/core/Log.h"
#include "game/app/services/SdkService.h"

namespace game {

void ReportVideo(const std::string& scene, std::string_view action) {
    JsonMap report;
    if (action == "Success") {
        report["num"] = 1;
        engine::Log::Info("视频播放成功");
    }
    report["action"] = action;
    report["scene"] = scene;
    SdkService::Get().DoEventMultiple("SDKVideo", report);
}

}  // namespace game
