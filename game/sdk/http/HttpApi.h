// HttpApi: the time of the publisher's servers, and the address under which they see the player.
//
// It asks one server after the other until one gives a useful answer.
#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>

#include "game/sdk/http/HttpResults.h"

namespace game {

class HttpApi {
public:
    struct ServerInfo {
        std::string clientIp;  // may be empty
        int64_t serverTimeMillis = 0, serverTimeSeconds = 0;
        FIELDS(clientIp, serverTimeMillis, serverTimeSeconds)
    };
    using InfoSuccess = SdkResult<ServerInfo>;

    static void GetServerInfo(InfoSuccess success, SdkFailure fail);
    // Seconds since 1970.
    static void GetNTP(std::function<void(int64_t seconds)> success, SdkFailure fail);
    // Asked once and then known. Outside of mainland China it is empty.
    static void GetIp(SdkResult<std::string> success, SdkFailure fail);

    // Goes on with the first of these servers. Without any the failure is `lastError`.
    static void TryGetServerInfo(bool isSeaApp, InfoSuccess success, SdkFailure fail, std::deque<std::string> addresses,
                                 const std::string& lastError);

    // Empty while the server has no name.
    static std::string MINI_GAME_SERVER_TIME_URL();
    static std::string APP_SERVER_TIME_URL();
    static std::string OLD_SERVER_TIME_URL();

    static inline bool hasCacheIp = false;
    static inline std::string ip;  // the first that was learned

private:
    // None: `error` says what is wrong with the answer.
    static std::optional<ServerInfo> Read(bool isSeaApp, const std::string& address, const HttpGetSuccessResult& reply,
                                          std::string& error);
    static void CacheIp(const std::string& learned);
};

struct MiniServerInfoResult {
    bool succeed = false;
    int code = 0;
    std::string codeMsg;
    std::shared_ptr<HttpApi::ServerInfo> data;
    FIELDS(succeed, code, codeMsg, data)
};

struct AppServerInfoResult {
    int code = 0;
    std::string msg, detail;
    std::shared_ptr<HttpApi::ServerInfo> data;
    FIELDS(code, msg, detail, data)
};

}  // namespace game
