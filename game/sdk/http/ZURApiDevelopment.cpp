/*
 * Logs a developer's account in and sends requests to the development server. While userToken is
 * empty, ZURApi_User goes through ZURLogin first and is called again by its success callback.
 * ZURLogin fills userId, userToken and accountId, which later requests carry. Both use the private
 * Post, which joins server and route and hands the body to the OrbHttpClient.
 */
#include "game/sdk/http/ZURApiDevelopment.h"

#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "game/sdk/OrbJson.h"
#include "game/sdk/config/SdkPreference.h"
#include "game/sdk/config/ZURSetting.h"

namespace game {

namespace {

constexpr int TimeOut = 60;  // seconds

void LogRequest(const std::string& text) {
    engine::Log::Info("<color=#26b2f3>[ZUR API] {}</color>", text);
}

void LogSuccess(const std::string& text) {
    engine::Log::Info("<color=#50d67c>[ZUR API] {}</color>", text);
}

void LogError(const std::string& text) {
    engine::Log::Error("<color=#e84033>[ZUR API] {}</color>", text);
}

}  // namespace

ZURApiDevelopment& ZURApiDevelopment::Instance() {
    if (!_instance) {
        _instance = Node::Make("ZURApiDevelopment")->Add<ZURApiDevelopment>();
        _instance->client = OrbHttpClient::CreateInstance();
        World::Persist(_instance->node);
        // The client sits on a node of its own, so it has to be persisted separately; otherwise it
        // would end with the scene while this object still refers to it.
        World::Persist(_instance->client->node);
    }
    return *_instance;
}

void ZURApiDevelopment::Post(const std::string& route, const JsonMap& request, HttpPostSuccess success, SdkFailure fail) {
    const std::string server = ZURSetting::DevelopmentAddress().UserApiBaseAddress;
    // Calls fail without testing it, so callers must pass one that isn't empty. Both callers here
    // pass a lambda that tests the outer callback itself.
    if (server.empty()) return fail("there is no server for players");
    client->Post(server + route, OrbJson::ToJson(request), std::move(success), std::move(fail), {}, TimeOut);
}

void ZURApiDevelopment::ZURLogin(SdkAction success, SdkFailure fail) {
    // Holds fail by copy, because the lambdas below use it after this method has returned.
    const auto refuse = [fail](const std::string& text, const std::string& error) {
        LogError(text);
        if (fail) fail(error);
    };
    SdkPreference* preference = SdkPreference::Global();
    if (!preference || preference->ZURApi_Password.empty()) return refuse("登录失败 ", "there is no account for developers");

    JsonMap info, data, request;
    info["username"] = preference->GetZURApiUserName();
    info["password"] = preference->ZURApi_Password;
    data["plug"] = 1;
    data["info"] = info;
    request["channel_id"] = ChannelId;
    request["data"] = data;
    const auto read = [this, success, refuse](const HttpPostSuccessResult& reply) {
        // A reply with another status also arrives as a success of the client, so it is sorted out
        // here: 404 is refused with the error "404".
        if (reply.StateCode != 200)
            return refuse(fmt::format("登录失败 state code:{0}", reply.StateCode), std::to_string(reply.StateCode));
        LoginRspData login;
        try {
            // If parsing throws, login keeps its defaults. The empty token then leads to the same
            // refusal as a readable answer without a login.
            login = OrbJson::FromJson<LoginRspData>(reply.Data);
        } catch (const JsonError&) {
        }
        if (login.data.user.token.empty()) return refuse("登录失败 ", "the answer brings no login");
        // The three values are stored before success runs, since a waiting ZURApi_User reads them
        // at once.
        userId = login.data.user.user_id;
        userToken = login.data.user.token;
        accountId = login.data.account_id;
        if (success) success();
        LogSuccess(fmt::format("登录成功:({} bytes)", reply.Data.size()));
    };
    Post("/login/platform_login", request, read, [refuse](const std::string& error) { refuse("登录失败 " + error, error); });
}

void ZURApiDevelopment::ZURApi_User(const std::string& route, const JsonValue& body, SdkResult<ZURApiResponse> success,
                                    SdkFailure fail) {
    // Everything is captured by value because the login ends later. The second call can't log in
    // again: success comes only after a token that isn't empty was stored.
    if (userToken.empty()) return ZURLogin([this, route, body, success, fail] { ZURApi_User(route, body, success, fail); }, fail);
    JsonMap request;
    request["channel_id"] = ChannelId;
    request["user_id"] = userId;
    request["user_token"] = userToken;
    request["account_id"] = accountId;
    request["data"] = body;
    // Both "user/info" and "/user/info" give "/user/info", so server and route are joined with a
    // slash.
    const std::string path = route.starts_with('/') ? route : "/" + route;
    LogRequest("请求:" + path);
    const auto read = [path, success](const HttpPostSuccessResult& reply) {
        LogSuccess(fmt::format("响应成功:{} {} ({} bytes)", path, reply.StateCode, reply.Data.size()));
        if (success) success({reply});
    };
    Post(path, request, read, [fail](const std::string& error) {
        LogError("响应失败：" + error);
        if (fail) fail(error);
    });
}

}  // namespace game
