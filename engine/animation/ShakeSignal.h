// ShakeSignal: a small irregular motion that repeats without a seam.
#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Fields.h"
#include "engine/core/Math.h"

namespace engine {

// What is added to a camera's place, along and about its own axes.
struct Shake {
    Vector3 offset{0};
    Vector3 degrees{0};

    Shake& operator+=(const Shake& other) {
        offset += other.offset;
        degrees += other.degrees;
        return *this;
    }
    Shake operator*(float gain) const { return {offset * gain, degrees * gain}; }
};

class ShakeSignal final : public Asset {
public:
    float duration = 1;  // seconds until it repeats
    int swings = 5;      // back and forth in that time
    Vector3 offset{0};   // how far it goes, in units
    Vector3 degrees{0};  // how far it turns
    FIELDS(duration, swings, offset, degrees)

    Shake At(double seconds) const;

    std::string KindName() const override { return "ShakeSignal"; }
};

}  // namespace engine
