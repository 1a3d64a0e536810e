// What channels tell of the player's device, place and friends, and what is asked of them.
#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "engine/core/Enum.h"
#include "engine/core/JsonValue.h"
#include "game/foundation/Namespace.h"
#include "game/sdk/OrbJson.h"
#include "game/sdk/http/HttpResults.h"

namespace game {

ENGINE_ENUM(DeviceType, int32_t, UnKnown, Window, Android, Ios, Mac, Devtools)
ENGINE_ENUM(NetworkType, int32_t, WIFI, _5G, _4G, _3G, _2G, NO, UnKnown)
ENGINE_ENUM(PatchAdType, int32_t, Center, Bottom, Custom)
ENGINE_ENUM(SpecialEventName, int32_t, ShareAction = 1, TutorialFinish, GameReady, ClickVideo)
ENGINE_ENUM(CrossActionType, int32_t, Show, Click)

struct AreaData {
    std::string country, short_name, province, city, area, isp, net, ip;
    int64_t code = 0;
    std::string desc;
    FIELDS(country, short_name, province, city, area, isp, net, ip, code, desc)
};

struct DeviceInfo {
    std::string GAID;
};

struct GameClubDataByType {
    int64_t dataType = 0, value = 0;
    FIELDS(dataType, value)
};

struct ShareTaskDetailInfo {
    std::string uid, ext;
    FIELDS(uid, ext)
};

struct UpScore {
    std::string rankId, rankCategory, groupId;
    int score = 0;
    std::string extra;
    FIELDS(rankId, rankCategory, groupId, score, extra)
};

struct SnapshotPlayerInfo {
    std::string playerId, playerName;
    FIELDS(playerId, playerName)
};

// Another game of the publisher.
struct CrossInfo {
    std::string type, name, package, pic, desc;
    int weight = 0;
    bool isInstall = false;
    FIELDS(type, name, package, pic, desc, weight, isInstall)
};

struct ShareAppSuccessResult {
    explicit ShareAppSuccessResult(JsonMap data) : Data(std::move(data)) {}

    JsonMap Data;

    std::string GetVideoId() const {
        const JsonValue* id = Data.Find("videoId");
        return id ? id->Text() : "";
    }
};

// What the publisher's platform answers about a player.
struct ZURApiResponse {
    HttpPostSuccessResult result;

    const std::string& BodyString() const { return result.Data; }
    int64_t StateCode() const { return result.StateCode; }
    bool IsSuccess() const { return result.StateCode == 200; }
    // As a record. Throws a JsonError when it is no such.
    template <HasFields T>
    T Body() const {
        return OrbJson::FromJson<T>(result.Data);
    }
};

}  // namespace game
