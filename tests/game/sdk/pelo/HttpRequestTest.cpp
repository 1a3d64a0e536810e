/*
 * Checks which headers a request is sent with and when delayed actions run. No request leaves the
 * program: a hook answers each with a 404 and writes method, body and headers into asked, which
 * the tests compare. Server, token and hook are static, so the fixture sets them before each test
 * and clears them afterwards.
 */
#include "game/sdk/pelo/HttpRequest.h"

#include <gmock/gmock.h>

#include "engine/assets/Types.h"
#include "engine/platform/Workers.h"
#include "game/sdk/Types.h"
#include "game/sdk/config/PublisherGameParams.h"
#include "game/sdk/config/SdkServers.h"
#include "game/sdk/pelo/Types.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {
namespace {

class HttpRequestTest : public SceneTest {
protected:
    HttpRequestTest() {
        RegisterAssetTypes();
        RegisterSdkTypes();
        RegisterPeloTypes();
        RoutineScheduler::JoinFrame();
        SdkServers::Instance().pelo = "api.invalid";
        PublisherGameParams::token = "s3cret";
        // The hook holds the fixture's address, so the destructor has to remove it. The 404 shows
        // that callbacks hear of failed requests too.
        engine::HttpRequest::answerForTests = [this](const engine::HttpRequest& request) {
            asked = fmt::format("{} {}", NameOf(request.method), request.body);
            for (const auto& [name, value] : request.headers) asked += fmt::format(" {}:{}", name, value);
            return HttpReply{.result = HttpResult::HttpError, .code = 404};
        };
    }
    ~HttpRequestTest() override {
        SdkServers::Instance().pelo = PublisherGameParams::token = "";
        engine::HttpRequest::answerForTests = {};
        Routines().KillAll();
    }
    // Lets the workers finish first and then runs frames in which the callbacks can be called.
    // Before that, neither asked nor code may be read.
    static void WaitForAnswers() {
        Workers::Finish(true);
        RunFrames(2);
    }
    std::string asked;
};

TEST_F(HttpRequestTest, OnlyThePublishersServerGetsTheToken) {
    HttpRequest* http = HttpRequest::Instance();
    EXPECT_EQ(http->trackLinkApi, "");
    const std::pair<std::string, bool> cases[] = {
        {http->adConfig, true},
        {"http://api.invalid/a", false},
        {"https://api.invalid.example/a", false},
        {"https://other.invalid/a", false},
        {"/a", false},
    };
    for (const auto& [address, isTold] : cases) {
        int64_t code = 0;
        http->HttpRequestPostJson(address, "{}", [&](const engine::HttpRequest& request) { code = request.reply.code; });
        WaitForAnswers();
        EXPECT_EQ(code, 404);
        EXPECT_EQ(asked, std::string("Post {}") + (isTold ? " Authorization:s3cret" : "") +
                             " Content-Type:application/json;charset=utf-8")
            << address;
    }
    // With an empty token the header is left out altogether, even for the publisher's own address.
    // A GET carries no content type either, and its callback may be null.
    PublisherGameParams::token = "";
    http->HttpRequestGet(http->adConfig, nullptr);
    WaitForAnswers();
    EXPECT_EQ(asked, "Get ");
}

TEST_F(HttpRequestTest, ActionsWaitAndRepeat) {
    const struct {
        float time;
        int count;
        std::string expected;  // the seconds after which it ran
    } cases[] = {{0, 5, "0 "}, {2, 3, "2 4 6 "}, {2, 0, "2 "}, {2, 1, "2 "}, {2, -1, "2 4 6 8 "}};
    for (const auto& [time, count, expected] : cases) {
        std::string runs;
        int now = 0;
        HttpRequest::Instance()->setDelayTime(time, count, [&] { runs += fmt::format("{} ", now); });
        // Four frames of 0.25 make one second, and as 0.25 is exact in binary, no rounding shifts
        // a run into the next second.
        for (now = 1; now <= 9; now++) RunFrames(4, 0.25f);
        EXPECT_EQ(runs, expected) << time << " " << count;
        // Ends the endless action, which refers to runs and now of this round. The next Instance()
        // starts afresh.
        DestroyNow(HttpRequest::Instance()->node);
    }
}

}  // namespace
}  // namespace game
