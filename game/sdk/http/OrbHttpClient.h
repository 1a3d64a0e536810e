// OrbHttpClient: the requests of the publisher layer where no channel takes them. Callbacks come in a later frame; they
// may be empty, and end with the client.
#pragma once

#include <memory>

#include "engine/platform/HttpRequest.h"
#include "engine/routine/Routine.h"
#include "engine/scene/Node.h"
#include "game/sdk/http/HttpResults.h"

namespace game {

class OrbHttpClient final : public Component {
public:
    // On a node of its own.
    static OrbHttpClient* CreateInstance();

    // `timeOut` in seconds; 0: that of the request.
    void Get(const std::string& address, HttpGetSuccess success, SdkFailure fail, const HttpHeaders& headers = {},
             int timeOut = 0);
    void Post(const std::string& address, const std::string& body, HttpPostSuccess success, SdkFailure fail,
              const HttpHeaders& headers = {}, int timeOut = 0);

private:
    using Success = std::function<void(HttpReply& reply)>;
    void Start(std::unique_ptr<HttpRequest> request, const HttpHeaders& headers, int timeOut, Success success, SdkFailure fail);
    static Routine Ask(std::unique_ptr<HttpRequest> request, Success success, SdkFailure fail);
};

}  // namespace game
