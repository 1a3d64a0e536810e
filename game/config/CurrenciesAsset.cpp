/*
 * Rolls the contents of a chest in stages: the predefined rewards are copied, then guaranteed and
 * random draws are gathered as counts by tier, and at last each count becomes one rolled currency.
 * Chests and tiers are found by their type, and the asset itself is never changed by a roll.
 */
#include "game/config/CurrenciesAsset.h"

#include <array>

#include "game/foundation/CoreHooks.h"
#include "game/foundation/tools/RandomTools.h"

namespace game {

namespace {

constexpr int Tiers = static_cast<int>(CurrencyTierId::COUNT);

// Keeps one entry for a type: 5 and then 3 of the same currency become a single 8, also when the 5
// was in the caller's list before.
void Merge(const Value& reward, std::vector<Value>& rewards) {
    auto same = std::ranges::find(rewards, reward.Type, &Value::Type);
    if (same == rewards.end())
        rewards.push_back(reward);
    else
        same->Amount += reward.Amount;
}

}  // namespace

SpriteId CurrenciesAsset::GetChestClosedImage(GlobalType chestType) const {
    const Chest* chest = FindChest(chestType);
    return chest ? chest->ClosedImage : SpriteId::None;
}

std::vector<Value> CurrenciesAsset::RollChestRewards(GlobalType chestType) const {
    std::vector<Value> rewards;
    RollChestRewards(chestType, rewards);
    return rewards;
}

void CurrenciesAsset::RollChestRewards(GlobalType chestType, std::vector<Value>& rewards) const {
    const Chest* chest = FindChest(chestType);
    if (!chest) return;
    rewards.insert(rewards.end(), chest->ChestPredefinedRewards.begin(), chest->ChestPredefinedRewards.end());

    // Indexed by the tier's own value; slot 0 belongs to None and is never rolled.
    std::array<int, Tiers> counts{};
    for (const ChestGuaranteedReward& guaranteed : chest->ChestGuaranteedRewards) {
        auto tier = static_cast<size_t>(guaranteed.CurrencyTier);
        // As a size_t a negative tier turns into a huge number, so this one comparison guards both
        // ends.
        if (tier < counts.size()) counts[tier] += guaranteed.Count;
    }

    const ChestRandomReward& random = chest->ChestRandomRewards;
    std::array<float, Tiers> weights{};
    // The position in the list decides the tier, not the entry's CurrencyTier: entry 0 is the
    // weight of Tier_1. Slot 0 keeps weight 0.
    for (size_t i = 0; i < random.RandomRewards.size() && i + 1 < weights.size(); i++)
        weights[i + 1] = static_cast<float>(random.RandomRewards[i].Propability);
    const int draws = CoreHooks::Get().generalRandom().Range(random.RandomMinCount, random.RandomMaxCount);
    for (int i = 0; i < draws; i++) counts[RandomTools::doRandomSelect(weights)]++;

    // Each count is a roll of its own, so two draws of a tier can bring different currencies.
    for (int tier = 1; tier < Tiers; tier++)
        for (int i = 0; i < counts[tier]; i++) Merge(RollTierCurrency(static_cast<CurrencyTierId>(tier)), rewards);
}

Value CurrenciesAsset::RollTierCurrency(CurrencyTierId tier) const {
    auto found = std::ranges::find(CurrencyTiers, tier, &CurrencyTier::Tier);
    if (found == CurrencyTiers.end() || found->Currencies.empty()) return {};
    const int last = static_cast<int>(found->Currencies.size()) - 1;
    const Currency& currency = found->Currencies[CoreHooks::Get().generalRandom().Range(0, last)];
    if (currency.CurrencyAmounts.empty()) return {currency.CurrencyType, 1};

    std::vector<float> weights;
    // In the order of the amounts, so that the selected index fits both lists.
    for (const CurrencyAmount& amount : currency.CurrencyAmounts) weights.push_back(static_cast<float>(amount.Propability));
    return {currency.CurrencyType, currency.CurrencyAmounts[RandomTools::doRandomSelect(weights)].Amount};
}

const Chest* CurrenciesAsset::FindChest(GlobalType type) const {
    auto found = std::ranges::find(Chests, type, &Chest::ChestType);
    return found == Chests.end() ? nullptr : &*found;
}

}  // namespace game
