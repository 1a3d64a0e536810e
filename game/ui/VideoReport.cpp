#include "game/ui/VideoReport.h"

#include <string_view>

#include "game/app/services/SdkService.h"

namespace game {

void ReportVideo(const char* scene, const char* action) {
    JsonMap report;
    if (std::string_view(action) == "Success") report["num"] = 1;
    report["action"] = action;
    report["scene"] = scene;
    SdkService::Get().DoEventMultiple("SDKVideo", report);
}

}  // namespace game
