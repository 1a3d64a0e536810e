/*
 * Sends a JSON body by POST and blocks the calling thread in Perform until the request has ended.
 * Only a result of Done yields the body; any other is logged and becomes nullopt.
 */
#include "game/sdk/http/HttpUtil.h"

#include "engine/core/Log.h"
#include "engine/platform/HttpRequest.h"

namespace game {

std::optional<std::string> HttpUtil::Post(const std::string& address, const std::string& json, float timeOut) {
    engine::HttpRequest request(address, engine::HttpMethod::Post);
    request.headers["Content-Type"] = "application/json";
    request.body = json;
    request.limit = timeOut;
    engine::HttpReply reply = request.Perform();
    if (reply.result == engine::HttpResult::Done) return std::move(reply.body);
    engine::Log::Error("error : {}", reply.error);
    return std::nullopt;
}

}  // namespace game
