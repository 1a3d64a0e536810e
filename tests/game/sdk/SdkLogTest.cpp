/*
 * Tests when log lines appear, how secrets are masked in them, and how often advertisement events
 * and payment callbacks run. The tests of the log share a fixture that switches the global log
 * mode off again and resets the application. The last test stands alone.
 */
#include "game/sdk/SdkLog.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/core/Log.h"
#include "game/sdk/ads/ADResultHandler.h"
#include "game/sdk/ads/ActionHandler.h"
#include "tests/engine/platform/DataFolder.h"

namespace game {
namespace {

class SdkLogTest : public testing::Test {
protected:
    ~SdkLogTest() override {
        SdkLog::LOG_MODE = false;
        Application::Reset();
    }
    DataFolder folder;
    LogCapture log;
};

TEST_F(SdkLogTest, IsSwitchedOnByAFileOnAndroidOnly) {
    // The temporary stream closes at the end of this statement, so the file is complete before
    // TryOpenDebugMode runs.
    std::ofstream(Application::PersistentFolder() + "/orvanesdk_debug.bin").put('1');
    SdkLog::TryOpenDebugMode();
    SdkLog::Log("[BaseSdk] {}", 1);
    EXPECT_EQ(log.Text(), "");

    Application::SetPlatform(PlatformKind::Android);
    SdkLog::TryOpenDebugMode();
    SdkLog::Log("[BaseSdk] {}", 2);
    EXPECT_EQ(log.Count("[ORVANE_TALMEK] [BaseSdk] 2\n"), 1);
}

TEST_F(SdkLogTest, TellsNoSecrets) {
    // Secrets are also masked inside JSON held in a string, and in a list after a secret name.
    // Text other than a JSON object or list is replaced by its length.
    EXPECT_EQ(SdkLog::WithoutSecrets(
                  R"({"name":"Ann","user_token":"a","list":[{"Device-Id":7}],"data":"{\"passWord\":\"b\",\"c\":1}"})"),
              R"({"name":"Ann","user_token":"***","list":[{"Device-Id":"***"}],"data":"{\"passWord\":\"***\",\"c\":1}"})");
    EXPECT_EQ(SdkLog::WithoutSecrets(R"(["level",3,"token","a","x",1])"), R"(["level",3,"token","***","x",1])");
    EXPECT_EQ(SdkLog::WithoutSecrets("token=abc"), "(9 bytes)");
    EXPECT_EQ(SdkLog::WithoutSecrets("\"abc\""), "(5 bytes)");
}

TEST_F(SdkLogTest, AdvertisementsTellWhatBecomesOfThem) {
    SdkLog::LOG_MODE = true;
    ADResultHandler& video = OrvaneADListener::VideoHandler;
    video.InvokeOnShowFail();
    EXPECT_EQ(log.Count("VideoHandler OnShowFail\n"), 1);

    int closed = 0, once = 0;
    int gone = 0;
    const int id = video.OnAdClosed.Subscribe([&] { closed++; });
    // Removes itself while the event runs. gone is captured by reference because its id is known
    // just after Subscribe returns.
    gone = video.OnAdClosed.Subscribe([&] { once++, video.OnAdClosed.Unsubscribe(gone); });
    video.InvokeOnAdClosed();
    video.InvokeOnAdClosed();
    video.InvokeOnAdClicked();
    video.OnAdClosed.Unsubscribe(id);
    video.InvokeOnAdClosed();
    EXPECT_EQ(closed, 2);
    EXPECT_EQ(once, 1);
}

TEST(ActionHandlerTest, PaysOnceHoweverOftenTheAnswerComes) {
    int paid = 0;
    ActionHandler<int>* self = nullptr;
    ActionHandler<int> handler([&](int coins) {
        paid += coins;
        // With true, the handler has to let go of the callback before running it, or this call
        // would pay without end.
        self->Invoke(coins, true);
    });
    self = &handler;
    handler.Invoke(5, true);
    handler.Invoke(5, true);
    EXPECT_EQ(paid, 5);

    ActionHandler<> kept([&] { paid++; });
    // With false the callback stays until Clear: two payments of 1 on top of 5 make 7.
    kept.Invoke(false);
    kept.Invoke(false);
    kept.Clear();
    kept.Invoke(false);
    EXPECT_EQ(paid, 7);
}

}  // namespace
}  // namespace game
