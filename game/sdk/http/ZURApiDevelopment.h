// ZURApiDevelopment: the players' service of the publisher's platform, for developers who try it out with an account of their
// own. Without one in the SdkPreference nothing is asked.
#pragma once

#include "engine/scene/Node.h"
#include "game/sdk/http/OrbHttpClient.h"
#include "game/sdk/records/PlatformRecords.h"
#include "game/sdk/records/User.h"

namespace game {

struct LoginRspData {
    struct Data {
        std::string open_id;
        ZUR::Model::User user;
        int64_t account_id = 0;
        FIELDS(open_id, user, account_id)
    };
    std::string ret;
    Data data;
    FIELDS(ret, data)
};

class ZURApiDevelopment final : public Component {
public:
    // On a node that survives scene changes.
    static ZURApiDevelopment& Instance();

    void ZURLogin(SdkAction success, SdkFailure fail);
    // Logs in first where that is missing. `route`: such as "/user/info".
    void ZURApi_User(const std::string& route, const JsonValue& body, SdkResult<ZURApiResponse> success, SdkFailure fail);

private:
    static constexpr int ChannelId = 20;

    void Post(const std::string& route, const JsonMap& request, HttpPostSuccess success, SdkFailure fail);

    static inline Ref<ZURApiDevelopment> _instance;

    Ref<OrbHttpClient> client;
    int64_t userId = 0, accountId = 0;
    std::string userToken;
};

}  // namespace game
