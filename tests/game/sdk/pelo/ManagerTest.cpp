/*
 * Tests PeloSDKManager with the recorded native side of PeloTest: what it sends, how it reads what
 * comes back, and which callbacks it calls. A request goes through the interface to the bridge,
 * and its answer comes back as a message that ends as a word in heard. While a video is shown the
 * game's time stands still, so many checks look at the time scale as well. The manager keeps login
 * and pending video between calls, so each step builds on the one before.
 */
#include "engine/core/Text.h"
#include "tests/game/sdk/pelo/PeloTest.h"

namespace game {
namespace {

class ManagerTest : public PeloTest {
protected:
    // Paid and unpaid are the two outcomes; Notes() writes down the steps in between, such as
    // shown or closed.
    void ShowReward() { manager.ShowReward(Note("paid"), Note("unpaid"), Notes()); }
    static float Scale() {
        // A frame runs first, so that a change of the scale has taken effect when it is read.
        RunFrames();
        return Time::Scale();
    }
    PeloSDKManager& manager = PeloSDKManager::Instance();
};

TEST_F(ManagerTest, AVideoIsAnsweredOnceAndTheGameGoesOn) {
    answers["getVideoFlag"] = true;
    // Three digits are a status of the advertisement, one digit is a result. Closing alone decides
    // nothing: in "504 507 1 wait" the 1 comes in time and pays, in "504 507 wait 1" the wait has
    // already ended it as unpaid. Only the first outcome counts, so "1 1 0" pays once. After 505 a
    // 1 no longer pays, and a 2 leaves the outcome open until the wait is over.
    const std::pair<const char*, const char*> cases[] = {
        {"504 1 507 wait", "shown paid closed "},
        {"504 506 0", "shown clicked unpaid "},
        {"1 1 0", "paid "},
        {"505 1", "failed unpaid "},
        {"504 507 wait 1", "shown closed unpaid "},
        {"504 507 1 wait", "shown closed paid "},
        {"504 2", "shown "},
        {"504 2 wait", "shown unpaid "},
        {"never", "unpaid "},
    };
    for (const auto& [answered, expected] : cases) {
        SCOPED_TRACE(answered);
        ShowReward();
        EXPECT_EQ(Scale(), 0);
        for (const std::string_view answer : Split(answered, ' ')) {
            if (answer == "wait")
                RunFrames(3, 1);
            else if (answer == "never")
                RunFrames(3, PeloSDKManager::ShowLimit);
            else if (answer.size() == 3)
                ReceiveAd(AdResult::AD_TYPE_VIDEO, std::stoi(std::string(answer)));
            else
                Receive(PeloCallbackIds::onResult, std::string(answer));
        }
        EXPECT_EQ(Take(), expected);
        EXPECT_EQ(Scale(), 1);
        // Settles a video that is still open, as after "504 2", and Take() drops what that adds,
        // so the next case begins clean.
        Receive(PeloCallbackIds::onResult, "0");
        Take();
    }
}

TEST_F(ManagerTest, WhatACallbackDoesWithTheTimeHolds) {
    answers["getVideoFlag"] = answers["getHiddenVideoFlag"] = true;
    // The callback's 0.5 must survive, so the manager may not put the old scale back after it.
    manager.ShowReward([] { Time::SetScale(0.5f); }, {}, {});
    Receive(PeloCallbackIds::onResult, "1");
    EXPECT_EQ(Scale(), 0.5f);
    manager.ShowHidenVideo(Note("paid"), {}, {});
    Receive(PeloCallbackIds::onResult, "1");
    // The scale returns to what it was before the video, which is 0.5 and not simply 1.
    EXPECT_EQ(Scale(), 0.5f);
    EXPECT_EQ(heard, "paid ");
}

TEST_F(ManagerTest, ASecondVideoTakesOver) {
    answers["getVideoFlag"] = true;
    ShowReward();
    // The first video is given up as unpaid at once, and time stays stopped. The scale at this
    // moment is 0; were it remembered as the one to return to, the game would stand still after
    // the second video.
    manager.ShowReward(Note("second"), {}, {});
    EXPECT_EQ(Take(), "unpaid ");
    EXPECT_EQ(Scale(), 0);
    Receive(PeloCallbackIds::onResult, "1");
    EXPECT_EQ(heard, "second ");
    EXPECT_EQ(Scale(), 1);
}

TEST_F(ManagerTest, WithoutAVideoThePlayerIsTold) {
    // No flag has been answered, so there is no video. All callbacks come within the call, and
    // time isn't left stopped.
    ShowReward();
    EXPECT_EQ(heard, "failed toast unpaid ");
    EXPECT_EQ(Scale(), 1);
}

TEST_F(ManagerTest, BuildsWithoutAdvertisementsPayAtOnce) {
    // Login and reward succeed here without one native call. getNewTime has no such substitute and
    // throws, whereas a native failure gives 0.
    UseChannel(AppChannelType::NoAd);
    manager.Login();
    EXPECT_TRUE(manager.IsLogin);
    ShowReward();
    manager.ShowInters(Notes());
    EXPECT_EQ(heard, "paid ");
    EXPECT_EQ(Scale(), 1);
    EXPECT_THROW(manager.getNewTime(), std::logic_error);
    EXPECT_TRUE(bridge.calls.empty());
}

TEST_F(ManagerTest, EachKindHearsOfItsOwn) {
    answers["getIntersFlag"] = true;
    manager.ShowBanner("1", Notes());
    EXPECT_EQ(LastCall(), R"(com.host.Player.currentActivity.ReciveMessageFromTalmek(4, "1"))");
    ReceiveAd(AdResult::AD_TYPE_BANNER, AdResult::AD_LOAD_FAILED);
    EXPECT_EQ(Take(), "failed ");
    // An interstitial that fails to load is passed over in silence, and a result of another type
    // is ignored even when it comes through its own handler. Only its own closing is told.
    manager.ShowInters(Notes());
    ReceiveAd(AdResult::AD_TYPE_INTERSTITIAL, AdResult::AD_LOAD_FAILED);
    PeloSDKManager::_peloSDKInterface().OnIntersResult.Invoke(
        {.adType = AdResult::AD_TYPE_VIDEO, .adStatus = AdResult::AD_CLOSE});
    EXPECT_EQ(Take(), "");
    ReceiveAd(AdResult::AD_TYPE_INTERSTITIAL, AdResult::AD_CLOSE);
    EXPECT_EQ(Take(), "closed ");
    manager.ShowFloatIcon(0, 0, Notes());
    EXPECT_EQ(Take(), "failed ");
}

TEST_F(ManagerTest, OnlyAPlayerWhoIsLoggedInLogsOut) {
    manager.SwitchAccount();
    manager.LogOut();
    EXPECT_TRUE(bridge.calls.empty());
    // The manager marks the login before it calls the handler, so the handler already sees IsLogin
    // as true.
    PeloSDKManager::_peloSDKInterface().OnLoginSuccess = [&](const std::string& msg) {
        heard = fmt::format("{} {}", msg, manager.IsLogin);
    };
    Receive(PeloCallbackIds::LoginSuccess, "ok");
    EXPECT_EQ(heard, "ok true");
    manager.Login();
    EXPECT_TRUE(bridge.calls.empty());
    // Asks the native side to log out; IsLogin is checked only after its answer has come.
    manager.LogOut();
    EXPECT_EQ(bridge.calls.size(), 1u);
    Receive(PeloCallbackIds::LogOut, "");
    EXPECT_FALSE(manager.IsLogin);
}

TEST_F(ManagerTest, CommandsReachTheNativeSide) {
    // Key and value of an archive are joined with an underscore. The value may contain one, as in
    // key_a_b, but a key may not: a_b would be read as key a, which is why it is logged below.
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { manager.UmCustomeEvent("E"); }, R"((20, "{"eventId":"E"}"))"},
        {[&] { manager.UmCustomeEvents("E", "V"); }, R"((20, "{"eventId":"E","data":{"E":"V"}}"))"},
        {[&] { manager.GetBlockedWords("", {}); }, R"((30, "default"))"},
        {[&] { manager.SetGameArchive("key", "a_b", {}); }, R"((25, "key_a_b"))"},
        {[&] { manager.HiddenMutualPush(); }, R"((37, "3"))"},
        {[&] { PeloSDKManager::_peloSDKInterface().ShowFloatIcon(0.5f, 0.25f); }, R"((34, "{"PosX":0.5,"PosY":0.25}"))"},
    };
    for (const auto& [command, expected] : cases) {
        command();
        EXPECT_EQ(LastCall(), std::string("com.host.Player.currentActivity.ReciveMessageFromTalmek") + expected);
    }
    // Data that isn't JSON is refused with an exception before it can become part of the command.
    EXPECT_THROW(PeloSDKManager::_peloSDKInterface().CustomEvent("E", "{"), JsonError);
    manager.SetGameArchive("a_b", "", {});
    EXPECT_EQ(log.Count("the key a_b of the archive can't be told from its value"), 1);

    // A native call that throws is logged and doesn't reach the caller, who gets 0 or simply goes
    // on.
    bridge.answer = [](const NativeCall&) -> NativeValue { throw std::runtime_error("no such method"); };
    EXPECT_EQ(manager.getNewTime(), 0);
    manager.Exit();
    EXPECT_EQ(log.Count("no such method"), 2);
}

TEST_F(ManagerTest, MessagesThatCantBeReadRaiseNothing) {
    auto note = [this](const std::string& text) { heard += text + ";"; };
    manager.GetGameArchive("key", note);
    manager.getGameObbRes("x", note);
    manager.GetBlockedWords("x", [&](bool success, bool contains) { note(fmt::format("{} {}", success, contains)); });
    PeloSDKManager::_peloSDKInterface().OnVideoResult = [&](const AdResult& result) {
        note(fmt::format("{} [{}] {} {}", result.platform, result.adCode, result.adType, result.adStatus));
    };
    PeloSDKManager::_peloSDKInterface().OnNativeLucencyResult = [&](const AdResult&) { note("never"); };
    const struct {
        const char *message, *expected;
        bool isError;
    } cases[] = {
        {R"({"type":"12","msg":"{\"gameArchive\":{\"a\":1}}"})", R"({"a":1};)", false},
        {R"({"type":12,"msg":"s3cret"})", "", true},
        {R"({"type":12,"msg":"{}"})", "", true},
        {R"({"type":8,"msg":"plain"})", "plain;", false},
        {R"({"type":13,"msg":"true_False"})", "true false;", false},
        {R"({"type":13,"msg":"true"})", "", true},
        {R"({"type":13,"msg":"1_0"})", "", true},
        {R"({"type":14,"msg":"{\"adType\":\"4\",\"adStatus\":\"504\",\"adCode\":\"\"}"})", "android [] 4 504;", false},
        {R"({"type":14,"msg":"{\"adType\":\"video\"}"})", "", true},
        {R"({"type":14,"msg":"{\"adType\":7,\"adStatus\":504}"})", "", false},
        {R"({"type":4,"msg":""})", "", false},
        {R"({"type":"two","msg":""})", "", true},
        {R"({"type":2})", "", true},
        {"[]", "", true},
        {"", "", true},
    };
    int errors = 0;
    for (const auto& [message, expected, isError] : cases) {
        PeloSDKCallback::InitCallback()->recieveMessageFromAndroid(message);
        EXPECT_EQ(Take(), expected) << message;
        errors += isError;
        // The log keeps its lines, so the count is compared with the sum of the errors so far.
        EXPECT_EQ(log.Count("can't be read"), errors) << message;
    }
    EXPECT_FALSE(manager.IsLogin);
    // The log names the failure without repeating the message, which may hold something private.
    EXPECT_EQ(log.Count("s3cret"), 0);
}

TEST_F(ManagerTest, TheProgramEndsWithIt) {
    // The flag belongs to the whole program. Had it been set already, the check after the
    // manager's end would prove nothing.
    EXPECT_FALSE(Application::IsQuitting());
    DestroyNow(manager.node);
    EXPECT_TRUE(Application::IsQuitting());
}

}  // namespace
}  // namespace game
