// WorldLabel: a text with tags in the world; RichText.h lists them.
#pragma once

#include "engine/graphics/WorldText.h"

namespace engine {

class WorldLabel final : public WorldText {
    void LayOut(const TextStyle& style, const Color& opaque, TextLayout& laid) const override;
};

}  // namespace engine
