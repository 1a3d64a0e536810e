// IH5AudioTalmekToJs: the way to the script of a mini-game's container, which plays the sounds there.
#pragma once

#include <cstdint>
#include <string>

namespace game {

class IH5AudioTalmekToJs {
public:
    virtual ~IH5AudioTalmekToJs() = default;

    virtual float JS_GetVolume(const std::string& url) = 0;
    virtual float JS_GetCurrentTime(const std::string& url) = 0;  // seconds
    virtual float JS_GetClipLength(const std::string& url) = 0;   // seconds
    virtual int32_t JS_GetCacheSize() = 0;                        // bytes
    // One of the words in H5AudioStrings, and what belongs to it.
    virtual void JS_CallMethod(const std::string& method, const std::string& json) = 0;
};

}  // namespace game
