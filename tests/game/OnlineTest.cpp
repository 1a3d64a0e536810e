/*
 * Runs the built game as a process of its own against an account server inside the test, twice on
 * one data folder, and compares what the server heard with what the program logged and drew.
 * Program sets up a private copy of the build whose first scene names that server, and all of its
 * content must be rewritten before Start launches it. Each Start is followed by AwaitEnd, which
 * collects the process and its exit code and makes room for the next. Log and LastPicture then
 * read what the run has left in the copy's folder.
 */
#include <fcntl.h>
#include <gtest/gtest.h>
#include <spawn.h>
#include <sys/wait.h>
#include <zip.h>

#include <filesystem>
#include <map>

#include "engine/assets/Assets.h"
#include "engine/assets/Manifest.h"
#include "engine/graphics/Picture.h"
#include "engine/platform/Application.h"
#include "game/config/enums/IntValueKey.h"
#include "game/config/enums/TextId.h"
#include "game/data/UserDataValues.h"
#include "tests/game/net/AccountServer.h"

// The real program, and a server on this machine.
namespace game {
namespace {

namespace files = std::filesystem;

// As nothing else in the game, also in the shade of a dialog.
bool IsPink(engine::Color32 pixel) {
    // The limits leave room for darkening: magenta (255, 0, 255) at half brightness is (127, 0,
    // 127) and still counts, while white and grey fail by their green.
    return pixel.r > 100 && pixel.g < 20 && pixel.b > 100;
}

// A file that can't be read marks the test as failed but doesn't stop it, so the caller goes on
// with the text as ReadFile left it.
std::string Read(const files::path& path) {
    std::string text;
    EXPECT_TRUE(engine::ReadFile(path, text)) << path;
    return text;
}

// A copy of the program, as somebody would set it up who has a server.
class Program {
public:
    explicit Program(const GameServer& server) {
        // The link leads to the running test, so the program beside it is found from whatever
        // directory the test is started.
        const files::path built = files::read_symlink("/proc/self/exe").parent_path();
        // mkdtemp writes the final name over the X's, so it needs a string that may be changed.
        // The folder lies within the build because hard links can't cross file systems.
        std::string pattern = built / "online.XXXXXX";
        folder = mkdtemp(pattern.data());
        files::create_hard_link(built / "hoppla", folder / "hoppla");
        files::copy(built / "content", folder / "content",
                    files::copy_options::recursive | files::copy_options::create_hard_links);
        files::create_directory(folder / "data");
        NameServer(server);
        engine::WriteFile(folder / "content/builtin/XFiles/Features.asset",
                          R"({ "type": "FeatureOnOff", "networking": true, "detailedDebugLevels": "DNetwork" })");
        // Comes last, as the checksums have to cover the scene and the features that have just
        // been rewritten.
        ListBuiltIn();
    }
    // A process that isn't 0 hasn't been awaited, as when an ASSERT has left the test early. It is
    // killed and collected before its folder is removed, so that it can't go on writing there.
    ~Program() {
        if (process != 0) {
            kill(process, SIGKILL);
            AwaitEnd();
        }
        files::remove_all(folder);
    }

    // For so many frames, or until its end is wished for.
    void Start(int frames = 1'000'000) {
        // Changes the test's own environment, which posix_spawn hands on through environ. The
        // folder is the same for each start, so the second program finds what the first has saved.
        setenv("XDG_DATA_HOME", (folder / "data").c_str(), true);
        const std::string program = folder / "hoppla", log = folder / "log", picture = folder / "last.png";
        std::vector<std::string> words{program,    "--headless",           "--fixed-step", "--size", "180x320",
                                       "--frames", std::to_string(frames), "--screenshot", picture};
        // posix_spawn takes changeable character pointers with a null at the end. They point into
        // words, which must not grow or go away before the call.
        std::vector<char*> arguments;
        for (std::string& word : words) arguments.push_back(word.data());
        arguments.push_back(nullptr);
        posix_spawn_file_actions_t output;
        posix_spawn_file_actions_init(&output);
        // O_TRUNC empties the log at each start, so Log tells only of the latest process.
        posix_spawn_file_actions_addopen(&output, STDOUT_FILENO, log.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
        // Comes after the opening, since it copies the descriptor opened there. Both streams then
        // share one position in the file and don't overwrite each other.
        posix_spawn_file_actions_adddup2(&output, STDOUT_FILENO, STDERR_FILENO);
        // posix_spawn returns the error number itself, and 0 when it has worked.
        EXPECT_EQ(posix_spawn(&process, program.c_str(), &output, nullptr, arguments.data(), environ), 0);
        posix_spawn_file_actions_destroy(&output);
    }
    // As the desktop wishes it when it closes down.
    void Quit() const { kill(process, SIGTERM); }
    // The exit code.
    int AwaitEnd() {
        int status = 0;
        // The exchange sets process to 0 at once, so the destructor neither kills nor awaits a
        // process that has been collected here.
        waitpid(std::exchange(process, 0), &status, 0);
        // A signal comes back negative and can't be mistaken for an exit code: an end by SIGTERM
        // gives -15.
        return WIFEXITED(status) ? WEXITSTATUS(status) : -WTERMSIG(status);
    }

    std::string Log() const { return Read(folder / "log"); }
    engine::Picture LastPicture() const { return engine::Picture::FromPng(Read(folder / "last.png")); }

private:
    void NameServer(const GameServer& server) const {
        const files::path file = folder / "content/builtin/Scenes/First.scene";
        std::string scene = Read(file), authorities;
        for (const std::string& authority : server.Authorities()) {
            authorities += authorities.empty() ? "\"" : ", \"";
            // JSON strings can't hold a raw line break, so each becomes a backslash and an n. Two
            // authorities end up as two quoted strings with a comma between them.
            for (const char character : authority) authorities += character == '\n' ? "\\n" : std::string(1, character);
            authorities += "\"";
        }
        // Each pair is a piece of the scene, letter for letter, and what takes its place. Another
        // spacing or default port in the scene makes the search below fail with the piece that is
        // missing.
        const std::pair<std::string, std::string> settings[] = {
            {"\"hostDNS\": \"\"", "\"hostDNS\": \"127.0.0.1\""},
            {"\"hostGamePort\": 9051", fmt::format("\"hostGamePort\": {}", server.Port())},
            {"\"pinnedCertificates\": []", "\"pinnedCertificates\": [" + authorities + "]"},
            {"\"puzzleKey\": \"\"", fmt::format("\"puzzleKey\": \"{}\"", AccountServer::PuzzleKey)}};
        for (const auto& [before, now] : settings) {
            ASSERT_NE(scene.find(before), std::string::npos) << before;
            scene.replace(scene.find(before), before.size(), now);
        }
        engine::WriteFile(file, scene);
    }

    // As packing them would.
    void ListBuiltIn() const {
        const files::path builtIn = folder / "content" / engine::Assets::BuiltInName;
        // The map sorts by path, so the list doesn't depend on the order in which the directory is
        // read.
        std::map<std::string, std::string> contents;
        for (const auto& entry : files::recursive_directory_iterator(builtIn))
            if (entry.is_regular_file()) contents[entry.path().lexically_relative(builtIn)] = Read(entry.path());
        const std::string list = engine::ListChecksums(contents);
        zip_t* lists = zip_open((folder / "content" / engine::Assets::ManifestBundle).c_str(), 0, nullptr);
        // The source doesn't copy the buffer, and libzip reads it only in zip_close, so list has
        // to live until then. The flag replaces an entry of the same name.
        zip_file_add(lists, std::string(engine::Assets::BuiltInList).c_str(),
                     zip_source_buffer(lists, list.data(), list.size(), 0), ZIP_FL_OVERWRITE);
        ASSERT_EQ(zip_close(lists), 0);
    }

    files::path folder;
    pid_t process = 0;
};

TEST(Online, ComesBackToItsServerAndLosesNothing) {
    AccountServer server;
    // Another title for the gifts that wait at home, in each language.
    std::string texts = std::to_string(static_cast<int>(TextId::txt_log_in_rewards));
    // Makes one row: the id of the text, then eight columns with a tab before each. The colour is
    // the one that IsPink looks for at the end.
    for (int i = 0; i < 8; i++) texts += "\t<color=#FF00FF>Online</color>";
    server.offer.configs = {{.version = 1, ._id = 1, .configType = 1}};
    server.offer.numConfigs = 1;
    server.configData[1] = Bytes(texts.begin(), texts.end());
    Program program(server.game);
    // Gives Soon up to 15 tries and stops as soon as the condition holds. When it never does, the
    // program's log is printed with the name of what was missing.
    auto await = [&](const char* what, const std::function<bool()>& isSo) {
        for (int i = 0; i < 15 && !isSo(); i++) Soon(isSo);
        ASSERT_TRUE(isSo()) << what << "\n" << program.Log();
    };

    program.Start();
    await("the first session", [&] { return server.HasHeard("version puzzle register login configs:1 "); });
    await("its texts", [&] { return program.Log().find("new client config Translations 1.1") != std::string::npos; });
    await("a save", [&] { return server.Save().generationCount > 0; });
    server.game.HangUp();
    // The words begin with the end of the first session, so only a session after the hang-up can
    // match. There is no register in it: he comes back with the account that he has.
    await("another session", [&] { return server.HasHeard("configs:1 version login "); });
    program.Quit();
    // A 0 shows that the program has handled the signal and ended by itself, otherwise it would be
    // -15.
    EXPECT_EQ(program.AwaitEnd(), 0) << program.Log();
    UserDataValues values;
    ASSERT_TRUE(values.Deserialize(server.Save().saveData));
    EXPECT_GT(values.GetInt(IntValueKey::TotalTimeInGame), 0);  // the last thing that is saved

    // The first start has led into a run, this one ends at home.
    server.TakeHeard();
    // After 400 frames it ends without a signal.
    program.Start(400);
    EXPECT_EQ(program.AwaitEnd(), 0) << program.Log();
    // The reconnection of the first program had these words too, hence TakeHeard before this
    // start.
    EXPECT_TRUE(server.HasHeard("version login ")) << program.Log();
    EXPECT_GT(std::ranges::count_if(program.LastPicture().pixels, IsPink), 20) << program.Log();
}

}  // namespace
}  // namespace game
