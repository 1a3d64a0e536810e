// ClientConfigIntValues: whole numbers that the server sets.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(ClientConfigIntKey, int32_t, None, BitValues1, Unused2, MAX)

// The bits of BitValues1.
ENGINE_ENUM(ClientConfigFlag, int32_t, None = 0, promoCodesDisabled = 4, facebookLoginDisabled = 8, googleLoginDisabled = 16,
            adsDisabled = 32, iapDisabled = 64, analyticsDisabled = 128, appsflyerDisabled = 256, isRerodizEnabled = 512,
            isHolidayOnGoing = 1024)

class ClientConfigIntValues {
public:
    std::vector<int32_t> values;  // by key

    // Growing forgets the old values, for new ones follow.
    void EnsureCapacity(int count) {
        if (static_cast<int>(values.size()) < count) values.assign(count, 0);
    }
    // Does nothing outside the capacity.
    void SetValue(int index, int value) {
        if (index >= 0 && index < static_cast<int>(values.size())) values[index] = value;
    }
};

}  // namespace game
