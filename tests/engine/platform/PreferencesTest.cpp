/*
 * Stores values, drops what is in memory with Reload and looks at what the file brings back. Every
 * test has its own DataFolder, because the preferences are static and would else carry over from
 * one to the next.
 */
#include "engine/platform/Preferences.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/core/Log.h"
#include "engine/platform/Workers.h"
#include "tests/engine/platform/DataFolder.h"

namespace engine {
namespace {

TEST(PreferencesTest, KeepEachKindOfValue) {
    DataFolder data;
    Preferences::SetInt("int", -7);
    Preferences::SetFloat("float", 2);  // stays a float without a fraction
    Preferences::SetText("text", "ä\n\"");
    // Not valid UTF-8. It must not keep the other values from being saved.
    Preferences::SetText("broken", "\xff");
    Preferences::SetBool("bool", true);
    Preferences::SetInt("gone", 1);
    Preferences::Delete("gone");
    Preferences::Save();
    Preferences::SetInt("unsaved", 1);
    Preferences::Reload();

    EXPECT_EQ(Preferences::GetInt("int"), -7);
    EXPECT_EQ(Preferences::GetFloat("float"), 2);
    EXPECT_EQ(Preferences::GetText("text"), "ä\n\"");
    EXPECT_TRUE(Preferences::GetBool("bool"));
    EXPECT_FALSE(Preferences::Has("gone"));
    EXPECT_FALSE(Preferences::Has("unsaved"));
    // Another kind, or nothing.
    EXPECT_EQ(Preferences::GetInt("float", 5), 5);
    EXPECT_EQ(Preferences::GetFloat("int", 5), 5);
    EXPECT_EQ(Preferences::GetText("int", "other"), "other");
    EXPECT_EQ(Preferences::GetInt("missing", 5), 5);

    Preferences::DeleteAll();
    // The earlier Save wrote "int", so it is gone after the reload only if this event wrote the
    // emptied preferences.
    Application::Raise(ApplicationEvent::Pause);  // saves
    Preferences::Reload();
    EXPECT_FALSE(Preferences::Has("int"));
}

// A kill must not cost what was chosen long before.
TEST(PreferencesTest, AreWrittenSoonAfterAChange) {
    DataFolder data;
    Preferences::SetInt("int", 7);
    Preferences::SaveSoon();  // others may follow
    EXPECT_FALSE(std::filesystem::exists(Application::PersistentFolder() + "/preferences.json"));
    // Long enough after the change for the next SaveSoon to write. Finish then lets the workers
    // end before Reload, which would otherwise find no file.
    std::this_thread::sleep_for(std::chrono::milliseconds(1010));
    Preferences::SaveSoon();
    Workers::Finish(true);
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("int"), 7);
}

TEST(PreferencesTest, StartAnewWhenTheirFileIsBroken) {
    DataFolder data;
    const std::string file = Application::PersistentFolder() + "/preferences.json";
    // Nothing, an object cut short, and valid JSON that isn't an object.
    for (const char* content : {"", "{\"a\": 1", "[1]"}) {
        WriteFile(file, content);
        Preferences::Reload();
        // Made after Reload and still sees the message: the file is read with the first Get, not
        // by Reload.
        LogCapture log;
        EXPECT_EQ(Preferences::GetInt("a"), 0);
        EXPECT_EQ(log.Count(file + ": "), 1);
        Preferences::SetInt("a", 2);
        Preferences::Save();
        std::string kept;
        // The unreadable content is kept beside the new file, and each round replaces the copy of
        // the round before.
        EXPECT_TRUE(ReadFile(file + ".broken", kept));
        EXPECT_EQ(kept, content);
    }
}

}  // namespace
}  // namespace engine
