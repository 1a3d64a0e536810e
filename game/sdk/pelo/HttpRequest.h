// HttpRequest: requests to the second publisher's server, and actions that wait. All of it ends with the scene.
//
//     HttpRequest::Instance()->HttpRequestGet(address, [](const engine::HttpRequest& request) { Read(request.reply); });
//
// The callback gets the request as it has ended, also after a failure. It may be empty.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/platform/HttpRequest.h"
#include "engine/routine/Routine.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class HttpRequest final : public Component {
public:
    using Callback = std::function<void(const engine::HttpRequest& request)>;
    static constexpr float TimeLimit = 30;  // seconds for a request

    // On a node of its own in the open scene.
    static HttpRequest* Instance();

    // "https://api.example.org" without a slash at its end; empty while the server has no name. The player's token goes to
    // these two and nowhere else.
    static std::string Baseurl();
    static std::string trackBaseurl();

    // Empty without a server.
    const std::string loginApi = Join(Baseurl(), "/api/pelosian-pelosdk-server/mobile/login/getMiniToken");
    const std::string refToeknApi = Join(Baseurl(), "/api/pelosian-pelosdk-server/mobile/login/loginPeloToken");
    const std::string reportUser = Join(Baseurl(), "/api/pelosian-pelosdk-server/mobile/reportUserAscribeTrack");
    const std::string adConfig = Join(Baseurl(), "/api/pelosian-pelosdk-advert/mobile/advert/downAdConfigure");
    const std::string trackLinkApi = Join(trackBaseurl(), "/track/link/");
    const std::string trackActivateMultiApi = Join(trackBaseurl(), "/track/mobile/activateMulti");

    void HttpRequestGet(const std::string& url, Callback callback);
    void HttpRequestPost(const std::string& url, const std::map<std::string, std::string>& form, Callback callback);
    void HttpRequestPostJson(const std::string& url, const std::string& json, Callback callback);

    // Runs the action every `time` seconds, `count` times but at least once; below 0 without an end. With no time: now, once.
    void setDelayTime(float time, int count, std::function<void()> action);

private:
    static std::string Join(const std::string& base, const char* path) { return base.empty() ? "" : base + path; }
    void Start(std::unique_ptr<engine::HttpRequest> request, Callback callback);
    static Routine Ask(std::unique_ptr<engine::HttpRequest> request, Callback callback);
    static Routine Repeat(float time, int count, std::function<void()> action);

    static inline Ref<HttpRequest> instance;
};

}  // namespace game
