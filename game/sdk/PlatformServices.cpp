/*
 * Does what takes more than handing a call on: fallbacks for ids and buttons, picking one number
 * from a list, and the switch between two archives. Archive calls go to the server on this machine
 * if there is one, else through Tell to the channel. The switch is made anew in each call, so
 * setting the server midway would split the data between two places.
 */
#include "game/sdk/PlatformServices.h"

#include <algorithm>
#include <stdexcept>

#include "engine/platform/Application.h"
#include "game/sdk/CommonTool.h"
#include "game/sdk/ToastGUI.h"
#include "game/sdk/archive/LocalHostCloudArchiveServer.h"

namespace game {

BaseSdk& PlatformServices::RequiredSdk() {
    if (!_sdk) throw std::logic_error("the publisher layer has no channel");
    return *_sdk;
}

std::string PlatformServices::OrDeviceId(std::string id) {
    // With a channel that returns "" the caller gets the device's id; "u7" comes back as "u7".
    return id.empty() ? Application::DeviceId() : id;
}

bool PlatformServices::IsSeaApp() {
    return CommonTool::IsSeaApp();
}

// The bool has no effect here, and the toast doesn't pass through the channel.
int PlatformServices::ShowToast(const std::string& text, bool, float duration) {
    return ToastGUI::Instance()->ShowToast(text, duration);
}

void PlatformServices::SkipSubscribePage() {
    SdkLog::Log("[SDK调用成功] SkipSubscribePage");
    Tell(&BaseSdk::SkipSubscribePage);
}

std::shared_ptr<IWeChatClubBtn> PlatformServices::CreateWeChatClubButton(int left, int top, int width, int height,
                                                                         const std::string& imageUrl) {
    auto button = Sdk().CreateWeChatClubButton(left, top, width, height, imageUrl);
    return button ? button : std::make_shared<SimpleWeChatClubBtn>();
}

void PlatformServices::GetClubNumber(int64_t dataType, NumberResult success, SdkFailure fail) {
    // Copies the callbacks, so that the answer may come after this method has returned. For
    // dataType 4 the first entry with dataType 4 counts, and a list without one ends in fail.
    auto pick = [dataType, success, fail](const std::vector<GameClubDataByType>& data) {
        const auto found = std::ranges::find(data, dataType, &GameClubDataByType::dataType);
        if (found == data.end()) {
            if (fail) fail("找不到匹配数据");
        } else if (success) {
            success(found->value);
        }
    };
    GetWechatClubData({{dataType, ""}}, pick, fail);
}

// ---------------------------------------------------------------------------------------------------- the archive

void PlatformServices::CloudArchive_Initialize(SdkAction success, SdkFailure fail) {
    if (!_localHostCloudArchiveServer) return Tell(&BaseSdk::CloudArchive_Initialize, success, fail);
    // The local server gets no call here; success runs before the return.
    if (success) success();
}

void PlatformServices::CloudArchive_GetKeys(ArchiveKeysSuccess success, SdkFailure fail) {
    if (!_localHostCloudArchiveServer) return Tell(&BaseSdk::CloudArchive_GetKeys, success, fail);
    _localHostCloudArchiveServer->GetKeys(success, fail);
}

void PlatformServices::CloudArchive_GetData(const std::string& key, ArchiveDataSuccess success, SdkFailure fail) {
    if (!_localHostCloudArchiveServer) return Tell(&BaseSdk::CloudArchive_GetData, key, success, fail);
    _localHostCloudArchiveServer->GetData(key, success, fail);
}

void PlatformServices::CloudArchive_SetData(const std::string& key, int64_t version, const std::string& content) {
    if (!_localHostCloudArchiveServer) return Tell(&BaseSdk::CloudArchive_SetData, key, version, content);
    _localHostCloudArchiveServer->SetData(key, version, content);
}

void PlatformServices::CloudArchive_UploadSync() {
    if (!_localHostCloudArchiveServer) return Tell(&BaseSdk::CloudArchive_UploadSync);
    _localHostCloudArchiveServer->UploadSync();
}

}  // namespace game
