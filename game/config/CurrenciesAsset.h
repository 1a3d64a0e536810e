// CurrenciesAsset: the chests, and what the luck of opening them can bring.
#pragma once

#include <vector>

#include "engine/core/FieldTypes.h"
#include "game/config/Value.h"
#include "game/config/enums/SpriteId.h"
#include "game/foundation/Namespace.h"

namespace game {

// How valuable a currency is.
ENGINE_ENUM(CurrencyTierId, int32_t, None, Tier_1, Tier_2, Tier_3, COUNT)

struct CurrencyAmount {
    int Propability = 0;  // weight among the amounts of this currency
    int Amount = 0;
    FIELDS(Propability, Amount)
};

struct Currency {
    GlobalType CurrencyType = GlobalType::None;
    std::vector<CurrencyAmount> CurrencyAmounts;  // none: always 1
    FIELDS(CurrencyType, CurrencyAmounts)
};

struct CurrencyTier {
    CurrencyTierId Tier = CurrencyTierId::None;
    std::vector<Currency> Currencies;  // each as likely as the others
    FIELDS(Tier, Currencies)
};

struct ChestGuaranteedReward {
    CurrencyTierId CurrencyTier = CurrencyTierId::None;
    int Count = 0;
    FIELDS(CurrencyTier, Count)
};

struct RandomReward {
    CurrencyTierId CurrencyTier = CurrencyTierId::None;
    int Propability = 0;  // weight
    FIELDS(CurrencyTier, Propability)
};

struct ChestRandomReward {
    int RandomMinCount = 0, RandomMaxCount = 0;  // both included
    std::vector<RandomReward> RandomRewards;     // by tier, beginning with the first; at most three count
    FIELDS(RandomMinCount, RandomMaxCount, RandomRewards)
};

struct Chest {
    GlobalType ChestType = GlobalType::None;
    SpriteId ClosedImage = SpriteId::None, OpenImage = SpriteId::None;
    bool OpensInstantly = false;
    std::vector<Value> ChestPredefinedRewards;
    std::vector<ChestGuaranteedReward> ChestGuaranteedRewards;
    ChestRandomReward ChestRandomRewards;
    FIELDS(ChestType, ClosedImage, OpenImage, OpensInstantly, ChestPredefinedRewards, ChestGuaranteedRewards, ChestRandomRewards)
};

class CurrenciesAsset final : public Asset {
public:
    std::vector<CurrencyTier> CurrencyTiers;
    std::vector<Chest> Chests;
    FIELDS(CurrencyTiers, Chests)

    std::string KindName() const override { return "CurrenciesAsset"; }

    bool IsChest(GlobalType type) const { return FindChest(type) != nullptr; }
    SpriteId GetChestClosedImage(GlobalType chestType) const;

    // Adds to the rewards that are already there. A type that is no chest brings nothing.
    void RollChestRewards(GlobalType chestType, std::vector<Value>& rewards) const;
    std::vector<Value> RollChestRewards(GlobalType chestType) const;
    // Nothing from a tier that doesn't exist or is empty.
    Value RollTierCurrency(CurrencyTierId tier) const;

private:
    const Chest* FindChest(GlobalType type) const;
};

}  // namespace game
