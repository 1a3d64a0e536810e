// Elements by position. A write behind the end makes room; a read there gives an empty element.
#pragma once

#include <algorithm>
#include <cstddef>
#include <utility>
#include <vector>

namespace game {

template <class T>
class FixedArray {
public:
    explicit FixedArray(int length) : StartCapacity(length), values(length) {}

    // Does nothing at a negative position.
    void Set(int position, T value) {
        if (position < 0) return;
        auto index = static_cast<size_t>(position);
        size_t length = std::max<size_t>(1, values.size());
        while (length <= index) length *= 2;
        values.resize(length);
        values[index] = std::move(value);
    }
    T Get(int position) const { return position >= 0 && position < Length() ? values[position] : T(); }
    T operator[](int position) const { return Get(position); }
    int Length() const { return static_cast<int>(values.size()); }

    int StartCapacity;

private:
    std::vector<T> values;
};

}  // namespace game
