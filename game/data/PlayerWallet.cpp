/*
 * Books everything the player gains and spends, as numbers in his values under the key KeyOf
 * finds. GiveCurrency sorts gains by kind: coins, energy and a few rewards are handled on the
 * spot, chests and unlocks go to DataHandler, and the rest is added to its balance. TrySpend is
 * its counterpart and sends coins on to TrySpendCoins, which also reports and shows a shortage.
 * Energy has a timer besides, one saved moment from which CheckMissionTimer works out what has
 * come back; the methods that use energy call it to keep that moment right.
 */
#include "game/data/PlayerWallet.h"

#include "game/app/MainBase.h"
#include "game/app/Settings.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/data/PlayerScreens.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/TimeTools.h"

namespace game {

namespace {

constexpr std::string_view Name = "DataHandler";
constexpr int64_t TicksPerSecond = 10'000'000;

// Where so much of it is kept; None for what isn't counted.
IntValueKey KeyOf(GlobalType type) {
    switch (type) {
        case GlobalType::Currency_Coins:
            return IntValueKey::Coins;
        case GlobalType::Currency_Energy:
            return IntValueKey::Mission_Energy;
        case GlobalType::Currency_CharacterTokens:
            return IntValueKey::CharacterTokens;
        case GlobalType::Resource_Planks:
            return IntValueKey::Planks;
        case GlobalType::Resource_Bolts:
            return IntValueKey::Bolts;
        case GlobalType::Resource_Paint:
            return IntValueKey::Paint;
        default:
            return IntValueKey::None;
    }
}

// What comes as something else than a currency comes for the same reason, where there is one of that name.
template <class Reason>
Reason Like(CurrencyGainReason reason) {
    // The match is by name: shop_free stays shop_free, while wheel_of_fortune has no counterpart
    // among chest or character reasons and becomes mission_reward.
    return Parse<Reason>(NameOf(reason)).value_or(Reason::mission_reward);
}

// All energy timing has to use this clock, because the setting shifts it: 2 hours add
// 72,000,000,000 ticks.
int64_t NowTicks() {
    return TimeTools::getTicks() + Settings::features().CurrentTimeAddHours * 3600 * TicksPerSecond;
}

// Loading counts as part of the run. Without a MainBase there is no run.
bool IsInRun() {
    const MainBase* main = MainBase::_instance.Get();
    return main && (main->GetGameState() == GameState::LoadingScreen || main->GetGameState() == GameState::Game);
}

}  // namespace

void PlayerWallet::CoinsGiven(int amount, CurrencyGainReason reason, bool refresh) {
    if (amount > 0) {
        DebugLog::Log(Name, DebugLevel::DLevel3, "{} coins gained: {}", amount, NameOf(reason));
        Values().AddInt(IntValueKey::Coins, amount);
        // The total only grows; spending lowers Coins alone.
        Values().AddInt(IntValueKey::TotalCoinsGained, amount);
        // Purchases come with the reason none and so aren't reported as gains.
        if (reason != CurrencyGainReason::none) AnalyticsService::Get().CurrencyGained(amount, reason);
    }
    if (refresh) PlayerScreens::Get().RefreshCoins();
}

bool PlayerWallet::TrySpendCoins(int amount, CurrencyUseReason reason) {
    PlayerScreens& screens = PlayerScreens::Get();
    // Asked before the balance is known, on success too; it matters only below, where it picks the
    // video offer over the notice that coins are out.
    const bool isForStunt = screens.TakeStuntUp();
    // A negative price would add coins. With this, -50 becomes 0: nothing is taken and the result
    // is true.
    amount = std::max(amount, 0);
    if (CurrentCoinAmount() >= amount) {
        DebugLog::Log(Name, DebugLevel::DLevel3, "{} coins spent: {}", amount, NameOf(reason));
        Values().AddInt(IntValueKey::Coins, -amount);
        AnalyticsService::Get().CurrencyUsed(amount, reason);
        return true;
    }
    AnalyticsService::Get().CurrencyLack(amount, reason);
    if (isForStunt)
        screens.OfferCoinVideo();
    else
        screens.ShowOutOfCoins();
    return false;
}

int PlayerWallet::GetResourceAmount(GlobalType type) const {
    return Values().GetInt(KeyOf(type));
}

void PlayerWallet::GiveCurrency(GlobalType type, int amount, CurrencyGainReason reason, bool refresh) {
    switch (type) {
        case GlobalType::Currency_Coins:
            return CoinsGiven(amount, reason, refresh);
        case GlobalType::Currency_Energy:  // what was won or bought is never lost, also when there was no room for more
            Values().AddInt(IntValueKey::Mission_Energy, std::max(amount, 0));
            AnalyticsService::Get().EnergyRestored(amount, EnergyRestoreReason::none, reason);
            if (refresh) PlayerScreens::Get().RefreshEnergy();
            return;
        case GlobalType::Chest_Good:
        case GlobalType::Chest_Better:
        case GlobalType::Chest_Best:
            for (int i = 0; i < amount; i++) Data().AddNewChest(type, Like<ChestGainReason>(reason));
            return;
        case GlobalType::Reward_FreeRevive:
            // Set, not added: there is at most one from here, whatever the amount.
            return Values().SetInt(IntValueKey::FreeRevivesCount, 1);
        case GlobalType::Reward_IncreaseMaxEnergy:
            Values().AddInt(IntValueKey::MissionMaxEnergy, amount);
            return;
        case GlobalType::Reward_NoAds:
            return Values().SetFlag(FlagValueKey::No_Ads_Bought, true);
        default:
            // Unlock has to be asked first, because for its kinds the amount is the number of a
            // thing: 7 means the seventh character, not seven of something. No gain reason is
            // called coins, tokens or timer, so a character who comes this way is never charged
            // for.
            if (Data().Unlock({type, amount}, Like<CharacterUnlockReason>(reason)) || amount <= 0) return;
            Values().AddInt(KeyOf(type), amount);
            if (refresh) PlayerScreens::Get().RefreshAll();
    }
}

// Apart from coins, a shortage is silent: no report and no screen, just false. A price without a
// type counts as coins.
bool PlayerWallet::TrySpend(const Value& price, CurrencyUseReason reason) {
    if (price.Type == GlobalType::Currency_Coins || price.Type == GlobalType::None) return TrySpendCoins(price.Amount, reason);
    if (GetResourceAmount(price.Type) < price.Amount) return false;
    if (price.Amount > 0) Values().AddInt(KeyOf(price.Type), -price.Amount);
    return true;
}

void PlayerWallet::PurchaseCurrency(const Value& price, const Value& goods) {
    if (!TrySpend(price, CurrencyUseReason::buy_resources)) return;
    GiveCurrency(goods.Type, goods.Amount, CurrencyGainReason::none, true);
    DebugLog::Log(Name, "Purchased {} of {} for {} of {}", goods.Amount, NameOf(goods.Type), price.Amount, NameOf(price.Type));
}

// ---------------------------------------------------------------------------------------------------- energy

int PlayerWallet::MaxEnergy() const {
    // The configured limit plus all increases from rewards.
    return Configs().MissionEnergyMax + Values().GetInt(IntValueKey::MissionMaxEnergy);
}

// Fills up to the maximum and no further, unlike GiveCurrency. At 4 of 5, an amount of 3 adds and
// reports 1; at 5 or above nothing is added.
void PlayerWallet::EnergyGiven(int amount, EnergyRestoreReason reason, bool refresh) {
    const int missing = MaxEnergy() - GetEnergyAmount();
    if (amount > 0 && missing > 0) {
        DebugLog::Log(Name, DebugLevel::DLevel3, "{} energy gained: {}", amount, NameOf(reason));
        Values().AddInt(IntValueKey::Mission_Energy, std::min(amount, missing));
        AnalyticsService::Get().EnergyRestored(std::min(amount, missing), reason, CurrencyGainReason::none);
    }
    if (refresh) PlayerScreens::Get().RefreshEnergy();
}

void PlayerWallet::UseOneEnergy() {
    if (GetEnergyAmount() > 0) Values().AddInt(IntValueKey::Mission_Energy, -1);
    CheckMissionTimer();
}

bool PlayerWallet::TryUseEvergy() {
    if (Configs().HasFlag(GeneralFlag::MissionEnergyDisabled)) return true;
    // Energy that is due has to be added before the count, or the player would be turned away with
    // some waiting for him.
    CheckMissionTimer();
    if (GetEnergyAmount() < 1) {
        AnalyticsService::Get().OutOfEnergy();
        PlayerScreens::Get().ShowOutOfEnergy(!Configs().HasFlag(GeneralFlag::TightEnergy));
        return false;
    }
    // What it costs comes back from now on, also when he pays only for a loss.
    if (GetEnergyAmount() >= MaxEnergy()) Values().SetLong(LongValueKey::Mission_Timer, NowTicks());
    // Under this flag nothing is taken here; the result says only that there is energy.
    if (!Configs().HasFlag(GeneralFlag::MissionEnergyDecreaseOnLossOnly)) UseOneEnergy();
    return true;
}

double PlayerWallet::CheckMissionTimer() {
    // The lower bound of one second keeps the division below from dividing by zero.
    const int64_t now = NowTicks(), interval = std::max<int64_t>(1, Configs().MissionEnergyRecoveryInterval) * TicksPerSecond;
    int64_t since = Values().GetLong(LongValueKey::Mission_Timer);
    // It begins with the run or the first energy that is missing, and anew when the clock was set back.
    if (since == 0 || since > now) since = now;
    const int64_t missing = std::max(MaxEnergy() - GetEnergyAmount(), 0);
    if (const int64_t gained = std::min((now - since) / interval, missing); gained > 0) {
        EnergyGiven(static_cast<int>(gained), EnergyRestoreReason::timer, true);
        // Moves on by whole intervals, so the rest isn't lost. With an interval of 600 s, 1500 s
        // passed and 3 missing, 2 are given, the start moves by 1200 s, and 300 s are returned if
        // more is still missing.
        since += gained * interval;
    }
    const bool isFull = GetEnergyAmount() >= MaxEnergy();
    // During a run the start is kept even at full energy, so that energy used later in the run
    // comes back counted from there.
    if (isFull && !IsInRun()) since = 0;
    Values().SetLong(LongValueKey::Mission_Timer, since);
    return isFull ? 0 : static_cast<double>(now - since) / TicksPerSecond;
}

}  // namespace game
