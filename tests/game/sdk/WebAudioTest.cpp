/*
 * Tests which sound player a channel gets, and the talk between the script-driven players and the
 * container's script. Orders go out as an operation name with JSON text, and a recording bridge
 * keeps them for comparison. Some questions are answered by the return value of the call; other
 * replies come later as messages to the player's node and find their callback by its id. The
 * channel is a global setting, so it is set before the instance is asked for and put back after
 * each test.
 */
#include "game/sdk/audio/OrvaneH5Audio.h"

#include <gmock/gmock.h>

#include "engine/assets/Types.h"
#include "engine/core/Log.h"
#include "engine/scene/Calls.h"
#include "game/sdk/CallBackHandler.h"
#include "game/sdk/Types.h"
#include "game/sdk/config/AppConfigAsset.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {
namespace {

using testing::ElementsAre;

constexpr const char* Player = "_ORVANE_H5_AUDIO";

class WebAudioTest : public SceneTest {
protected:
    WebAudioTest() {
        RegisterAssetTypes();
        RegisterSdkTypes();
    }
    ~WebAudioTest() override { AppConfigAsset::Instance().CHANNEL = AppChannel::Pelo; }

    static OrvaneH5Audio& Make(AppChannel channel) {
        AppConfigAsset::Instance().CHANNEL = channel;
        return OrvaneH5Audio::Instance();
    }
    // What the container's script was told since the last time.
    static std::vector<std::string> Take(RecordingNativeBridge& script) {
        std::vector<std::string> told;
        for (const NativeCall& call : std::exchange(script.calls, {})) {
            // OrvaneH5Audio_CallMethod becomes CallMethod. A name without an underscore stays
            // whole, because npos + 1 is 0.
            std::string line = call.method.substr(call.method.find('_') + 1);
            // std::get throws if an argument is not a string, so this also checks that the script
            // is given text alone.
            for (const NativeValue& argument : call.arguments) line += " " + std::get<std::string>(argument);
            told.push_back(line);
        }
        return told;
    }
    // Addresses the node by its name, as the script does, then runs frames so that work put off by
    // the message gets its turn.
    void Reply(const char* operation, const std::string& json) {
        SendMessage(Player, operation, json);
        RunFrames();
    }

    DataFolder folder;
    LogCapture log;
    std::vector<std::string> heard;
    SdkAction success = [this] { heard.emplace_back("all there"); };
    SdkFailure fail = [this](const std::string& error) { heard.push_back(error); };
    std::function<void(int64_t)> size = [this](int64_t bytes) { heard.push_back(fmt::format("{} bytes", bytes)); };
};

TEST_F(WebAudioTest, TheChannelChoosesThePlayer) {
    RecordingNativeBridge script;
    struct Case {
        AppChannel channel;
        const char *node, *type;
    };
    for (auto [channel, name, type] : {Case{AppChannel::WeChat_QEL, Player, "WechatH5Audio"},
                                       {AppChannel::Oppo_OrbSDK, Player, "OppoH5Audio"},
                                       {AppChannel::VivoMini, Player, "VivoH5Audio"},
                                       {AppChannel::ByteDanceMiniGame, "OrvaneH5AudioTalmek", "OrvaneH5AudioTalmek"},
                                       {AppChannel::Pelo, "OrvaneH5AudioTalmek", "OrvaneH5AudioTalmek"}}) {
        SCOPED_TRACE(NameOf(channel));
        OrvaneH5Audio& audio = Make(channel);
        // A second Instance() has to return the same player.
        EXPECT_EQ(&OrvaneH5Audio::Instance(), &audio);
        Node* player = World::Find(name);
        ASSERT_TRUE(player);
        EXPECT_EQ(player->Components().front()->Type().Name(), type);
        // A script-driven player sends one INIT when it is made, the downloading one nothing. name
        // == Player compares pointers, which works because the rows use the constant itself.
        EXPECT_EQ(Take(script).size(), name == Player ? 1 : 0);
        // Both nodes have to go, so that the next channel gets a player of its own instead of this
        // one.
        DestroyNow(player);
        DestroyNow(audio.node);
    }
}

TEST_F(WebAudioTest, TellsTheScriptWhatToDo) {
    RecordingNativeBridge script;
    // The size is an integer and the other answers are 0.25, so the three values added up further
    // down make 0.75.
    script.answer = [](const NativeCall& call) -> NativeValue {
        return call.method == "OrvaneH5Audio_GetCacheSize" ? NativeValue(700) : NativeValue(0.25f);
    };
    OrvaneH5Audio& audio = Make(AppChannel::WeChat);
    audio.PrepareAudioInstance({{"a", true}, {"b", false}});
    audio.ClearCacheAudioFiles({"a", "b"});
    audio.ClearCacheAudioFiles();
    audio.SetVolume("a", 0.5f);
    audio.SetLoop("a", true);
    audio.Play("a");
    audio.Pause("a");
    audio.Stop("a");
    audio.Seek("a", 2.5f);
    audio.Destroy("a");
    audio.PlayBgm("b");
    audio.StopBgm();
    // INIT and STOP_BGM come with an empty second argument, hence the space at the end of their
    // lines.
    EXPECT_THAT(
        Take(script),
        ElementsAre("CallMethod INIT ",
                    R"(CallMethod PREPARE_AUDIO_INSTANCE {"options":[{"url":"a","isLong":true},{"url":"b","isLong":false}]})",
                    R"(CallMethod CLEAR_CACHE_AUDIO {"ignores":["a","b"]})", R"(CallMethod CLEAR_CACHE_AUDIO {"ignores":[]})",
                    R"(CallMethod SET_VOLUME {"url":"a","volume":0.5})", R"(CallMethod SET_LOOP {"url":"a","loop":true})",
                    R"(CallMethod PLAY {"url":"a"})", R"(CallMethod PAUSE {"url":"a"})", R"(CallMethod STOP {"url":"a"})",
                    R"(CallMethod SEEK {"url":"a","position":2.5})", R"(CallMethod DESTROY {"url":"a"})",
                    R"(CallMethod PLAY_BGM {"url":"b"})", "CallMethod STOP_BGM "));

    EXPECT_EQ(audio.GetVolume("a") + audio.GetCurrentTime("a") + audio.GetClipLength("a"), 0.75f);
    // On this channel the call itself returns the size, so the callback runs at once. Without a
    // callback the script is not even asked.
    audio.GetCacheSizeAsync(size);
    EXPECT_THAT(heard, ElementsAre("700 bytes"));
    EXPECT_THAT(Take(script), ElementsAre("GetVolume a", "GetCurrentTime a", "GetClipLength a", "GetCacheSize"));
    audio.GetCacheSizeAsync({});
    EXPECT_THAT(Take(script), ElementsAre());
}

TEST_F(WebAudioTest, HearsTheScriptsRepliesOnce) {
    RecordingNativeBridge script;
    OrvaneH5Audio& audio = Make(AppChannel::VivoMini);
    // Asking for an id uses it up, so the three requests below get the next ones: first, first + 1
    // and first + 2.
    const int64_t first = CallBackHandler::GetCallBackID() + 1;
    audio.PreDownloadAudioFiles({"a", "b"}, success, fail);
    audio.PreDownloadAudioFiles({"c"}, success, fail);
    audio.GetCacheSizeAsync(size);
    EXPECT_THAT(Take(script),
                ElementsAre("CallMethod INIT ",
                            fmt::format(R"(CallMethod PRE_DOWNLOAD_AUDIO_FILES {{"urls":["a","b"],"call_back_id":{}}})", first),
                            fmt::format(R"(CallMethod PRE_DOWNLOAD_AUDIO_FILES {{"urls":["c"],"call_back_id":{}}})", first + 1),
                            fmt::format(R"(CallMethod GET_CACHE_SIZE {{"call_back_id":{}}})", first + 2)));
    // None of these may reach a callback or use one up. The fourth names a waiting id but gives
    // success as text, and the callback of that id still has to run further down.
    for (const std::string& nonsense : {std::string("no JSON"), std::string("[]"), std::string(R"({"success":true})"),
                                        fmt::format(R"({{"call_back_id":{},"success":"yes"}})", first),
                                        std::string(R"({"call_back_id":999999,"success":true})")})
        Reply("OnPreDownloadAudioFilesCallBack", nonsense);
    EXPECT_THAT(heard, ElementsAre());
    // The replies come in another order than the requests, one with its id as text, so the id
    // alone finds the callback. The second round must find none left. The size of 5,000,000,000
    // needs more than 32 bits, and a failure is told in the player's own words, not with the
    // script's "x".
    for (int i = 0; i < 2; i++) {
        Reply("OnPreDownloadAudioFilesCallBack",
              fmt::format(R"({{"call_back_id":"{}","success":false,"error":"x"}})", first + 1));
        Reply("OnPreDownloadAudioFilesCallBack", fmt::format(R"({{"call_back_id":{},"success":true}})", first));
        Reply("OnGetCacheSizeCallBack", fmt::format(R"({{"call_back_id":{},"size":5000000000}})", first + 2));
    }
    EXPECT_THAT(heard, ElementsAre("js 端发生错误，请留意console 信息", "all there", "5000000000 bytes"));
}

TEST_F(WebAudioTest, WithoutItsScriptItTriesAgain) {
    // Without a bridge, making the player throws. A node left behind could be taken for a finished
    // player in the second round, so the world has to be empty after each attempt.
    for (int i = 0; i < 2; i++) {
        try {
            Make(AppChannel::OppoMini);
            ADD_FAILURE();
        } catch (const std::runtime_error& error) {
            EXPECT_STREQ(error.what(), "找不到：OrvaneH5Audio_CallMethod");
        }
        EXPECT_THAT(World::Roots(), ElementsAre());
    }
    RecordingNativeBridge script;
    // The channel is still the same, and with a bridge the player can now be made. The two calls
    // are INIT and PLAY.
    OrvaneH5Audio::Instance().Play("a");
    EXPECT_EQ(script.calls.size(), 2);
}

}  // namespace
}  // namespace game
