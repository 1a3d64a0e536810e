/*
 * Checks which debug lines are written, what they begin with and how errors reach the report. The
 * settings are static members and global hooks, so each test sets what it needs and the fixture's
 * destructor puts them back. Output is read from a log capture that lives as long as the test.
 * Errors from another thread take a longer way: they are queued for the main thread, and here the
 * test runs that queue itself.
 */
#include <gmock/gmock.h>

#include <thread>

#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/scene/Node.h"
#include "engine/scene/World.h"
#include "game/foundation/CoreHooks.h"
#include "game/foundation/DebugLog.h"

namespace game {
namespace {

using testing::MatchesRegex;

struct DebugLines : testing::Test {
    // Settings left behind would change the lines of later tests, and the hooks may hold
    // references to variables of a test that has ended.
    ~DebugLines() override {
        DebugLog::SetEnabledLevels(DebugLevel::DLevel1);
        DebugLog::ShowTimestamp = DebugLog::ShowFrameNumber = false;
        DebugLog::CallbackSetCustomMetadata = nullptr;
        DebugLog::ExceptionsToLog = 0;
        CoreHooks::Get() = {};
    }
    engine::LogCapture log;
};

TEST_F(DebugLines, AreWrittenByLevel) {
    // A message with several levels needs them all switched on: both passes with these two, and is
    // dropped once DLevel2 is added. A message without a level is written too.
    Flags<DebugLevel> both = DebugLevel::DLevel1;
    both.Set(DebugLevel::DNetwork);
    DebugLog::SetEnabledLevels(both);
    DebugLog::Log("Main", "always {}", 1);
    DebugLog::Log("Main", both, "both");
    DebugLog::Log("Main", DebugLevel::DLevel3, "not this");
    both.Set(DebugLevel::DLevel2);
    DebugLog::Log("Main", both, "one of them is off");
    EXPECT_EQ(log.Text(), "Main: always 1\nMain: both\n");
}

TEST_F(DebugLines, BeginAsTheSettingsSay) {
    DebugLog::SetEnabledLevels(DebugLevel::DLevel1);
    DebugLog::FrameCount = 120;
    const std::string clock = "[0-9][0-9]:[0-9][0-9]:[0-9][0-9][.][0-9][0-9][0-9]";
    EXPECT_EQ(DebugLog::AddPrefix("x"), "x");
    // The number stands alone without the time, but gets an "f" in front when the time precedes
    // it.
    DebugLog::ShowFrameNumber = true;
    EXPECT_EQ(DebugLog::AddPrefix("x"), "120       x");
    DebugLog::ShowTimestamp = true;
    // MatchesRegex compares the whole text, so the blanks before the message are checked as well.
    EXPECT_THAT(DebugLog::AddPrefix("x"), MatchesRegex(clock + " f120       x"));
    DebugLog::ShowFrameNumber = false;
    EXPECT_THAT(DebugLog::AddPrefix("x"), MatchesRegex(clock + "       x"));
}

TEST_F(DebugLines, NameTheirNode) {
    DebugLog::SetEnabledLevels(DebugLevel::DLevel1);
    Node* node = Node::Make("Arm", Node::Make("Root"));
    DebugLog::Log(node, "Main", DebugLevel::DLevel1, "broken");
    EXPECT_EQ(log.Text(), "Main: broken (" + node->Path() + ")\n");
    // This fixture is not a SceneTest, so the test itself must end the world in which it made
    // nodes.
    World::Quit();
}

TEST_F(DebugLines, MetadataIsMadeOnTheMainThreadOnly) {
    int calls = 0;
    DebugLog::CallbackSetCustomMetadata = [&] { ++calls; };
    // The thread is joined before calls is read, so the counter needs no lock.
    std::thread(DebugLog::InvokeCustomMetadataCallback).join();
    EXPECT_EQ(calls, 0);
    DebugLog::InvokeCustomMetadataCallback();
    EXPECT_EQ(calls, 1);
}

TEST_F(DebugLines, ErrorsOfAllThreadsAreReported) {
    DebugLog::SetEnabledLevels(DebugLevel::DLevel1);
    std::vector<std::function<void()>> queue;
    std::vector<std::string> sent;
    CoreHooks::Get().errorMetadata = [] { return "loading: menu"; };
    // The answer depends on the asking thread, which shows where the stack was taken.
    CoreHooks::Get().stackTrace = [] { return std::string(engine::IsMainThread() ? "main" : "worker"); };
    CoreHooks::Get().sendError = [&](const std::string& message, const std::string& stack) {
        sent.push_back(message + " in " + stack);
    };
    CoreHooks::Get().runOnMainThread = [&](std::function<void()> action) { queue.push_back(std::move(action)); };
    // Allows one report: the worker's error uses it up, so "again" is logged but not sent.
    DebugLog::ExceptionsToLog = 1;

    std::thread([] { DebugLog::LogError("lost"); }).join();
    // An assertion, since the next line calls the first entry.
    ASSERT_EQ(queue.size(), 1u);
    // The report is sent from here, on the main thread, yet it carries the worker's stack, so the
    // stack was taken before the action was queued.
    queue[0]();
    DebugLog::LogError("again");
    EXPECT_EQ(sent, std::vector<std::string>{"Thread lost in worker"});
    EXPECT_EQ(log.Text(), "Thread lost\nmetadatas: loading: menu\nagain\nloading: menu\n");
}

}  // namespace
}  // namespace game
