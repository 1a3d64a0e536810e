#include "engine/platform/CrashReport.h"

#include <execinfo.h>
#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <cstdlib>
#include <cstring>

#include "engine/core/Log.h"
#include "engine/platform/Application.h"

namespace engine {

namespace {

constexpr int fatalSignals[] = {SIGSEGV, SIGABRT, SIGBUS, SIGFPE, SIGILL};

// A signal handler may neither allocate nor lock: all that it writes lies ready.
template <size_t Size>
struct FixedText {
    char text[Size]{};
    size_t length = 0;

    void Set(std::string_view value) {
        length = std::min(value.size(), Size - 1);
        std::memcpy(text, value.data(), length);
        text[length] = '\0';
    }
};

std::map<std::string, std::string, std::less<>> values;
FixedText<16'384> descriptions[2];  // the one in use, and the one to be filled next
std::atomic<int> description = 0;
FixedText<1'024> exceptionText;
FixedText<4'096> file;
struct sigaction former[NSIG];

void Write(int target, const char* text, size_t length) {
    [[maybe_unused]] ssize_t ignored = write(target, text, length);
}
void Write(int target, const char* text) {
    Write(target, text, std::strlen(text));
}

void WriteReport(int target, int signal, void* const* frames, int frameCount) {
    Write(target, "crash: ");
    Write(target, sigdescr_np(signal));
    Write(target, "\n");
    Write(target, exceptionText.text, exceptionText.length);
    const auto& text = descriptions[description];
    Write(target, text.text, text.length);
    backtrace_symbols_fd(frames, frameCount, target);
}

void OnFatalSignal(int signal) {
    static std::atomic<bool> isReported = false;
    if (isReported.exchange(true))
        while (true) pause();  // another thread is writing, and its end is everybody's
    void* frames[128];
    int frameCount = backtrace(frames, std::size(frames));
    WriteReport(STDERR_FILENO, signal, frames, frameCount);
    if (int target = open(file.text, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600); target >= 0) {
        WriteReport(target, signal, frames, frameCount);
        close(target);
    }
    sigaction(signal, &former[signal], nullptr);
    raise(signal);  // takes effect on return
}

[[noreturn]] void OnUncaughtException() {
    if (std::current_exception()) exceptionText.Set("uncaught " + DescribeCurrentException() + "\n");
    std::abort();
}

}  // namespace

void CrashReport::Install() {
    file.Set(Application::PersistentFolder() + "/crash.txt");
    Set("version", Application::Version());
    void* first;
    backtrace(&first, 1);  // loads what it needs, which a handler couldn't

    // A stack of its own, for when the usual one has overflowed.
    static char stack[65'536];
    stack_t alternative{.ss_sp = stack, .ss_flags = 0, .ss_size = sizeof stack};
    sigaltstack(&alternative, nullptr);
    struct sigaction action {};
    action.sa_handler = OnFatalSignal;
    action.sa_flags = SA_ONSTACK;
    for (int signal : fatalSignals) sigaction(signal, &action, &former[signal]);
    std::set_terminate(OnUncaughtException);
}

void CrashReport::Set(std::string_view key, std::string_view text) {
    values.insert_or_assign(std::string(key), std::string(text));
    std::string all;
    for (const auto& [each, value] : values) all += each + ": " + value + "\n";
    int next = 1 - description;
    descriptions[next].Set(all);
    description = next;
}

}  // namespace engine
