/*
 * For the three WeChat channels, finds the input component by its name and adds it; if that type
 * isn't registered, only the log tells of it.
 */
#include "game/sdk/WXTouchInputAdapter.h"

#include "engine/core/Log.h"
#include "game/sdk/config/AppConfigAsset.h"

namespace game {

void WXTouchInputAdapter::OnCreate() {
    const AppChannel channel = AppConfig().CHANNEL;
    if (channel != AppChannel::WeChat && channel != AppChannel::WeChat_QEL && channel != AppChannel::WeChat_OrbSDK) return;
    const ComponentType* input = ComponentType::Find("WXTouchInputOverride");
    if (input) node->Add(*input);
    engine::Log::Info("#orvane sdk 创建：WXTouchInputOverride {}", input ? "成功" : "失败");
}

}  // namespace game
