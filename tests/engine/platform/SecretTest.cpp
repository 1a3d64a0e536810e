/*
 * Closes secrets and opens them again, with the same data folder, a changed text or another
 * folder. The key is a file in the data folder, so a new folder means a new key.
 */
#include "engine/platform/Secret.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include "tests/engine/platform/DataFolder.h"

namespace engine {
namespace {

TEST(SecretTest, OnlyThisInstallationOpensWhatItClosed) {
    DataFolder data;
    for (const std::string& secret : {std::string("password"), std::string(), std::string("a\0b", 3)}) {
        auto text = ProtectSecret(secret);
        ASSERT_TRUE(text);
        EXPECT_NE(text, ProtectSecret(secret));
        EXPECT_EQ(UnprotectSecret(*text), secret);
        for (size_t i = 0; i + 4 < text->size(); i += 7) {
            std::string changed = *text;
            // Differs from the old character in any case: an A becomes B, anything else A.
            changed[i] = changed[i] == 'A' ? 'B' : 'A';
            EXPECT_FALSE(UnprotectSecret(changed));
        }
        DataFolder other;
        EXPECT_FALSE(UnprotectSecret(*text));
        // The end of the other folder doesn't restore this, and the next round needs the first
        // key.
        setenv("XDG_DATA_HOME", data.path.c_str(), true);
        Application::SetName("program", "1.2");
    }
    EXPECT_FALSE(UnprotectSecret(""));
    EXPECT_FALSE(UnprotectSecret("QUJD"));

    struct stat about;
    ASSERT_EQ(stat((data.path + "/program/key").c_str(), &about), 0);
    EXPECT_EQ(about.st_mode & 0777, 0600u);
}

}  // namespace
}  // namespace engine
