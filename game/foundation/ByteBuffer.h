// A growing array of bytes. Users may read and patch the first `count` bytes of `arr`, and set `count` back.
#pragma once

#include <cstdint>
#include <cstring>
#include <span>
#include <vector>

namespace game {

using Bytes = std::vector<uint8_t>;

class ByteBuffer {
public:
    explicit ByteBuffer(int capacity) : arr(static_cast<size_t>(capacity)) {}

    void Append(std::span<const uint8_t> source) {
        if (arr.size() < count + source.size()) Grow(2 * (count + source.size()));
        if (!source.empty()) std::memcpy(arr.data() + count, source.data(), source.size());
        count += static_cast<int>(source.size());
    }
    void AppendRange(const Bytes& source, int offset, int n) { Append(std::span(source).subspan(offset, n)); }
    void AppendByte(uint8_t byte) {
        if (arr.size() < count + 1u) Grow(4 * (count + 1u));
        arr[count++] = byte;
    }
    // For n bytes that were written into `arr` behind the others.
    void AddCount(int n) { count += n; }

    void Grow(size_t capacity);
    Bytes ToArray() const { return Bytes(arr.begin(), arr.begin() + count); }
    // Goes back to the first array, whatever the buffer had grown to.
    void Clear();

    Bytes arr;
    int count = 0;

private:
    Bytes initialArray;  // waits here while a bigger one is in use
};

}  // namespace game
