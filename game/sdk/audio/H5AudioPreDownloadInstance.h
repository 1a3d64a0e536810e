// H5AudioPreDownloadInstance: several downloads, of which one word is given: when the last has come, or the first has failed.
#pragma once

#include <set>

#include "game/sdk/audio/IOrvaneH5Audio.h"

namespace game {

// Crosses off each address that arrives and lets go of both callbacks before it calls one, so
// later words from the other downloads reach nobody.
class H5AudioPreDownloadInstance {
public:
    // Duplicates fall together in the set: a, b, a waits for two. `urls` must not be empty, as no
    // download would then report back.
    H5AudioPreDownloadInstance(const H5AudioUrls& urls, SdkAction success, SdkFailure fail)
        : _success(std::move(success)), _fail(std::move(fail)), _downloading(urls.begin(), urls.end()) {}

    void OnDownloadTaskSuccess(const std::string& url) {
        _downloading.erase(url);
        if (_downloading.empty()) InvokeSuccess();
    }
    void OnDownloadTaskFail(const std::string& error) {
        _downloading.clear();
        InvokeFail(error);
    }

private:
    void InvokeSuccess() {
        // Taken out first, so a callback that leads back here finds none to call again.
        const SdkAction success = std::move(_success);
        Complete();
        if (success) success();
    }
    void InvokeFail(const std::string& error) {
        const SdkFailure fail = std::move(_fail);
        Complete();
        if (fail) fail(error);
    }
    void Complete() {
        _success = nullptr;
        _fail = nullptr;
    }

    SdkAction _success;
    SdkFailure _fail;
    std::set<std::string> _downloading;
};

}  // namespace game
