/*
 * Picks the back end for the small-game container named in the settings, and answers a few
 * questions from the publisher's parameters itself.
 */
#include "game/sdk/pelo/PeloMiniGameInterface.h"

#include "engine/core/Time.h"
#include "game/app/GameSetting.h"
#include "game/sdk/SdkLog.h"
#include "game/sdk/config/PublisherGameParams.h"
#include "game/sdk/pelo/AdConfig.h"
#include "game/sdk/pelo/PeloCanvasAdInterface.h"
#include "game/sdk/pelo/PeloClasses.h"

namespace game {

PeloMiniGameInterface::PeloMiniGameInterface() {
    const GameSetting* setting = GameSetting::Instance();
    // Make throws when the build hasn't registered that class, which ends the constructor before
    // the analytics are started; the canvas back end needs no registration.
    if (setting->IsWeiXin())
        inner = PeloClasses<PeloSDKInterface>::Make("WXInterfaceMini");
    else if (setting->IsTiKTok())
        inner = PeloClasses<PeloSDKInterface>::Make("TiTokInterfaceMini");
    else
        inner = std::make_unique<PeloCanvasAdInterface>();
    SdkLog::Log("MiniGameManager.........1.0.4");
    PeloAnalyticsManager::Instance().Init();
}

int PeloMiniGameInterface::RequestChannelValue() {
    return PublisherGameParams::channelId;
}

bool PeloMiniGameInterface::IsSingleGame() {
    return !PublisherGameParams::onlineGame;
}

bool PeloMiniGameInterface::GetCustomSwitch() {
    // Read from the configuration at each call, so a later change shows.
    return AdConfig::Instance().customSwitch;
}

int64_t PeloMiniGameInterface::GetNewTime() {
    return Clock::LocalTicks() % Clock::TicksPerSecond / (Clock::TicksPerSecond / 1000);
}

}  // namespace game
