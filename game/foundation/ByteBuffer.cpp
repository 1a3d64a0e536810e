/*
 * Moves the bytes to a bigger array and back to the first.
 */
#include "game/foundation/ByteBuffer.h"

#include <utility>

namespace game {

// The capacity must be at least `count`, or the copy overruns.
void ByteBuffer::Grow(size_t capacity) {
    Bytes bigger(capacity);
    if (count > 0) std::memcpy(bigger.data(), arr.data(), count);
    if (initialArray.empty()) initialArray.swap(arr);
    arr = std::move(bigger);
}

void ByteBuffer::Clear() {
    count = 0;
    if (!initialArray.empty()) arr = std::exchange(initialArray, {});
}

}  // namespace game
