/*
 * Sends each line to standard error or to the innermost LogCapture, and then to the listener. All
 * of them hang on one Sink and its lock, so lines from different threads don't mix and the
 * listener hears them in order. Standard error is written without waiting; lines that don't get
 * through are counted and reported ahead of the next one that does.
 */
#include "engine/core/Log.h"

#include <cxxabi.h>
#include <poll.h>
#include <unistd.h>

#include <climits>
#include <cstdlib>
#include <mutex>
#include <typeinfo>
#include <utility>

namespace engine {

namespace {

struct Sink {
    std::recursive_mutex lock;  // a listener may log itself
    Log::Listener listener;
    std::string* capture = nullptr;
    int linesLeftOut = 0;
};

// Never freed: statics may log while the program ends.
Sink& TheSink() {
    static auto* sink = new Sink;
    return *sink;
}

// False when there is no room now: whoever reads the log may have stopped, and nobody waits for him.
bool WriteAtOnce(std::string_view text) {
    while (!text.empty()) {
        pollfd output{.fd = STDERR_FILENO, .events = POLLOUT};
        if (poll(&output, 1, 0) != 1) return false;
        // A pipe that polls as writable takes up to PIPE_BUF bytes without blocking; a larger
        // piece could make the thread wait.
        ssize_t written = write(STDERR_FILENO, text.data(), std::min<size_t>(text.size(), PIPE_BUF));
        if (written <= 0) return false;
        text.remove_prefix(static_cast<size_t>(written));
    }
    return true;
}

// typeid on the reference gives the type that was thrown, not std::exception. The readable name
// comes from malloc, hence std::free; it is null if the name can't be converted.
std::string TypeNameOf(const std::exception& exception) {
    char* readable = abi::__cxa_demangle(typeid(exception).name(), nullptr, nullptr, nullptr);
    std::string name = readable ? readable : typeid(exception).name();
    std::free(readable);
    return name;
}

}  // namespace

void Log::Write(Kind kind, std::string_view text) {
    Sink& sink = TheSink();
    std::lock_guard guard(sink.lock);
    if (sink.capture) {
        sink.capture->append(text).append("\n");
    } else {
        std::string line = fmt::format("{}{}\n", kind == Kind::Information ? "" : "error: ", text);
        // After 3 lost lines the next one starts with "(3 lines are left out)"; if that fails too,
        // the count becomes 4.
        if (sink.linesLeftOut > 0) line.insert(0, fmt::format("({} lines are left out)\n", sink.linesLeftOut));
        sink.linesLeftOut = WriteAtOnce(line) ? 0 : sink.linesLeftOut + 1;
    }
    // Still under the lock, so a slow listener holds up every thread that logs. It gets the text
    // without "error: ", even if the line was captured or left out.
    if (sink.listener) sink.listener(kind, text);
}

void Log::CurrentException(std::string_view during) {
    Write(Kind::Exception, fmt::format("{}: {}", during, DescribeCurrentException()));
}

void Log::Listen(Listener listener) {
    Sink& sink = TheSink();
    std::lock_guard guard(sink.lock);
    sink.listener = std::move(listener);
}

std::string DescribeCurrentException() {
    try {
        // Throws the current exception again to learn its type; with none being handled, this ends
        // the program.
        throw;
    } catch (const std::exception& exception) {
        return fmt::format("{}: {}", TypeNameOf(exception), exception.what());
    } catch (...) {
        return "an exception of an unknown type";
    }
}

LogCapture::LogCapture() {
    Sink& sink = TheSink();
    std::lock_guard guard(sink.lock);
    // Captures nest: the inner one takes the lines and the outer one misses them. They must end in
    // reverse order, as each puts back the one before it.
    before = std::exchange(sink.capture, &text);
}

LogCapture::~LogCapture() {
    Sink& sink = TheSink();
    std::lock_guard guard(sink.lock);
    sink.capture = before;
}

std::string LogCapture::Text() const {
    std::lock_guard guard(TheSink().lock);
    return text;
}

int LogCapture::Count(std::string_view part) const {
    std::string all = Text();
    int count = 0;
    // Goes on behind each match, so "aa" counts twice in "aaaa".
    for (size_t at = 0; (at = all.find(part, at)) != std::string::npos; at += part.size()) count++;
    return count;
}

}  // namespace engine
