#include "game/sdk/pelo/PeloCanvasAdInterface.h"

#include "game/sdk/SdkLog.h"
#include "game/sdk/pelo/ClientEventDispatcher.h"

namespace game {

namespace {

void Dispatch(ClientEventId id, const JsonList& args = {}) {
    ClientEventDispatcher::Instance().DispatchEvent(id, args);
}

}  // namespace

void PeloCanvasAdInterface::SwitchAccount() {
    SdkLog::Log("切换账号");
}

void PeloCanvasAdInterface::Exit() {
    SdkLog::Log("退出");
}

void PeloCanvasAdInterface::ShowSplash() {
    SdkLog::Log("显示闪屏");
}

void PeloCanvasAdInterface::ShowBanner(const std::string& position) {
    SdkLog::Log("显示Banner:{}", position);
    Dispatch(ClientEventId::OpenBanner);
}

void PeloCanvasAdInterface::HideBanner() {
    SdkLog::Log("隐藏 HideBanner");
    Dispatch(ClientEventId::HiddenBanner);
}

void PeloCanvasAdInterface::ShowInters() {
    SdkLog::Log("显示插屏视频");
    Dispatch(ClientEventId::OpenInters);
}

void PeloCanvasAdInterface::ShowRewardVideo() {
    SdkLog::Log("显示激励视频");
    Dispatch(ClientEventId::OpenRewardVideo);
}

void PeloCanvasAdInterface::ShowHiddenVideo() {
    SdkLog::Log("显示隐藏激励视频");
    Dispatch(ClientEventId::OpenRewardVideo);
}

void PeloCanvasAdInterface::ShowBigNative() {
    SdkLog::Log("显示原生大图 showBigNative");
    Dispatch(ClientEventId::OpenBigNative);
}

void PeloCanvasAdInterface::HideBigNative() {
    SdkLog::Log("关闭原生大图");
    Dispatch(ClientEventId::HidenBigNative);
}

void PeloCanvasAdInterface::ShowFloatIcon(float x, float y) {
    SdkLog::Log("显示悬浮窗");
    Dispatch(ClientEventId::OpenIcon, {x, y});
}

void PeloCanvasAdInterface::HideFloatIcon() {
    Dispatch(ClientEventId::HiddenIcon);
    SdkLog::Log("隐藏悬浮窗");
}

void PeloCanvasAdInterface::ShowNativeLucency(float x, float y) {
    SdkLog::Log("显示透明原生广告");
    Dispatch(ClientEventId::ShowNativeLucency, {x, y});
}

void PeloCanvasAdInterface::HideNativeLucency() {
    Dispatch(ClientEventId::HideNativeLucency);
    SdkLog::Log("隐藏透明广告");
}

void PeloCanvasAdInterface::MutualPush(int) {
    SdkLog::Log("CentermutualPush");
}

void PeloCanvasAdInterface::SetGameArchive(const std::string& key, const std::string& value) {
    SdkLog::Log("设置游戏数据：{}  {}", key, SdkLog::WithoutSecrets(value));
}

void PeloCanvasAdInterface::GetGameArchive(const std::string& key) {
    SdkLog::Log("获取游戏存档：{}", key);
}

void PeloCanvasAdInterface::ClearGameArchive(const std::string&) {
    SdkLog::Log("ClearGameArchive");
}

void PeloCanvasAdInterface::CustomEvent(const std::string& eventId, const std::string& dataJson) {
    SdkLog::Log("打点事件：{} {}", eventId, SdkLog::WithoutSecrets(dataJson));
}

void PeloCanvasAdInterface::RegisterEvent(const std::string& data) {
    SdkLog::Log("注册事件：{}", SdkLog::WithoutSecrets(data));
}

void PeloCanvasAdInterface::SetUserProperty(const std::string& data) {
    SdkLog::Log("设置第三方统计用户属性{}", SdkLog::WithoutSecrets(data));
}

void PeloCanvasAdInterface::GetGameObbRes(const std::string& request) {
    SdkLog::Log("查询游戏数据：{}", request);
}

void PeloCanvasAdInterface::GetBlockedWords(const std::string& text) {
    SdkLog::Log("getBlockedWords:{}", text);
}

void PeloCanvasAdInterface::OpenForum() {
    SdkLog::Log("打开论坛");
}

void PeloCanvasAdInterface::OpenMoreGame() {
    SdkLog::Log("打开更多游戏");
}

void PeloCanvasAdInterface::SetVibrator(int64_t milliseconds) {
    SdkLog::Log("震动：{}", milliseconds);
}

}  // namespace game
