/*
 * Holds the iOS commands that need more than a plain forward: a line in the log, JSON, or a choice
 * of native call.
 */
#include "game/sdk/pelo/PeloIOSInterface.h"

#include "game/sdk/OrbJson.h"
#include "game/sdk/SdkLog.h"

namespace game {

void PeloIOSInterface::SubmitExtraData(const PELOUserExtraData& data) {
    Ios().submitExtraData(OrbJson::ToJson(data));
}

void PeloIOSInterface::HideFloatIcon() {
    SdkLog::Log("关闭图标/Hide Float Icon");
    Ios().PeloSdkHideFloatIcon();
}

void PeloIOSInterface::HideNativeLucency() {
    SdkLog::Log("关闭透明原生/Hide Native Lucency");
    Ios().PeloSdkHideNativeLucency();
}

// Kinds 1, 2 and 3 each have a native call of their own; any other kind does nothing, without a
// log line.
void PeloIOSInterface::MutualPush(int kind) {
    if (kind == 1) Ios().GameCenterMutualPush();
    if (kind == 2) Ios().GameOverMutualPush();
    if (kind == 3) Ios().HiddenMutualPush();
}

// The properties end in the log and don't reach the native side.
void PeloIOSInterface::SetUserProperty(const std::string& data) {
    SdkLog::Log("设置第三方统计用户属性{}", SdkLog::WithoutSecrets(data));
}

void PeloIOSInterface::OpenMoreGame() {
    SdkLog::Log("ios端SDK未实现更多游戏接口");
}

void PeloIOSInterface::SetVibrator(int64_t milliseconds) {
    SdkLog::Log("ios端SDK未实现振动功能：vibratorTime{}", milliseconds);
}

}  // namespace game
