#include "game/ui/VideoReport.h"

#include <string_view>

#include "engine/core/Log.h"
#include "game/app/services/SdkService.h"

namespace game {

void ReportVideo(const char* scene, const char* action) {
    JsonMap report;
    if (std::string_view(action) == "Success") {
        report["num"] = 1;
        engine::Log::Info("视频播放成功");
    }
    report["action"] = action;
    report["scene"] = scene;
    SdkService::Get().DoEventMultiple("SDKVideo", report);
}

}  // namespace game
