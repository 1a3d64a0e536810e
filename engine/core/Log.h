// The log: whole lines in order, from any thread, to standard error and to whoever listens.
#pragma once

#include <fmt/format.h>

#include <exception>
#include <functional>
#include <string>
#include <string_view>

namespace engine {

class Log {
public:
    enum class Kind { Information, Error, Exception };

    template <class... Parts>
    static void Info(fmt::format_string<Parts...> format, Parts&&... parts) {
        Write(Kind::Information, fmt::format(format, std::forward<Parts>(parts)...));
    }
    template <class... Parts>
    static void Error(fmt::format_string<Parts...> format, Parts&&... parts) {
        Write(Kind::Error, fmt::format(format, std::forward<Parts>(parts)...));
    }
    // Says what was going on, then what the exception says. Call it within a catch block.
    static void CurrentException(std::string_view during);

    static void Write(Kind kind, std::string_view text);

    // Hears each line, in order, one at a time, on the thread that wrote it. None: standard error only.
    using Listener = std::function<void(Kind, std::string_view)>;
    static void Listen(Listener listener);
};

// "std::runtime_error: no such file". Call it within a catch block, or while an exception ends the program.
std::string DescribeCurrentException();

// Keeps the lines that are written during its life, and off standard error. For tests.
class LogCapture {
public:
    LogCapture();
    ~LogCapture();
    LogCapture(const LogCapture&) = delete;
    LogCapture& operator=(const LogCapture&) = delete;

    // All lines so far, each ended by "\n".
    std::string Text() const;
    int Count(std::string_view part) const;

private:
    std::string text;
    std::string* before;
};

}  // namespace engine
