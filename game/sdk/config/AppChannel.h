// The channels that a build may be made for, and how far along it is.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(AppChannel, int32_t, Pelo = 1, Google, IOSInland, IOSOverseas, ByteDanceMiniGame, Test, WeChat, ByteDanceMiniGameIOS,
            OppoMini, VivoMini, OrbMYGoogle, WeChat_QEL, Vivo_QEL, Oppo_QEL, WeChat_OrbSDK, Vivo_OrbSDK, Oppo_OrbSDK,
            Douyin_OrbSDK_Android, Douyin_OrbSDK_IOS, IOS_OrbGUG_China, IOS_OrbGUG_Sea, Android_Light, Kuaishou_OrbSDK_Android,
            Huawei_OrbSDK, Bilibili_OrbSDK, Kuaishou_OrbSDK)

ENGINE_ENUM(BuildType, int32_t, Base, Alpha, Beta, RC, Release)

}  // namespace game
