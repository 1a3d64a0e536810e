// What crash and error reports say about the state of the game. Part of MainBase. Main thread.
#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace game {

struct ErrorReport {
    int32_t hash = 0;  // of the stack, to tell reports apart; 0 only without a stack
    std::string message, stack;
    std::map<std::string, std::string> metadata;
};

class ErrorReports {
public:
    // Replaces the text under that key, in reports of crashes too.
    static void SetErrorLogMetaData(const std::string& key, const std::string& value);
    // "key: value" in a line each.
    static std::string GetErrorReportingMetaDatasString();
    // Brings all texts up to date.
    static void WriteErrorReportMetadata();

    // The functions that called this one, a line each, without the first ones.
    static std::string GetStackTraceString(int skipFrames);
    // Hands a report to the main object. Without a stack it gets that of the caller.
    static void SendErrorMessageToServer(const std::string& message, std::string stack = "", int skipFrames = 0);

private:
    static inline std::map<std::string, std::string> errorReportMetadata;
};

}  // namespace game
