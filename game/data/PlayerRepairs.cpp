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

bool PlayerRepairs::HasCosts(const RepairableLevel& level) {
    std::map<GlobalType, int64_t> needed;  // a level may name a type twice
    for (const Value& cost : level.Costs) needed[cost.Type] += std::max(cost.Amount, 0);
    return std::ranges::all_of(needed, [](const auto& cost) { return Data().GetResourceAmount(cost.first) >= cost.second; });
}

bool PlayerRepairs::CanAffordNextRepairable() const {
    const RepairableLevel* level = NextLevel();
    return level && HasCosts(*level) && Data().GetCompletedMissionsCount() >= level->missionsRequired;
}

void PlayerRepairs::BuyMissingResource(GlobalType resource) {
    const RepairableLevel* level = NextLevel();
    if (!level) return;
    const auto cost = std::ranges::find(level->Costs, resource, &Value::Type);
    const int missing = cost == level->Costs.end() ? 0 : cost->Amount - Data().GetResourceAmount(resource);
    if (missing > 0)
        Data().PurchaseCurrency({GlobalType::Currency_Coins, missing * Configs().ResourceBaseCost}, {resource, missing});
}

bool PlayerRepairs::TryToBuyNextRepairablesLevel() {
    if (!CanAffordNextRepairable()) return false;
    for (const Value& cost : NextLevel()->Costs) Data().TrySpend(cost, CurrencyUseReason::buy_resources);
    Values().AddInt(IntValueKey::MissionFixesDoneCount, 1);
    return true;
}

}  // namespace game
