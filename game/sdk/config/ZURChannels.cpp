/*
 * Turns the channel of the build, from AppConfig, into the number that the ZURChannels asset holds
 * for it. Several builds may share one number.
 */
#include "game/sdk/config/ZURChannels.h"

#include "game/sdk/config/AppConfigAsset.h"

namespace game {

int ZURChannels::GetChannelID() {
    switch (AppConfig().CHANNEL) {
        case AppChannel::ByteDanceMiniGame:
        case AppChannel::ByteDanceMiniGameIOS:
            return Instance().ByteDanceChannelID;
        case AppChannel::WeChat:
            return Instance().WechatChannelID;
        case AppChannel::OppoMini:
            return Instance().OppoChannelID;
        case AppChannel::VivoMini:
            return Instance().VivoChannelID;
        case AppChannel::WeChat_QEL:
            return Instance().WechatQELChannelID;
        case AppChannel::Vivo_QEL:
            return Instance().VivoQELChannelID;
        case AppChannel::Oppo_QEL:
            return Instance().OppoQELChannelID;
        case AppChannel::WeChat_OrbSDK:
            return Instance().WechatOrbSDKChannelID;
        case AppChannel::Vivo_OrbSDK:
            return Instance().VivoOrbSDKChannelID;
        case AppChannel::Oppo_OrbSDK:
            return Instance().OppoOrbSDKChannelID;
        // Both Douyin builds share one number, as the two ByteDance ones do above.
        case AppChannel::Douyin_OrbSDK_Android:
        case AppChannel::Douyin_OrbSDK_IOS:
            return Instance().DouyinOrbSDKChannelID;
        // Channels without a case, such as Pelo or Google, get -1, the same as a number that was
        // never set. A new channel ends here until it has its own case.
        default:
            return -1;
    }
}

}  // namespace game
