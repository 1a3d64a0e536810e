/*
 * Reads archive entries from a server on request, and gathers changes in Modifies until a
 * ZURArchiveSyncWork carries them over as one batch. Api adds the player's id and token to each
 * request and hands on either the reply's text or an error. OnUpdate starts a batch once the
 * interval has passed and none is running; the work calls Save64KWork for each entry and ends in
 * OnSyncWorkSuccess or OnSyncWorkFail. Initialize has to come first, since requests and changes
 * are refused until then.
 */
#include "game/sdk/archive/ZURCloudArchive.h"

#include <ranges>

#include "engine/core/Time.h"
#include "game/sdk/OrbJson.h"
#include "game/sdk/SdkToast.h"
#include "game/sdk/config/ZURSetting.h"

namespace game {

namespace {

constexpr int TimeOut = 60;  // seconds
constexpr float SyncInterval = 20, RetryInterval = 3;

template <class T>
struct ZURArchiveModel {
    std::string ret;
    T data;
    FIELDS(ret, data)
};

struct ZURArchiveReqAllKeyData {
    std::vector<ArchiveKeyInfo> keys;
    int count = 0;
    FIELDS(keys, count)
};

// Without keys the server sends an empty object in place of the list.
ZURArchiveReqAllKeyData ReadKeys(const std::string& body) {
    OrbJsonObject reply = OrbJsonObject::FromJson(body);
    if (auto* data = reply["data"].As<JsonMap>())
        if (auto* keys = (*data)["keys"].As<JsonMap>(); keys && keys->Count() == 0) (*data)["keys"] = JsonList();
    return OrbJson::FromValue<ZURArchiveModel<ZURArchiveReqAllKeyData>>(JsonMap(reply)).data;
}

void Fail(const SdkFailure& fail, const std::string& error) {
    if (fail) fail(error);
}

}  // namespace

ZURCloudArchive* ZURCloudArchive::CreateInstance() {
    return Node::Make("ZURCloudArchive")->Add<ZURCloudArchive>();
}

void ZURCloudArchive::Initialize(int64_t user, std::string token, SdkAction begin, SdkAction end) {
    if (user != userId) {  // changes of one player are none of another's
        // Replies still on their way reach the work through a weak pointer, so dropping it keeps
        // them from sending further entries. A new token for the same player leaves both the work
        // and the changes alone.
        work.reset();
        Modifies.clear();
    }
    userId = user;
    userToken = std::move(token);
    syncBegin = std::move(begin);
    syncEnd = std::move(end);
    IsRunning = true;
}

bool ZURCloudArchive::CheckLogin() const {
    if (!IsRunning) SdkToast::Toast("unlogin,retry after login", false, 1.5f);
    return IsRunning;
}

// ---------------------------------------------------------------------------------------------------- requests

void ZURCloudArchive::Api(const std::string& route, const JsonMap& data, Answer answer) {
    if (!CheckLogin()) return answer(false, "userUnLogin");
    const std::string server = ZURSetting::ReleaseAddress().ArchiveBaseAddress;
    if (server.empty()) return answer(false, "there is no server for archives");
    JsonMap request;
    request["user_id"] = userId;
    request["user_token"] = userToken;
    request["data"] = data;
    // The reply may come when this has ended.
    const auto read = [self = Ref(this), answer](const HttpPostSuccessResult& reply) {
        if (!self) return;
        if (reply.StateCode != 200) return answer(false, fmt::format("httpStatusError:{0}", reply.StateCode));
        bool isOk = false;
        try {
            const auto body = OrbJsonObject::FromJson(reply.Data);
            const JsonValue* ret = body.Find("ret");
            isOk = ret && ret->Text() == "ok";
        } catch (const JsonError&) {
            return answer(false, "the answer can't be read");
        }
        // When `ret` is missing or not "ok", the whole body serves as the error text.
        answer(isOk, reply.Data);
    };
    const auto fail = [self = Ref(this), answer](const std::string& error) {
        if (self) answer(false, "ajaxError " + error);
    };
    OrvaneSdk::Instance().HttpPost(server + route, OrbJson::ToJson(request), read, fail, {}, TimeOut);
}

void ZURCloudArchive::GetArchiveKeys(ArchiveKeysSuccess success, SdkFailure fail) {
    Api("/user/archive/req_allkey", {}, [success, fail](bool isOk, const std::string& body) {
        if (!isOk) return Fail(fail, body);
        CloudArchiveGetKeysResult result;
        try {
            result.KeyVersion = ReadKeys(body).keys;
        } catch (const JsonError&) {
            return Fail(fail, "the keys can't be read");
        }
        if (success) success(result);
    });
}

void ZURCloudArchive::GetArchiveData(const std::string& key, ArchiveDataSuccess success, SdkFailure fail) {
    JsonMap data;
    data["key"] = key;
    Api("/user/archive/req_64k", data, [key, success, fail](bool isOk, const std::string& body) {
        if (!isOk) return Fail(fail, body);
        CloudArchiveGetDateResult result{.Key = key};
        try {
            const auto found = OrbJson::FromJson<ZURArchiveModel<ZURArchiveKeyData>>(body).data;
            // A version of 0 or less counts as no entry. The caller then gets success with the key
            // it asked for, version 0 and no content.
            if (found.version > 0) result = {found.key, found.version, found.content};
        } catch (const JsonError&) {
            return Fail(fail, "the entry can't be read");
        }
        if (success) success(result);
    });
}

void ZURCloudArchive::Save64KWork(const ZURArchiveKeyData& item, bool isLast, const std::string& workId, SdkAction success,
                                  SdkFailure fail) {
    JsonMap data;
    data["key"] = item.key;
    data["version"] = item.version;
    data["content"] = item.content;
    // Three entries go out as "do", "do", "end", all with the same work_id.
    data["work"] = isLast ? "end" : "do";
    data["work_id"] = workId;
    Api("/user/archive/save_64k_work", data, [success, fail](bool isOk, const std::string& body) {
        if (!isOk) return Fail(fail, body);
        if (success) success();
    });
}

// ---------------------------------------------------------------------------------------------------- synchronisation

void ZURCloudArchive::SetArchiveData(const std::string& key, int64_t version, const std::string& content) {
    if (!CheckLogin()) return;
    // A batch under way no longer matches this id, so its success won't clear Modifies and lose
    // the change made here.
    cachedWorkId.clear();
    Modifies[key] = {key, version, content};
}

// A work that takes longer than the interval comes to its end, or a slow line would never bring one over.
void ZURCloudArchive::OnUpdate() {
    if (!IsRunning) return;
    CurrentSyncTime += Time::UnscaledDelta();
    if (CurrentSyncTime > AUTO_SYNC_TIME && !work) UploadSyncArchive();
}

// Called directly during a batch, this drops the running work and starts anew. Nothing is lost, as
// its entries are still in Modifies.
void ZURCloudArchive::UploadSyncArchive() {
    if (!CheckLogin()) return;
    CurrentSyncTime = 0;
    AUTO_SYNC_TIME = SyncInterval;
    if (Modifies.empty()) return;
    const auto items = std::views::values(Modifies);
    // The work gets copies, so Modifies can change while they are being sent.
    work = std::make_shared<ZURArchiveSyncWork>(std::vector(items.begin(), items.end()), *this, *this);
    cachedWorkId = work->GetWorkId();
    if (syncBegin) syncBegin();
    // The local pointer keeps the work alive through StartWork, because an answer within the call
    // may reset `work`. The test covers a syncBegin that has already done so.
    if (const auto started = work) started->StartWork();
}

void ZURCloudArchive::OnSyncWorkSuccess(ZURArchiveSyncWork& ended) {
    // A work that was replaced or dropped must not touch the state of its successor.
    if (&ended != work.get()) return;
    work.reset();
    if (ended.GetWorkId() != cachedWorkId) return;  // something was set meanwhile: all of it goes once more
    Modifies.clear();
    if (syncEnd) syncEnd();
}

void ZURCloudArchive::OnSyncWorkFail(ZURArchiveSyncWork& ended) {
    if (&ended != work.get()) return;
    work.reset();
    // Modifies is kept, so the whole batch is repeated under a new id, after about 3 seconds
    // instead of 20. With the interval at 20, a timer at 5 is lifted to 17, while one at 19 stays.
    CurrentSyncTime = std::max(CurrentSyncTime, AUTO_SYNC_TIME - RetryInterval);
}

}  // namespace game
