// Holds the few pictures that are always loaded, by LoadedImageId.
#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/Sprite.h"
#include "game/foundation/Namespace.h"

namespace game {

class SpritesLinkerAsset final : public Asset {
public:
    std::vector<std::shared_ptr<Sprite>> LoadedImages;
    FIELDS(LoadedImages)

    std::string KindName() const override { return "SpritesLinkerAsset"; }
};

}  // namespace game
