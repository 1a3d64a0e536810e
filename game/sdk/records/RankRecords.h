// The ranking lists of the channels.
#pragma once

#include <string>

#include "engine/core/FieldTypes.h"
#include "game/foundation/Namespace.h"

namespace game {

// Describes what is written to a ranking list, how a list is asked for and what comes back. Values
// and scores are text in some records, whatever the dataType says.
struct ImRankData {
    int dataType = 0;
    std::string value;
    int priority = 0;
    std::string zoneId, extra;
    FIELDS(dataType, value, priority, zoneId, extra)
};

struct ImRankListInfo {
    std::string rankType;
    int dataType = 0;
    std::string relationType, suffix, rankTitle, zoneId;
    FIELDS(rankType, dataType, relationType, suffix, rankTitle, zoneId)
};

struct RankData {
    std::string rankId, rankCategory, groupId;
    int maxRank = 0;
    FIELDS(rankId, rankCategory, groupId, maxRank)
};

using RankingInfo = RankData;

// The score is text: convert it before comparing, since "9" sorts behind "10".
struct RankResponseInfo {
    std::string userId, score, rankId, extra;
    FIELDS(userId, score, rankId, extra)
};

}  // namespace game
