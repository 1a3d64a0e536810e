/*
 * Drives the OrvaneSdk facade with a fake channel and compares what goes down to that channel with
 * what comes back to the caller. The fixture registers RecordingSdk under the class name that the
 * Pelo build looks up, and Make sets the build's channel before it asks for the instance. Calls
 * that go down end in the static list of RecordingSdk, while callbacks that come up end in the
 * fixture's own list. The channel setting, the switches and the recorded lines outlive a test, so
 * the fixture's destructor puts them back.
 */
#include <gmock/gmock.h>

#include "engine/assets/Types.h"
#include "engine/core/Log.h"
#include "engine/platform/Application.h"
#include "engine/platform/HttpRequest.h"
#include "engine/platform/Workers.h"
#include "engine/routine/Routine.h"
#include "game/sdk/SdkToast.h"
#include "game/sdk/Types.h"
#include "game/sdk/config/AppConfigAsset.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {
namespace {

using testing::ElementsAre;

// Notes what reaches the channel, and calls back when the test says so.
struct RecordingSdk final : BaseSdk {
    // Static, because the facade makes the channel object itself from the registered type and a
    // test holds no pointer to it.
    static inline std::vector<std::string> heard;
    static inline ChannelName channelName;
    static inline SdkResult<std::string> configured;
    // Leaves the list empty, so the next Take gives newer lines alone. Tests call it after Make to
    // drop the "create" line.
    static std::vector<std::string> Take() { return std::exchange(heard, {}); }
    template <class... Parts>
    static void Hear(fmt::format_string<Parts...> format, Parts&&... parts) {
        heard.push_back(fmt::format(format, std::forward<Parts>(parts)...));
    }

    void OnCreate() override { Hear("create"); }
    void InitSdk(SdkAction, SdkAction) override {}
    // Drops both callbacks. A test plays the answer later through OnRewardVideoCallBack.
    void ShowVideo(const std::string& scene, SdkAction, SdkAction) override { Hear("video {}", scene); }
    void ShowBigNative(const std::string& scene) override { Hear("native {}", scene); }
    // The scene is left out of the line: pivot first, then the offset, as in "1 1 3 4".
    void ShowCustomAdPos(const std::string&, float pivotX, float pivotY, float x, float y) override {
        Hear("{} {} {} {}", pivotX, pivotY, x, y);
    }
    void Track(const std::string& event, const KVItems& items, EventLevel level) override {
        Hear("{} {} {}", event, JsonValue(items).ToJson(), static_cast<int>(level));
    }
    void TrackUserProperty(const KVItems& items) override { Hear("user {}", JsonValue(items).ToJson()); }
    ChannelName GetChannelName() override { return channelName; }
    // Keeps the callback instead of answering, so a test can answer in time, too late or not at
    // all.
    void RequestRemoteConfig(SdkResult<std::string> complete) override { configured = complete; }
    // Answers inside the call with two entries, type 1 with 10 and type 6 with 60. A lookup of
    // another type has to fail.
    void GetWechatClubData(const std::vector<std::pair<int64_t, std::string>>&,
                           SdkResult<std::vector<GameClubDataByType>> success, SdkFailure) override {
        success({{1, 10}, {6, 60}});
    }
};

class FacadeTest : public SceneTest {
protected:
    FacadeTest() {
        RegisterAssetTypes();
        RegisterSdkTypes();
        OrvaneSdk::RegisterChannel<RecordingSdk>("Orvane.PeloSdk");
        RoutineScheduler::JoinFrame();
        RecordingSdk::channelName = ChannelName::Unknown;
    }
    // Note's callbacks capture this fixture, so waiting routines are killed here, before its
    // members are gone.
    ~FacadeTest() override {
        AppConfigAsset::Instance().CHANNEL = AppChannel::Pelo;
        OrvaneSdk::UserPropertyIsEnable = true;
        SdkLog::LOG_MODE = false;
        HttpRequest::answerForTests = {};
        Routines().KillAll();
        Application::Reset();
        RecordingSdk::Take();
    }
    // The channel is set first because the facade picks its channel class when Instance creates
    // it. Once an instance exists, Make returns that one.
    static OrvaneSdk& Make(AppChannel channel = AppChannel::Pelo) {
        AppConfigAsset::Instance().CHANNEL = channel;
        return OrvaneSdk::Instance();
    }
    // The callback keeps the pointer, not a copy of the text, so pass a literal. It must not run
    // after the fixture is gone.
    SdkAction Note(const char* what) {
        return [this, what] { heard.emplace_back(what); };
    }

    DataFolder folder;
    LogCapture log;
    std::vector<std::string> heard;
};

TEST_F(FacadeTest, MakesTheChannelOfTheBuildOnce) {
    OrvaneSdk& sdk = Make();
    EXPECT_EQ(&OrvaneSdk::Instance(), &sdk);
    EXPECT_THAT(RecordingSdk::Take(), ElementsAre("create"));
    EXPECT_EQ(log.Count("[OrvaneSdk] Channel:Pelo\n"), 1);
    EXPECT_EQ(log.Count("构建sdk实例 Orvane.PeloSdk\n"), 1);
    EXPECT_TRUE(OrvaneSdk::GetVersionCode().ends_with("_a_release"));
    // With its node destroyed the facade counts as absent, and the next Make builds a new one for
    // the Test channel.
    DestroyNow(sdk.node);
    EXPECT_FALSE(OrvaneSdk::HasInstance());
    EXPECT_TRUE(Make(AppChannel::Test).GetVideoFlag());
}

// Number 0 has no class bound to it. That costs one log line, and the default channel then answers
// at once: a login succeeds and a video fails.
TEST_F(FacadeTest, AChannelThatIsNotBoundGetsTheDefault) {
    OrvaneSdk& sdk = Make(AppChannel(0));
    EXPECT_EQ(log.Count("未绑定SDK Class Channel:0"), 1);
    EXPECT_TRUE(OrvaneSdk::GetVersionCode().ends_with("_unknown_release"));
    sdk.Login(Note("in"), Note("out"));
    sdk.ShowVideo("s", Note("paid"), Note("failed"));
    EXPECT_THAT(heard, ElementsAre("in", "failed"));
}

TEST_F(FacadeTest, WithoutAChannelItGivesQuietAnswers) {
    // Making the facade for WeChat throws, as no class is registered for it here, yet the next
    // Instance still returns a facade. The rest of the test runs on that one.
    EXPECT_THROW(Make(AppChannel::WeChat), std::runtime_error);
    OrvaneSdk& sdk = OrvaneSdk::Instance();
    EXPECT_FALSE(OrvaneSdk::UseLocalHostCloudArchiveServer());
    EXPECT_EQ(sdk.GetChannelName(), ChannelName::Unknown);
    EXPECT_FALSE(sdk.GetVideoFlag() || sdk.HasMoreGame() || sdk.StartRecord());
    EXPECT_TRUE(sdk.StopRecord());
    EXPECT_EQ(sdk.GetNetWorkCountryIso(), "");
    EXPECT_EQ(sdk.GetSDKUserID(), Application::DeviceId());
    sdk.ShowVideo("s", Note("paid"), Note("failed"));
    sdk.Share(Note("shared"), nullptr);
    sdk.DoEventMultiple("e", {"a", 1});
    sdk.CloudArchive_SetData("k", 1, "c");
    sdk.OpenCustomerService(nullptr, Note("no service"));
    // The empty configuration comes inside the call, without waiting for the limit of 5, so the
    // note is "config" with nothing after it.
    sdk.RequestRemoteConfig([this](const std::string& text) { heard.push_back("config" + text); }, 5);
    EXPECT_THAT(heard, ElementsAre("no service", "config"));
    EXPECT_EQ(SdkToast::Toast("t", false, 1), 1);
    // These two have no quiet answer and throw instead.
    EXPECT_THROW(sdk.HasRewardInters(), std::logic_error);
    EXPECT_THROW(sdk.GetSafeArea(), std::logic_error);
}

TEST_F(FacadeTest, EventsReachTheChannelAsItems) {
    OrvaneSdk& sdk = Make();
    RecordingSdk::Take();
    sdk.DotEvent("a", "f", JsonValue(), EventLevel::Level_3);
    sdk.DotEvent("b", "f", 1.5f, EventLevel::Level_0);
    // Read in pairs: "key1" with 5 stays, the empty key with 7 and the null key with 8 are
    // dropped, and "key3" has no value left. The channel gets {"key1":5} at level 0.
    sdk.DoEventMultiple("c", {"key1", 5, "", 7, JsonValue(), 8, "key3"});
    sdk.DoEventMultiple("d", {});
    // The key 1 turns into the text "1", and a null value is kept as null.
    sdk.DoEventMultipleWithLevel("e", EventLevel::Level_2, {1, JsonValue()});
    // A repeated key throws before anything is sent, so the expected list has no line for "f".
    EXPECT_THROW(sdk.DoEventMultiple("f", {"k", 1, "k", 2}), std::invalid_argument);
    EXPECT_THAT(RecordingSdk::Take(),
                ElementsAre(R"(a {"f":1} 3)", R"(b {"f":1.5} 0)", R"(c {"key1":5} 0)", "d {} 0", R"(e {"1":null} 2)"));

    SdkLog::LOG_MODE = true;
    sdk.SetUserProperty({"level", 3});
    // With the switch off neither form reaches the channel. The list form leaves no notice in the
    // log, the KVItems form writes one.
    OrvaneSdk::UserPropertyIsEnable = false;
    sdk.SetUserProperty({"level", 4});
    EXPECT_EQ(log.Count("用户属性开关已关闭"), 0);
    sdk.SetUserProperty(KVItems());
    EXPECT_EQ(log.Count("用户属性开关已关闭"), 1);
    EXPECT_THAT(RecordingSdk::Take(), ElementsAre(R"(user {"level":3})"));
}

TEST_F(FacadeTest, AdvertisementsCallBackWhomTheyWereLastShownFor) {
    const int listener = OrvaneSdk::OnVideoRewardSuccessEvent.Subscribe(Note("any"));
    OrvaneSdk& sdk = Make();
    RecordingSdk::Take();
    sdk.ShowVideo("x", Note("paid x"), Note("failed x"));
    // Replaces the callbacks of "x", which are never heard. An answer doesn't use them up: y hears
    // its failure and then its success as well.
    sdk.ShowVideo("y", Note("paid y"), Note("failed y"));
    sdk.OnRewardVideoCallBack(false);
    sdk.OnRewardVideoCallBack(true);
    // RecordingSdk doesn't override this call, and both callbacks run before it returns, ahead of
    // the "-". The later IntersOnClose calls the close callback once more.
    sdk.ShowInterstitial("z", Note("shown"), Note("closed"));
    heard.emplace_back("-");
    sdk.OnExtraCallBack(CallBackCode(1), "");
    sdk.OnExtraCallBack(CallBackCode::IntersOnClose, "");
    // Null callbacks are accepted and replace those of "y", so the false that follows adds no
    // second "failed y".
    sdk.ShowVideo("", nullptr, nullptr);
    sdk.OnRewardVideoCallBack(false);
    // The event is static and the listener captures this fixture, so it must be removed before the
    // test ends.
    OrvaneSdk::OnVideoRewardSuccessEvent.Unsubscribe(listener);
    EXPECT_THAT(heard, ElementsAre("failed y", "paid y", "any", "shown", "closed", "-", "closed"));

    RecordingSdk::Take();
    sdk.ShowBigNative();
    // The pivot's y counts from the top: BottomRight gives 1 1 and UpperCenter 0.5 0. A value
    // outside the enum throws.
    sdk.ShowCustomAdPos("s", PivotType::BottomRight, 3, 4);
    sdk.ShowCustomAdPos("s", PivotType::UpperCenter, 3, 4);
    EXPECT_THROW(sdk.ShowCustomAdPos("s", PivotType(9), 3, 4), std::invalid_argument);
    EXPECT_THAT(RecordingSdk::Take(), ElementsAre("native unknown", "1 1 3 4", "0.5 0 3 4"));
}

TEST_F(FacadeTest, KnowsBuildsForOtherMarkets) {
    OrvaneSdk& sdk = Make();
    EXPECT_FALSE(sdk.IsSeaApp());
    RecordingSdk::channelName = ChannelName::HuaWei_Sea;
    // The build's channel is read at each call, so one facade serves all three rows. The same
    // channel name counts for Pelo but not for Test.
    for (const auto& [channel, expected] :
         {std::pair{AppChannel::Pelo, true}, {AppChannel::Google, true}, {AppChannel::Test, false}}) {
        AppConfigAsset::Instance().CHANNEL = channel;
        EXPECT_EQ(sdk.IsSeaApp(), expected) << NameOf(channel);
    }
}

TEST_F(FacadeTest, ClubNumbersAreFoundByTheirType) {
    OrvaneSdk& sdk = Make();
    auto number = [this](int64_t value) { heard.push_back(std::to_string(value)); };
    auto fail = [this](const std::string& error) { heard.push_back(error); };
    // The publish number is looked up as type 6 and gives 60. The like number finds no entry of
    // its type and ends in the failure callback.
    sdk.GetWechatClubDataPostPublishNumber(number, fail);
    sdk.GetWechatClubDataPostLikeNumber(number, fail);
    EXPECT_THAT(heard, ElementsAre("60", "找不到匹配数据"));
}

TEST_F(FacadeTest, AChannelWithoutAnArchiveGetsOneOnThisMachine) {
    // RecordingSdk overrides none of the archive calls, so what is read back here comes from the
    // facade's own archive. It answers within each call; no frame is run.
    OrvaneSdk& sdk = Make();
    const int begin = OrvaneSdk::OnCloudArchiveSyncBeginEvent.Subscribe(Note("begin"));
    const int end = OrvaneSdk::OnCloudArchiveSyncEndEvent.Subscribe(Note("end"));
    sdk.CloudArchive_Initialize(Note("ready"), nullptr);
    sdk.CloudArchive_SetData("save", 2, "text");
    sdk.CloudArchive_GetData(
        "save", [this](const CloudArchiveGetDateResult& item) { heard.push_back(item.Content); }, nullptr);
    sdk.CloudArchive_UploadSync();
    OrvaneSdk::OnCloudArchiveSyncBeginEvent.Unsubscribe(begin);
    OrvaneSdk::OnCloudArchiveSyncEndEvent.Unsubscribe(end);
    EXPECT_THAT(heard, ElementsAre("ready", "text", "begin", "end"));
}

TEST_F(FacadeTest, ACallbackWaitsAtLeastAFrame) {
    OrvaneSdk& sdk = Make();
    // A delay of 0 still waits for a frame, so nothing is heard before RunFrames. The two frames
    // make 0.2 seconds, too few for "later"; ten more make 1.2 and pass its 1 second.
    sdk.StartDelayedCallback(0, Note("soon"));
    sdk.StartDelayedCallback(0, nullptr);
    sdk.WaitTo(1, Note("later"));
    EXPECT_TRUE(heard.empty());
    RunFrames(2, 0.1f);
    EXPECT_THAT(heard, ElementsAre("soon"));
    RunFrames(10, 0.1f);
    EXPECT_THAT(heard, ElementsAre("soon", "later"));
}

TEST_F(FacadeTest, AConfigurationComesOnceWhateverHappens) {
    OrvaneSdk& sdk = Make();
    auto note = [this](const std::string& text) { heard.push_back("text " + text); };
    sdk.RequestRemoteConfig(note, 1);
    // Answered within the limit of 1 second. The 15 frames then run for 1.5 seconds to show that
    // the limit brings no second call.
    RecordingSdk::configured("a");
    RunFrames(15, 0.1f);
    sdk.RequestRemoteConfig(note, 1);
    RunFrames(15, 0.1f);
    // The second request has already ended with an empty text at its limit, so this answer is
    // ignored.
    RecordingSdk::configured("late");
    EXPECT_THAT(heard, ElementsAre("text a", "text "));

    heard.clear();
    std::string address;
    HttpReply answer;
    // Reads the reply through a reference, so each case below sets its own. The 22 characters are
    // the 21 of the given address and the first one added to it; the rest isn't compared.
    HttpRequest::answerForTests = [&](const HttpRequest& request) {
        address = fmt::format("{} {}", request.address.substr(0, 22), request.limit);
        return answer;
    };
    // An object with status 200 is passed on. A list is valid JSON but no object, and a 404
    // doesn't count even with a good body; both give an empty map.
    const std::pair<HttpReply, const char*> cases[] = {
        {{.result = HttpResult::Done, .code = 200, .body = R"({"a":1})"}, R"({"a":1})"},
        {{.result = HttpResult::Done, .code = 200, .body = "[1]"}, "{}"},
        {{.result = HttpResult::HttpError, .code = 404, .body = R"({"a":1})"}, "{}"},
    };
    for (const auto& [reply, expected] : cases) {
        answer = reply;
        heard.clear();
        sdk.LoadCdnConfig(
            "https://a.invalid?b=1", [this](const JsonMap& map) { heard.push_back(JsonValue(map).ToJson()); }, 7);
        // The worker has to finish before the frames run, as they hand its reply to the callback.
        Workers::Finish(true);
        RunFrames(3);
        EXPECT_THAT(heard, ElementsAre(expected));
        EXPECT_EQ(address, "https://a.invalid?b=1? 7");
    }
}

}  // namespace
}  // namespace game
