/*
 * Builds a table with one entry for each lane object type, first from the names of the types, then
 * from what the file adds, so that lookups can go by index.
 */
#include "game/config/LaneObjectInfoAsset.h"

namespace game {

namespace {

// "Obstacle_H1" is an obstacle.
LaneObjectAssetType AssetTypeOf(std::string_view name) {
    // Without an underscore find gives npos, and the whole name is taken.
    std::string_view beginning = name.substr(0, name.find('_'));
    return Parse<LaneObjectAssetType>(beginning).value_or(LaneObjectAssetType::None);
}

}  // namespace

void LaneObjectInfoAsset::OnRead() {
    std::vector<LaneObjectInfo> table(static_cast<size_t>(LaneObjectType::COUNT));
    for (const EnumNames::Entry& type : NamesOf(LaneObjectType()).Entries())
        if (type.value < static_cast<int64_t>(LaneObjectType::COUNT))
            table[type.value] = {static_cast<LaneObjectType>(type.value), AssetTypeOf(type.name)};
    for (const LaneObjectInfo& info : infos) {
        LaneObjectInfo& entry = table.at(static_cast<size_t>(info.LaneObjectType));
        entry.PowerUp = info.PowerUp;
        // None in the file means that the kind derived from the name stays.
        if (info.LaneObjectAssetType != LaneObjectAssetType::None) entry.LaneObjectAssetType = info.LaneObjectAssetType;
    }
    infos = std::move(table);
}

}  // namespace game
