/*
 * Holds the player's archive in memory and in the preferences, and settles it with the server's
 * document by write time. Requests become queued tasks. Unless Initialize finds the copy new
 * enough, the first of them starts a download; TakeOver merges a usable reply, and EndComparison
 * then runs the queue whether or not the download worked. A routine wakes at intervals to repeat a
 * failed download or to upload the whole document after a change. Initialize has to come first, as
 * it sets the cache key, the clock offset and the delegates.
 */
#include "game/sdk/archive/OrbSDKCloudArchive.h"

#include "engine/core/Time.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/World.h"
#include "game/sdk/OrbJson.h"
#include "game/sdk/SdkLog.h"
#include "game/sdk/config/SdkServers.h"

namespace game {

namespace {

struct GetGameArchiveRsp {
    struct Data {
        std::string archive;
        bool hasArchive = false;
        FIELDS(archive, hasArchive)
    };
    bool succeed = false;
    int64_t code = 0;
    std::string codeMsg;
    std::shared_ptr<Data> data;
    FIELDS(succeed, code, codeMsg, data)
};

struct SyncGameArchiveRsp {
    bool succeed = false;
    int64_t code = 0;
    std::string codeMsg;
    JsonValue data;
    FIELDS(succeed, code, codeMsg, data)
};

// Status 200 alone isn't enough: the body must also parse and report success. Anything else leaves
// hasChanged set, so the document goes out again later.
bool IsConfirmed(const HttpPostSuccessResult& reply) {
    try {
        return reply.StateCode == 200 && OrbJson::FromJson<SyncGameArchiveRsp>(reply.Data).succeed;
    } catch (const JsonError&) {
        return false;
    }
}

}  // namespace

std::string OrbSDKCloudArchive::HOST_URL() {
    const std::string& host = SdkServers::Instance().miniGames;
    return host.empty() ? "" : "https://" + host;
}

OrbSDKCloudArchive* OrbSDKCloudArchive::CreateInstance(bool survivesSceneChanges) {
    Node* node = Node::Make("OrbSDKCloudArchive");
    if (survivesSceneChanges) World::Persist(node);
    return node->Add<OrbSDKCloudArchive>();
}

void OrbSDKCloudArchive::Initialize(const std::string& userId, int64_t serverTimeMillis, int64_t archiveVersion,
                                    ApiGetDelegate getDelegate, ApiPostDelegate postDelegate, SdkAction begin, SdkAction end) {
    cacheKey = fmt::format("{}_{}", PLAYER_PREF_CLOUD_ARCHIVE_KEY_CACHE_PREFIX, userId);
    // The server's seconds minus the program's unscaled clock. With 1700000000000 ms and the clock
    // at 12 s the offset is 1699999988 s, so when the clock shows 20 s, ServerTime gives
    // 1700000008000.
    timeOffset = static_cast<double>(serverTimeMillis) * 0.001 - Time::UnscaledNow();
    get = std::move(getDelegate);
    post = std::move(postDelegate);
    syncBegin = std::move(begin);
    syncEnd = std::move(end);
    ReadCache();
    // The download can be skipped if the copy is at least as new as the server's document: 500
    // against 500 needs nothing, while 700 against 500 leaves an upload to do. Items in
    // setMeanwhile rule this out, since their versions still have to be weighed against the
    // server's one by one.
    if (setMeanwhile.Items.empty() && ArchiveData.WriteTime >= archiveVersion) {
        SdkLog::Log("[OrbSDKCloudArchive] 跳过存档比对 本地版本：{0} > 服务器版本:{1}...", ArchiveData.WriteTime, archiveVersion);
        isServerKnown = true;
        hasChanged = ArchiveData.WriteTime > archiveVersion;  // the last session has ended before its upload
        ComparisonStatus = ComparisonStatus::Success;
    }
    Routines().Start(AutoUpload(), {.owner = this});
}

// ---------------------------------------------------------------------------------------------------- the copy

void OrbSDKCloudArchive::ReadCache() {
    const auto read = [](const std::string& key) {
        const std::string stored = Preferences::GetText(key);
        if (stored.empty()) return CloudArchiveData();
        try {
            auto data = OrbJson::FromJson<CloudArchiveData>(stored);
            SdkLog::Log("[OrbSDKCloudArchive] 解析存档到 CloudArchiveData 成功");
            return data;
        } catch (const JsonError&) {
            SdkLog::Log("[OrbSDKCloudArchive] 解析存档到 CloudArchiveData 失败，创建新档  error：{0}",
                        "it is no archive, and set aside");
            // The raw text moves to a second key because the next WriteCache writes over the
            // first.
            Preferences::SetText(key + "_DAMAGED", stored);
            return CloudArchiveData();
        }
    };
    ArchiveData = read(cacheKey);
    setMeanwhile = read(cacheKey + "_MEANWHILE");
}

int64_t OrbSDKCloudArchive::ServerTime() const {
    return static_cast<int64_t>((timeOffset + Time::UnscaledNow()) * 1000);
}

// A change is newer than what it changes, whatever the clocks say. While the server can't be had, the time of the last document
// that both sides knew stays.
void OrbSDKCloudArchive::MarkChange() {
    hasChanged = true;
    // With the server's clock at 4000 and WriteTime at 5000 the change gets 5001; with the clock
    // at 9000 it gets 9000. The time must grow with each change, even within one millisecond,
    // because Upload's confirmation tells documents apart by it.
    if (isServerKnown) ArchiveData.WriteTime = std::max(ServerTime(), ArchiveData.WriteTime + 1);
}

void OrbSDKCloudArchive::WriteCache() {
    Preferences::SetText(cacheKey, OrbJson::ToJson(ArchiveData));
    // ArchiveData already contains these items. They are stored a second time so that the next
    // session still knows which ones the server's document has not been merged with.
    Preferences::SetText(cacheKey + "_MEANWHILE", setMeanwhile.Items.empty() ? "" : OrbJson::ToJson(setMeanwhile));
    Preferences::Save();
}

// ---------------------------------------------------------------------------------------------------- comparing

void OrbSDKCloudArchive::Enqueue(Task task) {
    // After a comparison the task runs within this call. During one it just waits, so several
    // early requests share one download.
    tasks.push_back(std::move(task));
    if (ComparisonStatus == ComparisonStatus::Success) return RunTasks();
    if (ComparisonStatus == ComparisonStatus::InComparison) return;
    // Set before the call, since Compare can end at once when there is no server. Set afterwards,
    // it would undo the Success from EndComparison, and later tasks would wait for a reply that
    // never comes.
    ComparisonStatus = ComparisonStatus::InComparison;
    Compare();
}

// One that asks for more has those before it done first: what was set last holds.
void OrbSDKCloudArchive::RunTasks() {
    while (!tasks.empty()) {
        // Taken out before it runs: a task's callback may call Enqueue, which enters RunTasks
        // again and changes the queue.
        const Task task = std::move(tasks.front());
        tasks.pop_front();
        task();
    }
}

// AutoUpload also calls this while the status is Success, so requests go on being answered from
// the copy during a repeated download.
void OrbSDKCloudArchive::Compare() {
    SdkLog::Log("[OrbSDKCloudArchive] 拉取云存档...");
    if (!get || HOST_URL().empty()) return EndComparison("there is no server for archives");
    get(
        HOST_URL() + "/api/game_user/get_game_archive",
        [self = Ref(this)](const HttpGetSuccessResult& reply) {
            if (self) self->OnReply(reply);
        },
        [self = Ref(this)](const std::string& error) {
            if (self) self->EndComparison("拉取云存档 解析数据失败！" + error);
        });
}

void OrbSDKCloudArchive::OnReply(const HttpGetSuccessResult& reply) {
    SdkLog::Log("[OrbSDKCloudArchive] 拉取云存档 响应成功 res:({} bytes)", reply.Data.size());
    std::string problem;
    try {
        if (reply.StatusCode != 200) {
            problem = fmt::format("获取云存档失败 StatusCode={0} ", reply.StatusCode);
        } else if (const auto answer = OrbJson::FromJson<GetGameArchiveRsp>(reply.Data); !answer.succeed) {
            problem = "拉取云存档 失败 succeed=False";
        } else if (!answer.data) {
            throw JsonError("there is no archive");
        } else if (answer.data->hasArchive) {
            TakeOver(OrbJson::FromJson<CloudArchiveData>(answer.data->archive));
        } else {
            // Having no archive is a valid answer, not a failure. The default document has a
            // WriteTime of -1, so a copy with a real time counts as newer and is marked for
            // upload.
            TakeOver({});
        }
    } catch (const JsonError&) {
        problem = fmt::format("拉取云存档 解析数据失败！{0}", reply.StatusCode);
    }
    EndComparison(problem);
}

void OrbSDKCloudArchive::EndComparison(const std::string& problem) {
    if (!problem.empty()) SdkLog::Log("[OrbSDKCloudArchive] {}", problem);
    // Success means here that the comparison is over, not that it worked; isServerKnown tells the
    // latter. It is set before RunTasks so that requests made by the tasks run at once instead of
    // waiting.
    ComparisonStatus = ComparisonStatus::Success;
    RunTasks();
}

// The document with the later WriteTime wins as a whole, then the items set meanwhile are merged
// in singly. As WriteTime stands still while the server is unknown, changes made then don't let an
// old copy beat what another device has uploaded.
void OrbSDKCloudArchive::TakeOver(const CloudArchiveData& server) {
    // Has to precede MarkChange below, which moves WriteTime only when this is true.
    isServerKnown = true;
    hasChanged = ArchiveData.WriteTime > server.WriteTime;
    if (ArchiveData.WriteTime < server.WriteTime) {
        SdkLog::Log("[OrbSDKCloudArchive] 本地版本 {0} < 云端版本:{1}，采用云端版本", ArchiveData.WriteTime, server.WriteTime);
        ArchiveData = server;
    }
    if (!setMeanwhile.Items.empty()) MarkChange();
    for (const ArchiveDataItem& item : std::exchange(setMeanwhile, {}).Items) {
        const ArchiveDataItem* found = ArchiveData.Find(item.key);  // another device may be further on
        // An item set at version 7 replaces one at version 6, and so does another 6; an item at
        // version 5 is dropped.
        if (!found || found->version <= item.version) ArchiveData.SetItem(item);
    }
    WriteCache();
}

// ---------------------------------------------------------------------------------------------------- requests

void OrbSDKCloudArchive::GetKeys(ArchiveKeysSuccess success, SdkFailure) {
    SdkLog::Log("[OrbSDKCloudArchive] GetKeys...");
    Enqueue([this, success] {
        CloudArchiveGetKeysResult result;
        for (const ArchiveDataItem& item : ArchiveData.Items) result.KeyVersion.emplace_back(item.key, item.version);
        SdkLog::Log("[OrbSDKCloudArchive] GetKeys 成功！");
        if (success) success(result);
    });
}

void OrbSDKCloudArchive::GetData(const std::string& key, ArchiveDataSuccess success, SdkFailure) {
    Enqueue([this, key, success] {
        CloudArchiveGetDateResult result{key, -1, ""};
        if (const ArchiveDataItem* item = ArchiveData.Find(key)) result = {item->key, item->version, item->content};
        if (success) success(result);
    });
}

void OrbSDKCloudArchive::SetData(const std::string& key, int64_t version, const std::string& content) {
    SdkLog::Log("[OrbSDKCloudArchive] SetData key:{0} version:{1} content:{2}...", key, version,
                fmt::format("({} bytes)", content.size()));
    Enqueue([this, item = ArchiveDataItem{key, version, content}] {
        ArchiveData.SetItem(item);
        // ArchiveData answers reads straight away, but TakeOver may replace it with the server's
        // document. The second list lets the change survive that.
        if (!isServerKnown) setMeanwhile.SetItem(item);
        MarkChange();
        WriteCache();
        SdkLog::Log("[OrbSDKCloudArchive] SetData 成功");
    });
}

// ---------------------------------------------------------------------------------------------------- uploads

Routine OrbSDKCloudArchive::AutoUpload() {
    while (true) {
        // With status None nothing happens here: the first request starts the download, not this
        // routine.
        if (ComparisonStatus == ComparisonStatus::Success) {
            if (!isServerKnown)
                Compare();
            else if (hasChanged)
                UploadSync();
        }
        co_await RealSeconds(AUTO_UPLOAD_DELAY);
    }
}

void OrbSDKCloudArchive::UploadSync() {
    SdkLog::Log("[OrbSDKCloudArchive] UploadSync...");
    // Going through the queue puts earlier SetData calls into the document first. While the
    // server's document is unknown nothing is sent, as it might be newer than the copy.
    Enqueue([this] {
        if (isServerKnown) Upload();
    });
}

void OrbSDKCloudArchive::Upload() {
    if (!post || HOST_URL().empty()) return;
    if (syncBegin) syncBegin();
    SdkLog::Log("[OrbSDKCloudArchive] UploadSync 成功!");
    JsonMap request;
    // The document travels as a JSON text inside the JSON request, just as OnReply parses the
    // archive text it receives a second time.
    request["archive"] = OrbJson::ToJson(ArchiveData);
    request["version"] = ArchiveData.WriteTime;
    const auto confirm = [self = Ref(this), sent = ArchiveData.WriteTime](const HttpPostSuccessResult& reply) {
        if (!self || !IsConfirmed(reply)) return;
        SdkLog::Log("[OrbSDKCloudArchive] 触发同步成功!");
        // A change made while the request was under way has raised WriteTime, say from the sent
        // 5000 to 5001. hasChanged then stays true and the routine uploads again.
        if (sent == self->ArchiveData.WriteTime) self->hasChanged = false;
        if (self->syncEnd) self->syncEnd();
    };
    post(HOST_URL() + "/api/game_user/sync_game_archive", OrbJson::ToJson(request), confirm, {});
}

}  // namespace game
