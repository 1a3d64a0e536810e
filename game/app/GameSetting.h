// GameSetting: the channel that this program is made for.
#pragma once

#include "engine/core/FieldTypes.h"
#include "game/foundation/tools/SingletonComponent.h"

namespace game {

// The values count up from 0, so Android is 0 and NoAd is 4. A new one at the end leaves the
// numbers of the others alone.
ENGINE_ENUM(AppChannelType, int32_t, Android, Ios, WeiXin, TiKTok, NoAd)
ENGINE_ENUM(AnalyticsType, int32_t, NoAnalytics, GravityEngine)

class GameSetting final : public SingletonComponent<GameSetting> {
public:
    // Until another value is assigned, IsNoAd is true, while the other four questions about the
    // channel are false.
    AppChannelType appChannelType = AppChannelType::NoAd;
    AnalyticsType analyticsType = AnalyticsType::NoAnalytics;
    FIELDS(appChannelType, analyticsType)

    bool IsAndroid() const { return appChannelType == AppChannelType::Android; }
    bool IsIos() const { return appChannelType == AppChannelType::Ios; }
    bool IsWeiXin() const { return appChannelType == AppChannelType::WeiXin; }
    bool IsTiKTok() const { return appChannelType == AppChannelType::TiKTok; }
    bool IsNoAd() const { return appChannelType == AppChannelType::NoAd; }
    // Independent of the channel: it looks at the second field alone.
    bool isGravityEngine() const { return analyticsType == AnalyticsType::GravityEngine; }
};

}  // namespace game
