// H5AudioDownloadTask: a download that is under way, and all who wait for it.
#pragma once

#include <string>

#include "game/sdk/SdkEvent.h"

namespace game {

struct H5AudioDownloadTask {
    SdkEvent<> OnSuccessEvent;
    SdkEvent<const std::string&> OnFailEvent;  // with what went wrong

    // At the end of its life: once.
    void InvokeComplete(bool success, const std::string& error) const {
        success ? OnSuccessEvent.Invoke() : OnFailEvent.Invoke(error);
    }
};

}  // namespace game
