/*
 * Calls methods of a native object, first with no native side and then with a recording one. A
 * RecordingNativeBridge receives the calls for as long as it lives; before and after that they
 * return the zero value of the type asked for.
 */
#include "engine/platform/NativeBridge.h"

#include <gtest/gtest.h>

#include "engine/core/Log.h"

namespace engine {
namespace {

// Built before any bridge exists, yet its calls reach the one made later, so the target is looked
// up at each call.
const NativeObject activity = NativeObject("com.host.Player").StaticField("currentActivity");

TEST(NativeBridgeTest, WithoutANativeSideCallsDoNothing) {
    LogCapture log;
    activity.Call("SendAction", 11, "");
    EXPECT_FALSE(activity.Call<bool>("hasVideo"));
    EXPECT_EQ(activity.Call<int>("channel"), 0);
    EXPECT_EQ(activity.Call<int64_t>("time"), 0);
    EXPECT_EQ(activity.Call<std::string>("name"), "");
    EXPECT_EQ(log.Text(), "");
    NativeBridge::LogCalls(true);
    activity.Call("Pay", std::string("sword"), 3, 0.5f, true);
    NativeBridge::LogCalls(false);
    EXPECT_EQ(log.Count("com.host.Player.currentActivity.Pay(\"sword\", 3, 0.5, true)"), 1);
}

TEST(NativeBridgeTest, TestsRecordAnswerAndThrow) {
    {
        RecordingNativeBridge bridge;
        bridge.answer = [](const NativeCall& call) -> NativeValue {
            if (call.method == "broken") throw std::runtime_error("lost");
            // Needs more than 32 bits, so a value cut to an int would show.
            if (call.method == "time") return int64_t{1} << 40;
            return true;
        };
        EXPECT_EQ(activity.Call<int64_t>("time"), int64_t{1} << 40);
        EXPECT_EQ(activity.Call<std::string>("name"), "");  // true is no text
        EXPECT_THROW(activity.Call("broken"), std::runtime_error);
        // The call that threw is recorded as well.
        ASSERT_EQ(bridge.calls.size(), 3u);
        EXPECT_EQ(bridge.calls[0].method, "time");
    }
    EXPECT_EQ(activity.Call<int64_t>("time"), 0);
}

}  // namespace
}  // namespace engine
