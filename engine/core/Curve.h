// A curve through keys with slopes, cubic between them.
#pragma once

#include <vector>

namespace engine {

class Curve {
public:
    struct Key {
        float time = 0, value = 0;
        float slopeIn = 0, slopeOut = 0;  // may be infinite: the value then jumps at the next key
        bool operator==(const Key&) const = default;
    };

    Curve() = default;
    explicit Curve(std::vector<Key> keys);  // in any order

    static Curve Linear(float fromTime, float fromValue, float toTime, float toValue);
    static Curve EaseInOut();  // from (0, 0) to (1, 1)
    static Curve EaseOut();    // the same, fast at first: t (2 - t)

    // Outside the keys the value at the nearest end; without keys 0.
    float At(float time) const;
    // The time of the last key, 0 without keys.
    float Length() const;

    const std::vector<Key>& Keys() const { return keys; }
    bool operator==(const Curve&) const = default;

private:
    std::vector<Key> keys;  // by time
};

}  // namespace engine
