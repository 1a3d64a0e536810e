/*
 * Checks the process-wide services of the application against the real environment: event
 * handlers, the data folder, quitting, the locale, the device id, links and files. That state is
 * static, so the fixture resets it before and after each test. Its DataFolder is built before
 * SetUp runs, so Reset has to leave the program name alone: the file test still expects its files
 * under /program. HOME and PATH are put back by the tests that change them.
 */
#include "engine/platform/Application.h"

#include <gtest/gtest.h>
#include <pwd.h>
#include <sys/stat.h>

#include <fstream>
#include <thread>

#include "engine/core/Log.h"
#include "tests/engine/platform/DataFolder.h"

namespace engine {
namespace {

class ApplicationTest : public testing::Test {
protected:
    void SetUp() override { Application::Reset(); }
    void TearDown() override { Application::Reset(); }

    DataFolder data;
};

// On keeps one handler for each pair of event and owner. A second call with the same pair takes
// the place of the first in the order, so "first " runs before "second " although it was
// registered last.
TEST_F(ApplicationTest, HandlersRunOnceInTheirOrderWhateverTheyDo) {
    std::string trace;
    // Only the addresses matter, as keys of the owners; the values are not read.
    int first, second, third, fourth;
    Application::On(ApplicationEvent::Pause, &first, [&] { trace += "old "; });
    Application::On(ApplicationEvent::Pause, &second, [&] {
        trace += "second ";
        // Three changes in the middle of a Raise: the forgotten handler loses its turn, the
        // replacement waits for the next Raise, and the exception is logged without keeping
        // "fourth " from running.
        Application::Forget(&third);
        Application::On(ApplicationEvent::Pause, &second, [&] { trace += "replaced "; });
        throw std::runtime_error("lost");
    });
    Application::On(ApplicationEvent::Pause, &third, [&] { trace += "third "; });
    Application::On(ApplicationEvent::Pause, &fourth, [&] { trace += "fourth "; });
    Application::On(ApplicationEvent::Resume, &fourth, [&] { trace += "resumed "; });
    Application::On(ApplicationEvent::Pause, &first, [&] { trace += "first "; });

    LogCapture log;
    Application::Raise(ApplicationEvent::Pause);
    EXPECT_EQ(trace, "first second fourth ");
    EXPECT_EQ(log.Count("lost"), 1);
    trace.clear();
    Application::Raise(ApplicationEvent::Pause);
    EXPECT_EQ(trace, "first replaced fourth ");
}

TEST_F(ApplicationTest, ProgressNeverDependsOnTheCurrentFolder) {
    // Copied into a string, since the pointer from getenv may not outlive the setenv calls below.
    const std::string home = std::getenv("HOME") ? std::getenv("HOME") : "";
    unsetenv("XDG_DATA_HOME");
    struct {
        const char* home;
        std::string folder;
    } cases[] = {{"relative", getpwuid(getuid())->pw_dir}, {nullptr, getpwuid(getuid())->pw_dir}, {data.path.c_str(), data.path}};
    // A relative HOME would make the folder depend on where the program was started, so it counts
    // as little as a missing one: both fall back to the home in the user database.
    for (auto& [set, folder] : cases) {
        set ? setenv("HOME", set, true) : unsetenv("HOME");
        Application::SetName("program-test", "1");
        EXPECT_EQ(Application::PersistentFolder(), folder + "/.local/share/program-test");
        // Takes away only an empty folder; one with content makes remove throw instead of losing
        // it.
        std::filesystem::remove(Application::PersistentFolder());
    }
    home.empty() ? unsetenv("HOME") : setenv("HOME", home.c_str(), true);
    setenv("XDG_DATA_HOME", data.path.c_str(), true);
}

TEST_F(ApplicationTest, TheFirstCallOfQuitCounts) {
    EXPECT_FALSE(Application::IsQuitting());
    LogCapture log;
    // Joined at once, so Fail has surely come before Quit(0), whose code must not replace the
    // failure.
    std::thread([] { Application::Fail("the manifest is missing"); }).join();
    Application::Quit(0);
    EXPECT_TRUE(Application::IsQuitting());
    EXPECT_NE(Application::ExitCode(), 0);
    EXPECT_EQ(log.Count("the manifest is missing"), 1);
}

TEST_F(ApplicationTest, LanguageFollowsTheLocaleSettings) {
    struct Case {
        const char *all, *messages, *lang, *code, *country;
        Language language;
    };
    // LC_ALL goes before LC_MESSAGES, and that before LANG; an empty one is passed over. "C.UTF-8"
    // isn't empty, so it ends the search with no language, although LANG says de_AT. For "zh" the
    // country decides between the two ways of writing.
    const Case cases[] = {
        {"", "", "de_AT.UTF-8", "de", "AT", Language::German},
        {"", "sr_RS@latin", "de_AT.UTF-8", "sr", "RS", Language::SerboCroatian},
        {"en", "de_DE", "fr_FR", "en", "", Language::English},
        {"", "", "zh_CN.UTF-8", "zh", "CN", Language::ChineseSimplified},
        {"", "", "zh_TW.UTF-8", "zh", "TW", Language::ChineseTraditional},
        {"", "", "tlh_XX", "tlh", "XX", Language::Unknown},
        {"C.UTF-8", "", "de_AT", "", "", Language::Unknown},
        {"", "", "", "", "", Language::Unknown},
    };
    for (const Case& each : cases) {
        setenv("LC_ALL", each.all, true);
        setenv("LC_MESSAGES", each.messages, true);
        setenv("LANG", each.lang, true);
        EXPECT_EQ(Application::LanguageCode(), each.code);
        EXPECT_EQ(Application::CountryCode(), each.country);
        EXPECT_EQ(NameOf(Application::SystemLanguage()), NameOf(each.language));
    }
}

TEST_F(ApplicationTest, DeviceIdStaysAndIsNobodyElses) {
    std::string id = Application::DeviceId();
    EXPECT_EQ(id.size(), 32u);
    // The id must have been saved by the time DeviceId returned it, else the reload would bring a
    // new one.
    Preferences::Reload();
    EXPECT_EQ(Application::DeviceId(), id);
    DataFolder other;
    EXPECT_NE(Application::DeviceId(), id);
}

TEST_F(ApplicationTest, LinksGoToTheDesktopAsOneArgument) {
    std::ofstream(data.path + "/xdg-open") << "#!/bin/sh\nprintf '%s|' $# \"$@\" > \"$XDG_DATA_HOME/new\"\n"
                                              "mv \"$XDG_DATA_HOME/new\" \"$XDG_DATA_HOME/opened\"\n";
    chmod((data.path + "/xdg-open").c_str(), 0700);
    std::string path = std::getenv("PATH");
    setenv("PATH", (data.path + ":" + path).c_str(), true);
    // A shell would split this at the spaces, run touch and replace $HOME. The capitals show that
    // the scheme is compared without regard to case.
    const std::string address = "HTTPS://host/a'b\";touch $HOME/c d";
    EXPECT_TRUE(Application::OpenLink(address));
    std::string opened;
    // The command runs on its own, so the test looks for its file up to 500 times, 10 ms apart,
    // which is about 5 seconds.
    for (int i = 0; i < 500 && !ReadFile(data.path + "/opened", opened); i++)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    setenv("PATH", path.c_str(), true);
    EXPECT_EQ(opened, "1|" + address + "|");
}

TEST_F(ApplicationTest, OnlyLinksToTheWebAreOpened) {
    std::vector<std::string> opened;
    Application::RecordLinks(&opened);
    LogCapture log;
    for (const char* address : {"file:///etc/passwd", "mailto:a@b", "/bin/sh", "--help", "http:", "javascript://http://", ""})
        EXPECT_FALSE(Application::OpenLink(address)) << address;
    // One line in the log for each of the seven refused addresses.
    EXPECT_EQ(log.Count("\n"), 7);
    EXPECT_TRUE(Application::OpenLink("http://host"));
    EXPECT_EQ(opened, std::vector<std::string>{"http://host"});
}

TEST_F(ApplicationTest, FilesAreWrittenWholeOrNotAtAll) {
    const std::string file = Application::PersistentFolder() + "/file";
    EXPECT_EQ(file, data.path + "/program/file");
    std::string content = "before";
    EXPECT_FALSE(ReadFile(file, content));
    // The length is given because a plain literal would end at the zero byte.
    EXPECT_TRUE(WriteFile(file, std::string("a\0b", 3)));
    EXPECT_TRUE(ReadFile(file, content));
    EXPECT_EQ(content, std::string("a\0b", 3));
    EXPECT_TRUE(WriteFile(file, "", Readers::OnlyTheUser));
    EXPECT_TRUE(ReadFile(file, content));
    EXPECT_EQ(content, "");
    struct stat about;
    stat(file.c_str(), &about);
    EXPECT_EQ(about.st_mode & 0777, 0600u);

    LogCapture log;
    std::filesystem::create_directory(file + "s");
    // With something inside, the folder can't be removed as an empty one to make way for the file.
    std::ofstream(file + "s/inner") << "x";
    EXPECT_FALSE(WriteFile(file + "s", "a folder is in the way"));
    EXPECT_FALSE(WriteFile(data.path + "/missing/file", ""));
    EXPECT_EQ(log.Count("can't write"), 2);
    EXPECT_FALSE(ReadFile(file + "s", content));
    int left = 0;
    // Only "file" and the folder "files" may be there; a temporary file left by a failed write
    // would make it three.
    for (auto& each : std::filesystem::directory_iterator(data.path + "/program")) left += !each.path().empty();
    EXPECT_EQ(left, 2);  // no halves
}

}  // namespace
}  // namespace engine
