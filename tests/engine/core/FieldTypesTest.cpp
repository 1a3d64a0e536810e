/*
 * Checks that the field lists declared with FIELDS are enough to copy a record, to find its fields
 * and to set them without knowing their C++ types. Runner gathers many kinds of fields for this.
 * RecordTypeOf gives its description, whose fields each lead to a ValueType with the operations
 * for that kind, and these work on plain addresses.
 */
#include "engine/core/FieldTypes.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

ENGINE_ENUM(Lane, uint8_t, Left = 1, Middle = 2, Right = 4)

struct Picture final : Asset {
    std::string KindName() const override { return "Picture"; }
};
struct Sound final : Asset {
    std::string KindName() const override { return "Sound"; }
};
// A base and a derived type, so that a reference to a Tree can be offered an object that is too
// general.
struct Thing : Object {};
struct Tree : Thing {};

struct Settings {
    int speed = 3;
    std::shared_ptr<Settings> next;
    FIELDS(speed, next)
};
struct Base {
    std::string name;
    FIELDS(name)
};
struct Runner : Base {
    Lane lane = Lane::Left;
    Flags<Lane> lanes;
    std::vector<Settings> modes;
    std::array<float, 2> range{};
    std::shared_ptr<Settings> first, second;
    std::shared_ptr<Picture> picture;
    Ref<Tree> tree;
    Curve curve;
    Vector3 place{0};
    // Not in the list below, so neither copying nor Find knows of it.
    int unsaved = 0;
    FIELDS_OF(Base, lane, lanes, modes, range, first, second, picture, tree, curve, place)
};

TEST(TypesTest, CopiesAllFieldsAndEachSharedRecordOnce) {
    Tree tree;
    Runner from;
    from.name = "runner";
    from.lane = Lane::Right;
    from.lanes.Set(Lane::Middle);
    from.modes.resize(2);
    from.modes[1].speed = 9;
    from.range = {1, 2};
    from.first = from.second = std::make_shared<Settings>();
    from.first->next = from.first;  // a circle
    from.first->speed = 5;
    from.picture = std::make_shared<Picture>();
    from.tree = &tree;
    from.curve = Curve::EaseInOut();
    from.place = {1, 2, 3};
    from.unsaved = 7;

    Runner to;
    // The target starts out different, so the copy has to shorten a list and replace a record, not
    // only fill empty fields.
    to.modes.resize(5);
    to.second = std::make_shared<Settings>();
    CopyRecord(&to, &from, RecordTypeOf<Runner>());
    EXPECT_EQ(to.name, "runner");
    EXPECT_EQ(to.lane, Lane::Right);
    EXPECT_TRUE(to.lanes.Has(Lane::Middle) && !to.lanes.Has(Lane::Left));
    ASSERT_EQ(to.modes.size(), 2u);
    EXPECT_EQ(to.modes[1].speed, 9);
    EXPECT_EQ(to.range, from.range);
    // A shared record is copied into a new one, but only once: both fields lead to the same copy,
    // and its circle closes on the copy, not on the original.
    EXPECT_NE(to.first, from.first);
    EXPECT_EQ(to.first, to.second);
    EXPECT_EQ(to.first->next, to.first);
    EXPECT_EQ(to.first->speed, 5);
    // Assets and objects are not copied: both runners refer to the same ones.
    EXPECT_EQ(to.picture, from.picture);
    EXPECT_EQ(to.tree, &tree);
    EXPECT_EQ(to.curve, from.curve);
    EXPECT_EQ(to.place, from.place);
    EXPECT_EQ(to.unsaved, 0);

    // Each record in a circle owns itself, so its count would never reach zero and it would leak.
    from.first->next = to.first->next = nullptr;
}

TEST(TypesTest, KnowsItsFields) {
    const RecordType& type = RecordTypeOf<Runner>();
    EXPECT_EQ(type.fields.front().name, "name");  // the base's come first
    EXPECT_EQ(type.Find("unsaved"), nullptr);
    Runner runner;
    // In gives the address of the field within the given record.
    EXPECT_EQ(type.Find("place")->In(&runner), &runner.place);
    EXPECT_EQ(type.Find("lane")->type->kind, ValueKind::Enum);
    EXPECT_EQ(type.Find("lanes")->type->kind, ValueKind::Flags);
    // The only signed number is `speed` in the nested Settings, so Holds has to look inside lists
    // and records.
    for (ValueKind kind : {ValueKind::ObjectRef, ValueKind::Signed, ValueKind::Record}) EXPECT_TRUE(type.Holds(kind));
    EXPECT_FALSE(RecordTypeOf<Settings>().Holds(ValueKind::ObjectRef));  // and ends, though it refers to itself
}

TEST(TypesTest, RefusesWhatDoesNotFit) {
    const RecordType& type = RecordTypeOf<Runner>();
    Runner runner;
    Thing thing;
    Tree tree;
    const ValueType& picture = *type.Find("picture")->type;
    EXPECT_FALSE(picture.setAsset(&runner.picture, std::make_shared<Sound>()));
    EXPECT_TRUE(picture.setAsset(&runner.picture, std::make_shared<Picture>()));
    EXPECT_TRUE(runner.picture);
    // Null fits any kind of asset and empties the field.
    EXPECT_TRUE(picture.setAsset(&runner.picture, nullptr));
    const ValueType& reference = *type.Find("tree")->type;
    EXPECT_FALSE(reference.setObject(&runner.tree, &thing));
    EXPECT_TRUE(reference.setObject(&runner.tree, &tree));
    EXPECT_EQ(reference.object(&runner.tree), &tree);
    // An array has a fixed size and refuses another one, while a vector takes it.
    EXPECT_FALSE(type.Find("range")->type->resize(&runner.range, 3));
    EXPECT_TRUE(type.Find("modes")->type->resize(&runner.modes, 3));
}

}  // namespace
}  // namespace engine
