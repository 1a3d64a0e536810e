// PlayerWallet: coins, energy and all else that the player can gain and spend. Part of DataHandler.
#pragma once

#include "game/config/Value.h"
#include "game/data/PlayerRules.h"
#include "game/data/Reasons.h"

namespace game {

class PlayerWallet : protected PlayerRules {
public:
    // ---- coins
    int CurrentCoinAmount() const { return Values().GetInt(IntValueKey::Coins); }
    int CurrentCharacterTokenAmount() const { return Values().GetInt(IntValueKey::CharacterTokens); }
    void CoinsGiven(int amount, CurrencyGainReason reason, bool refresh);
    // Says so, and offers a way to coins, when there are too few.
    bool TrySpendCoins(int amount, CurrencyUseReason reason);

    // ---- everything. What unlocks something has its number as the amount.
    int GetResourceAmount(GlobalType type) const;
    void GiveCurrency(GlobalType type, int amount, CurrencyGainReason reason, bool refresh);
    // All or nothing.
    void PurchaseCurrency(const Value& price, const Value& goods);
    bool TrySpend(const Value& price, CurrencyUseReason reason);

    // ---- energy, which missions cost and time brings back
    int GetEnergyAmount() const { return Values().GetInt(IntValueKey::Mission_Energy); }
    int MaxEnergy() const;
    void EnergyGiven(int amount, EnergyRestoreReason reason, bool refresh);
    void UseOneEnergy();
    // At the start of a mission. Says so when there is none.
    bool TryUseEvergy();
    // Gives what time has brought, and the seconds since then; 0 when there is nothing to wait for.
    double CheckMissionTimer();
};

}  // namespace game
