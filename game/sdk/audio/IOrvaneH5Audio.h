// IOrvaneH5Audio: sounds of the web. Each is known by its address, and is there once somebody uses it.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/Node.h"
#include "game/sdk/SdkCallbacks.h"

namespace game {

struct H5AudioPrepareData {
    std::string url;
    bool isLong = false;  // music, say
};

using H5AudioUrls = std::vector<std::string>;

class IOrvaneH5Audio : public Component {
public:
    // One of the two is called, once: when all are there, or when the first has failed.
    virtual void PreDownloadAudioFiles(const H5AudioUrls& urls, SdkAction success, SdkFailure fail) = 0;
    virtual void PrepareAudioInstance(const std::vector<H5AudioPrepareData>& options) = 0;
    virtual void GetCacheSizeAsync(std::function<void(int64_t bytes)> complete) = 0;
    // All but these.
    virtual void ClearCacheAudioFiles(const H5AudioUrls& ignores) = 0;

    virtual float GetVolume(const std::string& url) = 0;
    // Seconds.
    virtual float GetCurrentTime(const std::string& url) = 0;
    virtual float GetClipLength(const std::string& url) = 0;
    virtual void SetVolume(const std::string& url, float volume) = 0;
    virtual void SetLoop(const std::string& url, bool loop) = 0;
    virtual void Play(const std::string& url) = 0;
    virtual void Pause(const std::string& url) = 0;
    virtual void Stop(const std::string& url) = 0;
    virtual void Seek(const std::string& url, float position) = 0;
    virtual void Destroy(const std::string& url) = 0;

    // Music, which loops. There is one at a time.
    virtual void PlayBgm(const std::string& url) = 0;
    virtual void StopBgm() = 0;
};

}  // namespace game
