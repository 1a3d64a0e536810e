// Lists of up to 4 or 16 integers that lie in the list itself.
#pragma once

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <stdexcept>

namespace Vantor::Collections {

template <uint8_t Maximum>
class List_int {
public:
    static constexpr int MaxCount = Maximum;

    int Count() const { return count; }
    int operator[](int position) const {
        // In an empty list the last position is -1, so any read throws.
        Check(position, count - 1);
        return values[position];
    }
    // Any of the slots, whatever the count. Does nothing elsewhere.
    void Set(int position, int value) {
        // The count stays as it is, so a value written behind the end isn't readable through the
        // operator, and an Add that reaches its slot overwrites it.
        if (position >= 0 && position < MaxCount) values[position] = value;
    }

    void Add(int value) { Insert(count, value); }
    void Insert(int position, int value) {
        if (count == MaxCount) throw std::runtime_error(fmt::format("List full {}", count));
        // The position just behind the last element is allowed too; that is how Add appends.
        Check(position, count);
        // Copied from the back, since the ranges overlap and a forward copy would overwrite
        // elements not yet moved.
        std::copy_backward(values.begin() + position, values.begin() + count, values.begin() + count + 1);
        values[position] = value;
        count++;
    }
    void RemoveAt(int position) {
        Check(position, count - 1);
        std::copy(values.begin() + position + 1, values.begin() + count, values.begin() + position);
        values[--count] = 0;
    }
    void Clear() {
        // Clears the used slots only; what Set wrote behind them stays.
        std::fill_n(values.begin(), count, 0);
        count = 0;
    }

private:
    void Check(int position, int last) const {
        if (position < 0 || position > last)
            throw std::out_of_range(fmt::format("Index out of range {} max {}", position, count - 1));
    }

    uint8_t count = 0;
    std::array<int32_t, Maximum> values{};
};

using List_int_4 = List_int<4>;
using List_int_16 = List_int<16>;

}  // namespace Vantor::Collections
