// Tables of a handful of entries with a number as key, looked up from the first slot on.
//
// An element is something that can be empty: a pointer, most often. Nothing stops two entries with one key; the first
// one is found.
#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <utility>
#include <vector>

namespace game {

template <class Key, class T>
class KeyTable {
public:
    explicit KeyTable(int capacity) : StartCapacity(capacity), keys(capacity), values(capacity) {}

    void Add(Key key, T value) {
        if (count >= Capacity()) Resize(std::max(1, 2 * Capacity()));
        keys[count] = key;
        values[count++] = std::move(value);
    }
    // Into the first empty slot, else as a new one.
    void AddOrReuse(Key key, T value) {
        auto end = values.begin() + count;
        auto free = std::find(values.begin(), end, T());
        if (free == end) return Add(key, std::move(value));
        keys[free - values.begin()] = key;
        *free = std::move(value);
    }

    // Empty when there is no such key.
    T Get(Key key) const { return ValueAt(PositionOf(key)); }
    bool ContainsKey(Key key) const { return PositionOf(key) >= 0; }
    // Empties the slot, which stays in use under the replacement key. Its position, or -1.
    int Remove(Key key, Key replacement) {
        int position = PositionOf(key);
        if (position < 0) return -1;
        keys[position] = replacement;
        values[position] = T();
        return position;
    }

    // 0 and empty outside of 0 to count - 1.
    Key KeyAt(int position) const { return IsUsed(position) ? keys[position] : Key(); }
    T ValueAt(int position) const { return IsUsed(position) ? values[position] : T(); }
    int Count() const { return count; }
    int Capacity() const { return static_cast<int>(keys.size()); }

    int StartCapacity;
    int count = 0;  // slots in use, the emptied ones included

private:
    bool IsUsed(int position) const { return position >= 0 && position < count; }
    int PositionOf(Key key) const {
        auto end = keys.begin() + count;
        auto found = std::find(keys.begin(), end, key);
        return found == end ? -1 : static_cast<int>(found - keys.begin());
    }
    void Resize(int capacity) {
        keys.resize(capacity);
        values.resize(capacity);
    }

    std::vector<Key> keys;
    std::vector<T> values;
};

template <class T>
using ShortKeyTable = KeyTable<int16_t, T>;
template <class T>
using IntKeyTable = KeyTable<int32_t, T>;

}  // namespace game
