// RenderSettingsAsset: what layouts name as their settings for drawing. There is nothing to set yet.
#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Fields.h"
#include "game/foundation/Namespace.h"

namespace game {

class RenderSettingsAsset final : public Asset {
public:
    FIELDS()

    std::string KindName() const override { return "RenderSettingsAsset"; }
};

}  // namespace game
