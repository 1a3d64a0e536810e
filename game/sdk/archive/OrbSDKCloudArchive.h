// OrbSDKCloudArchive: the player's archive with the service for mini games: one document, of which this machine keeps a copy.
//
// The newer of the two holds: they are compared before the first request is answered. While the server can't be had the copy
// answers alone, and nothing goes out. What was set then is brought into the server's document as soon as that is known.
#pragma once

#include <deque>
#include <functional>

#include "engine/routine/Routine.h"
#include "engine/scene/Node.h"
#include "game/sdk/archive/CloudArchiveData.h"
#include "game/sdk/archive/CloudArchiveRecords.h"
#include "game/sdk/http/HttpResults.h"

namespace game {

using ApiGetDelegate = std::function<void(const std::string& address, HttpGetSuccess success, SdkFailure fail)>;
using ApiPostDelegate =
    std::function<void(const std::string& address, const std::string& body, HttpPostSuccess success, SdkFailure fail)>;

ENGINE_ENUM(ComparisonStatus, int32_t, None, InComparison, Success)

class OrbSDKCloudArchive final : public Component {
public:
    static constexpr const char* PLAYER_PREF_CLOUD_ARCHIVE_KEY_CACHE_PREFIX = "ORBSDK_PLAYER_PREF_CLOUD_ARCHIVE_KEY_CACHE";
    static constexpr float AUTO_UPLOAD_DELAY = 30;  // seconds
    static std::string HOST_URL();                  // empty while the server has no name

    // On a node of its own.
    static OrbSDKCloudArchive* CreateInstance(bool survivesSceneChanges);

    // Once. The delegates know how the player proves who he is. `archiveVersion`: when the server's document was written.
    void Initialize(const std::string& userId, int64_t serverTimeMillis, int64_t archiveVersion, ApiGetDelegate get,
                    ApiPostDelegate post, SdkAction syncBegin, SdkAction syncEnd);

    CloudArchiveData ArchiveData;
    game::ComparisonStatus ComparisonStatus = game::ComparisonStatus::None;

    void GetKeys(ArchiveKeysSuccess success, SdkFailure fail);
    // An unknown key has version -1 and no content.
    void GetData(const std::string& key, ArchiveDataSuccess success, SdkFailure fail);
    void SetData(const std::string& key, int64_t version, const std::string& content);
    // Goes by itself some time after each change.
    void UploadSync();

private:
    using Task = SdkAction;
    void Enqueue(Task task);
    void RunTasks();
    void Compare();
    void OnReply(const HttpGetSuccessResult& reply);
    void TakeOver(const CloudArchiveData& server);
    // `problem`: why the server's document isn't known.
    void EndComparison(const std::string& problem);
    void Upload();
    Routine AutoUpload();

    void ReadCache();
    void WriteCache();
    void MarkChange();
    int64_t ServerTime() const;  // milliseconds since 1970

    std::string cacheKey;
    double timeOffset = 0;  // seconds from the start of the program to the server's time
    ApiGetDelegate get;
    ApiPostDelegate post;
    SdkAction syncBegin, syncEnd;
    std::deque<Task> tasks;         // wait until the comparison has ended
    bool isServerKnown = false;     // its document was compared
    CloudArchiveData setMeanwhile;  // what was set while it wasn't
    bool hasChanged = false;        // since the last upload that has arrived
};

}  // namespace game
