// LocalHostCloudArchiveServer: the archive of a channel that has none. It keeps texts on this machine, among the
// preferences, and answers within the call.
#pragma once

#include "engine/scene/Node.h"
#include "game/sdk/archive/CloudArchiveRecords.h"
#include "game/sdk/archive/LocalHostCloudArchive.h"

namespace game {

class LocalHostCloudArchiveServer final : public Component {
public:
    static constexpr const char* PREFS_KEY = "ORVANE_SDK_KEY_LOCAL_HOST_CLOUD_ARCHIVE_SERVER_PLAYER_PREFS_KEY";
    // Where a stored text goes that can't be read, before it is written over.
    static constexpr const char* DAMAGED_PREFS_KEY = "ORVANE_SDK_KEY_LOCAL_HOST_CLOUD_ARCHIVE_DAMAGED";

    // Made when it is first asked for, on a node that survives scene changes.
    static LocalHostCloudArchiveServer* Instance();

    LocalHostCloudArchive Cloud;
    bool IsRunning = false;
    bool Modify = false;  // something isn't stored yet

    // Loads what is stored. Every change is stored at once, so nothing is left to do each `syncSeconds`.
    void StartServer(int syncSeconds);

    void GetKeys(const ArchiveKeysSuccess& success, const SdkFailure& fail) const;
    // An unknown key has version 0 and no content.
    void GetData(const std::string& key, const ArchiveDataSuccess& success, const SdkFailure& fail) const;
    void SetData(const std::string& key, int64_t version, const std::string& content);
    void UploadSync();
    void TryAutoUploadSync();

private:
    void Store();

    static inline Ref<LocalHostCloudArchiveServer> _instance;
};

}  // namespace game
