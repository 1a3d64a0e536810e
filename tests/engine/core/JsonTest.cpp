/*
 * Reads JSON into records whose fields are listed with FIELDS, writes them back, and checks the
 * free-form JsonValue beside them. Settings holds a field of each supported sort with a default
 * that is mostly not zero, so a test can tell a field left alone from one that was cleared. A text
 * is laid over an existing record: what it names changes and the rest stays. Wrong input ends in a
 * JsonError whose message carries the path to the field.
 */
#include "engine/core/Json.h"

#include <gmock/gmock.h>

#include <limits>

#include "engine/core/JsonValue.h"
#include "engine/core/Log.h"

namespace engine {
namespace {

// Town follows None and so is 0, while Harbour jumps to 7. A name read as its position in the list
// would therefore give the wrong number.
ENGINE_ENUM(Site, int16_t, None = -1, Town, Harbour = 7)
ENGINE_ENUM(Feature, uint32_t, Rain = 1, Wind = 2, Snow = 1u << 31)

class Picture final : public Asset {
public:
    std::string KindName() const override { return "Picture"; }
};

struct Weight {
    float value = 100;
    int steps = 3;
    FIELDS(value, steps)
};

// What a prize unlocks depends on its kind.
struct Prize {
    std::string kind;
    int value = 0;
    FIELDS(kind, value)
    const EnumNames* NamesOfNumbers() const { return kind == "site" ? &NamesOf(Site()) : nullptr; }
};

// The order in FIELDS is also the order in the written text, which the round trip test checks by
// its beginning. Changing the defaults here changes what several tests expect.
struct Settings {
    int8_t tiny = 1;
    uint64_t large = 2;
    int64_t exact = 3;
    bool on = false;
    float speed = 4;
    double precise = 5;
    std::string title = "old";
    Vector3 place{1, 2, 3};
    Quaternion turn = NoRotation;
    Color tint;
    Color32 bytes;
    Site site = Site::Town;
    Flags<Feature> features;
    Curve curve;
    Weight weight;
    std::shared_ptr<Weight> shared;
    // Two elements unlike a default Weight, so that a list read over them shows whether the old
    // elements shine through.
    std::vector<Weight> weights = {{1, 1}, {2, 2}};
    std::vector<uint8_t> data;
    std::array<int, 2> pair{};
    std::shared_ptr<Picture> picture;
    std::vector<std::shared_ptr<Picture>> pictures;
    JsonValue free;
    FIELDS(tiny, large, exact, on, speed, precise, title, place, turn, tint, bytes, site, features, curve, weight, shared,
           weights, data, pair, picture, pictures, free)
};

TEST(Json, OverwritesOnlyWhatTheTextNames) {
    Settings settings;
    // Nested records are merged too: place starts as (1, 2, 3) and only its y is named, which
    // gives (1, 5, 3). The unknown member is passed over without an error.
    OverwriteFromJson(settings, R"({ "tiny": 7, "weight": { "steps": 9 }, "place": { "y": 5 }, "unknown": [1] })");
    EXPECT_EQ(settings.tiny, 7);
    EXPECT_EQ(settings.weight.steps, 9);
    EXPECT_EQ(settings.weight.value, 100);
    EXPECT_EQ(settings.place, Vector3(1, 5, 3));
    EXPECT_EQ(settings.title, "old");
    EXPECT_EQ(settings.weights.size(), 2u);
}

TEST(Json, NewElementsStartFromTheirDefaults) {
    Settings settings;
    // The list replaces the old one instead of merging with it. Its first element gets steps 3
    // from Weight's default, not the 1 that the old first element held. The empty object is enough
    // to create the shared record, which was null.
    OverwriteFromJson(settings, R"({ "weights": [{ "value": 5 }, {}, {}], "shared": {} })");
    ASSERT_EQ(settings.weights.size(), 3u);
    EXPECT_EQ(settings.weights[0].value, 5);
    EXPECT_EQ(settings.weights[0].steps, 3);
    EXPECT_EQ(settings.weights[1].value, 100);
    ASSERT_TRUE(settings.shared);
    EXPECT_EQ(settings.shared->steps, 3);
}

TEST(Json, TakesEachFormOfAValue) {
    Settings settings;
    // The features join as 1 | 1 << 31 = 0x80000001. The last two digits of the tint are its
    // alpha, while a list of three bytes gets alpha 255. The first curve key leaves with the slope
    // to its neighbour, (1 - 0) / (0.5 - 0) = 2, and the middle key is level, like the line from
    // (0, 0) to (1, 0).
    OverwriteFromJson(settings, R"({
        "site": "Harbour", "features": ["Rain", "Snow"], "tint": "#FF000000", "bytes": [1, 2, 3],
        "turn": [0, 90, 0], "data": [0, 255, true], "curve": [[0, 0], [0.5, 1], [1, 0]] })");
    EXPECT_EQ(settings.site, Site::Harbour);
    EXPECT_EQ(settings.features.bits, 0x80000001u);
    EXPECT_EQ(settings.tint, (Color{1, 0, 0, 0}));
    EXPECT_EQ(settings.bytes, (Color32{1, 2, 3, 255}));
    EXPECT_NEAR((settings.turn * Forward).x, 1, 1e-6);
    EXPECT_EQ(settings.data, (std::vector<uint8_t>{0, 255, 1}));
    EXPECT_EQ(settings.curve.Keys()[0].slopeOut, 2);
    EXPECT_EQ(settings.curve.Keys()[1].slopeIn, 0);

    // This goes over the result of the first text, so tint keeps red 1 and alpha 0 and only green
    // changes. A number is taken for an enum even if no name belongs to it, as 5 here. Infinity
    // has no number form in JSON and is given as the string "inf".
    OverwriteFromJson(settings, R"({ "site": 5, "features": 2, "tint": { "g": 0.5 }, "curve": [[0, 0, "inf"]] })");
    EXPECT_EQ(static_cast<int>(settings.site), 5);
    EXPECT_EQ(settings.features, Feature::Wind);
    EXPECT_EQ(settings.tint, (Color{1, 0.5f, 0, 0}));
    EXPECT_EQ(settings.curve.Keys()[0].slopeOut, std::numeric_limits<float>::infinity());
}

TEST(Json, TakesNamesForNumbersWhereTheRecordHasSome) {
    Prize prize;
    // The kind has to be in the record before the value is read, since NamesOfNumbers looks at it
    // to choose the names.
    OverwriteFromJson(prize, R"({ "kind": "site", "value": "Harbour" })");
    EXPECT_EQ(prize.value, 7);
    // This text has no kind, so the "site" left by the first one still counts. Plain numbers stay
    // allowed beside the names.
    OverwriteFromJson(prize, R"({ "value": 3 })");
    EXPECT_EQ(prize.value, 3);
    // Names must match in their case, and with the kind "coins" there are no names at all. Neither
    // failure touches the value.
    EXPECT_THROW(OverwriteFromJson(prize, R"({ "value": "harbour" })"), JsonError);
    EXPECT_THROW(OverwriteFromJson(prize, R"({ "kind": "coins", "value": "Harbour" })"), JsonError);
    EXPECT_EQ(prize.value, 3);
}

TEST(Json, SurvivesWritingAndReading) {
    // The values sit at the edges of their types. 2^53 + 1 is the first whole number that a double
    // cannot hold, so a detour through double would show up as 9007199254740992.
    Settings settings;
    settings.tiny = -128;
    settings.large = std::numeric_limits<uint64_t>::max();
    settings.exact = (1LL << 53) + 1;
    settings.on = true;
    settings.speed = -std::numeric_limits<float>::infinity();
    settings.precise = std::numeric_limits<double>::quiet_NaN();
    settings.title = "\"\n\\ Größe \x01";
    settings.place = {0.1f, 1e-30f, std::numeric_limits<float>::max()};
    settings.turn = AngleAxis(30, Up);
    settings.site = Site::None;
    settings.curve = Curve::EaseInOut();
    settings.shared = std::make_shared<Weight>(Weight{0.3f, 4});
    settings.picture = std::make_shared<Picture>();
    settings.free = JsonList{1, "two"};

    std::string text = ToJson(settings);
    Settings read;
    OverwriteFromJson(read, text);
    EXPECT_EQ(read.exact, settings.exact);
    EXPECT_EQ(read.speed, settings.speed);
    // NaN is unequal to itself, so an ordinary comparison would fail even after a correct reading.
    EXPECT_TRUE(std::isnan(read.precise));
    EXPECT_EQ(read.place, settings.place);
    EXPECT_EQ(read.title, settings.title);
    EXPECT_EQ(read.curve, settings.curve);
    EXPECT_EQ(read.shared->value, 0.3f);
    // Writing the copy again must give the same text, which also covers the fields that are not
    // compared one by one.
    EXPECT_EQ(ToJson(read), text);
    EXPECT_THAT(text, testing::StartsWith(R"({"tiny":-128,"large":18446744073709551615,"exact":9007199254740993,"on":true,)"));
}

TEST(Json, RefusesWhatItCannotRead) {
    // Several numbers lie just outside their range: 128 for an int8_t, and 9223372036854775808,
    // which is one more than the largest int64_t. The path in a message counts elements from zero,
    // as in weights[1].steps for the second weight. The long run of brackets must meet the limit
    // on depth before recursion could use up the stack.
    const std::pair<std::string, std::string> cases[] = {
        {"", "parse error"},
        {"[]", "expected an object"},
        {R"({ "tiny": 1 )", "parse error"},
        {R"({ "tiny": 128 })", "tiny: expected a whole number from -128 to 127, not 128"},
        {R"({ "tiny": "7" })", "tiny: expected a whole number"},
        {R"({ "large": -1 })", "large: expected a whole number"},
        {R"({ "exact": 9223372036854775808 })", "exact: expected a whole number"},
        {R"({ "exact": 1.5 })", "exact: expected a whole number"},
        {R"({ "on": 1 })", "on: expected true or false"},
        {R"({ "speed": 1e300 })", "speed: expected a number that a float can hold"},
        {R"({ "place": [1, 2] })", "place: expected a list of 3 numbers"},
        {R"({ "place": [1, "x", 2] })", "place[1]: expected a number"},
        {R"({ "tint": "red" })", "tint: expected a colour"},
        {R"({ "site": "harbour" })", "site: expected one of None, Town, Harbour, not \"harbour\""},
        {R"({ "weights": [{}, { "steps": null }] })", "weights[1].steps: expected a whole number"},
        {R"({ "pair": [1] })", "pair: expected a list of 2 elements"},
        {std::string(100'000, '['), "more than 100 levels"},
    };
    // Each case starts from fresh settings, so a half-read text cannot influence the next one.
    // Only a part of the message is compared, and a text that is accepted counts as a failure.
    for (const auto& [text, message] : cases) {
        Settings settings;
        try {
            OverwriteFromJson(settings, text);
            ADD_FAILURE() << text;
        } catch (const JsonError& error) {
            EXPECT_THAT(error.what(), testing::HasSubstr(message));
        }
    }
}

TEST(Json, IgnoresReferencesInATextAndSaysSo) {
    Settings settings;
    // The same pointer is kept aside to prove that the reference in the text neither replaces nor
    // clears the picture.
    auto picture = settings.picture = std::make_shared<Picture>();
    LogCapture log;
    OverwriteFromJson(settings, R"({ "picture": "Sprites/Other.png" })");
    EXPECT_EQ(settings.picture, picture);
    EXPECT_EQ(log.Count("picture: "), 1);
}

TEST(JsonValue, KeepsKindsAndOrder) {
    JsonMap map;
    map["z"] = 1;
    map["a"] = int64_t(1) << 53 | 1;
    map["f"] = 1.5f;
    map["d"] = 2.0;
    map["list"] = JsonList{true, JsonValue(), "text"};
    map["record"] = std::make_shared<Weight>();
    // Setting a key again changes its value but keeps its first place, so z still leads the text.
    map["z"] = 2;
    std::string text = JsonValue(map).ToJson();
    EXPECT_EQ(text,
              R"({"z":2,"a":9007199254740993,"f":1.5,"d":2.0,"list":[true,null,"text"],"record":{"value":100.0,"steps":3}})");

    JsonValue read = JsonValue::FromJson(text);
    EXPECT_EQ(read.ToJson(), text);
    // Reading picks the kind by the look of the number: 2 fits an int32_t, 9007199254740993 needs
    // an int64_t, and 2.0 is a double because of its point. That is why writing keeps the ".0".
    const JsonMap& members = *read.As<JsonMap>();
    EXPECT_TRUE(members.Find("z")->As<int32_t>());
    EXPECT_TRUE(members.Find("a")->As<int64_t>());
    EXPECT_TRUE(members.Find("d")->As<double>());
    EXPECT_EQ(members.Find("missing"), nullptr);
    EXPECT_THROW(JsonValue::FromJson("{"), JsonError);
}

TEST(JsonValue, HasATextForm) {
    // The text form is not JSON: null is empty, truth values begin with a capital, strings have no
    // quotes and a whole float loses its ".0". Lists still come out as JSON.
    const std::pair<JsonValue, std::string> cases[] = {
        {{}, ""},
        {true, "True"},
        {false, "False"},
        {2, "2"},
        {"2", "2"},
        {1.0f, "1"},
        {0.1f, "0.1"},
        {0.1, "0.1"},
        {int64_t(1) << 40, "1099511627776"},
        {JsonList{1, 2}, "[1,2]"},
    };
    for (const auto& [value, text] : cases) EXPECT_EQ(value.Text(), text);
}

}  // namespace
}  // namespace engine
