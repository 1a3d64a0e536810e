/*
 * Puts log lines together and carries errors from any thread to one report. LogError hands an
 * error of another thread to the main one, where ReportError takes LogLock, collects the metadata
 * and sends the error while ExceptionsToLog lasts. Errors that can't take this way are still
 * written to the log.
 */
#include "game/foundation/DebugLog.h"

#include "engine/core/Log.h"
#include "engine/platform/Workers.h"
#include "engine/scene/Node.h"
#include "game/foundation/CoreHooks.h"
#include "game/foundation/tools/TimeTools.h"

namespace game {

namespace {

constexpr const char* Name = "DebugLog";

}  // namespace

void DebugLog::SetEnabledLevels(Flags<DebugLevel> levels) {
    enabledLevels = levels.bits;
    hasSettings = true;
}

void DebugLog::Write(std::string_view source, std::string_view message, const Node* context) {
    std::string line = AddPrefix(fmt::format("{}: {}", source, message));
    if (context) line += fmt::format(" ({})", context->Path());
    engine::Log::Write(engine::Log::Kind::Information, line);
}

std::string DebugLog::AddPrefix(std::string_view text) {
    constexpr std::string_view gap = "       ";
    // Before the settings exist, lines carry both time and frame.
    if (!hasSettings || (ShowTimestamp && ShowFrameNumber))
        return fmt::format("{} f{}{}{}", TimeTools::timeString(), FrameCount.load(), gap, text);
    if (ShowTimestamp) return fmt::format("{}{}{}", TimeTools::timeString(), gap, text);
    if (ShowFrameNumber) return fmt::format("{}{}{}", FrameCount.load(), gap, text);
    return std::string(text);
}

void DebugLog::InvokeCustomMetadataCallback() {
    if (!CallbackSetCustomMetadata || !IsMainThread()) return;
    try {
        // An exception of the callback is logged and goes no further, so that the error report
        // itself still goes out.
        CallbackSetCustomMetadata();
    } catch (...) {
        engine::Log::CurrentException("the metadata of crash reports");
    }
}

void DebugLog::LogError(const std::string& message) {
    if (IsMainThread()) return ReportError(message, "");
    const CoreHooks& hooks = CoreHooks::Get();
    std::string fromThread = "Thread " + message;
    // The stack is taken here, on the failing thread; inside the lambda it would be that of the
    // main thread.
    if (hooks.runOnMainThread)
        hooks.runOnMainThread([fromThread, stack = hooks.stackTrace()] { ReportError(fromThread, stack); });
    else
        engine::Log::Write(engine::Log::Kind::Error, AddPrefix(fromThread));
}

void DebugLog::LogError(const Node* context, const std::string& message) {
    LogError(fmt::format("{} ({})", message, context->Path()));
}

bool DebugLog::GetLock() {
    Log(Name, DebugLevel::DLevel4, "GetLock");
    int free = 0;
    // Doesn't wait: it swaps 0 for 1, or returns false when the lock is held, even by the same
    // thread.
    return LogLock.compare_exchange_strong(free, 1);
}

void DebugLog::ReleaseLock() {
    Log(Name, DebugLevel::DLevel4, "ReleaseLock");
    LogLock = 0;
}

void DebugLog::ReportError(const std::string& message, const std::string& stack) {
    // An error raised by a hook during a report finds the lock taken and is only logged, so
    // reports can't nest without end.
    if (!GetLock()) return engine::Log::Write(engine::Log::Kind::Error, AddPrefix(message));
    // Releases the lock on every way out, also when a hook throws.
    const struct Lock {
        ~Lock() { ReleaseLock(); }
    } lock;
    InvokeCustomMetadataCallback();
    std::string metadata = CoreHooks::Get().errorMetadata();
    // With nothing left to send, the metadata is written with the error, so the log still has it.
    if (ExceptionsToLog < 1) {
        engine::Log::Write(engine::Log::Kind::Error, AddPrefix(message) + "\n" + metadata);
        return;
    }
    --ExceptionsToLog;
    CoreHooks::Get().sendError(message, stack);
    engine::Log::Write(engine::Log::Kind::Exception, AddPrefix(message));
    engine::Log::Write(engine::Log::Kind::Information, "metadatas: " + metadata);
}

}  // namespace game
