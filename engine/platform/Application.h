// The program as the desktop sees it: its events, its end, its language and its files.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Enum.h"

namespace engine {

ENGINE_ENUM(Language, int32_t, Afrikaans, Arabic, Basque, Belarusian, Bulgarian, Catalan, Chinese, Czech, Danish, Dutch, English,
            Estonian, Faroese, Finnish, French, German, Greek, Hebrew, Hungarian, Icelandic, Indonesian, Italian, Japanese,
            Korean, Latvian, Lithuanian, Norwegian, Polish, Portuguese, Romanian, Russian, SerboCroatian, Slovak, Slovenian,
            Spanish, Swedish, Thai, Turkish, Ukrainian, Vietnamese, ChineseSimplified, ChineseTraditional, Unknown)

ENGINE_ENUM(PlatformKind, int32_t, Desktop, Android, IPhone)

enum class ApplicationEvent { Pause, Resume, FocusLost, FocusGained, Quit, LowMemory };

class Application {
public:
    // Program and data folder have this name.
    static void SetName(std::string_view name, std::string_view version);
    static const std::string& Version();

    // Handlers run on the main thread in the order in which they were added. The same owner and event: the newer one.
    using Handler = std::function<void()>;
    static void On(ApplicationEvent event, const void* owner, Handler handler);
    static void Forget(const void* owner);
    // The system does; tests and the debug window may. One that throws is logged, and the others run. Pause also writes
    // the preferences.
    static void Raise(ApplicationEvent event);
    static bool HasFocus();  // the player is at this window, not at another one

    // From any place and thread; the first call counts. The running frame ends, quit handlers run, all nodes end with
    // their hooks, preferences are written, threads are joined.
    static void Quit(int exitCode = 0);
    // The same after a line in the log and on standard error that says what is missing.
    static void Fail(std::string_view message);
    static std::string Failure();  // what the first of them said, empty without any
    static bool IsQuitting();
    static int ExitCode();

    static Language SystemLanguage();
    static std::string LanguageCode();  // "de", empty when unset
    static std::string CountryCode();   // "AT", empty when unset
    static PlatformKind Platform();
    static void SetPlatform(PlatformKind kind);  // for tests
    static std::string DeviceId();               // random, made once for this installation
    static bool HasNetwork();

    // The read-only folder "content" beside the program.
    static const std::string& PackagedFolder();
    // For what the program keeps: $XDG_DATA_HOME/<name>, made when it is missing. Tests point the variable elsewhere
    // before SetName.
    static const std::string& PersistentFolder();

    // http and https only, handed to the desktop as one argument. Else false and a log line.
    static bool OpenLink(std::string_view address);
    // From now on links go there instead; none: to the desktop again. For tests.
    static void RecordLinks(std::vector<std::string>* links);

    // Forgets handlers, end and platform, for tests.
    static void Reset();
};

enum class Readers { All, OnlyTheUser };
// Whole or not at all: written under a second name, then renamed. False and a log line when that fails. Any thread; a
// disk can take some milliseconds, so within a run let a worker do it.
bool WriteFile(const std::string& path, std::string_view content, Readers readers = Readers::All);
// False when there is no such file or it can't be read.
bool ReadFile(const std::string& path, std::string& content);

}  // namespace engine
