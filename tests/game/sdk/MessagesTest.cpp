/*
 * Checks how the sdk's messages are read, written and brought to their callers, without a scene or
 * a facade. Server replies and events are turned from and into JSON and compared as exact text, so
 * the order of the keys counts. The later tests cover replies that come by number: making a call
 * gives an id, and a reply with that id runs its callback once and forgets it. Those calls wait in
 * static tables, so a test should leave none behind.
 */
#include <gmock/gmock.h>

#include "engine/core/Log.h"
#include "game/sdk/CallBackHandler.h"
#include "game/sdk/Extension.h"
#include "game/sdk/KVItems.h"
#include "game/sdk/OrbJson.h"
#include "game/sdk/OrbRsp.h"
#include "game/sdk/ReportDataCreator.h"
#include "game/sdk/ShuShu.h"
#include "game/sdk/http/SessionInvoker.h"
#include "game/sdk/http/SessionItem.h"
#include "game/sdk/records/User.h"
#include "game/sdk/records/VideoRank.h"

namespace game {
namespace {

TEST(SdkMessagesTest, RecordsAreReadFromWhatServersSend) {
    // The unknown field "more" is skipped, and a null where a list belongs reads as an empty list.
    const auto rank = OrbJson::FromJson<OrvaneHttpModel::VideoRankRsp>(R"({"code":200,"codeMsg":null,"more":[1],"data":null})");
    EXPECT_EQ(rank.code, 200);
    EXPECT_TRUE(rank.GetItems().empty());

    // The id is larger than 32 bits can hold and must come back whole. The missing time is written
    // as 0 and the null token as an empty text.
    const auto reply =
        OrbJson::FromJson<OrbRsp<ZUR::Model::User>>(R"({"ret":"ok","result":{"user_id":5000000000,"name":"Ann","token":null}})");
    EXPECT_TRUE(reply.IsOK());
    EXPECT_EQ(OrbJson::ToJson(reply.result), R"({"last_login_time":0,"user_id":5000000000,"name":"Ann","token":""})");
    // This type doesn't accept "OK" in capitals.
    EXPECT_FALSE(OrbJson::FromJson<OrvaneEmptyResponse>(R"({"ret":"OK"})").IsOK());

    // A list is valid JSON but not an object, so it has to throw like the texts that can't be
    // parsed.
    for (const char* broken : {"", "<html>", "[1]", R"({"ret":)"}) {
        EXPECT_THROW(OrbJson::FromJson<OrbRsp<>>(broken), JsonError) << broken;
        EXPECT_THROW(OrbJsonObject::FromJson(broken), JsonError) << broken;
    }
    OrbJsonObject object = OrbJsonObject::FromJson(R"({"b":[1,{"c":true}]})");
    object["a"] = 2.5;
    // Keys keep the order in which they came, so the new "a" stands after "b".
    EXPECT_EQ(object.ToJson(), R"({"b":[1,{"c":true}],"a":2.5})");
}

TEST(SdkMessagesTest, EventsAreReportedInFixedForms) {
    constexpr auto level = EventLevel::Level_2;
    EXPECT_EQ(ReportDataCreator::CreateReportJson("e", "f", "x", level), R"({"eventName":"e","data":{"f":"x"},"level":2})");
    // A blank field name leaves data empty instead of making a key of it.
    EXPECT_EQ(ReportDataCreator::CreateReportJson("e", " ", "x", level), R"({"eventName":"e","data":{},"level":2})");
    // Read in pairs: the second "a" replaces 5 with true but keeps its place, 7 becomes the key
    // "7", null becomes an empty text, and "left" has no value and is dropped. The level isn't
    // written.
    EXPECT_EQ(ReportDataCreator::CreateDataReportJson({"a", 5, 7, 1.5f, "a", true, "n", JsonValue(), "left"}, level),
              R"({"a":true,"7":1.5,"n":""})");

    KVItems items;
    items["none"] = JsonValue();
    items["flag"] = true;
    items["long"] = int64_t{1} << 40;
    items["list"] = JsonList{1, 2};
    // Trackers get simple values: null becomes 1, a flag and a list become text, and 1 shifted by
    // 40, which is 1099511627776, stays a number.
    EXPECT_EQ(JsonValue(KVItemsExtension::ToTrackDictionaryData(items)).ToJson(),
              R"({"none":1,"flag":"true","long":1099511627776,"list":"[1,2]"})");
}

// Each overload writes its own word, so a line shows which of them ShuShu chose. A missing text is
// written as "none" to tell it from an empty one.
struct EventCaller : IShuShuDotEventCaller {
    std::vector<std::string> events;
    void ShuShuDotEvent(const std::string& event, const std::string&, const std::optional<std::string>& text,
                        EventLevel level) override {
        events.push_back(fmt::format("{} text {} {}", event, text.value_or("none"), static_cast<int>(level)));
    }
    void ShuShuDotEvent(const std::string& event, const std::string&, float value, EventLevel) override {
        events.push_back(fmt::format("{} float {}", event, value));
    }
    void ShuShuDotEvent(const std::string& event, const std::string&, int value, EventLevel level) override {
        events.push_back(fmt::format("{} int {} {}", event, value, static_cast<int>(level)));
    }
    void ShuShuDotEvent(const std::string& event, const JsonList& list, EventLevel) override {
        events.push_back(fmt::format("{} list {}", event, list.size()));
    }
};

TEST(SdkMessagesTest, TrackersGetAnEmptyTextAsOne) {
    const auto caller = std::make_shared<EventCaller>();
    const ShuShu tracker(caller);
    // An empty text goes to the int overload as 1, and level 0 arrives there. A missing text stays
    // a text and keeps its level 3.
    tracker.DotEvent("a", "f", "", EventLevel::Level_3);
    tracker.DotEvent("b", "f", std::nullopt, EventLevel::Level_3);
    tracker.DotEvent("c", "f", 1.5f, EventLevel::Level_3);
    tracker.DotEvent("d", {"k", 1}, EventLevel::Level_3);
    EXPECT_THAT(caller->events, testing::ElementsAre("a int 1 0", "b text none 3", "c float 1.5", "d list 2"));
    // Without a caller the event is dropped; the test passes if nothing is thrown.
    ShuShu(nullptr).DotEvent("e", "f", 1, EventLevel::Level_1);
}

TEST(SdkMessagesTest, NumbersMayComeAsAnotherKind) {
    EXPECT_EQ(Extension::ToOrbLong(5), 5);
    EXPECT_EQ(Extension::ToOrbLong("12"), 12);
    EXPECT_EQ(Extension::ToOrbInt(int64_t{7}), 7);
    EXPECT_EQ(Extension::ToOrbFloat(0.25), 0.25f);
    EXPECT_EQ(Extension::ToOrbDouble("-1.5e3"), -1500);
    EXPECT_TRUE(Extension::ToOrbBool(true));
    // Nothing is rounded or cut: null, digits followed by a letter, a fraction and a number beyond
    // 32 bits each throw.
    for (const JsonValue& unfit : {JsonValue(), JsonValue("12x"), JsonValue(1.5), JsonValue(int64_t{1} << 40)})
        EXPECT_THROW(Extension::ToOrbInt(unfit), std::invalid_argument) << unfit.ToJson();
    EXPECT_THROW(Extension::ToOrbBool("true"), std::invalid_argument);
}

TEST(SdkMessagesTest, EachReplyFindsItsCallOnce) {
    std::vector<std::string> heard;
    // The parameter is auto so that one helper fits handlers that get a number as well as sessions
    // that get a text.
    auto note = [&heard](const char* who) {
        return [&heard, who](auto size) { heard.push_back(fmt::format("{} {}", who, size)); };
    };

    const int64_t first = CallBackHandler::Make<GetCacheSizeResultHandler>(note("first")).id;
    const int64_t second = CallBackHandler::Make<GetCacheSizeResultHandler>(note("second")).id;
    EXPECT_EQ(second, first + 1);
    EXPECT_EQ(CallBackHandler::GetCallBackID(), second);
    // The replies come in reverse order to show that the id, not the order, finds the call. The
    // third Run meets an id already used and does nothing.
    CallBackHandler::Run(second, ResultData{2});
    CallBackHandler::Run(first, ResultData{1});
    CallBackHandler::Run(first, ResultData{3});
    EXPECT_THAT(heard, testing::ElementsAre("second 2", "first 1"));
    const int64_t third = CallBackHandler::Make<GetCacheSizeResultHandler>(nullptr).id;
    // The reply's type is checked even when there is no callback to receive it.
    EXPECT_THROW(CallBackHandler::Run(third, std::string("many")), std::bad_any_cast);

    heard.clear();
    const int64_t text = SessionItem::Make("share", "{}", note("text"))->SessionId;
    const int64_t killed = SessionItem::Make("share", "{}", note("killed"))->SessionId;
    const int64_t silent = SessionItem::Make("share", "{}", nullptr)->SessionId;
    SessionItem::KillSession(killed);
    // The killed session is gone before its reply, the silent one has no callback, and the second
    // reply to the first session finds nothing. The table is empty afterwards.
    for (const int64_t id : {text, killed, silent, text}) SessionItem::Invoke(id, "done");
    EXPECT_THAT(heard, testing::ElementsAre("text done"));
    EXPECT_TRUE(SessionItem::SessionsMap.empty());
}

TEST(SdkMessagesTest, ABrokenReplyEndsOnlyItsOwnCall) {
    std::vector<std::string> names;
    auto bind = [&] {
        return SessionInvoker::Bind<ZUR::Model::User>([&](const ZUR::Model::User& user) { names.push_back(user.name); }).Session;
    };
    // The broken call is answered first, so the name read from the second reply shows that the
    // failure did no harm to it.
    const int64_t broken = bind(), good = bind();
    LogCapture log;
    for (const auto& [id, reply] : {std::pair{broken, R"({"name":"Bo","token":["s3cret"]})"}, {good, R"({"name":"Ann"})"}}) {
        // The id and the reply come separately. ReceiveSession names the call, and the next Invoke
        // uses that up.
        SessionInvoker::ReceiveSession(id);
        SessionInvoker::Invoke(reply);
        SessionInvoker::Invoke(reply);  // nobody has said for whom
    }
    EXPECT_THAT(names, testing::ElementsAre("Ann"));
    // A token that is a list can't be read as text. That gives one log line, which must not repeat
    // what the reply contained.
    EXPECT_EQ(log.Count("can't be read"), 1);
    EXPECT_EQ(log.Count("s3cret"), 0);
}

}  // namespace
}  // namespace game
