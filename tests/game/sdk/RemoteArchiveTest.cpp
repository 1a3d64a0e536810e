/*
 * Tests the keeping of players' progress in two remote archives, and the log-in of developers
 * before their first question, without a network. HttpRequest::answerForTests, or the get and post
 * functions handed to an archive, play the server. Callbacks write lines into heard, and the tests
 * compare these with what they expect. Upload delays and retries are reached by one long frame
 * followed by many tiny ones. Names and tokens contain HIDDEN, and several tests check that this
 * word is not in the log.
 */
#include <gmock/gmock.h>

#include "engine/assets/Types.h"
#include "engine/core/Log.h"
#include "engine/platform/HttpRequest.h"
#include "engine/platform/Workers.h"
#include "game/sdk/OrbJson.h"
#include "game/sdk/OrvaneSdk.h"
#include "game/sdk/Types.h"
#include "game/sdk/archive/OrbSDKCloudArchive.h"
#include "game/sdk/archive/ZURCloudArchive.h"
#include "game/sdk/config/AppConfigAsset.h"
#include "game/sdk/config/SdkPreference.h"
#include "game/sdk/config/SdkServers.h"
#include "game/sdk/http/ZURApiDevelopment.h"
#include "tests/engine/platform/DataFolder.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class RemoteArchiveTest : public SceneTest {
protected:
    RemoteArchiveTest() {
        RegisterAssetTypes();
        RegisterSdkTypes();
        RoutineScheduler::JoinFrame();
        AppConfigAsset::Instance().CHANNEL = AppChannel::Test;
        SdkServers& servers = SdkServers::Instance();
        servers.zur = servers.zurDevelopment = servers.miniGames = "server.invalid";
        // With logging off, the searches of the log for HIDDEN would find nothing and prove
        // nothing.
        SdkLog::LOG_MODE = true;
    }
    // The settings belong to the whole program, so they are set back for the tests that follow.
    // The answering function goes too, since it may refer to variables of the finished test. This
    // body runs before the members are destroyed, so the routines are stopped while heard still
    // exists.
    ~RemoteArchiveTest() override {
        HttpRequest::answerForTests = {};
        SdkPreference::_global = nullptr;
        SdkServers& servers = SdkServers::Instance();
        servers.zur = servers.zurDevelopment = servers.miniGames = "";
        AppConfigAsset::Instance().CHANNEL = AppChannel::Pelo;
        SdkLog::LOG_MODE = false;
        Routines().KillAll();
    }
    // Passes the given time in a single frame, then lets work and frames take turns. The twelve
    // short frames add just 0.012 seconds, so Wait() finishes requests under way without coming
    // near a delay of several seconds.
    static void Wait(float seconds = 0) {
        RunFrames(1, seconds);
        for (int i = 0; i < 12; i++) {  // a request may bring about the next one
            Workers::Finish(true);
            RunFrames(1, 0.001f);
        }
    }
    static HttpReply Reply(std::string body, int64_t code = 200) {
        return {.result = HttpResult::Done, .code = code, .body = std::move(body)};
    }
    static std::string Text(const CloudArchiveGetDateResult& item) {
        return fmt::format("{} {} {}", item.Key, item.Version, item.Content);
    }
    // The callbacks use heard, which is declared further down and constructed after them. That
    // works because they touch it just when they are called.
    ArchiveDataSuccess found = [this](const CloudArchiveGetDateResult& item) { heard.push_back(Text(item)); };
    ArchiveKeysSuccess listed = [this](const CloudArchiveGetKeysResult& keys) {
        heard.push_back(fmt::format("{} keys", keys.KeyVersion.size()));
    };
    SdkFailure failed = [this](const std::string& error) { heard.push_back("failed: " + error); };
    // Leaves the list empty, so the next check sees what has come since.
    std::vector<std::string> Take() { return std::exchange(heard, {}); }

    DataFolder folder;
    LogCapture log;
    std::vector<std::string> heard;
};

// ---------------------------------------------------------------------------------------------------- the platform's archive

// Takes a work over with its last entry, as the platform does.
struct Platform {
    // Entries gather in pending and move to archive together, so a broken-off work can't be seen
    // in archive.
    std::map<std::string, std::string> archive, pending;
    int answersLeft = 1000;  // then it is gone
    std::string workId;
    std::function<void()> onSave = [] {};

    HttpReply operator()(const HttpRequest& request) {
        // With answersLeft = 2, two requests are answered and the third fails. The count goes on
        // below zero, so the failure lasts until a test sets a new number.
        if (answersLeft-- < 1) return {.result = HttpResult::NetworkError, .error = "gone"};
        const OrbJsonObject asked = OrbJsonObject::FromJson(request.body);
        const JsonMap& data = *asked.Find("data")->As<JsonMap>();
        // exchange returns the old id and stores the new one before the comparison, so this asks
        // whether another work has begun. What a broken-off work left in pending is then dropped
        // and can't mix with the new one.
        if (std::exchange(workId, data.Find("work_id")->Text()) != workId) pending.clear();
        pending[data.Find("key")->Text()] = data.Find("content")->Text();
        // The last entry has been put in pending just before, so it is taken over with the others.
        if (data.Find("work")->Text() == "end")
            for (auto& [key, content] : std::exchange(pending, {})) archive[key] = content;
        onSave();
        return {.result = HttpResult::Done, .code = 200, .body = R"({"ret":"ok"})"};
    }
    std::string Text() const {
        std::string text;
        for (const auto& [key, content] : archive) text += key + content + " ";
        return text;
    }
};

class ZURCloudArchiveTest : public RemoteArchiveTest {
protected:
    ZURCloudArchive& archive = *ZURCloudArchive::CreateInstance();
    void Begin() {
        archive.Initialize(
            7, "HIDDEN", [this] { heard.emplace_back("begin"); }, [this] { heard.emplace_back("end"); });
    }
};

TEST_F(ZURCloudArchiveTest, HasAllOrNothingWheneverTheLineBreaks) {
    Platform server;
    // std::function copies what it is given. std::ref keeps the test's own server in use, so that
    // answersLeft can be changed and the archive read from here.
    HttpRequest::answerForTests = std::ref(server);
    Begin();
    for (const char* key : {"a", "b", "c"}) archive.SetArchiveData(key, 1, "1");
    Wait(6);
    EXPECT_EQ(server.Text(), "a1 b1 c1 ");
    EXPECT_THAT(Take(), ElementsAre("begin", "end"));
    // Three entries take three requests, so the line breaks at the first, second and third in
    // turn. With answers = 2, next is "4": a and b are answered but stay in pending, c fails, and
    // the archive still shows a3 b3 c3.
    for (int answers = 0; answers < 3; answers++) {
        const std::string before = server.Text(), next = std::to_string(answers + 2);
        for (const char* key : {"a", "b", "c"}) archive.SetArchiveData(key, answers + 2, next);
        server.answersLeft = answers;
        Wait(21);
        EXPECT_EQ(server.Text(), before);
        server.answersLeft = 1000;
        Wait(4);
        EXPECT_EQ(server.Text(), fmt::format("a{0} b{0} c{0} ", next));
    }
    // In each round the failing attempt gives a begin without an end, and the one that gets
    // through gives both.
    EXPECT_THAT(Take(), ElementsAre("begin", "begin", "end", "begin", "begin", "end", "begin", "begin", "end"));
}

TEST_F(ZURCloudArchiveTest, WhatIsSetMeanwhileGoesWithTheNextOne) {
    Platform server;
    HttpRequest::answerForTests = std::ref(server);
    Begin();
    archive.SetArchiveData("a", 1, "1");
    archive.UploadSyncArchive();
    // The upload under way carries version 1, so its success must not strike out version 2. That
    // change stays in Modifies for the next upload, and the end is heard when nothing is left to
    // send.
    archive.SetArchiveData("a", 2, "2");
    Wait();
    EXPECT_EQ(server.Text(), "a1 ");
    EXPECT_EQ(archive.Modifies.size(), 1u);
    Wait(21);
    EXPECT_EQ(server.Text(), "a2 ");
    EXPECT_TRUE(archive.Modifies.empty());
    EXPECT_THAT(heard, ElementsAre("begin", "begin", "end"));
}

TEST_F(ZURCloudArchiveTest, AnotherPlayerGetsNothingOfTheFirst) {
    Platform server;
    HttpRequest::answerForTests = std::ref(server);
    Begin();
    archive.SetArchiveData("a", 1, "1");
    // The change of player 7 is not sent yet. Initialize has to drop it, or it would be stored
    // with player 8.
    archive.Initialize(8, "HIDDEN", {}, {});
    archive.SetArchiveData("b", 1, "1");
    Wait(6);
    EXPECT_EQ(server.Text(), "b1 ");
}

TEST_F(ZURCloudArchiveTest, UnderstandsWhatTheServerAnswers) {
    // Before Initialize the call fails at once, without waiting for a frame.
    archive.GetArchiveKeys(listed, failed);
    EXPECT_THAT(Take(), ElementsAre("failed: userUnLogin"));
    Begin();
    // Each body answers both questions, the one for the keys and the one for the entry k, so a row
    // has two expectations. An empty key list may be an object instead of an array, and an entry
    // without data reads as version 0. In the second row the content itself contains "keys":{} and
    // has to arrive unchanged.
    struct {
        std::string body, keys, item;
        int64_t code = 200;
    } cases[] = {
        {R"({"ret":"ok","data":{"keys":{},"count":0}})", "0 keys", "k 0 "},
        {R"({"ret":"ok","data":{"keys":[{"key":"k","version":3}],"version":3,"key":"k","content":"\"keys\":{}"}})", "1 keys",
         R"(k 3 "keys":{})"},
        {R"({"ret":"no"})", R"(failed: {"ret":"no"})", R"(failed: {"ret":"no"})"},
        {"", "failed: httpStatusError:204", "failed: httpStatusError:204", 204},
        {"<html>", "failed: the answer can't be read", "failed: the answer can't be read"},
        {R"({"ret":"ok","data":[7]})", "failed: the keys can't be read", "failed: the entry can't be read"},
        {R"({"ret":"ok","data":{"keys":"x","version":"y"}})", "failed: the keys can't be read",
         "failed: the entry can't be read"},
    };
    for (const auto& [body, keys, item, code] : cases) {
        SCOPED_TRACE(body);
        HttpRequest::answerForTests = [&](const HttpRequest&) { return Reply(body, code); };
        archive.GetArchiveKeys(listed, failed);
        Wait();
        archive.GetArchiveData("k", found, failed);
        Wait();
        EXPECT_THAT(Take(), ElementsAre(keys, item));
    }
    EXPECT_EQ(log.Count("HIDDEN"), 0);
}

// ---------------------------------------------------------------------------------------------------- the mini games' archive

class OrbSDKCloudArchiveTest : public RemoteArchiveTest {
protected:
    static constexpr int64_t Now = 1'700'000'000'000;

    // As after a new start of the program, with what has reached the disk.
    void Restart(int64_t archiveVersion) {
        if (archive) DestroyNow(archive->node);
        Preferences::Reload();
        archive = OrbSDKCloudArchive::CreateInstance(false);
        const auto get = [this](const std::string& address, const HttpGetSuccess& success, const SdkFailure& fail) {
            EXPECT_EQ(address, "https://server.invalid/api/game_user/get_game_archive");
            heard.emplace_back("get");
            // The document is read when the answer is given, not when it is asked for, so a test
            // can change it in between. The text "gone" stands for a failed request.
            answer = [this, success, fail] { document == "gone" ? fail(document) : success({document, {}, 200}); };
            if (answersAtOnce) answer();
        };
        const auto post = [this](const std::string& address, const std::string& body, const HttpPostSuccess& success,
                                 const SdkFailure&) {
            EXPECT_EQ(address, "https://server.invalid/api/game_user/sync_game_archive");
            const OrbJsonObject sent = OrbJsonObject::FromJson(body);
            uploaded = sent.Find("archive")->Text();
            success({confirmation, {}, 200});
        };
        archive->Initialize("HIDDEN", Now, archiveVersion, get, post, {}, [this] { heard.emplace_back("uploaded"); });
    }
    // The archive travels as JSON text inside the JSON reply, so it is converted separately. Both
    // entries have version 5, against which the tests set their own 4, 6 and 7.
    static std::string Document(int64_t time, const std::string& content) {
        JsonMap data, reply;
        data["archive"] = OrbJson::ToJson(CloudArchiveData{time, {{"a", 5, content}, {"b", 5, content}}});
        data["hasArchive"] = true;
        reply["succeed"] = true;
        reply["data"] = data;
        return OrbJson::ToJson(reply);
    }
    // For use where the archive answers during the call, since the callback writes to a local
    // variable.
    std::string Read(const std::string& key) {
        std::string text;
        archive->GetData(key, [&](const CloudArchiveGetDateResult& item) { text = Text(item); }, {});
        return text;
    }

    Ref<OrbSDKCloudArchive> archive;
    std::string document = "gone", uploaded, confirmation = R"({"succeed":true})";
    std::function<void()> answer;
    bool answersAtOnce = true;
};

TEST_F(OrbSDKCloudArchiveTest, RequestsWaitForTheServersDocument) {
    answersAtOnce = false;
    document = Document(Now, "server");
    Restart(Now);
    RunFrames(1, 1);
    // These calls come before the document and must take effect in their order: the first read
    // gets the server's version 5, the second the change to 6. An unknown key is answered with
    // version -1 and no content.
    archive->GetData("a", found, {});
    archive->SetData("a", 6, "mine");
    archive->GetData("a", found, {});
    archive->GetData("c", found, {});
    EXPECT_THAT(Take(), ElementsAre("get"));
    answer();
    EXPECT_THAT(Take(), ElementsAre("a 5 server", "a 6 mine", "c -1 "));
    // A copy that is newer than the document needs no look at it, and goes out.
    Restart(Now);
    EXPECT_EQ(Read("a"), "a 6 mine");
    EXPECT_THAT(heard, ElementsAre("uploaded"));
    EXPECT_THAT(uploaded, HasSubstr("mine"));
}

TEST_F(OrbSDKCloudArchiveTest, WhatWasSetLastHolds) {
    answersAtOnce = false;
    document = Document(Now, "server");
    Restart(Now);
    // The callback sets version 7 while the waiting requests are served, although 6 was set before
    // that. If 6 were put in place after the callback, the older change would win.
    archive->GetData("a", [this](const auto&) { archive->SetData("a", 7, "last"); }, {});
    archive->SetData("a", 6, "first");
    answer();
    EXPECT_EQ(Read("a"), "a 7 last");
}

TEST_F(OrbSDKCloudArchiveTest, AChangeIsNewerThanWhatItChanges) {
    constexpr int64_t later = Now + 1'000'000;  // the clock of another device is ahead
    document = Document(later, "server");
    Restart(later);
    // The own clock is 1,000,000 behind the document. A change stamped with it would look older
    // than what it changes and be lost at the next start, so its time has to lie after the
    // document's.
    archive->SetData("a", 6, "mine");
    Restart(later);
    EXPECT_EQ(Read("a"), "a 6 mine");
}

TEST_F(OrbSDKCloudArchiveTest, ACopyIsAsOldAsWhatWasCopied) {
    document = Document(Now, "server");
    Restart(Now);
    // Five seconds pass, but the copy must keep the document's time Now. Stamped with the time of
    // copying, about Now + 5000, it would beat the newer document of Now + 2000. As nothing was
    // changed here, nothing is uploaded either.
    RunFrames(1, 5);
    EXPECT_EQ(Read("a"), "a 5 server");
    document = Document(Now + 2000, "another device");  // written before that, but sent later
    Restart(Now + 2000);
    EXPECT_EQ(Read("a"), "a 5 another device");
    EXPECT_EQ(uploaded, "");
}

TEST_F(OrbSDKCloudArchiveTest, WithoutAServerItKeepsTheCopy) {
    SdkServers::Instance().miniGames = "";
    Restart(-1);  // nothing to compare with
    archive->SetData("a", 6, "mine");
    archive->UploadSync();
    // Long enough for a timed upload, which must not happen without an address.
    Wait(31);
    EXPECT_EQ(uploaded, "");
    EXPECT_EQ(Read("a"), "a 6 mine");
}

TEST_F(OrbSDKCloudArchiveTest, AnOlderDocumentLeavesTheCopyInForce) {
    document = R"({"succeed":true,"data":{"hasArchive":false}})";
    Restart(0);
    archive->SetData("a", 6, "mine");
    document = Document(Now - 1, "server");
    // The announced version lies beyond the copy, so the document is fetched. Its own time, Now -
    // 1, is older, and the copy stays in force as a whole: even b, which it lacks, is not taken
    // over.
    Restart(Now * 2);
    EXPECT_EQ(Read("a"), "a 6 mine");
    EXPECT_EQ(Read("b"), "b -1 ");
}

TEST_F(OrbSDKCloudArchiveTest, NothingIsLostWhileTheServerTalksNonsense) {
    // The replies range from a failed request to a well-formed one whose inner archive text is cut
    // short.
    for (const std::string nonsense :
         {"gone", "", "[]", R"({"succeed":false})", R"({"succeed":true})", R"({"succeed":true,"data":7})",
          R"({"succeed":true,"data":{"hasArchive":true,"archive":"{\"Items\":3"}})"}) {
        SCOPED_TRACE(nonsense);
        Preferences::DeleteAll();
        // Restart reloads what is stored, so without saving the deletion the copy of the round
        // before could come back.
        Preferences::Save();
        document = nonsense;
        uploaded.clear();
        Restart(Now);
        archive->SetData("a", 6, "mine");
        archive->SetData("b", 4, "from before");
        archive->UploadSync();
        Restart(Now);  // killed
        EXPECT_EQ(Read("a"), "a 6 mine");
        // The changes survive the restart but are held back: as long as the server's document
        // can't be read, an upload might replace entries not seen here.
        Wait(31);
        EXPECT_EQ(uploaded, "");

        // Now both sides are joined entry by entry. For a, the own version 6 stands against 5 and
        // stays; for b, the server's 5 replaces the own 4.
        document = Document(Now, "server");
        Wait(31);
        EXPECT_EQ(Read("a"), "a 6 mine");
        EXPECT_EQ(Read("b"), "b 5 server");
        // An upload that is not confirmed counts as not done, so it is repeated after the next
        // wait, with b from the server in it. Once it is confirmed, nothing more goes out.
        confirmation = R"({"succeed":false})";
        Wait(31);
        EXPECT_THAT(uploaded, HasSubstr("mine"));
        uploaded.clear();
        confirmation = R"({"succeed":true})";
        Wait(31);
        EXPECT_THAT(uploaded, HasSubstr("server"));
        uploaded.clear();
        Wait(31);
        EXPECT_EQ(uploaded, "");
    }
}

TEST_F(OrbSDKCloudArchiveTest, ADamagedCopyIsSetAside) {
    // The broken text is kept under a second key while the server's document is used. The key ends
    // in HIDDEN, so the check of the log also covers what is said about the damage.
    const std::string key = std::string(OrbSDKCloudArchive::PLAYER_PREF_CLOUD_ARCHIVE_KEY_CACHE_PREFIX) + "_HIDDEN";
    Preferences::SetText(key, R"({"WriteTime":9,"Ite)");
    Preferences::Save();
    document = Document(Now, "server");
    Restart(Now);
    EXPECT_EQ(Read("a"), "a 5 server");
    EXPECT_EQ(Preferences::GetText(key + "_DAMAGED"), R"({"WriteTime":9,"Ite)");
    EXPECT_EQ(log.Count("HIDDEN"), 0);
}

// ---------------------------------------------------------------------------------------------------- the players' service

TEST_F(RemoteArchiveTest, DevelopersLogInBeforeTheFirstQuestion) {
    std::vector<std::string> asked;
    HttpRequest::answerForTests = [&](const HttpRequest& request) {
        asked.push_back(request.address.substr(request.address.rfind('/')) + request.body);
        const bool isLogin = request.address.ends_with("platform_login");
        return Reply(isLogin ? R"({"ret":"ok","data":{"account_id":3,"user":{"user_id":2,"token":"HIDDEN"}}})"
                             : R"({"key":"x"})");
    };
    const auto answered = [this](const ZURApiResponse& response) { heard.push_back(response.Body<ArchiveKeyInfo>().key); };
    ZURApiDevelopment& api = ZURApiDevelopment::Instance();
    // Without an SdkPreference the call fails before a request is made.
    api.ZURApi_User("info", 5, answered, failed);
    Wait();
    EXPECT_TRUE(asked.empty());
    EXPECT_THAT(Take(), ElementsAre("failed: there is no account for developers"));

    SdkPreference::_global = std::make_shared<SdkPreference>();
    SdkPreference::_global->ZURApi_UserName = "HIDDEN name";
    SdkPreference::_global->ZURApi_Password = "HIDDEN word";
    // Two questions need one log-in, so asked ends up with three requests. Both questions carry
    // the user, the account and the token from the log-in's answer.
    for (int i = 0; i < 2; i++) {
        api.ZURApi_User("info", 5, answered, failed);
        Wait();
    }
    EXPECT_THAT(heard, ElementsAre("x", "x"));
    const std::string question = R"(/info{"channel_id":20,"user_id":2,"user_token":"HIDDEN","account_id":3,"data":5})";
    EXPECT_THAT(asked, ElementsAre(HasSubstr(R"("plug":1)"), question, question));
    EXPECT_EQ(log.Count("HIDDEN"), 0);
}

}  // namespace
}  // namespace game
