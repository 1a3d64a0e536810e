/*
 * Stands in for real advertisements: each call writes a line to the log, and those that show or
 * hide an ad, except ShowSplash, also dispatch a client event. The events go through one helper to
 * the shared ClientEventDispatcher, for whoever draws the placeholders. The remaining calls end at
 * the log, so they store, send and answer nothing. No state is kept here, so hiding something that
 * was never shown still dispatches its event.
 */
#include "game/sdk/pelo/PeloCanvasAdInterface.h"

#include "engine/core/Log.h"
#include "game/sdk/SdkLog.h"
#include "game/sdk/pelo/ClientEventDispatcher.h"

namespace game {

namespace {

// The empty default serves events that carry no place; only showing the float icon or the lucency
// ad passes one.
void Dispatch(ClientEventId id, const JsonList& args = {}) {
    ClientEventDispatcher::Instance().DispatchEvent(id, args);
}

}  // namespace

void PeloCanvasAdInterface::SwitchAccount() {
    engine::Log::Info("切换账号");
}

void PeloCanvasAdInterface::Exit() {
    // Only logs, so the program goes on running after it.
    engine::Log::Info("退出");
}

void PeloCanvasAdInterface::ShowSplash() {
    engine::Log::Info("显示闪屏");
}

void PeloCanvasAdInterface::ShowBanner(const std::string& position) {
    // The position goes no further than the log; the event carries no arguments.
    engine::Log::Info("显示Banner:{}", position);
    Dispatch(ClientEventId::OpenBanner);
}

void PeloCanvasAdInterface::HideBanner() {
    engine::Log::Info("隐藏 HideBanner");
    Dispatch(ClientEventId::HiddenBanner);
}

void PeloCanvasAdInterface::ShowInters() {
    engine::Log::Info("显示插屏视频");
    Dispatch(ClientEventId::OpenInters);
}

void PeloCanvasAdInterface::ShowRewardVideo() {
    engine::Log::Info("显示激励视频");
    Dispatch(ClientEventId::OpenRewardVideo);
}

void PeloCanvasAdInterface::ShowHiddenVideo() {
    engine::Log::Info("显示隐藏激励视频");
    // Same event as ShowRewardVideo, so listeners can't tell a hidden video from an ordinary one.
    Dispatch(ClientEventId::OpenRewardVideo);
}

void PeloCanvasAdInterface::ShowBigNative() {
    engine::Log::Info("显示原生大图 showBigNative");
    Dispatch(ClientEventId::OpenBigNative);
}

void PeloCanvasAdInterface::HideBigNative() {
    engine::Log::Info("关闭原生大图");
    Dispatch(ClientEventId::HidenBigNative);
}

void PeloCanvasAdInterface::ShowFloatIcon(float x, float y) {
    engine::Log::Info("显示悬浮窗");
    // The arguments are x first, then y; listeners have to read them by position.
    Dispatch(ClientEventId::OpenIcon, {x, y});
}

void PeloCanvasAdInterface::HideFloatIcon() {
    Dispatch(ClientEventId::HiddenIcon);
    engine::Log::Info("隐藏悬浮窗");
}

void PeloCanvasAdInterface::ShowNativeLucency(float x, float y) {
    engine::Log::Info("显示透明原生广告");
    Dispatch(ClientEventId::ShowNativeLucency, {x, y});
}

void PeloCanvasAdInterface::HideNativeLucency() {
    Dispatch(ClientEventId::HideNativeLucency);
    engine::Log::Info("隐藏透明广告");
}

void PeloCanvasAdInterface::MutualPush(int) {
    engine::Log::Info("CentermutualPush");
}

// The value passes through WithoutSecrets before it is logged, and isn't kept: a later
// GetGameArchive invokes no result.
void PeloCanvasAdInterface::SetGameArchive(const std::string& key, const std::string& value) {
    engine::Log::Info("设置游戏数据：{}  {}", key, SdkLog::WithoutSecrets(value));
}

void PeloCanvasAdInterface::GetGameArchive(const std::string& key) {
    engine::Log::Info("获取游戏存档：{}", key);
}

void PeloCanvasAdInterface::ClearGameArchive(const std::string&) {
    engine::Log::Info("ClearGameArchive");
}

void PeloCanvasAdInterface::CustomEvent(const std::string& eventId, const std::string& dataJson) {
    engine::Log::Info("打点事件：{} {}", eventId, SdkLog::WithoutSecrets(dataJson));
}

void PeloCanvasAdInterface::RegisterEvent(const std::string& data) {
    engine::Log::Info("注册事件：{}", SdkLog::WithoutSecrets(data));
}

void PeloCanvasAdInterface::SetUserProperty(const std::string& data) {
    engine::Log::Info("设置第三方统计用户属性{}", SdkLog::WithoutSecrets(data));
}

void PeloCanvasAdInterface::GetGameObbRes(const std::string& request) {
    engine::Log::Info("查询游戏数据：{}", request);
}

void PeloCanvasAdInterface::GetBlockedWords(const std::string& text) {
    engine::Log::Info("getBlockedWords:{}", text);
}

void PeloCanvasAdInterface::OpenForum() {
    engine::Log::Info("打开论坛");
}

void PeloCanvasAdInterface::OpenMoreGame() {
    engine::Log::Info("打开更多游戏");
}

void PeloCanvasAdInterface::SetVibrator(int64_t milliseconds) {
    engine::Log::Info("震动：{}", milliseconds);
}

}  // namespace game
