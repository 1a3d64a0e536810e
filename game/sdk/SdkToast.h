// SdkToast: a short note over everything.
#pragma once

#include "game/sdk/OrvaneSdk.h"

namespace game {

class SdkToast {
public:
    // The result is its number.
    static int Toast(const std::string& text, bool blocksRaycasts, float seconds) {
        return OrvaneSdk::Instance().ShowToast(text, blocksRaycasts, seconds);
    }
};

}  // namespace game
