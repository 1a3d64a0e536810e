// AppConfigAsset: for whom this program is built. Everybody reads it through AppConfig:
//
//     if (AppConfig().CHANNEL == AppChannel::Pelo) ...
#pragma once

#include "game/sdk/config/AppChannel.h"
#include "game/sdk/config/PackagedAsset.h"

namespace game {

class AppConfigAsset final : public PackagedAsset<AppConfigAsset> {
public:
    static constexpr const char* LOAD_PATH = "OrvaneTalmekTool_AppConfig";

    AppChannel CHANNEL = AppChannel::Pelo;
    std::string VERSION = "1.0.0";
    BuildType BUILD_TYPE = BuildType::Release;
    std::string BUILD_DATE_TIME = "230830";  // year, month and day

    std::string BYTE_DANCE_VIDEO_AD_ID, BYTE_DANCE_INTERS_AD_ID;
    int BYTE_DANCE_ANDROID_CHANNEL_ID = -1;
    int DOUYIN_ORBSDK_CHANNEL_ID = -1, KUAISHOU_ORBSDK_CHANNEL_ID = -1, HUAWEI_ORBSDK_CHANNEL_ID = -1;
    int OPPO_ORBSDK_CHANNEL_ID = -1, BILIBILI_ORBSDK_CHANNEL_ID = -1;
    std::string KUAISHOU_APP_ID, HUAWEI_APP_ID;

    // ---- GE: the analytics of a channel
    bool KUAISHOU_GE_IS_ON = true, BYTE_DANCE_GE_IS_ON = true;
    bool HUAWEI_KUAIGAME_GE_IS_ON = false, BILIBILI_GE_IS_ON = false;
    int KUAISHOU_GE_VERSION = 1, BYTE_DANCE_GE_VERSION = 0, HUAWEI_KUAIGAME_GE_VERSION = 1, BILIBILI_GE_VERSION = 1;

    FIELDS(CHANNEL, VERSION, BUILD_TYPE, BUILD_DATE_TIME, BYTE_DANCE_VIDEO_AD_ID, BYTE_DANCE_INTERS_AD_ID,
           BYTE_DANCE_ANDROID_CHANNEL_ID, DOUYIN_ORBSDK_CHANNEL_ID, KUAISHOU_ORBSDK_CHANNEL_ID, HUAWEI_ORBSDK_CHANNEL_ID,
           OPPO_ORBSDK_CHANNEL_ID, BILIBILI_ORBSDK_CHANNEL_ID, KUAISHOU_APP_ID, HUAWEI_APP_ID, KUAISHOU_GE_IS_ON,
           BYTE_DANCE_GE_IS_ON, HUAWEI_KUAIGAME_GE_IS_ON, BILIBILI_GE_IS_ON, KUAISHOU_GE_VERSION, BYTE_DANCE_GE_VERSION,
           HUAWEI_KUAIGAME_GE_VERSION, BILIBILI_GE_VERSION)

    // Secrets: no stored fields, so that they are in no file that is shipped, and in no dump.
    std::string KUAISHOU_GE_ACCESS_TOKEN, BYTE_DANCE_GE_ACCESS_TOKEN, BYTE_DANCE_GE_AES_KEY, HUAWEI_KUAIGAME_GE_ACCESS_TOKEN,
        BILIBILI_GE_ACCESS_TOKEN;

    std::string KindName() const override { return "AppConfigAsset"; }
};

inline const AppConfigAsset& AppConfig() {
    return AppConfigAsset::Instance();
}

}  // namespace game
