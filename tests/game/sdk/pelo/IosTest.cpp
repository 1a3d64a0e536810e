/*
 * Puts the iOS interface behind PeloSDKManager and checks both directions: operations that become
 * native calls, and native messages that come in through IosTalmekCallBack and reach the handlers
 * set on the interface. The handlers write into heard, which Take() reads and empties. The last
 * test needs none of this and only checks how a time is converted.
 */
#include "game/sdk/pelo/IosTalmekCallBack.h"
#include "game/sdk/pelo/PeloIOSInterface.h"
#include "game/sdk/pelo/TalmekToIOSManager.h"
#include "tests/game/sdk/pelo/PeloTest.h"

namespace game {
namespace {

class IosTest : public PeloTest {
protected:
    IosTest() { PeloSDKManager::UseInterface(std::make_unique<PeloIOSInterface>()); }

    PeloSDKInterface& sdk() { return PeloSDKManager::_peloSDKInterface(); }
    // The native side tells something.
    static void Receive(const char* operation, const std::string& text) {
        // The receiver must exist before the message is sent, and calling this again for each
        // message is fine.
        IosTalmekCallBack::InitCallback();
        SendMessage("OSEvent", operation, text);
        DeliverMessages();
    }
};

TEST_F(IosTest, EachOperationReachesItsNativeCall) {
    // An empty text means that no native call is made, as for a hidden video or the unknown kind 4
    // of MutualPush. Clearing an archive is no call of its own: it stores an empty text under the
    // key.
    const std::pair<std::function<void(PeloSDKInterface&)>, const char*> cases[] = {
        {[](auto& sdk) { sdk.ShowBanner("1"); }, "PeloSdkShowBanner()"},
        {[](auto& sdk) { sdk.ShowRewardVideo(); }, "PeloSdkShowVideo()"},
        {[](auto& sdk) { sdk.ShowHiddenVideo(); }, ""},
        {[](auto& sdk) { sdk.ShowFloatIcon(0.5f, 0.25f); }, "PeloShowFloatIcon(0.5, 0.25)"},
        {[](auto& sdk) { sdk.MutualPush(1); }, "GameCenterMutualPush()"},
        {[](auto& sdk) { sdk.MutualPush(2); }, "GameOverMutualPush()"},
        {[](auto& sdk) { sdk.MutualPush(3); }, "HiddenMutualPush()"},
        {[](auto& sdk) { sdk.MutualPush(4); }, ""},
        {[](auto& sdk) { sdk.ClearGameArchive("k"); }, R"(SetUpKeyValueICloudStoreWithKey("k", ""))"},
        {[](auto& sdk) { sdk.CustomEvent("shop", "{}"); }, R"(reportCustomEvents("shop", "{}"))"},
        {[](auto& sdk) { sdk.Rate("good"); }, R"(ShowRating("good"))"},
    };
    for (const auto& [call, expected] : cases) {
        // Without this, a case that calls nothing would find the call of the case before it.
        bridge.calls.clear();
        call(sdk());
        EXPECT_EQ(LastCall(), *expected ? "IOSSDKManager." + std::string(expected) : "");
    }
    EXPECT_TRUE(sdk().IsSingleGame());
    EXPECT_EQ(sdk().RequestChannelValue(), 1);
    // Until the native side says otherwise, the game counts as a single one.
    answers["isSingleGame"] = false;
    EXPECT_FALSE(sdk().IsSingleGame());
}

TEST_F(IosTest, TheArchiveAnswersAtOnceWithTheBareText) {
    answers["GetKeyValueICloudStoreWithKey"] = std::string("coins 5");
    sdk().OnGameArchiveResult = [this](const std::string& text) { heard = text; };
    // The handler is called before this returns, so no message has to be delivered first.
    sdk().GetGameArchive("k");
    EXPECT_EQ(Take(), "coins 5");
    // Which is no message as the manager wants it.
    PeloSDKManager::Instance().GetGameArchive("k", [this](const std::string& text) { heard = text; });
    // Take() has emptied heard above, so the text would show up here if the manager passed it on.
    EXPECT_EQ(heard, "");
}

TEST_F(IosTest, RemembersWhoIsLoggedIn) {
    sdk().OnLoginSuccess = [this](const std::string& text) { heard += text; };
    Receive("LogoInCallBack", "in");
    EXPECT_TRUE(PeloSDKManager::Instance().IsLogin);
    EXPECT_EQ(Preferences::GetInt(IosTalmekCallBack::LoginMark), 100);
    Receive("LogoOutCallBack", "out");
    EXPECT_FALSE(PeloSDKManager::Instance().IsLogin);
    // The default of 7 tells a stored 0 from a missing entry: logging out writes the mark and
    // doesn't delete it.
    EXPECT_EQ(Preferences::GetInt(IosTalmekCallBack::LoginMark, 7), 0);
    EXPECT_EQ(heard, "in");
}

TEST_F(IosTest, TellsWhatBecomesOfAdvertisements) {
    const auto note = [this](const AdResult& result) {
        heard += fmt::format("{} {} {} {} [{}]", result.platform, result.adSource, result.adType, result.adStatus, result.error);
    };
    sdk().OnVideoResult = note;
    sdk().OnFloatIconResult = note;
    // Numbers may come as text, even with leading zeros, so 007 is 7, and msg may be missing. Type
    // 6 can be read but reaches neither handler.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"adCode":"a","adSource":"007","adType":"4","adStatus":"3"})", "ios 7 4 3 []"},
        {R"({"adCode":"a","adSource":"1","adType":4,"adStatus":"3","msg":"no"})", "ios 1 4 3 [no]"},
        {R"({"adCode":"a","adSource":"1","adType":"6","adStatus":"3"})", ""},
        {R"({"adCode":"a","adSource":"x","adType":"4","adStatus":"3"})", ""},
        {R"({"adCode":"a","adSource":"1","adType":"4"})", ""},
        {"nonsense", ""},
    };
    for (const auto& [message, expected] : cases) {
        Receive("OnAdStatusResult", message);
        EXPECT_EQ(Take(), expected) << message;
    }
    // These are the source x, the missing adStatus and the nonsense. The message of type 6 isn't
    // among them.
    EXPECT_EQ(log.Count("can't be read"), 3);
    sdk().OnRewardVideo = [this](const std::string& result) { heard = result; };
    Receive("ShowVideoCallBack", "0");
    // The handler isn't given the native text: 0 arrives as 1.
    EXPECT_EQ(heard, "1");
}

TEST(TalmekToIOSManagerTest, CountsFrom1970AndRoundsHalvesToEven) {
    // Fixes the zone so that the result doesn't depend on the machine. The C library reads the
    // change with tzset().
    setenv("TZ", "UTC", true);
    tzset();
    // The ticks of 100 nanoseconds from the year 1 to 1970, so ten million make a second. 2.5
    // seconds become 2 and 3.5 become 4, while the last case lies just beyond -0.5 and so becomes
    // -1, where exactly half would give 0.
    constexpr int64_t epoch = 621'355'968'000'000'000;
    EXPECT_EQ(TalmekToIOSManager::GetTimeStamp(epoch + 25'000'000, true), 2);
    EXPECT_EQ(TalmekToIOSManager::GetTimeStamp(epoch + 35'000'000, true), 4);
    EXPECT_EQ(TalmekToIOSManager::GetTimeStamp(epoch + 25'000'000, false), 2500);
    EXPECT_EQ(TalmekToIOSManager::GetTimeStamp(epoch - 5'000'001, true), -1);
}

}  // namespace
}  // namespace game
