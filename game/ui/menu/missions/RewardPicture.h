// RewardPicture: what a reward looks like on the screens of the missions.
#pragma once

#include <memory>
#include <string>

#include "engine/ui/Image.h"
#include "game/config/Value.h"
#include "game/foundation/BundleAssetLoad.h"

namespace game {

class RewardPicture {
public:
    // What it unlocks, or its own picture. None when there is none.
    static std::shared_ptr<BundleAssetLoad> Load(const Value& reward);
    // "x150". Empty for what is unlocked.
    static std::string AmountText(const Value& reward);

    // The image gets it as soon as it is loaded, and with `shown` that node is switched on.
    static void Assign(const std::shared_ptr<BundleAssetLoad>& load, const Ref<Image>& image, Node* shown = nullptr);
};

}  // namespace game
