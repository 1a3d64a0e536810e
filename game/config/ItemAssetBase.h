// ItemAssetBase: what is known of an item without its skills. The skill system derives its ItemAsset from it.
#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Fields.h"
#include "game/config/enums/GlobalType.h"
#include "game/foundation/Namespace.h"

namespace game {

class ItemAssetBase : public Asset {
public:
    GlobalType globalType = GlobalType::None;  // its own: no two items share one
    FIELDS(globalType)
};

}  // namespace game
