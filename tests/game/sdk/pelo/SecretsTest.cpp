/*
 * Checks that credentials and the device id stay out of the log. The fixture turns logging up,
 * builds a message that carries marked values at several depths, and answers each HTTP request
 * with it. The tests push that message through the facade, the back ends and the native callbacks,
 * and call ExpectNone after each group. A new path that logs what it sends or receives belongs in
 * one of these groups.
 */
#include "engine/platform/HttpRequest.h"
#include "engine/platform/Workers.h"
#include "game/foundation/DebugLog.h"
#include "game/sdk/OrvaneSdk.h"
#include "game/sdk/config/SdkServers.h"
#include "game/sdk/http/SessionInvoker.h"
#include "game/sdk/pelo/IosTalmekCallBack.h"
#include "game/sdk/pelo/PeloCanvasAdInterface.h"
#include "game/sdk/pelo/PeloIOSInterface.h"
#include "game/sdk/pelo/PeloNoAdInterface.h"
#include "tests/game/sdk/pelo/PeloTest.h"

namespace game {
namespace {

class SecretsTest : public PeloTest {
protected:
    SecretsTest() {
        DebugLog::SetEnabledLevels(DebugLevel::DLevel3);
        SdkLog::LOG_MODE = true;
        SdkServers::Instance().miniGames = "a.invalid";
        JsonMap inner, outer;
        inner["device_id"] = device;
        outer["user_token"] = "HIDDEN";
        outer["list"] = JsonList{inner};
        outer["password"] = "HIDDEN";
        message = JsonValue(outer).ToJson();
        // The finished JSON becomes a string value inside the same object, so the marked values
        // lie once as plain fields and once more in escaped JSON within JSON. Hiding just the
        // outer keys would not be enough.
        outer["data"] = message;
        message = JsonValue(outer).ToJson();
        // Captures this, which is why the destructor has to clear it.
        engine::HttpRequest::answerForTests = [this](const engine::HttpRequest&) {
            return engine::HttpReply{.result = engine::HttpResult::Done, .code = 200, .body = message};
        };
    }
    ~SecretsTest() override {
        DebugLog::SetEnabledLevels({});
        engine::HttpRequest::answerForTests = {};
        SdkServers::Instance().miniGames = "";
    }
    void ExpectNone(const char* where) {
        // The log must have grown since the last check; otherwise a path that wrote nothing would
        // pass without having been tested. The counts below then cover the whole log, not just the
        // new part.
        EXPECT_GT(log.Text().size(), seen) << where << " has written nothing";
        seen = log.Text().size();
        EXPECT_EQ(log.Count("HIDDEN") + log.Count(device), 0) << where << log.Text();
    }

    const std::string device = Application::DeviceId();
    std::string message;
    size_t seen = 0;
};

TEST_F(SecretsTest, TheFacadeWritesNone) {
    OrvaneSdk& sdk = OrvaneSdk::Instance();
    sdk.Login({}, {});
    // Names and values alternate in one flat list; the last value is itself JSON with marked
    // values in it.
    sdk.DoEventMultiple("event", {"user_token", "HIDDEN", "device_id", device, "more", message});
    sdk.SetUserProperty({"openId", device});
    ExpectNone("an event");
    sdk.HttpPost("https://a.invalid/?token=HIDDEN", message, {}, {}, {{"Authorization", "HIDDEN"}}, 5);
    sdk.HttpGet("https://a.invalid/?token=HIDDEN", {}, {}, {{"Authorization", "HIDDEN"}}, 5);
    sdk.GetNTP({}, {});
    // Requests are finished and their replies handled in the next frames, so the log is read only
    // after both.
    Workers::Finish(true);
    RunFrames(3);
    ExpectNone("a request");
    sdk.GetSDKUserID();
    sdk.GetDeviceInfo();
    sdk.CloudArchive_SetData("k", 1, message);
    sdk.ZURApi_User("/info", JsonValue::FromJson(message), {}, {});
    ExpectNone("the platform");
    SessionInvoker::ReceiveSession(1);
    SessionInvoker::Invoke(message);
    ExpectNone("a reply");
}

TEST_F(SecretsTest, TheBackEndsWriteNone) {
    PeloRoleData role;
    role.roleID = device;
    std::unique_ptr<PeloSDKInterface> backEnds[] = {
        std::make_unique<PeloNoAdInterface>(), std::make_unique<PeloCanvasAdInterface>(), std::make_unique<PeloIOSInterface>()};
    for (auto& backEnd : backEnds) {
        // The manager takes ownership, and the previous back end is replaced in each round. The
        // reference below has to be fetched anew for that reason.
        PeloSDKManager::UseInterface(std::move(backEnd));
        PeloSDKInterface& sdk = PeloSDKManager::_peloSDKInterface();
        sdk.SubmitExtraData(role.ToModel());
        sdk.SetGameArchive("k", message);
        sdk.CustomEvent("event", message);
        sdk.RegisterEvent(message);
        sdk.SetUserProperty(message);
        ExpectNone("a back end");
    }
    for (int type = 0; type <= PeloCallbackIds::ThirdResult; type++) {
        Receive(type, message);
        // The extra brace makes the JSON invalid, so what is logged about a message that can't be
        // parsed is checked too.
        Receive(type, message + "}");
        ExpectNone("an answer");
    }
    IosTalmekCallBack& ios = *IosTalmekCallBack::InitCallback();
    ios.LogoInCallBack(message);
    ios.OnAdStatusResult(message);
    ExpectNone("an answer on iOS");
}

}  // namespace
}  // namespace game
