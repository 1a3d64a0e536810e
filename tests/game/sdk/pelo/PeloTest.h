// The second publisher's SDK over a native side that a test answers for.
#pragma once

#include <gmock/gmock.h>

#include "engine/assets/Types.h"
#include "engine/core/Log.h"
#include "engine/platform/Application.h"
#include "engine/platform/NativeBridge.h"
#include "engine/scene/Calls.h"
#include "game/app/GameSetting.h"
#include "game/app/Types.h"
#include "game/foundation/CoreHooks.h"
#include "game/sdk/OrbJson.h"
#include "game/sdk/SdkLog.h"
#include "game/sdk/Types.h"
#include "game/sdk/pelo/PeloSDKCallback.h"
#include "game/sdk/pelo/PeloSDKManager.h"
#include "game/sdk/pelo/Types.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {

// Base of the tests around the Pelo classes: it registers the types they need, records the calls
// that go out to the native side and plays back the messages that come in. The manager's interface
// and the hooks are static, so the destructor has to put them back for the next test.
class PeloTest : public SceneTest {
protected:
    PeloTest() {
        RegisterAssetTypes();
        RegisterAppTypes();
        RegisterSdkTypes();
        RegisterPeloTypes();
        RoutineScheduler::JoinFrame();
        // The answer is looked up when the call is made, so a test may fill the map after the
        // fixture is built. A method without an entry gets an empty NativeValue.
        bridge.answer = [this](const NativeCall& call) {
            const auto found = answers.find(call.method);
            return found == answers.end() ? NativeValue() : found->second;
        };
        // The function handed over is dropped, not run; a test sees the word "toast " in its
        // place.
        CoreHooks::Get().runOnMainThread = [this](std::function<void()>) { heard += "toast "; };
        UseChannel(AppChannelType::Android);
    }
    ~PeloTest() override {
        PeloSDKManager::UseInterface(nullptr);
        CoreHooks::Get().runOnMainThread = nullptr;
        SdkLog::LOG_MODE = false;
        Routines().KillAll();
        World::Quit();  // before the program could end with the manager
        Application::Reset();
    }
    static void UseChannel(AppChannelType type) {
        // The setting is made once and reused by later calls. The interface is dropped after the
        // type is set, so the manager does not go on with the back end of the former channel.
        if (!World::First<GameSetting>()) Node::Make("GameSetting")->Add<GameSetting>();
        GameSetting::Instance()->appChannelType = type;
        PeloSDKManager::UseInterface(nullptr);
    }
    // The native side tells something.
    static void Receive(int type, const std::string& msg) {
        JsonMap message;
        message["type"] = type;
        message["msg"] = msg;
        PeloSDKCallback::InitCallback();
        // Node and method are found by these strings, which the compiler can't check; the spelling
        // has to match the receiver's letter by letter. DeliverMessages then hands the message
        // over before Receive returns.
        SendMessage("PeloReceive", "recieveMessageFromAndroid", JsonValue(message).ToJson());
        DeliverMessages();
    }
    static void ReceiveAd(int type, int status) {
        // ReceiveAd(1, 2) sends {"adType":"1","adStatus":2}: the type travels as text, the status
        // as a number.
        Receive(PeloCallbackIds::onAdResult, fmt::format(R"({{"adType":"{}","adStatus":{}}})", type, status));
    }
    PeloAction Note(const char* what) {
        return [this, what] { heard += std::string(what) + " "; };
    }
    PeloAdCallbacks Notes() { return {Note("shown"), Note("failed"), Note("clicked"), Note("closed")}; }
    // Returns what was heard and empties it, so the next check sees just the words that came
    // after.
    std::string Take() { return std::exchange(heard, ""); }
    std::string LastCall() const { return bridge.calls.empty() ? "" : bridge.calls.back().Text(); }

    DataFolder folder;
    LogCapture log;
    RecordingNativeBridge bridge;
    std::map<std::string, NativeValue> answers;
    std::string heard;
};

}  // namespace game
