/*
 * Decides from the configured channel whether a build is for overseas. Channels not listed count
 * as no.
 */
#include "game/sdk/CommonTool.h"

#include "game/sdk/OrvaneSdk.h"
#include "game/sdk/config/AppConfigAsset.h"

namespace game {

bool CommonTool::IsSeaApp() {
    bool flag = false;
    switch (AppConfig().CHANNEL) {
        case AppChannel::Google:
        case AppChannel::IOSOverseas:
        case AppChannel::OrbMYGoogle:
        case AppChannel::IOS_OrbGUG_Sea:
            flag = true;
            break;
        // These channels don't settle it by themselves, so the SDK's channel name decides.
        // Instance() creates the SDK if nobody has yet.
        case AppChannel::Pelo:
        case AppChannel::Android_Light:
            flag = OrvaneSdk::Instance().GetChannelName() == ChannelName::HuaWei_Sea;
            break;
        default:
            break;
    }
    SdkLog::Log("[CommonTool] IsSeaApp flag = {}", flag ? "True" : "False");
    return flag;
}

}  // namespace game
