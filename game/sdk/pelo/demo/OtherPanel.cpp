/*
 * Wires each button to one call of the manager. Calls that answer later get a callback that logs
 * the result. At the end it opens the first tab through the event dispatcher, which the tabs
 * listen to.
 */
#include "game/sdk/pelo/demo/OtherPanel.h"

#include "engine/core/Log.h"
#include "game/sdk/pelo/ClientEventDispatcher.h"

namespace game::PeloSDK {

namespace {

// Keeps the pointer, not a copy, so the text must outlive the callback, as string literals do.
auto LogBehind(const char* text) {
    return [text](const std::string& result) { engine::Log::Info("{}{}", text, result); };
}

}  // namespace

void OtherPanel::OnStart() {
    DemoPanel::OnStart();
    OnClick(Btn_GetObbDownloadUrl, [] { Manager().getGameObbRes("1.0.1", LogBehind("url地址：")); });
    OnClick(Btn_BlockdWords, [] {
        Manager().GetBlockedWords("test", [](bool reqSuccess, bool isContain) {
            engine::Log::Info("查询是否成功：{}      是否包括敏感词：{}", JsonValue(reqSuccess).Text(),
                              JsonValue(isContain).Text());
        });
    });
    // Saving, loading and clearing share the archive id "1", so they work on the same archive.
    OnClick(Btn_SaveGame,
            [] { Manager().SetGameArchive("1", "存档的游戏数据/Game data to be archived", LogBehind("存档数据")); });
    OnClick(Btn_LoadGame, [] { Manager().GetGameArchive("1", LogBehind("读档数据")); });
    OnClick(Btn_ClearGameData, [] { Manager().ClearGameArchive("1", LogBehind("删除存档数据")); });
    OnClick(Btn_UmcustomEvent, [] { Manager().UmCustomeEvent("eventname"); });
    OnClick(Btn_UmcustomEvents, [] { Manager().UmCustomeEventDictionary("shop", {{"coin", "3"}, {"level", "54"}}); });
    OnClick(Btn_GetChannelvalue, [] { Manager().RequestChannelValue(); });
    OnClick(Btn_SelectmutualPush, [] { Manager().SelectmutualPush(); });
    OnClick(Btn_CentermutualPush, [] { Manager().CentermutualPush(); });
    OnClick(Btn_HiddenMutualPush, [] { Manager().HiddenMutualPush(); });
    // Tabs with Index 1 show themselves and the others hide. Only those already registered by
    // their OnCreate hear it.
    ClientEventDispatcher::Instance().DispatchEvent(ClientEventId::ShowPagePanel, {1});
}

}  // namespace game::PeloSDK
