#include "game/sdk/http/OrbHttpClient.h"

namespace game {

OrbHttpClient* OrbHttpClient::CreateInstance() {
    return Node::Make("OrbHttpClient")->Add<OrbHttpClient>();
}

void OrbHttpClient::Get(const std::string& address, HttpGetSuccess success, HttpFailure fail, const HttpHeaders& headers,
                        float timeOut) {
    auto pass = [success = std::move(success)](HttpReply& reply) {
        if (success) success({std::move(reply.body), std::move(reply.headers), reply.code});
    };
    Start(std::make_unique<HttpRequest>(address), headers, timeOut, pass, std::move(fail));
}

void OrbHttpClient::Post(const std::string& address, const std::string& body, HttpPostSuccess success, HttpFailure fail,
                         const HttpHeaders& headers, float timeOut) {
    auto pass = [success = std::move(success)](HttpReply& reply) {
        if (success) success({std::move(reply.body), std::move(reply.headers), reply.code});
    };
    auto request = std::make_unique<HttpRequest>(address, HttpMethod::Post);
    request->body = body;
    Start(std::move(request), headers, timeOut, pass, std::move(fail));
}

void OrbHttpClient::Start(std::unique_ptr<HttpRequest> request, const HttpHeaders& headers, float timeOut, Success success,
                          HttpFailure fail) {
    request->headers = headers;
    request->limit = std::max(timeOut, 0.0f);
    Routines().Start(Ask(std::move(request), std::move(success), std::move(fail)), {.owner = this});
}

Routine OrbHttpClient::Ask(std::unique_ptr<HttpRequest> request, Success success, HttpFailure fail) {
    request->Start();
    co_await Until([&request] { return request->IsDone(); });
    HttpReply& reply = request->reply;
    if (reply.result == HttpResult::Done)
        success(reply);
    else if (fail)
        fail(reply.error);
}

}  // namespace game
