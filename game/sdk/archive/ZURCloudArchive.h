// ZURCloudArchive: the player's archive on the publisher's platform.
//
//     ZURCloudArchive* archive = ZURCloudArchive::CreateInstance();
//     archive->Initialize(userId, token, {}, {});
//     archive->SetArchiveData("save", 12, text);
//
// What was set goes out together, every 20 seconds, and again when it didn't arrive.
#pragma once

#include <map>

#include "engine/core/JsonValue.h"
#include "engine/scene/Node.h"
#include "game/sdk/archive/ICloudArchive.h"
#include "game/sdk/archive/ZURArchiveSyncWork.h"

namespace game {

class ZURCloudArchive final : public Component, public ICloudArchive, public ISave64KWork, public IZURArchiveSyncWorkListener {
public:
    // On a node of its own.
    static ZURCloudArchive* CreateInstance();

    // The callbacks run around each synchronisation; the second one only when all has arrived.
    void Initialize(int64_t userId, std::string userToken, SdkAction syncBegin, SdkAction syncEnd);

    float AUTO_SYNC_TIME = 5;   // seconds until the next one
    float CurrentSyncTime = 0;  // of them have passed
    bool IsRunning = false;
    std::map<std::string, ZURArchiveKeyData> Modifies;  // what the server doesn't have yet

    void GetArchiveKeys(ArchiveKeysSuccess success, SdkFailure fail) override;
    // An unknown key has version 0 and no content.
    void GetArchiveData(const std::string& key, ArchiveDataSuccess success, SdkFailure fail) override;
    void SetArchiveData(const std::string& key, int64_t version, const std::string& content) override;
    void UploadSyncArchive() override;

    void Save64KWork(const ZURArchiveKeyData& item, bool isLast, const std::string& workId, SdkAction success,
                     SdkFailure fail) override;
    void OnSyncWorkSuccess(ZURArchiveSyncWork& work) override;
    void OnSyncWorkFail(ZURArchiveSyncWork& work) override;

    void OnUpdate() override;

private:
    using Answer = std::function<void(bool isOk, const std::string& body)>;  // or the error
    void Api(const std::string& route, const JsonMap& data, Answer answer);
    bool CheckLogin() const;

    int64_t userId = 0;
    std::string userToken;
    std::shared_ptr<ZURArchiveSyncWork> work;
    std::string cachedWorkId;  // of the last work, until something is set
    SdkAction syncBegin, syncEnd;
};

}  // namespace game
