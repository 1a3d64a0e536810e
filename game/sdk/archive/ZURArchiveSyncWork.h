// ZURArchiveSyncWork: brings changed entries to the server, one after the other. The server takes them over when the last one has
// come, all or none.
#pragma once

#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "game/sdk/archive/CloudArchiveRecords.h"

namespace game {

using ZURArchiveKeyData = GetCloudArchiveDataRspData;

class ZURArchiveSyncWork;

class ISave64KWork {
public:
    virtual ~ISave64KWork() = default;
    virtual void Save64KWork(const ZURArchiveKeyData& item, bool isLast, const std::string& workId, SdkAction success,
                             SdkFailure fail) = 0;
};

class IZURArchiveSyncWorkListener {
public:
    virtual ~IZURArchiveSyncWorkListener() = default;
    virtual void OnSyncWorkSuccess(ZURArchiveSyncWork& work) = 0;
    virtual void OnSyncWorkFail(ZURArchiveSyncWork& work) = 0;
};

// One that was stopped, or is no longer held, hears and says nothing more.
class ZURArchiveSyncWork : public std::enable_shared_from_this<ZURArchiveSyncWork> {
public:
    ZURArchiveSyncWork(std::vector<ZURArchiveKeyData> items, ISave64KWork& executor, IZURArchiveSyncWorkListener& listener);

    const std::string& GetWorkId() const { return workId; }
    void StartWork();
    void StopWork() { isStopped = true; }
    void Dispose() { StopWork(); }

private:
    void SendNext();

    std::string workId;
    std::deque<ZURArchiveKeyData> queue;
    bool isStopped = false;
    ISave64KWork& executor;
    IZURArchiveSyncWorkListener& listener;
};

}  // namespace game
