/*
 * Tests three small containers: tables searched by key, an array that grows on writing, and a list
 * of at most four integers. The tables and the array answer a bad index with zero or null, while
 * most of the list's methods throw, so its tests compare messages.
 */
#include <gtest/gtest.h>

#include "game/foundation/tools/FixedArray.h"
#include "game/foundation/tools/KeyTable.h"
#include "game/foundation/tools/List_int.h"

namespace game {
namespace {

using Text = const char*;

TEST(KeyTable, FindsTheFirstOfAKey) {
    ShortKeyTable<Text> table(5);
    EXPECT_EQ(table.Get(3), nullptr);
    EXPECT_EQ(table.Remove(3, 0), -1);
    for (Text text : {"a", "b", "c", "d", "e", "f"}) table.Add(3, text);
    // The sixth entry does not fit the capacity of 5, which doubles.
    EXPECT_EQ(table.Capacity(), 10);
    EXPECT_STREQ(table.Get(3), "a");

    EXPECT_EQ(table.Remove(3, 0), 0);
    EXPECT_STREQ(table.Get(3), "b");
    table.Add(0, "zero");
    EXPECT_EQ(table.Get(0), nullptr);  // the emptied slot stands before it
    EXPECT_TRUE(table.ContainsKey(0));
    EXPECT_EQ(table.count, 7);

    // Fills the slot emptied by Remove instead of adding one, so the count stays 7. With slot 0
    // taken by key 8, the search for key 0 reaches "zero".
    table.AddOrReuse(8, "again");
    EXPECT_EQ(table.KeyAt(0), 8);
    EXPECT_EQ(table.count, 7);
    EXPECT_STREQ(table.Get(0), "zero");
    for (int outside : {-1, 7}) {
        EXPECT_EQ(table.KeyAt(outside), 0);
        EXPECT_EQ(table.ValueAt(outside), nullptr);
    }
}

TEST(KeyTable, GrowsFromNothing) {
    IntKeyTable<Text> table(0);
    // 65537 is 65536 + 1 and would equal the key 1 if keys were cut to 16 bits. The start capacity
    // of 0 cannot grow by doubling alone.
    table.Add(65537, "a");
    table.AddOrReuse(1, "b");
    EXPECT_STREQ(table.Get(1), "b");
    EXPECT_STREQ(table.Get(65537), "a");
}

TEST(FixedArray, GrowsWhenWrittenBehindItsEnd) {
    FixedArray<Text> array(20);
    array.Set(19, "a");
    EXPECT_EQ(array.Length(), 20);
    EXPECT_EQ(array[20], nullptr);
    array.Set(40, "b");
    // Index 40 needs a length of at least 41; the array gets 80, twice the index, just as index 2
    // gives 4 below.
    EXPECT_EQ(array.Length(), 80);
    array.Set(-1, "c");
    EXPECT_EQ(array[-1], nullptr);
    EXPECT_STREQ(array[19], "a");
    EXPECT_STREQ(array[40], "b");

    FixedArray<Text> empty(0);
    empty.Set(2, "a");
    EXPECT_EQ(empty.Length(), 4);
}

// Catches the named type and what derives from it; another exception passes through and fails the
// test.
template <class Error, class Action>
std::string MessageOf(Action action) {
    try {
        action();
    } catch (const Error& error) {
        return error.what();
    }
    return "nothing thrown";
}

TEST(ListOfIntegers, HoldsItsFewElementsInOrder) {
    Vantor::Collections::List_int_4 list;
    for (int value : {7, 8, 9}) list.Add(value);
    // The index is refused before anything moves, and the message names the last valid index, 2
    // for three elements.
    EXPECT_EQ(MessageOf<std::out_of_range>([&] { list.Insert(4, 1); }), "Index out of range 4 max 2");
    list.Insert(0, 6);
    EXPECT_EQ(MessageOf<std::runtime_error>([&] { list.Add(1); }), "List full 4");
    list.RemoveAt(1);
    EXPECT_EQ(list.Count(), 3);
    EXPECT_EQ(list[0], 6);
    EXPECT_EQ(list[1], 8);
    EXPECT_EQ(list[2], 9);

    list.Clear();
    // Set behind the count neither throws nor adds an element: reading index 3 afterwards still
    // reports a maximum of -1, that of an empty list.
    list.Set(3, 5);
    list.Set(4, 5);
    list.Set(-1, 5);
    EXPECT_EQ(MessageOf<std::out_of_range>([&] { (void)list[3]; }), "Index out of range 3 max -1");
    for (int value : {1, 2, 3}) list.Add(value);
    EXPECT_EQ(MessageOf<std::out_of_range>([&] { list.RemoveAt(3); }), "Index out of range 3 max 2");
}

}  // namespace
}  // namespace game
