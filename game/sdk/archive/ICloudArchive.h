// ICloudArchive: an archive that a channel keeps for the player, by keys.
#pragma once

#include <cstdint>
#include <string>

#include "game/sdk/archive/CloudArchiveRecords.h"

namespace game {

class ICloudArchive {
public:
    virtual ~ICloudArchive() = default;
    virtual void GetArchiveKeys(ArchiveKeysSuccess success, SdkFailure fail) = 0;
    virtual void GetArchiveData(const std::string& key, ArchiveDataSuccess success, SdkFailure fail) = 0;
    virtual void SetArchiveData(const std::string& key, int64_t version, const std::string& content) = 0;
    virtual void UploadSyncArchive() = 0;
};

}  // namespace game
