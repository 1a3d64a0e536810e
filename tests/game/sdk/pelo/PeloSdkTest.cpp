/*
 * Checks how PeloSdk turns calls from the game into native calls, and native messages back into
 * callbacks. The fixture hooks a fresh PeloSdk up with OnCreate; a test then calls it, lets
 * Receive deliver what the native side would say, and reads either the words noted in heard or the
 * calls recorded by the bridge. Questions to the native side are answered from the answers map, so
 * a test can change a flag or a channel between two calls on the same object.
 */
#include "game/sdk/pelo/PeloSdk.h"

#include "game/sdk/OrvaneSdk.h"
#include "game/sdk/ads/ADResultHandler.h"
#include "tests/game/sdk/pelo/PeloTest.h"

namespace game {
namespace {

class PeloSdkTest : public PeloTest {
protected:
    PeloSdkTest() { sdk->OnCreate(); }
    // Counts the recorded calls with code 39 whose JSON begins with dataType 2. The search is on
    // plain text, so that key has to stay the first one written.
    int Roles() const {
        return static_cast<int>(std::ranges::count_if(bridge.calls, [](const NativeCall& call) {
            return call.Text().find(R"((39, "{"dataType":2,)") != std::string::npos;
        }));
    }
    std::unique_ptr<PeloSdk> sdk = std::make_unique<PeloSdk>();
};

TEST_F(PeloSdkTest, ALoginSucceedsAtOnce) {
    SdkLog::LOG_MODE = true;
    sdk->Login(Note("success"), Note("fail"));
    EXPECT_EQ(Take(), "success ");
    EXPECT_EQ(Roles(), 1);
    // Login has reported one role by itself; these three messages bring two more, hence the 3
    // below. The callbacks given to Login are not called a second time.
    Receive(PeloCallbackIds::LoginFail, "");
    Receive(PeloCallbackIds::LoginSuccess, "");
    Receive(PeloCallbackIds::onSwitchAccount, "");
    EXPECT_EQ(heard, "");
    EXPECT_EQ(Roles(), 3);
    UseChannel(AppChannelType::NoAd);
    sdk->OnCreate();
    PeloSDKManager::Instance().IsLogin = false;
    sdk->Login({}, {});
    EXPECT_EQ(log.Count(Application::DeviceId()), 0);

    sdk.reset();
    Receive(PeloCallbackIds::LoginSuccess, "");  // finds nobody
}

TEST_F(PeloSdkTest, SomeShopsAreDifferent) {
    const struct {
        ChannelName channel;
        bool hasMoreGame, hasGameCounsel, quits;
    } cases[] = {
        {ChannelName::Oppo, true, true, false},        {ChannelName::HuaWei_Sea, false, false, false},
        {ChannelName::Honor_Sea, false, false, false}, {ChannelName::_4399, false, true, true},
        {ChannelName::_4399_AD, false, true, true},
    };
    for (const auto& [channel, hasMoreGame, hasGameCounsel, quits] : cases) {
        answers["requestChannelValue"] = static_cast<int>(channel);
        EXPECT_EQ(sdk->HasMoreGame(), hasMoreGame) << NameOf(channel);
        EXPECT_EQ(sdk->HasGameCounsel(), hasGameCounsel) << NameOf(channel);
        Receive(PeloCallbackIds::LogOut, "");
        EXPECT_EQ(Application::IsQuitting(), quits) << NameOf(channel);
        // Without this the quitting flag left by _4399 would let the _4399_AD case pass whatever
        // LogOut does there.
        Application::Reset();
    }
}

TEST_F(PeloSdkTest, AdvertisementsTellTheirListeners) {
    answers["getVideoFlag"] = answers["getIntersFlag"] = true;
    const int video = OrvaneADListener::VideoHandler.OnAdClosed.Subscribe(Note("video"));
    const int inters = OrvaneADListener::InterHandler.OnAdClosed.Subscribe(Note("inters"));
    sdk->ShowVideo("chest", Note("paid"), Note("unpaid"));
    Receive(PeloCallbackIds::onResult, "1");
    ReceiveAd(AdResult::AD_TYPE_VIDEO, AdResult::AD_CLOSE);
    sdk->ShowInters("end", Note("closed"));
    ReceiveAd(AdResult::AD_TYPE_INTERSTITIAL, AdResult::AD_CLOSE);
    // The reward comes with onResult, before the video closes. For the interstitial the
    // subscribers of OnAdClosed hear of it before the callback given to ShowInters does.
    EXPECT_EQ(heard, "paid video inters closed ");
    // The handlers are static while the noted callbacks capture this fixture, so they have to be
    // taken out before the test ends.
    OrvaneADListener::VideoHandler.OnAdClosed.Unsubscribe(video);
    OrvaneADListener::InterHandler.OnAdClosed.Unsubscribe(inters);
    sdk->ShowBanner(BannerType::Top);
    EXPECT_TRUE(LastCall().ends_with(R"((4, "1"))"));
}

TEST_F(PeloSdkTest, EventsGoToTheActivity) {
    sdk->Track("Load", {}, EventLevel::Level_2);
    EXPECT_TRUE(LastCall().ends_with(R"(currentActivity.ReportEvent("{"eventName":"Load","data":{},"level":2}"))")) << LastCall();
    KVItems items;
    // A bool goes out as the text "true" and not as a JSON literal.
    items["free"] = true;
    sdk->TrackUserProperty(items);
    EXPECT_TRUE(LastCall().ends_with(R"((38, "{"free":"true"}"))")) << LastCall();
}

TEST_F(PeloSdkTest, TheFacadeFindsIt) {
    EXPECT_FALSE(OrvaneSdk::Instance().GetVideoFlag());
    answers["getVideoFlag"] = true;
    EXPECT_TRUE(OrvaneSdk::Instance().GetVideoFlag());
}

}  // namespace
}  // namespace game
