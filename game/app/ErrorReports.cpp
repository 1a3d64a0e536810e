/*
 * Collects short texts about the state of the game under keys, and joins them with a message and a
 * stack trace into error reports. The texts live in one static map and are copied to CrashReport
 * as they are set, so a crash carries them too. A report takes the texts as they were last set:
 * sending does not refresh them, that is what WriteErrorReportMetadata is for. Finished reports go
 * to the analytics service first and then to the main object.
 */
#include "game/app/ErrorReports.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <algorithm>
#include <array>
#include <cstdlib>

#include "engine/platform/CrashReport.h"
#include "game/app/MainBase.h"
#include "game/app/RuntimeStatistics.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/PanelService.h"
#include "game/foundation/DebugLog.h"

namespace game {

namespace {

// "game::Main::OnUpdate" of a function that is known by name, else its address.
std::string NameOfFunction(void* address) {
    Dl_info info;
    if (!dladdr(address, &info) || !info.dli_sname) return fmt::format("{}", address);
    char* readable = abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, nullptr);
    // A name that cannot be demangled, such as that of a C function, gives null and is used as it
    // is. The demangled text is allocated with malloc, hence the free, which accepts null.
    std::string name = readable ? readable : info.dli_sname;
    std::free(readable);
    return name.substr(0, name.find('('));
}

}  // namespace

void ErrorReports::SetErrorLogMetaData(const std::string& key, const std::string& value) {
    errorReportMetadata[key] = value;
    CrashReport::Set(key, value);
}

std::string ErrorReports::GetErrorReportingMetaDatasString() {
    if (!MainBase::_instance) return "main null";
    std::string text;
    // The map is sorted, so the lines come in the order of their keys and not in that in which
    // they were set.
    for (const auto& [key, value] : errorReportMetadata) {
        if (!text.empty()) text += "\n";
        text += key + ": " + value;
    }
    return text;
}

void ErrorReports::WriteErrorReportMetadata() {
    MainBase* main = MainBase::_instance.Get();
    // With a main object in the state MainMenu, which is 2, and its menu loading, the text ends
    // like "mL1 gs2 q0 cu-en". Without one only the "q" part remains, as `quitting` is static.
    std::string loading;
    if (main) {
        main->AppendErrorReportState(loading);
        loading += fmt::format("mL{:d} gs{:d} ", main->menuIsLoading, static_cast<int>(main->GetGameState()));
    }
    loading += fmt::format("q{:d}", MainBase::quitting);
    if (main) loading += " cu-" + main->currentCulture;
    SetErrorLogMetaData("loading", loading);
    if (PanelService::IsThere()) SetErrorLogMetaData("panels", PanelService::Get().ActivePanelsDebug());
}

std::string ErrorReports::GetStackTraceString(int skipFrames) {
    std::array<void*, 64> frames{};
    int count = backtrace(frames.data(), static_cast<int>(frames.size()));
    // The frames before the return address belong to the taking of the trace itself. If the
    // address is not among the 64 entries, `caller` becomes 64, the loop does not run and the text
    // stays empty.
    int caller = static_cast<int>(std::ranges::find(frames, __builtin_return_address(0)) - frames.begin());
    std::string text;
    for (int i = caller + skipFrames; i < count; i++) text += NameOfFunction(frames[i]) + "\n";
    return text;
}

void ErrorReports::SendErrorMessageToServer(const std::string& message, std::string stack, int skipFrames) {
    if (!MainBase::_instance) return;
    // One frame more is skipped, because this function is itself the first caller that the trace
    // would name.
    if (stack.empty()) stack = GetStackTraceString(skipFrames + 1);
    ErrorReport report{.message = message, .stack = stack, .metadata = errorReportMetadata};
    if (!stack.empty()) report.hash = static_cast<int32_t>(std::hash<std::string>()(stack));
    // The hash is cut to 32 bits and may come out as 0, which is kept for reports without a stack.
    if (!stack.empty() && report.hash == 0) report.hash = 1;
    // Goes into the report's own copy, so the frame number does not stay in the shared texts.
    report.metadata["frame"] = std::to_string(DebugLog::FrameCount);
    AnalyticsService::Get().ErrorMessage(report.hash, report.message, report.stack, report.metadata);
    MainBase::_instance->SendErrorReport(report);
}

}  // namespace game
