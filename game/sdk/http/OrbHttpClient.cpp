/*
 * Runs GET and POST requests as routines that belong to the client. Get and Post build the
 * request, Pass wraps the caller's typed callback into one that takes the raw reply, and Start
 * sets headers and time limit. Ask then waits for the end and calls either success or fail.
 */
#include "game/sdk/http/OrbHttpClient.h"

namespace game {

namespace {

template <class Result>
auto Pass(std::function<void(const Result&)> success) {
    // Body and headers are moved out, so the reply is spent afterwards. The lambda itself is never
    // empty, which is why Ask calls success without a test.
    return [success = std::move(success)](HttpReply& reply) {
        if (success) success({std::move(reply.body), std::move(reply.headers), reply.code});
    };
}

}  // namespace

OrbHttpClient* OrbHttpClient::CreateInstance() {
    return Node::Make("OrbHttpClient")->Add<OrbHttpClient>();
}

void OrbHttpClient::Get(const std::string& address, HttpGetSuccess success, SdkFailure fail, const HttpHeaders& headers,
                        int timeOut) {
    Start(std::make_unique<HttpRequest>(address), headers, timeOut, Pass(std::move(success)), std::move(fail));
}

void OrbHttpClient::Post(const std::string& address, const std::string& body, HttpPostSuccess success, SdkFailure fail,
                         const HttpHeaders& headers, int timeOut) {
    auto request = std::make_unique<HttpRequest>(address, HttpMethod::Post);
    request->body = body;
    Start(std::move(request), headers, timeOut, Pass(std::move(success)), std::move(fail));
}

void OrbHttpClient::Start(std::unique_ptr<HttpRequest> request, const HttpHeaders& headers, int timeOut, Success success,
                          SdkFailure fail) {
    request->headers = headers;
    // A negative time counts as 0: -5 gives a limit of 0.
    request->limit = static_cast<float>(std::max(timeOut, 0));
    Routines().Start(Ask(std::move(request), std::move(success), std::move(fail)), {.owner = this});
}

// The routine owns the request by value, so it outlives Start and the reference held by the
// waiting lambda stays valid.
Routine OrbHttpClient::Ask(std::unique_ptr<HttpRequest> request, Success success, SdkFailure fail) {
    request->Start();
    co_await Until([&request] { return request->IsDone(); });
    HttpReply& reply = request->reply;
    if (reply.result == HttpResult::Done)
        success(reply);
    else if (fail)
        fail(reply.error);
}

}  // namespace game
