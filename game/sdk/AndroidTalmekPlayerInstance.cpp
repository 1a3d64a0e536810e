/*
 * Builds the log lines for calls to the Android activity, and nothing at all when LOG_MODE is off.
 */
#include "game/sdk/AndroidTalmekPlayerInstance.h"

#include "game/sdk/SdkLog.h"

namespace game {

std::string AndroidTalmekPlayerInstance::ToText(const std::string& text) {
    if (!SdkLog::LOG_MODE) return {};
    // Text that begins like a JSON object or list is filtered; other text is logged as it stands.
    return text.starts_with('{') || text.starts_with('[') ? SdkLog::WithoutSecrets(text) : text;
}

void AndroidTalmekPlayerInstance::Note(const char* kind, const std::string& methodName, bool withArguments, const char* gap,
                                       const std::vector<std::string>& arguments) {
    if (!SdkLog::LOG_MODE) return;
    std::string line = fmt::format("{} methodName:{}", kind, methodName);
    // The gap stands before the second argument: "a" and "b" with two spaces give " param1:a
    // param2:b".
    for (size_t i = 0; withArguments && i < arguments.size(); i++)
        line += fmt::format("{}param{}{}{}", i == 1 ? gap : " ", i + 1, i < 2 ? ":" : "：", arguments[i]);
    SdkLog::Log("[AndroidTalmekPlayerInstance] {}", line);
}

}  // namespace game
