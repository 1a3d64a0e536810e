/*
 * Evaluates a curve through keys sorted by time. Two neighbours are joined by a cubic that meets
 * their values and slopes; outside the keys the nearest value holds.
 */
#include "engine/core/Curve.h"

#include <algorithm>
#include <cmath>

namespace engine {

Curve::Curve(std::vector<Key> unordered) : keys(std::move(unordered)) {
    std::ranges::stable_sort(keys, {}, &Key::time);
}

Curve Curve::Linear(float fromTime, float fromValue, float toTime, float toValue) {
    float slope = toTime == fromTime ? 0 : (toValue - fromValue) / (toTime - fromTime);
    return Curve({{fromTime, fromValue, slope, slope}, {toTime, toValue, slope, slope}});
}

Curve Curve::EaseInOut() {
    return Curve({{0, 0, 0, 0}, {1, 1, 0, 0}});
}

Curve Curve::EaseOut() {
    // Starts with slope 2 and ends flat, so halfway it is already at 0.75.
    return Curve({{0, 0, 2, 2}, {1, 1, 0, 0}});
}

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    // The first key later than `time`, so `length` below is never 0, even where two keys share a
    // time.
    auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) return keys.front().value;
    if (next == keys.end()) return keys.back().value;

    const Key &from = next[-1], &to = *next;
    // An infinite slope on either side makes a step: the earlier value holds until the next key.
    if (!std::isfinite(from.slopeOut) || !std::isfinite(to.slopeIn)) return from.value;
    float length = to.time - from.time;
    float t = (time - from.time) / length, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * length * from.slopeOut + (3 * t2 - 2 * t3) * to.value +
           (t3 - t2) * length * to.slopeIn;
}

float Curve::Length() const {
    return keys.empty() ? 0 : keys.back().time;
}

}  // namespace engine
