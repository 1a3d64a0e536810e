// The players' videos of this game that others like best.
#pragma once

#include <string>
#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/sdk/SdkCallbacks.h"

namespace game::OrvaneHttpModel {

struct VideoRankItem {
    std::string videoId, diggCount, coverUrl, source, userName;
    int rank = 0;
    std::string videoTag;
    FIELDS(videoId, diggCount, coverUrl, source, userName, rank, videoTag)

    // Shows the video, where the channel can.
    void OpenVideoView(SdkAction success, SdkAction fail, SdkAction complete) const;
};

struct VideoRankRsp {
    int code = 0;
    std::string codeMsg;
    std::vector<VideoRankItem> data;
    FIELDS(code, codeMsg, data)

    const std::vector<VideoRankItem>& GetItems() const { return data; }
};

}  // namespace game::OrvaneHttpModel
