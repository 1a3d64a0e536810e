/*
 * Checks the small parts of the sdk that depend on a platform: calls to the Android activity, the
 * input of a web container, asset paths, a web page's panel and the name of a test player. Nothing
 * native runs, because a recording bridge takes the calls and the build's channel is set by hand.
 * Results are read from the log, the bridge's list or the object itself.
 */
#include <gmock/gmock.h>

#include "engine/assets/Types.h"
#include "engine/core/Log.h"
#include "engine/platform/NativeBridge.h"
#include "game/sdk/AndroidSdk.h"
#include "game/sdk/OpenURLiOS.h"
#include "game/sdk/PlayAssetDeliveryPaths.h"
#include "game/sdk/Types.h"
#include "game/sdk/WXTouchInputAdapter.h"
#include "game/sdk/config/SdkPreference.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {
namespace {

class PlatformPartsTest : public SceneTest {
protected:
    PlatformPartsTest() {
        RegisterAssetTypes();
        RegisterSdkTypes();
    }
    ~PlatformPartsTest() override {
        AppConfigAsset::Instance().CHANNEL = AppChannel::Pelo;
        SdkLog::LOG_MODE = false;
        Application::Reset();
    }
    DataFolder folder;
    LogCapture log;
};

TEST_F(PlatformPartsTest, CallsOfTheActivityStandInTheLog) {
    SdkLog::LOG_MODE = true;
    RecordingNativeBridge bridge;
    // Only "has" gets a true; other methods get an empty value.
    bridge.answer = [](const NativeCall& call) { return call.method == "has" ? NativeValue(true) : NativeValue(); };
    const AndroidTalmekPlayerInstance activity;
    activity.Call("ReportEvent", "{}");
    activity.Call("Send", 11, R"({"token":"s3cret"})", 1.5f);
    EXPECT_TRUE(activity.CallReturn<bool>("has", "a", "b"));
    EXPECT_EQ(log.Count("Call methodName:ReportEvent\n"), 1);
    // The token's value must be masked in the log. The texts are compared exactly, with the wide
    // colon after param3 and the two spaces in the line below.
    EXPECT_EQ(log.Count(R"(Call methodName:Send param1:11 param2:{"token":"***"} param3：1.5)"), 1);
    EXPECT_EQ(log.Count("CallReturn methodName:has param1:a  param2:b\n"), 1);

    // An AndroidSdk made with no argument or with false answers by itself and leaves the bridge
    // alone. Three activity calls and the last one here make four.
    EXPECT_FALSE(AndroidSdk().CallReturn<bool>("has"));
    AndroidSdk(false).Call("Send");
    EXPECT_TRUE(AndroidSdk(true).CallReturn<bool>("has"));
    EXPECT_EQ(bridge.calls.size(), 4u);
    EXPECT_EQ(bridge.calls[1].target, "com.host.Player.currentActivity");
}

TEST_F(PlatformPartsTest, OnlyItsOwnBuildsLookForTheInputOfAContainer) {
    // Pelo has to come first: the log grows through the loop, so the count must be 0 there and 1
    // after WeChat.
    for (const AppChannel channel : {AppChannel::Pelo, AppChannel::WeChat}) {
        AppConfigAsset::Instance().CHANNEL = channel;
        Node::Make("Input")->Add<WXTouchInputAdapter>();
        EXPECT_EQ(log.Count("WXTouchInputOverride 失败"), channel == AppChannel::WeChat);
    }
    AppConfigAsset::Instance().CHANNEL = AppChannel::OrbMYGoogle;
    EXPECT_EQ(PlayAssetDeliveryPaths::RuntimePath(), Application::PersistentFolder() + "/pad_assets/aa");
}

TEST_F(PlatformPartsTest, APageOfTheWebClosesItsPanel) {
    const Ref<OpenURLiOS> panel = Node::Make("Page")->Add<OpenURLiOS>();
    RunFrames(2);
    // Without a page the panel stays. The test has to stop here if it is gone, since the next line
    // uses it.
    ASSERT_TRUE(panel);
    panel->SetPageToLoad("https://a.invalid");
    RunFrames();
    // The reference turns false once the panel is destroyed, one frame after it got its page.
    EXPECT_FALSE(panel);
}

TEST_F(PlatformPartsTest, EachTestPlayerHasANewName) {
    SdkPreference preference;
    const std::string first = preference.GetZURApiUserName();
    // Asking again must not make a new name; that takes the call below.
    EXPECT_EQ(preference.GetZURApiUserName(), first);
    preference.ZURApiNewTestUser();
    EXPECT_NE(preference.GetZURApiUserName(), first);
}

}  // namespace
}  // namespace game
