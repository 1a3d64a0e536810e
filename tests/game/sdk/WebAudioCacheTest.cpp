/*
 * Tests the player that downloads sounds, keeps them in a folder and plays them from there. An
 * answering function plays the server: it hands out generated silence and notes the files asked
 * for, so a test can tell a download from a find in the cache. Downloads run beside the frames, so
 * most tests call Settle before they look at results. Restart puts a new player on the same
 * folder, which shows what lasts on disk.
 */
#include <gmock/gmock.h>

#include <chrono>
#include <filesystem>
#include <mutex>
#include <thread>

#include "engine/audio/AudioOutput.h"
#include "engine/core/Log.h"
#include "engine/platform/HttpRequest.h"
#include "engine/platform/ManualEvent.h"
#include "engine/platform/Workers.h"
#include "game/sdk/audio/OrvaneH5AudioTalmek.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::StartsWith;
namespace fs = std::filesystem;

constexpr int Rate = 8000;

// Builds a WAV file of 8-bit mono sound: a header of 44 bytes and one byte per sample, so
// Silence(3) has 24,044 bytes. number copies the first bytes of the value in memory, which is the
// order WAV needs on a little-endian machine. Unsigned 8-bit samples rest at 0x80, not at 0.
std::string Silence(int seconds) {
    auto number = [](uint32_t value, size_t bytes) { return std::string(reinterpret_cast<const char*>(&value), bytes); };
    const uint32_t size = static_cast<uint32_t>(seconds) * Rate;
    return "RIFF" + number(36 + size, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) + number(Rate, 4) +
           number(Rate, 4) + number(1, 2) + number(8, 2) + "data" + number(size, 4) + std::string(size, '\x80');
}

std::string Url(const std::string& file) {
    return "https://sounds.invalid/" + file;
}

class WebAudioCacheTest : public SceneTest {
protected:
    WebAudioCacheTest() {
        AudioOutput::Open(true);
        AudioOutput::JoinFrame();
        RoutineScheduler::JoinFrame();
        HttpRequest::answerForTests = [this](const HttpRequest& request) {
            // Several requests may be answered at once on different threads. TakeAsked reads the
            // list without the lock, so it belongs after Settle.
            const std::lock_guard guard(lock);
            const std::string file = request.address.substr(Url("").size());
            asked.push_back(file);
            const auto found = answers.find(file);
            return found == answers.end() ? HttpReply{.result = HttpResult::Done, .code = 200, .body = Silence(3)}
                                          : found->second;
        };
        Restart();
    }
    ~WebAudioCacheTest() override {
        World::Quit();
        // Requests still under way use the answering function and members of this fixture, so they
        // have to finish before either goes away.
        Workers::Finish(true);
        HttpRequest::answerForTests = {};
        AudioOutput::Close();
    }

    void Restart() {
        if (player) DestroyNow(player->node);
        player = OrvaneH5AudioTalmek::CreateInstance();
    }
    // Until nothing is under way, in hardly any time.
    static void Settle() {
        // The 20 frames add up to 0.002 seconds, well within the 0.05 allowed for playing
        // positions.
        for (int i = 0; i < 20; i++) {
            Workers::Finish(true);
            RunFrames(1, 0.0001f);
        }
    }
    std::vector<std::string> TakeAsked() { return std::exchange(asked, {}); }
    std::vector<std::string> TakeHeard() { return std::exchange(heard, {}); }
    static std::string File(const std::string& file) { return OrvaneH5AudioTalmek::GetCacheFilePath(Url(file)); }
    bool IsPlaying(const std::string& file) const { return player->Audios.at(Url(file))->IsPlaying(); }

    DataFolder folder;
    LogCapture log;
    std::mutex lock;
    std::map<std::string, HttpReply> answers;  // others are sounds of 3 seconds
    std::vector<std::string> asked, heard;
    SdkAction success = [this] { heard.emplace_back("all there"); };
    SdkFailure fail = [this](const std::string& error) { heard.push_back(error); };
    Ref<OrvaneH5AudioTalmek> player;
};

TEST_F(WebAudioCacheTest, DownloadsOnceAndThenDoesWhatWasAsked) {
    const std::string url = Url("a.wav");
    player->Play(url);
    player->Seek(url, 1);
    player->SetVolume(url, 0.5f);
    // The length and position are -1 until the sound is loaded. The seek and the volume from above
    // have to be remembered until then.
    EXPECT_EQ(player->GetClipLength(url), -1);
    EXPECT_EQ(player->GetCurrentTime(url), -1);
    Settle();
    EXPECT_NEAR(player->GetCurrentTime(url), 1, 0.05f);
    EXPECT_EQ(player->GetClipLength(url), 3);
    EXPECT_EQ(player->GetVolume(url), 0.5f);

    // Thirty frames make half a second, so the pause comes at 1.5, and the seek during the pause
    // must not change that.
    RunFrames(30);
    player->Pause(url);
    player->Seek(url, 0);  // only while it plays
    RunFrames(30);
    player->Play(url);
    EXPECT_NEAR(player->GetCurrentTime(url), 1.5f, 0.05f);
    player->Stop(url);
    player->Play(url);
    EXPECT_NEAR(player->GetCurrentTime(url), 0, 0.05f);
    // More than the 3 seconds of the sound.
    RunFrames(200);
    player->Pause(url);  // it has ended
    player->Play(url);
    EXPECT_TRUE(IsPlaying("a.wav"));

    EXPECT_TRUE(fs::exists(folder.path + "/program/_orvane_h5_audio/" + OrvaneH5AudioTalmek::EncryptMD5(url)));
    EXPECT_EQ(OrvaneH5AudioTalmek::EncryptMD5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    Restart();
    player->Play(url);
    Settle();
    EXPECT_TRUE(IsPlaying("a.wav"));
    // One request in all, since the new player found the file on disk.
    EXPECT_THAT(TakeAsked(), ElementsAre("a.wav"));
}

TEST_F(WebAudioCacheTest, ReportsOnceHowADownloadOfSeveralWent) {
    answers["gone.mp3"] = {.result = HttpResult::HttpError, .code = 404, .error = "HTTP status 404"};
    answers["silent.mp3"] = {.result = HttpResult::NetworkError, .error = "it took too long"};
    answers["empty.mp3"] = {.result = HttpResult::Done, .code = 204};
    answers["page.mp3"] = {.result = HttpResult::Done, .code = 200, .body = "<html>Please log in</html>"};
    struct Case {
        std::vector<std::string> files;
        size_t requests;
        const char* told;
    };
    // The rows build on each other through the cache: the first stores a.wav and b.mp3, so the
    // second needs no request. In the fifth, d.wav is kept although the whole fails, so the sixth
    // asks for silent.mp3 alone. Two files fail in the fifth, but one error is told. Capitals and
    // a query don't hide the extension of c.WAV?v=2, while a.ogg is refused without a request.
    for (const auto& [files, requests, told] :
         {Case{{"a.wav", "b.mp3", "a.wav"}, 2, "all there"},
          {{"b.mp3", "a.wav"}, 0, "all there"},
          {{"a.wav", "c.WAV?v=2"}, 1, "all there"},
          {{"phone.aac"}, 1, "all there"},
          {{"gone.mp3", "d.wav", "silent.mp3"}, 3, "HTTP status 404"},
          {{"d.wav", "silent.mp3"}, 1, "it took too long"},
          {{"empty.mp3"}, 1, "下载失败：url:https://sounds.invalid/empty.mp3  responseCode：204"},
          {{"page.mp3"}, 1, "Format not recognised."},
          {{"a.ogg"}, 0, "只支持格式：mp3,wav,aac"},
          {{}, 0, "all there"}}) {
        SCOPED_TRACE(testing::PrintToString(files));
        H5AudioUrls urls;
        for (const std::string& file : files) urls.push_back(Url(file));
        player->PreDownloadAudioFiles(urls, success, fail);
        // With everything in the cache, success is told during the call. told is a pointer, so
        // string_view is needed to compare the text itself.
        if (requests == 0 && std::string_view(told) == "all there") EXPECT_EQ(heard.size(), 1);
        Settle();
        EXPECT_THAT(TakeHeard(), ElementsAre(told));
        EXPECT_EQ(TakeAsked().size(), requests);
    }
    EXPECT_FALSE(fs::exists(File("page.mp3")));
    player->PreDownloadAudioFiles({"file:///etc/secret.mp3"}, success, fail);
    Settle();
    EXPECT_THAT(TakeHeard(), ElementsAre("that file may not be read"));
}

TEST_F(WebAudioCacheTest, ADamagedFileIsDownloadedAgain) {
    struct Case {
        const char* file;
        std::string content;
        bool isServerSane;
    };
    for (const auto& [file, content, isServerSane] : {Case{"empty.wav", "", true},
                                                      {"cut.wav", Silence(3).substr(0, 30), true},
                                                      {"wrong.wav", "something else", true},
                                                      {"hopeless.wav", "something else", false}}) {
        SCOPED_TRACE(file);
        // Puts the bad file where the player looks before it downloads. It has to be replaced with
        // a single request; if the new content is no better, the player gives up and leaves no
        // file behind.
        WriteFile(File(file), content);
        if (!isServerSane) answers[file] = {.result = HttpResult::Done, .code = 200, .body = "nonsense"};
        player->Play(Url(file));
        Settle();
        EXPECT_EQ(IsPlaying(file), isServerSane);
        EXPECT_EQ(fs::exists(File(file)), isServerSane);
        EXPECT_THAT(TakeAsked(), ElementsAre(file));
    }
}

TEST_F(WebAudioCacheTest, WithoutRoomForTheCacheItSaysSo) {
    fs::remove(fs::path(File("a.wav")).parent_path());
    // A plain file in place of the folder makes saving fail. The query with its token may appear
    // neither in the message nor in the log.
    WriteFile(fs::path(File("a.wav")).parent_path(), "no folder");
    player->PreDownloadAudioFiles({Url("a.wav?token=hush")}, success, fail);
    Settle();
    EXPECT_THAT(TakeHeard(), ElementsAre(StartsWith("下载失败：url:https://sounds.invalid/a.wav  error:缓存到本地失败：")));
    EXPECT_EQ(log.Count("hush"), 0);
    EXPECT_EQ(OrvaneH5AudioTalmek::GetCacheSize(), 0);
}

TEST_F(WebAudioCacheTest, ASilentServerHoldsNobodyUp) {
    ManualEvent end;
    // Holds each request until end is set. end is a local variable, so the requests have to be
    // over before the test returns, which the last Settle sees to.
    HttpRequest::answerForTests = [&end](const HttpRequest&) {
        end.Wait();
        return HttpReply{.result = HttpResult::Done, .code = 200, .body = Silence(1)};
    };
    H5AudioUrls urls;
    for (int i = 0; i < 20; i++) urls.push_back(Url(fmt::format("{}.wav", i)));
    player->PreDownloadAudioFiles(urls, success, fail);
    player->Play(urls.front());
    WriteFile(File("here.wav"), Silence(3));
    player->Play(Url("here.wav"));
    // Settle won't do here, as it waits for work that is held until end.Set(). The cached here.wav
    // has to get past the 20 held downloads while real time goes by.
    for (int i = 0; i < 5000 && !IsPlaying("here.wav"); i++) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Workers::Finish(false);
        RunFrames(1, 0.0001f);
    }
    EXPECT_TRUE(IsPlaying("here.wav"));
    // Destroy and Restart take away the sound and the player while their downloads are still held.
    // The late answers must not call success or fail.
    player->Destroy(urls.front());
    Restart();
    end.Set();
    Settle();
    EXPECT_THAT(TakeHeard(), ElementsAre());
}

TEST_F(WebAudioCacheTest, PlaysOnePieceOfMusicAtATime) {
    const std::string a = Url("a.wav"), b = Url("b.wav");
    player->PlayBgm(a);
    player->PlayBgm(b);  // while the first still loads
    Settle();
    EXPECT_FALSE(IsPlaying("a.wav"));
    EXPECT_TRUE(IsPlaying("b.wav"));

    player->PlayBgm(a);
    EXPECT_TRUE(IsPlaying("a.wav"));
    EXPECT_FALSE(IsPlaying("b.wav"));
    // 210 frames are 3.5 seconds, which is 0.5 into the second run of a 3-second sound. Asking for
    // the same music again must not start it anew.
    RunFrames(210);  // it loops
    player->PlayBgm(a);
    EXPECT_NEAR(player->GetCurrentTime(a), 0.5f, 0.05f);

    player->StopBgm();
    EXPECT_FALSE(IsPlaying("a.wav"));
    EXPECT_THAT(player->Bgms, ElementsAre(a, b));
    player->Destroy(a);
    EXPECT_THAT(player->Bgms, ElementsAre(b));
}

TEST_F(WebAudioCacheTest, ClearsOnlyWhatIsItsOwn) {
    player->PreDownloadAudioFiles({Url("a.wav"), Url("b.wav")}, success, fail);
    Settle();
    const fs::path cache = fs::path(File("a.wav")).parent_path(), outside = folder.path + "/outside";
    fs::create_directories(outside);
    WriteFile(outside / "mine", "precious");
    fs::create_symlink(outside, cache / "link");
    fs::create_symlink(outside / "mine", cache / "file link");
    WriteFile(cache / "0.1-1.part", "half a sound");
    // A new player removes the unfinished .part file. Links don't count towards the size, so two
    // sounds of 24,044 bytes make 48,088.
    Restart();
    EXPECT_FALSE(fs::exists(cache / "0.1-1.part"));
    EXPECT_EQ(OrvaneH5AudioTalmek::GetCacheSize(), 2 * Silence(3).size());

    // The list names what to keep. The links are removed, but what they point to stays.
    player->ClearCacheAudioFiles({Url("b.wav")});
    EXPECT_THAT(std::vector(fs::directory_iterator(cache), {}), ElementsAre(fs::directory_entry(File("b.wav"))));
    EXPECT_TRUE(fs::exists(outside / "mine"));
    fs::remove_all(cache);
    // Now the cache folder itself is a link, and clearing must not empty the folder behind it.
    fs::create_directory_symlink(outside, cache);
    player->ClearCacheAudioFiles({});
    EXPECT_TRUE(fs::exists(outside / "mine"));
}

// The sound library looks for devices once, when it is first used: let it find none on any machine.
const int noDevices = setenv("ALSOFT_DRIVERS", "none", 1);

}  // namespace
}  // namespace game
