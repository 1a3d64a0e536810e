/*
 * Finds the spawn points of a type that nothing occupies, and the types whose names begin alike.
 * Both spawn searches share one loop and keep the order of `points`.
 */
#include "game/layout/LevelLayoutAssetBase.h"

#include <algorithm>

namespace game {

// Height counts too. Matches don't chain: 0 fits 0.06 and 0.06 fits 0.12, but 0 doesn't fit 0.12.
bool IsSamePoint(const Vector3& a, const Vector3& b) {
    return glm::distance(a, b) < 0.1f;
}

std::vector<Vector3> LevelLayoutAssetBase::GetSpawnPositions(game::SpawnPointRandomType type) const {
    return GetFreeSpawnPositions(type, {});
}

std::vector<Vector3> LevelLayoutAssetBase::GetFreeSpawnPositions(game::SpawnPointRandomType type,
                                                                 const std::vector<Vector3>& taken) const {
    std::vector<Vector3> positions;
    for (const SpawnPoint& point : points) {
        const bool isTaken = std::ranges::any_of(taken, [&](const Vector3& other) { return IsSamePoint(other, point.pos); });
        if (point.SpawnPointRandomType == type && !isTaken) positions.push_back(point.pos);
    }
    return positions;
}

// Adds to what the list already holds; an empty prefix takes every type.
void LevelLayoutAssetBase::CollectGlobalTypesByPrefix(std::string_view prefix, std::vector<GlobalType>& types) {
    for (const EnumNames::Entry& entry : NamesOf(GlobalType{}).Entries())
        if (entry.name.starts_with(prefix)) types.push_back(static_cast<GlobalType>(entry.value));
}

}  // namespace game
