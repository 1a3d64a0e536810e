// What the archives of the publisher layer tell: its own and those of the channels.
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/sdk/SdkCallbacks.h"

namespace game {

struct CloudArchiveGetDateResult {
    std::string Key;
    int64_t Version = 0;
    std::string Content;
    FIELDS(Key, Version, Content)
};

struct ArchiveKeyInfo {
    ArchiveKeyInfo() = default;
    ArchiveKeyInfo(std::string key, int64_t version) : key(std::move(key)), version(version) {}

    std::string key;
    int64_t version = 0;
    FIELDS(key, version)
};

struct CloudArchiveGetKeysResult {
    std::vector<ArchiveKeyInfo> KeyVersion;
    FIELDS(KeyVersion)
};

// As the servers call it.
struct GetCloudArchiveDataRspData {
    std::string key;
    int64_t version = 0;
    std::string content;
    FIELDS(key, version, content)
};

struct GetCloudArchiveKeysRsp {
    bool success = false;
    std::string err;
    std::vector<ArchiveKeyInfo> keys;
    FIELDS(success, err, keys)
};

using ArchiveKeysSuccess = SdkResult<CloudArchiveGetKeysResult>;
using ArchiveDataSuccess = SdkResult<CloudArchiveGetDateResult>;

}  // namespace game
