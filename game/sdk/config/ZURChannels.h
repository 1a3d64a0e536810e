// ZURChannels: the numbers under which the publisher's platform knows the channels of mini games. -1: none.
#pragma once

#include "game/sdk/config/PackagedAsset.h"

namespace game {

class ZURChannels final : public PackagedAsset<ZURChannels> {
public:
    static constexpr const char* LOAD_PATH = "OrvaneTalmekTool/ZURChannels";
    static constexpr const char* ASSET_DATABASE_PATH =
        "Assets/OrvaneTalmekTool_Gen/Resources/OrvaneTalmekTool/ZURChannels.asset";  // where developers keep it

    int ByteDanceChannelID = -1, DouyinOrbSDKChannelID = -1;
    int WechatChannelID = -1, WechatOrbSDKChannelID = -1, WechatQELChannelID = -1;
    int OppoChannelID = -1, OppoQELChannelID = -1, OppoOrbSDKChannelID = -1;
    int VivoChannelID = -1, VivoQELChannelID = -1, VivoOrbSDKChannelID = -1;
    FIELDS(ByteDanceChannelID, DouyinOrbSDKChannelID, WechatChannelID, WechatOrbSDKChannelID, WechatQELChannelID, OppoChannelID,
           OppoQELChannelID, OppoOrbSDKChannelID, VivoChannelID, VivoQELChannelID, VivoOrbSDKChannelID)

    // Of the channel that this program is built for.
    static int GetChannelID();

    std::string KindName() const override { return "ZURChannels"; }
};

}  // namespace game
