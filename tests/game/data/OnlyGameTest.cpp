/*
 * Checks that a folder belongs to one running OnlyGame at a time, and that the one who is turned
 * away reads the reason in a fitting language.
 */
#include "game/data/storage/OnlyGame.h"

#include <gmock/gmock.h>

#include "game/config/enums/DeviceKey.h"
#include "game/data/storage/PlayerFile.h"
#include "tests/engine/platform/DataFolder.h"

namespace game {
namespace {

// An empty text: it could start.
std::string StartIn(const std::string& folder) {
    try {
        OnlyGame game(folder);
        return "";
    } catch (const std::runtime_error& error) {
        return error.what();
    }
}

TEST(OnlyGameTest, TellsWhoComesSecondInHisLanguage) {
    engine::DataFolder folder;
    setenv("LC_ALL", "de_AT.UTF-8", true);
    {
        OnlyGame first(folder.path);
        EXPECT_THAT(StartIn(folder.path), testing::HasSubstr("läuft schon"));

        PlayerFile file(folder.path);
        file.Change([&] { file.ReadSave(1); });
        auto choose = [&](const char* language) {
            file.Change([&] {
                file.Tables().Run("INSERT OR REPLACE INTO KeyValDevice VALUES (?, ?)", static_cast<int>(DeviceKey::Lang),
                                  language);
            });
        };
        // The language stored in the player file wins over that of the system.
        choose("French");
        EXPECT_THAT(StartIn(folder.path), testing::HasSubstr("déjà ouvert"));
        // An unknown one leads to English, not back to the German of LC_ALL.
        choose("Klingon");
        EXPECT_THAT(StartIn(folder.path), testing::HasSubstr("already running"));
    }
    // With the end of the block, first has let go of the folder.
    EXPECT_EQ(StartIn(folder.path), "");
    unsetenv("LC_ALL");
}

}  // namespace
}  // namespace game
