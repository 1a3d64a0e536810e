// WechatH5Audio: the player in a container that knows at once how large its cache is.
#pragma once

#include "game/sdk/audio/ContainerH5Audio.h"

namespace game {

class WechatH5Audio : public ContainerH5Audio {
public:
    int64_t GetCacheSize() { return _talmekToJs->JS_GetCacheSize(); }  // bytes
    void GetCacheSizeAsync(std::function<void(int64_t)> complete) override {
        if (complete) complete(GetCacheSize());
    }
};

}  // namespace game
