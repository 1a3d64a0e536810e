/*
 * Learns the time and the player's address from a list of servers, asked one after the other.
 * GetNTP and GetIp each pick one value out of what GetServerInfo delivers. That method chooses the
 * list by region, and TryGetServerInfo asks the first server and calls itself with the rest when
 * the request or the reading of its reply fails. The first address learned is kept in static
 * fields, from which GetIp answers later calls without a request.
 */
#include "game/sdk/http/HttpApi.h"

#include <ctime>
#include <iomanip>
#include <sstream>

#include "engine/core/Text.h"
#include "game/sdk/Extension.h"
#include "game/sdk/FacadeService.h"
#include "game/sdk/OrbJson.h"
#include "game/sdk/SdkLog.h"
#include "game/sdk/config/SdkServers.h"

namespace game {

namespace {

// For each request: three silent servers in a row can take 180 seconds before `fail` is called.
constexpr int TimeOut = 60;  // seconds

std::string AddressOf(const std::string& host, const char* path) {
    // An empty host must give an empty text, because GetServerInfo removes exactly those.
    return host.empty() ? "" : "https://" + host + path;
}

// Seconds since 1970 of "Tue, 15 Nov 1994 08:12:31 GMT".
int64_t ToSeconds(const std::string& date) {
    std::tm time{};
    std::istringstream text(date);
    // The names of days and months are English, whatever locale the program has set.
    text.imbue(std::locale::classic());
    text >> std::get_time(&time, "%a, %d %b %Y %H:%M:%S");
    if (!text) throw std::invalid_argument("expected a date");
    // Reads the fields as UTC, where mktime would shift them by the local time zone. The example
    // above gives 784887151.
    return timegm(&time);
}

HttpApi::ServerInfo ReadBar(const std::string& body) {
    const auto parts = Split(body, '|');
    const double seconds = Extension::ToOrbDouble(parts.at(1));
    constexpr double longest = 1e12;  // more would be no time
    // Written as a negation so that NaN is refused too. The limit keeps both conversions within
    // int64_t: 1e12 seconds are 1e15 milliseconds.
    if (!(std::abs(seconds) < longest)) throw std::invalid_argument("expected a time");
    return {std::string(parts[0]), static_cast<int64_t>(seconds * 1000), static_cast<int64_t>(seconds)};
}

}  // namespace

std::string HttpApi::MINI_GAME_SERVER_TIME_URL() {
    return AddressOf(SdkServers::Instance().miniGames, "/api/game_content/server_info");
}

std::string HttpApi::APP_SERVER_TIME_URL() {
    return AddressOf(SdkServers::Instance().apps, "/inner/user/server_info");
}

std::string HttpApi::OLD_SERVER_TIME_URL() {
    return AddressOf(SdkServers::Instance().information, "/info");
}

void HttpApi::GetServerInfo(InfoSuccess success, SdkFailure fail) {
    SdkLog::Log("[HttpApi] GetServerInfo..");
    const bool isSeaApp = FacadeService::Get().IsSeaApp();
    std::deque<std::string> addresses;
    if (isSeaApp)
        for (const std::string& site : SdkServers::Instance().webSites) addresses.push_back(AddressOf(site, ""));
    else
        addresses = {MINI_GAME_SERVER_TIME_URL(), APP_SERVER_TIME_URL(), OLD_SERVER_TIME_URL()};
    // If no host is named, the list is now empty and `fail` gets an empty error.
    std::erase(addresses, "");
    TryGetServerInfo(isSeaApp, std::move(success), std::move(fail), std::move(addresses), "");
}

void HttpApi::GetNTP(std::function<void(int64_t)> success, SdkFailure fail) {
    auto pass = [success = std::move(success)](const ServerInfo& info) {
        if (success) success(info.serverTimeSeconds);
    };
    GetServerInfo(pass, std::move(fail));
}

void HttpApi::GetIp(SdkResult<std::string> success, SdkFailure fail) {
    auto pass = [success = std::move(success)](const ServerInfo& info) {
        if (success) success(info.clientIp);
    };
    // Sets only clientIp and leaves the times at 0, which is enough, as `pass` reads nothing else.
    // Here and in the next line `success` runs before GetIp returns.
    if (hasCacheIp) return pass({ip});
    if (FacadeService::Get().IsSeaApp()) return pass({});
    GetServerInfo(pass, std::move(fail));
}

void HttpApi::TryGetServerInfo(bool isSeaApp, InfoSuccess success, SdkFailure fail, std::deque<std::string> addresses,
                               const std::string& lastError) {
    if (addresses.empty()) {
        if (fail) fail(lastError);
        return;
    }
    // A copy, since pop_front destroys the element.
    const std::string address = addresses.front();
    addresses.pop_front();
    // Has to come after pop_front: it copies the list as it is now, and would otherwise ask the
    // same server again without end.
    auto goOn = [=](const std::string& error) { TryGetServerInfo(isSeaApp, success, fail, addresses, error); };
    auto read = [=](const HttpGetSuccessResult& reply) {
        SdkLog::Log("TryGetServerInfo code={0}, data={1}", reply.StatusCode, SdkLog::WithoutSecrets(reply.Data));
        std::string error;
        const auto info = Read(isSeaApp, address, reply, error);
        if (!info) return goOn(error);
        if (success) success(*info);
    };
    FacadeService::Get().HttpGet(address, read, goOn, {}, TimeOut);
}

std::optional<HttpApi::ServerInfo> HttpApi::Read(bool isSeaApp, const std::string& address, const HttpGetSuccessResult& reply,
                                                 std::string& error) {
    // The message for an empty body or an exception; the branches below replace it where they know
    // more.
    error = address + " 域名出错了";
    try {
        // Here only the Date header counts. The body is ignored, and clientIp stays empty and
        // isn't cached.
        if (isSeaApp) {
            error = "header no  key:Date";
            for (const auto& [name, value] : reply.Header) {
                if (!EqualIgnoringCase(name, "Date")) continue;
                const int64_t seconds = ToSeconds(value);
                return ServerInfo{"", seconds * 1000, seconds};
            }
            return std::nullopt;
        }
        if (reply.Data.empty()) return std::nullopt;

        // The address decides the format of the body. It stays null if `data` is missing or no
        // address matches.
        std::shared_ptr<ServerInfo> info;
        if (address == MINI_GAME_SERVER_TIME_URL()) {
            info = OrbJson::FromJson<MiniServerInfoResult>(reply.Data).data;
            if (!info) error = "MiniServerInfoResult.data为空";
        } else if (address == APP_SERVER_TIME_URL()) {
            info = OrbJson::FromJson<AppServerInfoResult>(reply.Data).data;
            if (!info) error = "AppServerInfoResult.data为空";
        } else if (address == OLD_SERVER_TIME_URL()) {
            info = std::make_shared<ServerInfo>(ReadBar(reply.Data));
        }
        if (!info) return std::nullopt;
        CacheIp(info->clientIp);
        return *info;
    } catch (const std::exception&) {  // no server answers like that
        return std::nullopt;
    }
}

void HttpApi::CacheIp(const std::string& learned) {
    // An empty address must not set the flag, or GetIp would answer with it from then on.
    if (hasCacheIp || learned.empty()) return;
    hasCacheIp = true;
    ip = learned;
}

}  // namespace game
