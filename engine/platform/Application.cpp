/*
 * Connects the program to a Linux desktop: events, the request to end, locale, folders, links, and
 * reading and writing of whole files. Most calls share one process-wide state. The exit code is an
 * atomic beside it and the failure text has its own lock, so Quit and Fail work from other
 * threads, while handlers, focus, platform and links have no lock and belong to one thread.
 * SetName comes before PersistentFolder, which builds its path from the name once and then keeps
 * it.
 */
#include "engine/platform/Application.h"

#include <SDL.h>
#include <fcntl.h>
#include <fmt/ranges.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <climits>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <mutex>

#include "engine/core/Hash.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/Preferences.h"

namespace engine {

namespace {

struct HandlerEntry {
    // Event and owner together are the key: On keeps at most one entry for each pair. The owner is
    // only compared, never dereferenced.
    ApplicationEvent event;
    const void* owner;
    Application::Handler handler;
};

struct State {
    std::string name = "engine", version;
    std::vector<HandlerEntry> handlers;
    PlatformKind platform = PlatformKind::Desktop;
    bool hasFocus = true;
    // Borrowed from the caller of RecordLinks, so the list must live until another one or none is
    // set.
    std::vector<std::string>* links = nullptr;

    // Keeps SetName from changing the name while PersistentFolder builds a path from it.
    std::mutex folderLock;
    std::string persistentFolder;
};
State& TheState() {
    static auto* state = new State;  // never freed: folders are asked for until the program has ended
    return *state;
}

// Means that nobody has asked for the end yet, so -1 can't serve as an exit code.
constexpr int Running = -1;
std::atomic<int> exitCode = Running;

std::string Environment(const char* name) {
    // An unset variable gives a null pointer, which must not become a string; unset and empty look
    // the same to callers.
    const char* value = std::getenv(name);
    return value ? value : "";
}

// "de_AT.UTF-8" -> "de_AT"; empty for the neutral locale.
std::string Locale() {
    std::string locale;
    // The order in which POSIX ranks them: the first one that isn't empty decides, even if it
    // names the neutral locale.
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        locale = Environment(name);
        if (!locale.empty()) break;
    }
    // Without a dot or @ the search gives npos, and the minimum then keeps the full length.
    locale.resize(std::min(locale.find_first_of(".@"), locale.size()));
    // Compared only after the cut, so that "C.UTF-8" counts as neutral too.
    return locale == "C" || locale == "POSIX" ? "" : locale;
}

struct LanguageEntry {
    std::string_view code;
    Language language;
};
// Several codes may lead to one language, among them the outdated "iw" and "in". Chinese here is
// the answer when the country doesn't tell which script is meant.
constexpr LanguageEntry languages[] = {
    {"af", Language::Afrikaans},     {"ar", Language::Arabic},        {"eu", Language::Basque},
    {"be", Language::Belarusian},    {"bg", Language::Bulgarian},     {"ca", Language::Catalan},
    {"zh", Language::Chinese},       {"cs", Language::Czech},         {"da", Language::Danish},
    {"nl", Language::Dutch},         {"en", Language::English},       {"et", Language::Estonian},
    {"fo", Language::Faroese},       {"fi", Language::Finnish},       {"fr", Language::French},
    {"de", Language::German},        {"el", Language::Greek},         {"he", Language::Hebrew},
    {"iw", Language::Hebrew},        {"hu", Language::Hungarian},     {"is", Language::Icelandic},
    {"id", Language::Indonesian},    {"in", Language::Indonesian},    {"it", Language::Italian},
    {"ja", Language::Japanese},      {"ko", Language::Korean},        {"lv", Language::Latvian},
    {"lt", Language::Lithuanian},    {"nb", Language::Norwegian},     {"nn", Language::Norwegian},
    {"no", Language::Norwegian},     {"pl", Language::Polish},        {"pt", Language::Portuguese},
    {"ro", Language::Romanian},      {"ru", Language::Russian},       {"bs", Language::SerboCroatian},
    {"hr", Language::SerboCroatian}, {"sh", Language::SerboCroatian}, {"sr", Language::SerboCroatian},
    {"sk", Language::Slovak},        {"sl", Language::Slovenian},     {"es", Language::Spanish},
    {"sv", Language::Swedish},       {"th", Language::Thai},          {"tr", Language::Turkish},
    {"uk", Language::Ukrainian},     {"vi", Language::Vietnamese},
};

bool WriteWhole(int file, std::string_view content) {
    while (!content.empty()) {
        // One call may take only a part: of 10 bytes it may write 6, and the next round goes on
        // with the last 4. An interrupting signal is no failure, but a result of 0 is, or the loop
        // might never end.
        ssize_t written = write(file, content.data(), content.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        content.remove_prefix(static_cast<size_t>(written));
    }
    return true;
}

std::mutex failureLock;
std::string failure;  // the first one

}  // namespace

void Application::SetName(std::string_view name, std::string_view version) {
    State& state = TheState();
    std::lock_guard guard(state.folderLock);
    state.name = name;
    state.version = version;
    // The kept path ends in the old name; empty makes the next PersistentFolder call build it
    // anew.
    state.persistentFolder.clear();
}

const std::string& Application::Version() {
    return TheState().version;
}

void Application::On(ApplicationEvent event, const void* owner, Handler handler) {
    std::vector<HandlerEntry>& handlers = TheState().handlers;
    for (HandlerEntry& entry : handlers) {
        if (entry.event != event || entry.owner != owner) continue;
        // Replaced in place, so the owner keeps its turn in the order of handlers.
        entry.handler = std::move(handler);
        return;
    }
    handlers.push_back({event, owner, std::move(handler)});
}

void Application::Forget(const void* owner) {
    std::erase_if(TheState().handlers, [owner](const HandlerEntry& entry) { return entry.owner == owner; });
}

void Application::Raise(ApplicationEvent event) {
    // Set before the handlers run, so that one asking HasFocus gets the new answer.
    if (event == ApplicationEvent::FocusLost) TheState().hasFocus = false;
    if (event == ApplicationEvent::FocusGained) TheState().hasFocus = true;
    // Handlers may add and forget others, who then don't hear of this event.
    std::vector<HandlerEntry>& handlers = TheState().handlers;
    // Holds owners rather than iterators or indexes, because adding or forgetting within a handler
    // moves the entries. Each owner is looked up again just before its turn, and skipped if it has
    // gone.
    std::vector<const void*> owners;
    for (const HandlerEntry& entry : handlers)
        if (entry.event == event) owners.push_back(entry.owner);
    for (const void* owner : owners) {
        auto entry =
            std::ranges::find_if(handlers, [&](const HandlerEntry& each) { return each.event == event && each.owner == owner; });
        if (entry == handlers.end()) continue;
        try {
            // Runs a copy: a handler that forgets or replaces itself would otherwise destroy the
            // function it is still in.
            Handler handler = entry->handler;
            handler();
        } catch (...) {
            Log::CurrentException("handler of an application event");
        }
    }
    // Comes last, so that what the handlers put into the preferences is written as well.
    if (event == ApplicationEvent::Pause) Preferences::Save();
}

bool Application::HasFocus() {
    return TheState().hasFocus;
}

void Application::Quit(int code) {
    int expected = Running;
    // Swaps only while the value is still Running: after Quit(3), a later Quit(0) changes nothing.
    exitCode.compare_exchange_strong(expected, code);
}

void Application::Fail(std::string_view message) {
    Log::Error("{}", message);
    {
        // The text is stored before Quit, so a thread that sees the end caused by this call also
        // finds the reason. An earlier Quit keeps its own exit code.
        std::lock_guard guard(failureLock);
        if (failure.empty()) failure = message;
    }
    Quit(1);
}

std::string Application::Failure() {
    std::lock_guard guard(failureLock);
    return failure;
}

bool Application::IsQuitting() {
    return exitCode != Running;
}

int Application::ExitCode() {
    int code = exitCode;
    // Before any Quit the answer is 0, not the internal marker.
    return code == Running ? 0 : code;
}

Language Application::SystemLanguage() {
    std::string code = LanguageCode(), country = CountryCode();
    // "zh_TW" gives ChineseTraditional, while a bare "zh" or another country falls through to the
    // table and gives Chinese.
    if (code == "zh") {
        if (country == "CN" || country == "SG") return Language::ChineseSimplified;
        if (country == "TW" || country == "HK" || country == "MO") return Language::ChineseTraditional;
    }
    auto found = std::ranges::find(languages, code, &LanguageEntry::code);
    return found == std::end(languages) ? Language::Unknown : found->language;
}

std::string Application::LanguageCode() {
    std::string locale = Locale();
    // Without an underscore the search gives npos, and substr then returns the whole locale: "de"
    // stays "de".
    return locale.substr(0, locale.find('_'));
}

std::string Application::CountryCode() {
    std::string locale = Locale();
    size_t separator = locale.find('_');
    return separator == std::string::npos ? "" : locale.substr(separator + 1);
}

PlatformKind Application::Platform() {
    return TheState().platform;
}
void Application::SetPlatform(PlatformKind kind) {
    TheState().platform = kind;
}

std::string Application::DeviceId() {
    std::string id = Preferences::GetText("DeviceId");
    if (!id.empty()) return id;
    std::array<uint8_t, 16> bytes;
    FillSecurely(bytes);
    // Two digits for each byte, with a leading zero where needed, make 32 characters every time.
    id = fmt::format("{:02x}", fmt::join(bytes, ""));
    Preferences::SetText("DeviceId", id);
    // Written at once, since an id lost in a crash would be replaced by a different one at the
    // next start.
    Preferences::Save();
    return id;
}

bool Application::HasNetwork() {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return false;
    bool found = false;
    for (const ifaddrs* each = all; each; each = each->ifa_next) {
        // An interface can be listed without an address, so the pointer is checked first. One
        // running interface besides loopback is enough; whether anything beyond it answers is not
        // tested.
        bool isInternet = each->ifa_addr && (each->ifa_addr->sa_family == AF_INET || each->ifa_addr->sa_family == AF_INET6);
        found |= isInternet && (each->ifa_flags & IFF_RUNNING) && !(each->ifa_flags & IFF_LOOPBACK);
    }
    freeifaddrs(all);
    return found;
}

const std::string& Application::PackagedFolder() {
    // The link leads to the running executable, so the working directory doesn't matter. Read
    // once; it throws when the link can't be read.
    static const std::string folder = (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content").string();
    return folder;
}

// Never one that depends on where the program was started.
static std::filesystem::path HomeFolder() {
    std::filesystem::path home = Environment("HOME");
    // An unset HOME gives an empty path, which isn't absolute either, so the account database is
    // asked next.
    if (home.is_absolute()) return home;
    const passwd* account = getpwuid(getuid());
    if (account && account->pw_dir) home = account->pw_dir;
    if (!home.is_absolute()) throw std::runtime_error("There is no home folder to keep your progress in: set HOME.");
    return home;
}

const std::string& Application::PersistentFolder() {
    State& state = TheState();
    std::lock_guard guard(state.folderLock);
    if (!state.persistentFolder.empty()) return state.persistentFolder;
    std::filesystem::path data = Environment("XDG_DATA_HOME");
    // A relative XDG_DATA_HOME is ignored like an unset one. With the name "engine" and the home
    // /home/me this gives /home/me/.local/share/engine.
    if (!data.is_absolute()) data = HomeFolder() / ".local/share";
    std::filesystem::path folder = data / state.name;
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    // The path is kept even then, so the line is logged once and later writes report their own
    // errors.
    if (error) Log::Error("can't make the folder {}: {}", folder.string(), error.message());
    state.persistentFolder = folder.string();
    return state.persistentFolder;
}

bool Application::OpenLink(std::string_view address) {
    std::string scheme = ToLower(address.substr(0, address.find("://")));
    if (scheme != "http" && scheme != "https") {
        Log::Error("not a link to the web: {}", address);
        return false;
    }
    // Follows the scheme check, so a recording test sees the same refusals as the desktop.
    if (std::vector<std::string>* links = TheState().links) {
        links->emplace_back(address);
        return true;
    }
    if (SDL_OpenURL(std::string(address).c_str()) == 0) return true;
    Log::Error("the desktop can't open {}: {}", address, SDL_GetError());
    return false;
}

void Application::RecordLinks(std::vector<std::string>* links) {
    TheState().links = links;
}

void Application::Reset() {
    State& state = TheState();
    // Name, version and the kept folder stay as they are.
    state.handlers.clear();
    state.platform = PlatformKind::Desktop;
    state.hasFocus = true;
    state.links = nullptr;
    exitCode = Running;
}

bool WriteFile(const std::string& path, std::string_view content, Readers readers) {
    static std::atomic<int> lastPart = 0;
    // Process id and counter keep simultaneous writers of one path apart, for example
    // "save.412-3.part". The same folder keeps the rename within one file system, where it
    // replaces the old file in one step.
    std::string part = fmt::format("{}.{}-{}.part", path, getpid(), ++lastPart);
    int file = open(part.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, readers == Readers::All ? 0666 : 0600);
    bool isWritten = file >= 0 && WriteWhole(file, content) && fsync(file) == 0;  // else a power cut leaves an empty file
    // Unlike &&, this closes the file even after a failed write; an error reported only on closing
    // counts too.
    if (file >= 0) isWritten &= close(file) == 0;
    if (isWritten && rename(part.c_str(), path.c_str()) == 0) return true;
    Log::Error("can't write {}: {}", path, std::strerror(errno));
    if (file >= 0) unlink(part.c_str());
    return false;
}

bool ReadFile(const std::string& path, std::string& content) {
    int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return false;
    struct stat about;
    // Opening a folder for reading succeeds, so the kind has to be checked here.
    bool isFile = fstat(file, &about) == 0 && S_ISREG(about.st_mode);
    content.resize(isFile ? static_cast<size_t>(about.st_size) : 0);
    size_t filled = 0;
    while (filled < content.size()) {
        ssize_t count = read(file, content.data() + filled, content.size() - filled);
        // The file can shrink after its size was taken; the end then comes early and the result is
        // false.
        if (count <= 0) break;
        filled += static_cast<size_t>(count);
    }
    close(file);
    // An empty file is a success. After false the content may be emptied or half filled, so it
    // must not be used.
    return isFile && filled == content.size();
}

}  // namespace engine
