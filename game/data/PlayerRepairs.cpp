/*
 * Sells the repairs one after the other. The saved count of finished repairs is also the index of
 * the next level, so raising it by one is all that moves the player on. Checking, topping up and
 * paying all take their amounts from CostsOf, and so agree on the price.
 */
#include "game/data/PlayerRepairs.h"

#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/MissionFixesAsset.h"
#include "game/data/DataHandler.h"
#include "game/resources/ResLoad.h"

namespace game {

const RepairableLevel* PlayerRepairs::NextLevel() {
    if (!ResLoad::instance || !ResLoad::instance->MissionFixesAsset) return nullptr;
    const std::vector<RepairableLevel>& levels = ResLoad::instance->MissionFixesAsset->RepairableLevels;
    const int done = Data().GetMissionFixedDoneCount();
    return done >= 0 && done < static_cast<int>(levels.size()) ? &levels[done] : nullptr;
}

// Of a thing that a level names twice, the last amount counts.
std::map<GlobalType, int> PlayerRepairs::CostsOf(const RepairableLevel& level) {
    std::map<GlobalType, int> costs;
    // A negative amount counts as 0.
    for (const Value& cost : level.Costs) costs[cost.Type] = std::max(cost.Amount, 0);
    return costs;
}

bool PlayerRepairs::CanAffordNextRepairable() const {
    const RepairableLevel* level = NextLevel();
    if (!level || Data().GetCompletedMissionsCount() < level->missionsRequired) return false;
    return std::ranges::all_of(CostsOf(*level),
                               [](const auto& cost) { return Data().GetResourceAmount(cost.first) >= cost.second; });
}

void PlayerRepairs::BuyMissingResource(GlobalType resource) {
    const RepairableLevel* level = NextLevel();
    if (!level) return;
    const std::map<GlobalType, int> costs = CostsOf(*level);
    const auto cost = costs.find(resource);
    // With a cost of 50 and 30 in hand, 20 are missing; at a base cost of 3 they take 60 coins. A
    // resource that the level doesn't ask for gives 0, and nothing is bought.
    const int missing = cost == costs.end() ? 0 : cost->second - Data().GetResourceAmount(resource);
    if (missing > 0)
        Data().PurchaseCurrency({GlobalType::Currency_Coins, missing * Configs().ResourceBaseCost}, {resource, missing});
}

bool PlayerRepairs::TryToBuyNextRepairablesLevel() {
    if (!CanAffordNextRepairable()) return false;
    // All costs were checked together above, so no payment starts that a later one would leave
    // half done. The count rises afterwards, as NextLevel depends on it.
    for (auto [type, amount] : CostsOf(*NextLevel())) Data().TrySpend({type, amount}, CurrencyUseReason::buy_resources);
    Values().AddInt(IntValueKey::MissionFixesDoneCount, 1);
    return true;
}

}  // namespace game
