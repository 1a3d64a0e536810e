// LaneObjectInfoAsset: what kind of thing each lane object is.
#pragma once

#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/config/enums/LaneObjectType.h"
#include "game/foundation/Namespace.h"

namespace game {

struct LaneObjectInfo {
    game::LaneObjectType LaneObjectType = game::LaneObjectType::None;
    game::LaneObjectAssetType LaneObjectAssetType = game::LaneObjectAssetType::None;
    bool PowerUp = false;
    FIELDS(LaneObjectType, LaneObjectAssetType, PowerUp)
};

class LaneObjectInfoAsset final : public Asset {
public:
    std::vector<LaneObjectInfo> infos;  // by type; a file names only those that are more than their name says, in any order
    FIELDS(infos)

    // A type without an entry is none of them.
    LaneObjectAssetType GetAssetType(LaneObjectType type) const {
        auto index = static_cast<size_t>(type);
        return index < infos.size() ? infos[index].LaneObjectAssetType : LaneObjectAssetType::None;
    }
    bool IsPowerUp(LaneObjectType type) const {
        return GetAssetType(type) == LaneObjectAssetType::Collectable && infos[static_cast<size_t>(type)].PowerUp;
    }

    std::string KindName() const override { return "LaneObjectInfoAsset"; }
    void OnRead() override;
};

}  // namespace game
