/*
 * Sends requests and runs delayed actions as routines owned by this component. The three public
 * request methods differ only in how they build the request; Start adds the time limit and, for
 * the publisher's own servers, the token. Ask waits for the end and passes the request to the
 * callback, whatever the result.
 */
#include "game/sdk/pelo/HttpRequest.h"

#include "game/sdk/config/PublisherGameParams.h"
#include "game/sdk/config/SdkServers.h"

namespace game {

namespace {

std::string AddressOf(const std::string& host) {
    return host.empty() ? "" : "https://" + host;
}

bool IsOwn(const std::string& address) {
    // The slash marks the end of the host: with a base ending in "host.org", an address at
    // "host.organic/x" doesn't match. An empty base is skipped, as only "/" would be left to
    // compare.
    for (const std::string& base : {HttpRequest::Baseurl(), HttpRequest::trackBaseurl()})
        if (!base.empty() && address.starts_with(base + "/")) return true;
    return false;
}

}  // namespace

HttpRequest* HttpRequest::Instance() {
    // The node isn't persisted, so a new one is made when the Ref holds none. Don't keep the
    // pointer across scenes.
    if (!instance) instance = Node::Make("HttpRequest")->Add<HttpRequest>();
    return instance.Get();
}

std::string HttpRequest::Baseurl() {
    return AddressOf(SdkServers::Instance().pelo);
}

std::string HttpRequest::trackBaseurl() {
    return AddressOf(SdkServers::Instance().peloTracking);
}

void HttpRequest::HttpRequestGet(const std::string& url, Callback callback) {
    Start(std::make_unique<engine::HttpRequest>(url), std::move(callback));
}

void HttpRequest::HttpRequestPost(const std::string& url, const std::map<std::string, std::string>& form, Callback callback) {
    auto request = std::make_unique<engine::HttpRequest>(url, HttpMethod::Post);
    request->SetForm(form);
    Start(std::move(request), std::move(callback));
}

void HttpRequest::HttpRequestPostJson(const std::string& url, const std::string& json, Callback callback) {
    auto request = std::make_unique<engine::HttpRequest>(url, HttpMethod::Post);
    request->body = json;
    request->headers["Content-Type"] = "application/json;charset=utf-8";
    Start(std::move(request), std::move(callback));
}

void HttpRequest::Start(std::unique_ptr<engine::HttpRequest> request, Callback callback) {
    request->limit = TimeLimit;
    const std::string& token = PublisherGameParams::token;
    if (!token.empty() && IsOwn(request->address)) request->headers["Authorization"] = token;
    Routines().Start(Ask(std::move(request), std::move(callback)), {.owner = this});
}

Routine HttpRequest::Ask(std::unique_ptr<engine::HttpRequest> request, Callback callback) {
    request->Start();
    co_await Until([&request] { return request->IsDone(); });
    // The request belongs to this routine and is destroyed when it ends, so the callback must copy
    // what it wants to keep.
    if (callback) callback(*request);
}

void HttpRequest::setDelayTime(float time, int count, std::function<void()> action) {
    // Runs before the method returns and ignores count, even one below 0.
    if (time == 0) return action();
    Routines().Start(Repeat(time, count, std::move(action)), {.owner = this});
}

Routine HttpRequest::Repeat(float time, int count, std::function<void()> action) {
    int runs = 0;
    // The wait comes first, so the first run is `time` seconds away. The count is tested after a
    // run: 3 gives three runs, 0 gives one, and -1 goes on until the component ends.
    do {
        co_await Seconds(time);
        action();
        runs++;
    } while (count < 0 || runs < count);
}

}  // namespace game
