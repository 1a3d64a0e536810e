// VivoH5Audio: the player in a container whose script answers later how large its cache is.
#pragma once

#include "game/sdk/audio/ContainerH5Audio.h"

namespace game {

class VivoH5Audio final : public ContainerH5Audio {
public:
    OPERATIONS_OF(ContainerH5Audio, OnGetCacheSizeCallBack)

    void GetCacheSizeAsync(std::function<void(int64_t)> complete) override;
    void OnGetCacheSizeCallBack(const std::string& json);
};

}  // namespace game
