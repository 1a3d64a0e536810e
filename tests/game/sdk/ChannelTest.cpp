/*
 * Checks what channels answer when the game asks them for videos, logins, sharing or the player's
 * area. The callbacks of the fixture write what they hear into one string, and Take returns it and
 * empties it, so each check sees just the answers to its own call. Web requests are answered by a
 * function that the test sets, and they need workers and frames to come through. A plain channel
 * shows the defaults of the base class, and the last test compares two real channels with each
 * other.
 */
#include <gmock/gmock.h>

#include "engine/assets/Types.h"
#include "engine/core/Log.h"
#include "engine/platform/Application.h"
#include "engine/platform/HttpRequest.h"
#include "engine/platform/NativeBridge.h"
#include "engine/platform/Workers.h"
#include "engine/routine/Routine.h"
#include "game/sdk/DemoSdk.h"
#include "game/sdk/FacadeService.h"
#include "game/sdk/OrvaneTestSdk.h"
#include "game/sdk/Types.h"
#include "game/sdk/config/SdkServers.h"
#include "game/sdk/http/HttpApi.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {
namespace {

using testing::ElementsAre;

// Overrides no more than it must.
struct PlainSdk final : BaseSdk {
    void OnCreate() override {}
    void InitSdk(SdkAction, SdkAction) override {}
};

// The parts of the facade that channels ask.
struct Facade final : FacadeService {
    explicit Facade(BaseSdk& sdk) : sdk(sdk) { Use(this); }
    // Sends the web requests that reach the facade back to the channel under test, so both ends of
    // the way are in the test's hands.
    BaseSdk& sdk;
    bool isSeaApp = false;

    void HttpGet(const std::string& address, HttpGetSuccess success, SdkFailure fail, const HttpHeaders& headers,
                 int timeOut) override {
        sdk.HttpGet(address, success, fail, headers, timeOut);
    }
    bool IsSeaApp() override { return isSeaApp; }
};

class ChannelTest : public SceneTest {
protected:
    ChannelTest() {
        RegisterAssetTypes();
        RegisterSdkTypes();
        RoutineScheduler::JoinFrame();
    }
    ~ChannelTest() override {
        // Comes first: requests still under way may use the answer function and the fixture's
        // strings, which are alive until this body ends. The static settings are put back after
        // that, so that the next test starts without them.
        Workers::Finish(true);  // whoever still asks the web
        SdkLog::LOG_MODE = false;
        HttpRequest::answerForTests = {};
        Routines().KillAll();
        Application::Reset();
    }
    std::string Take() { return std::exchange(heard, ""); }
    SdkAction Note(const char* what) {
        // Keeps the pointer and not a copy of the text, so it is meant for literals.
        return [this, what] { heard += std::string(what) + ";"; };
    }

    DataFolder folder;
    LogCapture log;
    std::string heard;
    // These write into the string declared above them and hold the fixture's address.
    SdkAction success = Note("success"), fail = Note("fail"), close = Note("close");
    SdkFailure failText = [this](const std::string& error) { heard += "fail " + error + ";"; };
};

TEST_F(ChannelTest, WhatAChannelCantDoIsAnsweredWithinTheCall) {
    PlainSdk sdk;
    // Each call stands beside all that it must bring, in order. Some bring two answers, such as an
    // interstitial that is shown and closed at once, so that a game waiting for the close goes on.
    // Login brings none.
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { sdk.Login(success, fail); }, ""},
        {[&] { sdk.ShowVideo("s", success, fail); }, "fail;"},
        {[&] { sdk.ShowInters("s", close); }, "close;"},
        {[&] { sdk.ShowInterstitial("s", Note("show"), close); }, "show;close;"},
        {[&] { sdk.ShowRewardInters("s", success, fail); }, "fail;"},
        {[&] { sdk.ShareRecord(success, failText, close, "t", {"a"}); }, "fail no support;"},
        {[&] { sdk.NavigateToSidebar(success, failText); }, "fail not support;"},
        {[&] { sdk.SaveSnapshot("d", success, failText); }, "fail ;"},
        {[&] { sdk.NavigateToVideoView("v", success, fail, close); }, "fail;close;"},
        {[&] { sdk.CloudArchive_Initialize(success, failText); }, "success;"},
        {[&] { sdk.Share({}, success, [&](int code, auto& error) { failText(std::to_string(code) + error); }); },
         "fail -1不支持分享;"},
        {[&] { sdk.SetImRankData({}, [&](bool done, auto& text) { failText(std::to_string(done) + text); }); },
         "fail 0SetImRankData 空实现!;"},
    };
    for (const auto& [call, expected] : cases) {
        call();
        // No frame runs between the call and this check, so an answer that came later would be
        // missed.
        EXPECT_EQ(Take(), expected);
    }
    // Callbacks may be left out, here and in the two calls below.
    sdk.ShowVideo("s", nullptr, nullptr);
    sdk.ShowInterstitial("s", nullptr, nullptr);
    sdk.GetSubsidyInfo(nullptr, nullptr);
    EXPECT_FALSE(sdk.HasVideo() || sdk.HasInters() || sdk.HasExit() || sdk.StopRecord());
    EXPECT_EQ(sdk.GetChannelName(), ChannelName::Unknown);
    EXPECT_EQ(sdk.GetNetWorkCountryIso(), "unknown");
    EXPECT_EQ(sdk.GetSDKUserID(), Application::DeviceId());
    EXPECT_TRUE(sdk.GetAAAndroidBundleFiles().empty());
    // With the log mode off, even the calls that do nothing stay silent.
    EXPECT_EQ(log.Text(), "");
}

TEST_F(ChannelTest, TheLogTellsWhatWasAskedButNoSecrets) {
    SdkLog::LOG_MODE = true;
    HttpRequest::answerForTests = [](const HttpRequest&) { return HttpReply{.result = HttpResult::Done}; };
    PlainSdk sdk;
    KVItems items;
    // One harmless entry and one whose name tells of a secret: the first is logged as it is, the
    // second with stars for its value.
    items["free"] = true;
    items["user_token"] = "s3cret";
    sdk.Track("Chest", items, EventLevel::Level_2);
    sdk.ShowBanner(BannerType::Top);
    sdk.HttpPost("https://a.invalid/p?t=s3cret", R"({"password":"s3cret"})", nullptr, nullptr, {{"Key", "s3cret"}}, 5);
    sdk.CloudArchive_SetData("save", 1, "s3cret");
    sdk.GetDeviceUniqueID();
    EXPECT_EQ(log.Count(R"([BaseSdk] Track 空实现！ Chest {"free":true,"user_token":"***"} Level_2)"), 1);
    EXPECT_EQ(log.Count("ShowBanner 空实现！ Top"), 1);
    // The space after the path shows that the query was cut off before logging.
    EXPECT_EQ(log.Count("https://a.invalid/p "), 1);
    // The same word was put into an item, a query, a body, a header and an archive, and it may
    // come out of none of them.
    EXPECT_EQ(log.Count("s3cret"), 0);
    EXPECT_EQ(log.Count(Application::DeviceId()), 0);
}

TEST_F(ChannelTest, FindsOutWhereThePlayerIs) {
    SdkServers& servers = SdkServers::Instance();
    servers.information = "info", servers.areas = "areas";
    PlainSdk sdk;
    Facade facade(sdk);
    std::string address, area;
    std::vector<std::string> asked;
    HttpRequest::answerForTests = [&](const HttpRequest& request) {
        asked.push_back(request.address);
        // Two questions are asked in turn: first for the player's address, then for the area that
        // belongs to it. The end of the web address tells which one this is.
        return HttpReply{.result = HttpResult::Done, .code = 200, .body = request.address.ends_with("/info") ? address : area};
    };
    auto find = [&] {
        sdk.GetArea([this](const AreaData& found) { heard += found.country + " " + found.city + ";"; }, failText);
        // Each question needs the workers to finish and some frames to pass its answer on, before
        // the next can begin. Three rounds are more than the two questions take.
        for (int i = 0; i < 3; i++) Workers::Finish(true), RunFrames(2);
        return Take();
    };

    area = R"({"country":"中国","city":null,"code":200})";
    // What stands before the bar is taken as the address. Here it holds signs that no address has,
    // so it is refused and doesn't get into the next question.
    address = "1.2.3.4&x=|5";
    EXPECT_EQ(find(), "fail the player's address is none;");
    // Lets the address be asked for again instead of taken from the cache.
    HttpApi::hasCacheIp = false;
    address = "2001:db8::1|5";
    EXPECT_EQ(find(), "中国 ;");
    // The colons are escaped, and the bar and the 5 behind it are gone.
    EXPECT_EQ(asked.back(), "https://areas/json?ip=2001%3Adb8%3A%3A1");
    area = "<html>";
    EXPECT_EQ(find(), "fail the answer about the player's area can't be read;");

    asked.clear();
    facade.isSeaApp = true;
    // For an app used overseas the answer is fixed and no question goes to the web.
    EXPECT_EQ(find(), "海外 ;");
    EXPECT_TRUE(asked.empty());
    // The cache and the server names are static and would otherwise reach into later tests.
    HttpApi::hasCacheIp = false;
    servers.information = servers.areas = "";
}

TEST_F(ChannelTest, ListsTheBundlesInsideOfAnAndroidPackage) {
    RecordingNativeBridge bridge;
    bridge.answer = [](const NativeCall& call) {
        // The list has one bundle twice, once within a folder, and a file of another kind. The
        // result has bare names, each once, and bundles only.
        return call.method == "list" ? NativeValue("a/x.bundle\nx.bundle\ny.bundle\nreadme.txt\n") : NativeValue();
    };
    // The package is asked through the bridge on this platform; the fixture's end resets it.
    Application::SetPlatform(PlatformKind::Android);
    EXPECT_THAT(PlainSdk().GetAAAndroidBundleFiles(), ElementsAre("x.bundle", "y.bundle"));
}

TEST_F(ChannelTest, TheDefaultChannelPaysNoVideoAndTheTestChannelEach) {
    DemoSdk demo;
    OrvaneTestSdk test;
    // The default channel has to come first: the log grows over both rounds, and its check for an
    // empty one would fail after the test channel's lines.
    for (BaseSdk* sdk : {static_cast<BaseSdk*>(&demo), static_cast<BaseSdk*>(&test)}) {
        const bool isTest = sdk == &test;
        sdk->OnCreate();
        sdk->InitSdk(success, fail);
        sdk->Login(success, fail);
        sdk->LoginGoogle([this](auto& id, auto& secret) { heard += id + secret + ";"; }, fail);
        // Initialising and both logins succeed on either channel; the last part is the id and the
        // secret, joined together.
        EXPECT_EQ(Take(), "success;success;demouser01nosecret;");
        sdk->ShowVideo("s", success, fail);
        EXPECT_EQ(Take(), isTest ? "success;" : "fail;");
        EXPECT_EQ(sdk->HasVideo(), isTest);
        sdk->ShareRecord(success, failText, close, "", {});
        EXPECT_EQ(Take(), isTest ? "success;" : "fail no support;");
        sdk->InitSdk(nullptr, nullptr);
        sdk->ShowVideo("s", nullptr, nullptr);
        // Without callbacks the test channel still writes to the log, and the default one writes
        // nothing.
        EXPECT_EQ(log.Text().empty(), !isTest);
    }
}

}  // namespace
}  // namespace game
