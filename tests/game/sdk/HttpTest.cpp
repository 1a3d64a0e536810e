/*
 * Checks web requests on two levels, then the settings that belong to a build. HttpTest replaces
 * the transport through HttpRequest::answerForTests and looks at what OrbHttpClient and HttpUtil
 * send and report. ServerInfoTest replaces the whole facade with Web, which answers inside the
 * call, and follows HttpApi from one server to the next until an answer is useful. The server
 * names, the cached address and the channel settings are shared by the whole process, so whoever
 * changes them sets them back.
 */
#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include <ranges>

#include "engine/assets/Types.h"
#include "engine/core/Log.h"
#include "engine/platform/Workers.h"
#include "game/sdk/FacadeService.h"
#include "game/sdk/OrbJson.h"
#include "game/sdk/Types.h"
#include "game/sdk/config/AppConfigAsset.h"
#include "game/sdk/config/SdkServers.h"
#include "game/sdk/config/ZURChannels.h"
#include "game/sdk/http/HttpApi.h"
#include "game/sdk/http/HttpUtil.h"
#include "game/sdk/http/OrbHttpClient.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {
namespace {

using testing::ElementsAre;

// Gives the current value of the member answer to each request and notes the request in asked.
// Change answer between two calls to change the next reply.
class HttpTest : public SceneTest {
protected:
    HttpTest() {
        RegisterAssetTypes();
        RegisterSdkTypes();
        RoutineScheduler::JoinFrame();
        HttpRequest::answerForTests = [this](const HttpRequest& request) {
            auto lines = request.headers | std::views::transform([](auto& header) { return header.first + ":" + header.second; });
            asked.push_back(fmt::format("{} {} {} {} {}", NameOf(request.method), request.address, request.body, request.limit,
                                        fmt::join(lines, ",")));
            return answer;
        };
    }
    // The hook captures this fixture, so it has to go before the fixture does.
    ~HttpTest() override {
        HttpRequest::answerForTests = {};
        Routines().KillAll();
    }
    // Replies need both steps: the worker ends first, then frames bring the result to the
    // callbacks.
    static void WaitForAnswers() {
        Workers::Finish(true);
        RunFrames(2);
    }

    HttpReply answer{.result = HttpResult::Done, .code = 201, .body = "yes", .headers = {{"date", "today"}}};
    std::vector<std::string> asked, heard;
    SdkFailure fail = [this](const std::string& error) { heard.push_back("failed: " + error); };
};

TEST_F(HttpTest, TheClientAsksAndTells) {
    OrbHttpClient* client = OrbHttpClient::CreateInstance();
    auto got = [this](const HttpGetSuccessResult& result) {
        heard.push_back(fmt::format("{} {} {}", result.StatusCode, result.Data, result.Header.at("date")));
    };
    auto posted = [this](const HttpPostSuccessResult& result) { heard.push_back(fmt::format("{}", result.StateCode)); };
    client->Get("https://a.invalid", got, fail);
    // Even with the reply at hand, the client doesn't call back inside Get.
    EXPECT_TRUE(heard.empty());
    WaitForAnswers();
    // Headers and limit are passed through, which gives "5 A:b" at the end of the noted line. The
    // Get above named no limit and was sent with 0.
    client->Post("https://b.invalid", "{}", posted, fail, {{"A", "b"}}, 5);
    WaitForAnswers();
    answer = {.result = HttpResult::HttpError, .code = 404, .error = "HTTP status 404", .body = "no"};
    client->Get("https://c.invalid", got, fail);
    WaitForAnswers();
    // A failed request must also be harmless when there is nobody to tell.
    client->Get("https://c.invalid", nullptr, nullptr);
    WaitForAnswers();
    EXPECT_THAT(heard, ElementsAre("201 yes today", "201", "failed: HTTP status 404"));
    EXPECT_EQ(asked[0], "Get https://a.invalid  0 ");
    EXPECT_EQ(asked[1], "Post https://b.invalid {} 5 A:b");

    client->Get("https://d.invalid", got, fail);
    // Destroying the client while its request is under way drops the callbacks, so heard stays at
    // three lines.
    DestroyNow(client->node);
    WaitForAnswers();
    EXPECT_EQ(heard.size(), 3u);

    LogCapture log;
    // This form returns the reply itself and needs no frame. The answer is still the 404, so the
    // result is empty and the error stands in the log.
    EXPECT_EQ(HttpUtil::Post("https://e.invalid", "{}", 5), std::nullopt);
    EXPECT_EQ(log.Text(), "error : HTTP status 404\n");
    // No status is set here; HttpResult::Done is enough for the body to be returned.
    answer = {.result = HttpResult::Done, .body = "fine"};
    EXPECT_EQ(HttpUtil::Post("https://e.invalid", "{}", 5), "fine");
}

// Answers by address; nothing to all others.
struct Web final : FacadeService {
    // Makes this object the facade that HttpApi talks to.
    Web() { Use(this); }
    std::map<std::string, HttpGetSuccessResult> answers;
    std::vector<std::string> asked;
    bool isSeaApp = false;

    // Notes the address before answering, so failed attempts are counted too. It calls back at
    // once, which lets Ask return a result without running frames.
    void HttpGet(const std::string& address, HttpGetSuccess success, SdkFailure fail, const HttpHeaders&, int) override {
        asked.push_back(address);
        answers.contains(address) ? success(answers.at(address)) : fail("no answer");
    }
    bool IsSeaApp() override { return isSeaApp; }
};

class ServerInfoTest : public testing::Test {
protected:
    ServerInfoTest() {
        RegisterAssetTypes();
        RegisterSdkTypes();
        SdkServers& servers = SdkServers::Instance();
        servers.miniGames = "mini", servers.apps = "app", servers.information = "old", servers.webSites = {"x", "y"};
    }
    // SdkServers and the cache flag outlive the test. An address left in the cache would answer
    // for the next one.
    ~ServerInfoTest() override {
        SdkServers& servers = SdkServers::Instance();
        servers.miniGames = servers.apps = servers.information = "", servers.webSites = {};
        HttpApi::hasCacheIp = false;
    }
    // The callbacks write to a local variable, which works because Web answers before
    // GetServerInfo returns. The failure text comes back in the same string as a success.
    std::string Ask() const {
        std::string heard;
        auto note = [&](const HttpApi::ServerInfo& info) {
            heard = fmt::format("{} {} {}", info.clientIp, info.serverTimeSeconds, info.serverTimeMillis);
        };
        HttpApi::GetServerInfo(note, [&](const std::string& error) { heard = error; });
        return heard;
    }

    Web web;
    const std::string mini = "https://mini/api/game_content/server_info", app = "https://app/inner/user/server_info",
                      old = "https://old/info";
};

TEST_F(ServerInfoTest, TheFirstUsefulAnswerCounts) {
    const std::string data =
        R"({"code":200,"msg":null,"data":{"clientIp":"1.2.3.4","serverTimeMillis":5001,"serverTimeSeconds":5}})";
    // An answer without usable data moves on to the next server. The third replies with an address
    // and seconds: 1700000000.75 becomes 1700000000 seconds and 1700000000750 milliseconds. Text
    // without a bar, a number as large as 1e300 or a word in place of the time ends in an error
    // that names the third address.
    struct {
        std::string mini, app, old, expected;
    } cases[] = {
        {data, "", "", "1.2.3.4 5 5001"},
        {R"({"code":200,"data":null})", data, "", "1.2.3.4 5 5001"},
        {"<html>", "{}", "1.2.3.4|1700000000.75", "1.2.3.4 1700000000 1700000000750"},
        {"", R"({"data":5})", "{}", old + " 域名出错了"},
        {"", "", "1.2.3.4|1e300", old + " 域名出错了"},
        {"", "", "1.2.3.4|soon", old + " 域名出错了"},
    };
    for (const auto& [fromMini, fromApp, fromOld, expected] : cases) {
        web.answers = {{mini, {fromMini}}, {app, {fromApp}}, {old, {fromOld}}};
        EXPECT_EQ(Ask(), expected);
    }
    web.answers.clear();
    web.asked.clear();
    // When all three fail, the caller hears the failure once, after each server was asked in this
    // order.
    EXPECT_EQ(Ask(), "no answer");
    EXPECT_THAT(web.asked, ElementsAre(mini, app, old));
    // Servers without a name are skipped: the count of requests stays at three.
    SdkServers::Instance().miniGames = SdkServers::Instance().apps = SdkServers::Instance().information = "";
    EXPECT_EQ(Ask(), "");
    EXPECT_EQ(web.asked.size(), 3u);
}

TEST_F(ServerInfoTest, ElsewhereAnySiteTellsTheTime) {
    web.isSeaApp = true;
    // Here the time comes from the date header, and "yesterday" isn't one. The other site has no
    // answer, so its error is the one reported.
    web.answers["https://x"] = {"<html>", {{"date", "yesterday"}}};
    EXPECT_EQ(Ask(), "no answer");
    web.answers["https://y"] = {"<html>", {{"Date", "Sun, 06 Nov 1994 08:49:37 GMT"}}};
    // The first site still has its unreadable date, so the second one decides. The text starts
    // with a space because a header tells no client address.
    EXPECT_EQ(Ask(), " 784111777 784111777000");
    web.answers = {{"https://x", {}}, {"https://y", {}}};
    EXPECT_EQ(Ask(), "header no  key:Date");
}

TEST_F(ServerInfoTest, ThePlayersAddressIsAskedForOnce) {
    std::vector<std::string> heard;
    auto note = [&](const std::string& ip) { heard.push_back(ip); };
    web.answers[old] = {"|5"};
    HttpApi::GetIp(note, nullptr);
    web.answers[old] = {"1.2.3.4|5"};
    HttpApi::GetIp(note, nullptr);
    web.answers.clear();
    HttpApi::GetIp(note, nullptr);
    EXPECT_THAT(heard, ElementsAre("", "1.2.3.4", "1.2.3.4"));
    HttpApi::hasCacheIp = false;
    web.isSeaApp = true;
    web.asked.clear();
    // With the cache dropped, such a build gets an empty address and sends no request.
    HttpApi::GetIp(note, nullptr);
    EXPECT_EQ(heard.back(), "");
    EXPECT_TRUE(web.asked.empty());
}

TEST(AppConfigTest, EachChannelHasItsOwnNumber) {
    RegisterAssetTypes();
    RegisterSdkTypes();
    EXPECT_EQ(AppConfig().CHANNEL, AppChannel::Pelo);
    ZURChannels& channels = ZURChannels::Instance();
    const ZURChannels none;
    int next = 100;
    // Numbers the fields from 100 upwards, so no two are alike and a channel that reads the wrong
    // field is caught.
    channels.VisitFields([&](const char*, int& number) { number = next++; });
    // Pelo and the unknown channel 0 have no field and give -1. The iOS builds read the same field
    // as their platform's other builds.
    const std::pair<AppChannel, int> cases[] = {
        {AppChannel::Pelo, -1},
        {AppChannel(0), -1},
        {AppChannel::ByteDanceMiniGameIOS, channels.ByteDanceChannelID},
        {AppChannel::WeChat_OrbSDK, channels.WechatOrbSDKChannelID},
        {AppChannel::Oppo_QEL, channels.OppoQELChannelID},
        {AppChannel::Douyin_OrbSDK_IOS, channels.DouyinOrbSDKChannelID},
    };
    for (const auto& [channel, number] : cases) {
        AppConfigAsset::Instance().CHANNEL = channel;
        EXPECT_EQ(ZURChannels::GetChannelID(), number) << NameOf(channel);
    }
    // Puts the first values back. The channel is still Douyin_OrbSDK_IOS from the last case, so
    // this also shows that a number nobody has set reads as -1.
    CopyFields(channels, none);
    EXPECT_EQ(ZURChannels::GetChannelID(), -1);
    AppConfigAsset::Instance().CHANNEL = AppChannel::Pelo;
}

TEST(AppConfigTest, HoldsNoSecretsInItsFile) {
    AppConfigAsset config;
    // The values are held in memory, but the JSON written from the object must leave them out.
    config.BYTE_DANCE_GE_AES_KEY = config.KUAISHOU_GE_ACCESS_TOKEN = "s3cret";
    EXPECT_EQ(OrbJson::ToJson(config).find("s3cret"), std::string::npos);
}

}  // namespace
}  // namespace game
