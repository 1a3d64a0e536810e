/*
 * Checks the archive server that keeps texts by key and version in the preferences. Restart stands
 * between writing and reading: it throws the server away, loads the preferences from the disk
 * again and starts a new one, so a test sees only what was really saved. Read and Keys turn the
 * server's answers into short strings that can be compared. The other tests give it stored text
 * that can't be read and listen for the messages about an upload.
 */
#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "game/sdk/FacadeService.h"
#include "game/sdk/Types.h"
#include "game/sdk/archive/LocalHostCloudArchiveServer.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {
namespace {

using Server = LocalHostCloudArchiveServer;

class ArchiveTest : public SceneTest {
protected:
    ArchiveTest() { RegisterSdkTypes(); }

    // As after a new start of the program, with what has reached the disk.
    static Server& Restart() {
        // Destroys the server of the call before, so a reference that was returned earlier must
        // not be used after this.
        if (auto* server = World::First<Server>()) DestroyNow(server->node);
        Preferences::Reload();
        Server::Instance()->StartServer(30);
        return *Server::Instance();
    }
    static std::string Read(const Server& server, const std::string& key) {
        std::string found;
        auto note = [&](const CloudArchiveGetDateResult& item) {
            // Fills a local string, which works because the server answers before GetData returns.
            found = fmt::format("{} {} {}", item.Key, item.Version, item.Content);
        };
        server.GetData(key, note, nullptr);
        return found;
    }
    static std::string Keys(const Server& server) {
        std::string found;
        auto note = [&](const CloudArchiveGetKeysResult& keys) {
            for (const ArchiveKeyInfo& info : keys.KeyVersion) found += fmt::format("{} {};", info.key, info.version);
        };
        server.GetKeys(note, nullptr);
        return found;
    }

    DataFolder folder;
    LogCapture log;
};

TEST_F(ArchiveTest, KeepsTheNewestOfEachKeyOverRestarts) {
    Server& server = Restart();
    EXPECT_EQ(Keys(server), "");
    // A key that isn't there is answered too, with version 0 and no content.
    EXPECT_EQ(Read(server, "save"), "save 0 ");
    server.SetData("save", 2, "old");
    server.SetData("a", 1, "\"{");
    // 2 to the power of 40, which a 32-bit number couldn't hold. The key keeps its first place in
    // the list although it is written again.
    server.SetData("save", int64_t{1} << 40, "abc");

    // Nothing is saved by hand before this, so the server itself has to bring its data to the
    // disk.
    const Server& next = Restart();
    EXPECT_EQ(Keys(next), "save 1099511627776;a 1;");
    EXPECT_EQ(Read(next, "save"), "save 1099511627776 abc");
    EXPECT_EQ(Preferences::GetText(Server::PREFS_KEY),
              R"({"save":{"Key":"save","Version":1099511627776,"Content":"abc"},"a":{"Key":"a","Version":1,"Content":"\"{"}})");
}

TEST_F(ArchiveTest, ADamagedOneIsSetAside) {
    // Text that breaks off, a list in place of an object, an entry that is a number and a version
    // that is text.
    for (const std::string damaged : {"{\"save\":{\"Key\":\"sa", "[]", "{\"save\":5}", "{\"save\":{\"Version\":\"x\"}}"}) {
        Preferences::SetText(Server::PREFS_KEY, damaged);
        // Without this the text would be lost, since Restart reads from the disk.
        Preferences::Save();
        Server& server = Restart();
        EXPECT_EQ(Keys(server), "") << damaged;
        server.SetData("new", 1, "text");
        // The server works on after the damage. The second start also shows that the text set
        // aside outlives the new data.
        EXPECT_EQ(Keys(Restart()), "new 1;");
        EXPECT_EQ(Preferences::GetText(Server::DAMAGED_PREFS_KEY), damaged);
    }
    // One message for each of the four texts, so the start after the repair brings no further one.
    EXPECT_EQ(log.Count("can't be read"), 4);
}

TEST_F(ArchiveTest, TellsTheFacadeOfAnUpload) {
    struct Facade final : FacadeService {
        // Registers itself as the facade in use, so it has to be there before the server sends
        // anything.
        Facade() { Use(this); }
        std::string heard;
        void InvokeOnCloudArchiveSyncBegin() override { heard += "begin "; }
        void InvokeOnCloudArchiveSyncEnd() override { heard += "end"; }
    } facade;
    Server& server = Restart();
    // The automatic try sends no messages here, while the direct call below brings both, in order,
    // before it returns.
    server.TryAutoUploadSync();
    EXPECT_EQ(facade.heard, "");
    server.UploadSync();
    EXPECT_EQ(facade.heard, "begin end");
}

}  // namespace
}  // namespace game
