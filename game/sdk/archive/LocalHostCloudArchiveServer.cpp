/*
 * Answers archive requests from a list in memory, which StartServer loads from the preferences and
 * each SetData writes back whole. GetKeys and GetData report through the success callback and
 * don't use the failure callback. StartServer has to run before the first SetData, because Store
 * replaces the stored text with whatever the list holds at that moment.
 */
#include "game/sdk/archive/LocalHostCloudArchiveServer.h"

#include "engine/core/Log.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/World.h"
#include "game/sdk/FacadeService.h"

namespace game {

LocalHostCloudArchiveServer* LocalHostCloudArchiveServer::Instance() {
    if (!_instance) {
        Node* node = Node::Make("本地云存档模拟");
        World::Persist(node);
        _instance = node->Add<LocalHostCloudArchiveServer>();
    }
    return _instance.Get();
}

void LocalHostCloudArchiveServer::StartServer(int) {
    const std::string stored = Preferences::GetText(PREFS_KEY);
    if (!Cloud.FromJson(stored)) {
        engine::Log::Error("the stored archive can't be read: it begins anew, and the old text is kept as {}", DAMAGED_PREFS_KEY);
        // FromJson has left Cloud empty, and the next Store writes over PREFS_KEY, so the text is
        // copied now. A damaged text that was put aside earlier is replaced.
        Preferences::SetText(DAMAGED_PREFS_KEY, stored);
    }
    IsRunning = true;
    Modify = false;
}

void LocalHostCloudArchiveServer::GetKeys(const ArchiveKeysSuccess& success, const SdkFailure&) const {
    CloudArchiveGetKeysResult result;
    for (const auto& item : Cloud.Data) result.KeyVersion.emplace_back(item.Key, item.Version);
    if (success) success(result);
}

void LocalHostCloudArchiveServer::GetData(const std::string& key, const ArchiveDataSuccess& success, const SdkFailure&) const {
    const auto* item = Cloud.Find(key);
    if (success) success(item ? *item : CloudArchiveGetDateResult{.Key = key});
}

void LocalHostCloudArchiveServer::SetData(const std::string& key, int64_t version, const std::string& content) {
    Cloud.Set({key, version, content});
    Store();
}

void LocalHostCloudArchiveServer::UploadSync() {
    FacadeService::Get().InvokeOnCloudArchiveSyncBegin();
    Store();
    FacadeService::Get().InvokeOnCloudArchiveSyncEnd();
}

void LocalHostCloudArchiveServer::TryAutoUploadSync() {
    if (Modify) UploadSync();
}

void LocalHostCloudArchiveServer::Store() {
    Modify = false;
    Preferences::SetText(PREFS_KEY, Cloud.ToJson());
    Preferences::Save();
}

}  // namespace game
