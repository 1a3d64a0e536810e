/*
 * Lets a child process crash and reads the report it leaves behind. EXPECT_DEATH runs the crash in
 * that child, so the installed handlers and the notes don't reach the test process. The two share
 * only the data folder, where the parent looks for crash.txt afterwards.
 */
#include "engine/platform/CrashReport.h"

#include <gtest/gtest.h>

#include <csignal>
#include <thread>

#include "tests/engine/platform/DataFolder.h"

namespace engine {
namespace {

TEST(CrashReportTest, TellsTheCauseTheStackAndWhatTheProgramWasAt) {
    struct Case {
        void (*crash)();
        const char* cause;
    };
    const Case cases[] = {
        {[] { std::raise(SIGSEGV); }, "Segmentation fault"},
        {[] { std::thread([] { throw std::runtime_error("lost"); }).join(); }, "uncaught std::runtime_error: lost"},
    };
    for (const Case& each : cases) {
        // A new folder for each case, so the report of the first can't pass for that of the
        // second.
        DataFolder data;
        auto run = [&] {
            CrashReport::Install();
            CrashReport::Set("loading", "stage 1");
            CrashReport::Set("loading", "stage 2");
            CrashReport::Set("panels", "Home");
            each.crash();
        };
        EXPECT_DEATH(run(), "crash: ");
        std::string report;
        ASSERT_TRUE(ReadFile(Application::PersistentFolder() + "/crash.txt", report));
        for (const char* part : {each.cause, "loading: stage 2\npanels: Home\nversion: 1.2\n", "test-engine-platform("})
            EXPECT_NE(report.find(part), std::string::npos) << part << " in:\n" << report;
    }
}

}  // namespace
}  // namespace engine
