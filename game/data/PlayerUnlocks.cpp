/*
 * Keeps what the player owns besides currency: characters, accessories, stunt levels, power-ups
 * and sites. Nearly all of it is flags and numbers in the player's values, while the assets in
 * ResLoad say under which key each is kept and what it costs. Rewards come in through Unlock,
 * purchases through TryToUnlockCharacter and TryUpgradeStunt, which pay by way of DataHandler
 * before they write anything. Questions about characters and their stunts go through Original
 * first, so that a disguise shares what its original has.
 */
#include "game/data/PlayerUnlocks.h"

#include "game/app/Settings.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/ResourceService.h"
#include "game/config/AccessoriesAsset.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/ThemeInfoAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/DebugLog.h"
#include "game/resources/ResLoad.h"

namespace game {

namespace {

struct PowerUpUnlock {
    GlobalType item;
    LaneObjectType collectable;
    FlagValueKey flag;
};
// Ties the three names of a power-up together: the item a reward unlocks, what lies on the lane,
// and the flag that is saved. A collectable without a row here is never found unlocked by the
// search in IsSelectedCharacterPowerUpUnlocked.
constexpr PowerUpUnlock PowerUpUnlocks[] = {
    {GlobalType::Skill_DoubleCoins, LaneObjectType::Collectable_DoubleCoins, FlagValueKey::DoubleCoins_Unlocked},
    {GlobalType::Skill_Magnet, LaneObjectType::Collectable_Magnet, FlagValueKey::Magnet_Unlocked},
    {GlobalType::Skill_FirstPerson, LaneObjectType::Collectable_FirstPerson, FlagValueKey::FirstPerson_Unlocked},
    {GlobalType::Skill_Pogostick, LaneObjectType::Collectable_Pogostick, FlagValueKey::Pogostick_Unlocked},
    {GlobalType::Skill_SuperPowers, LaneObjectType::Collectable_SuperPowers, FlagValueKey::SuperPowers_Unlocked},
    {GlobalType::Skill_SuperHero, LaneObjectType::Collectable_SuperHero, FlagValueKey::SuperHero_Unlocked},
};

bool IsCharacter(CharacterType character) {
    return character > CharacterType::None && character < CharacterType::COUNT;
}
bool IsAccessory(AccessoryType accessory) {
    return accessory > AccessoryType::None && accessory < AccessoryType::COUNT;
}
bool IsSite(SiteId site) {
    return site > SiteId::None && site < SiteId::COUNT;
}

// Numbers of rewards come from content and the server: what isn't one of that kind is None.
template <class E>
E ToEnum(int number) {
    // Both ends are shut out: 0, -1 and the number of COUNT itself all become None.
    return number > 0 && number < static_cast<int>(E::COUNT) ? static_cast<E>(number) : E::None;
}

// Can be called only once ResLoad::instance and its characterInfoAsset are there, as both are
// dereferenced at each call.
const CharacterInfoAsset& Characters() {
    return *ResLoad::instance->characterInfoAsset;
}

}  // namespace

// The reward's amount is the number of the thing, not a quantity. True means that the kind of
// reward belongs here, even if the thing was unlocked already or the number fits nothing;
// PlayerWallet::GiveCurrency relies on that to keep such a number from being added to a balance.
bool PlayerUnlocks::Unlock(const Value& reward, CharacterUnlockReason reason) {
    UserData& values = Values();
    switch (reward.Type) {
        case GlobalType::Reward_UnlockCharacter:
            TryToUnlockCharacter(ToEnum<CharacterType>(reward.Amount), reason);
            return true;
        case GlobalType::Reward_UnlockAccessory:
            values.SetFlag(ResLoad::instance->accessoriesAsset->GetUnlockSaveValue(ToEnum<AccessoryType>(reward.Amount)), true);
            return true;
        case GlobalType::Reward_UnlockSite:
            values.SetFlag(ResLoad::instance->themeInfoAsset->GetSiteUnlockValue(ToEnum<SiteId>(reward.Amount)), true);
            return true;
        case GlobalType::Reward_UnlockPowerUp:
            for (const PowerUpUnlock& unlock : PowerUpUnlocks)
                if (static_cast<int>(unlock.item) == reward.Amount) values.SetFlag(unlock.flag, true);
            return true;
        default:
            return false;
    }
}

// ---------------------------------------------------------------------------------------------------- characters

CharacterType PlayerUnlocks::Original(CharacterType character) {
    return ResourceService::Get().GetCharacterOriginalType(character);
}

bool PlayerUnlocks::IsCharacterUnlocked(CharacterType character) const {
    if (!IsCharacter(character)) return false;
    const CharacterType original = Original(character);
    // Dovrin belongs to everyone without a flag, so TryToUnlockCharacter always gives false for
    // him.
    return original == CharacterType::Dovrin || Values().GetFlag(Characters().GetUnlockSaveValue(original));
}

bool PlayerUnlocks::TryToUnlockCharacter(CharacterType character, CharacterUnlockReason reason) {
    // Comes before the payment, so that nobody pays for a character he has.
    if (!IsCharacter(character) || IsCharacterUnlocked(character)) return false;
    // Only these three reasons have to meet the price. With any other, such as mission_reward or
    // debug_window, the character is a gift and CanPayFor isn't called.
    const bool isBought = reason == CharacterUnlockReason::coins || reason == CharacterUnlockReason::tokens ||
                          reason == CharacterUnlockReason::timer;
    if (isBought && !CanPayFor(character)) return false;
    Values().SetFlag(Characters().GetUnlockSaveValue(Original(character)), true);
    DebugLog::Log("DataHandler", "character {} unlocked: {}", NameOf(character), NameOf(reason));
    AnalyticsService::Get().CharacterUnlocked(character, reason);
    return true;
}

// Does more than ask: for coins and tokens it takes the price at once, so call it only when the
// unlock is sure to follow. For time and missions the price is a threshold, and nothing is taken.
bool PlayerUnlocks::CanPayFor(CharacterType character) const {
    const int price = Characters().GetUnlockPrice(character);
    switch (Characters().GetUnlockType(character)) {
        case UnlockType::None:
            return true;
        case UnlockType::Coins:
        case UnlockType::Coins_AfterTimedIAP:
            return Data().TrySpendCoins(price, CurrencyUseReason::unlock_character);
        case UnlockType::Tokens:
            return Data().TrySpend({GlobalType::Currency_CharacterTokens, price}, CurrencyUseReason::unlock_character);
        case UnlockType::TimeInSeconds:
            return Data().getSecondsSinceFirstLaunch() >= price;
        case UnlockType::CompleteMissions:
            return Data().GetCompletedMissionsCount() > price;
        default:
            return false;
    }
}

// Row i belongs to character number i + 1, since number 0 isn't a character: row 0 holds the
// values of character 1. It can be called again and again, because those who are unlocked or whose
// time hasn't come are refused without a change.
void PlayerUnlocks::UnlockAwaitedCharacters() {
    const std::vector<CharacterUnlockValues>& unlocks = Configs().characterUnlocks.unlockValues;
    for (size_t i = 0; i < unlocks.size(); i++)
        if (unlocks[i].UnlockType == UnlockType::TimeInSeconds)
            TryToUnlockCharacter(static_cast<CharacterType>(i + 1), CharacterUnlockReason::timer);
}

void PlayerUnlocks::UnlockAllCharacters() {
    for (int i = 2; i < static_cast<int>(CharacterType::COUNT); i++)
        TryToUnlockCharacter(static_cast<CharacterType>(i), CharacterUnlockReason::debug_window);
}

// ---------------------------------------------------------------------------------------------------- accessories

bool PlayerUnlocks::IsAccessoryUnlocked(AccessoryType accessory) const {
    if (!IsAccessory(accessory)) return false;
    const AccessoriesAsset& accessories = *ResLoad::instance->accessoriesAsset;
    const int price = accessories.GetUnlockPrice(accessory);
    // Time and missions are worked out at each call and leave no flag behind. With a price of 5
    // missions, 5 completed ones are enough, while with 4 the saved flag decides, which a reward
    // may have set earlier.
    switch (accessories.GetUnlockType(accessory)) {
        case UnlockType::TimeInSeconds:
            if (Data().getSecondsSinceFirstLaunch() >= price) return true;
            break;
        case UnlockType::CompleteMissions:
            if (Data().GetCompletedMissionsCount() >= price) return true;
            break;
        default:
            break;
    }
    return Values().GetFlag(accessories.GetUnlockSaveValue(accessory));
}

AccessoryType PlayerUnlocks::GetCharactersEquippedAccessory(CharacterType character) const {
    if (!IsCharacter(character)) return AccessoryType::None;
    const CharacterInfo& info = Characters().GetCharacterInfo(character);
    // A default accessory goes before the saved one. The lookup uses the character himself and not
    // his original, so a disguise keeps its own accessory.
    if (IsAccessory(info.defaultAccessory)) return info.defaultAccessory;
    return ToEnum<AccessoryType>(Values().GetInt(info.AccessoryEquippedSaveValue));
}

bool PlayerUnlocks::TrySetCharacterEquippedAccessory(CharacterType character, AccessoryType accessory) {
    if (!IsCharacter(character)) return false;
    const CharacterInfo& info = Characters().GetCharacterInfo(character);
    // A saved choice would have no effect here, as GetCharactersEquippedAccessory returns the
    // default first.
    if (IsAccessory(info.defaultAccessory)) return false;
    // None has to pass without the check, because IsAccessoryUnlocked gives false for it and
    // nothing could be taken off.
    if (accessory != AccessoryType::None && !IsAccessoryUnlocked(accessory)) return false;
    Values().SetInt(info.AccessoryEquippedSaveValue, static_cast<int>(accessory));
    return true;
}

// ---------------------------------------------------------------------------------------------------- stunts

int PlayerUnlocks::GetCharacterStuntLevel(CharacterType character, StuntType stunt) const {
    return IsCharacter(character) ? Values().GetInt(Characters().GetStuntSaveValue(Original(character), stunt)) : 0;
}

bool PlayerUnlocks::TryUpgradeStunt(CharacterType character, StuntType stunt) {
    if (!IsCharacter(character)) return false;
    const Stunt learned = Characters().GetStunt(character, stunt);
    const int level = GetCharacterStuntLevel(character, stunt);
    // Row n holds the price for going from level n to n + 1, so the last row is only reached,
    // never paid from. With 4 rows, level 2 can still become 3, but at level 3 the sum is 4 and
    // the upgrade is refused.
    if (!learned.StuntLevels || level + 1 >= learned.StuntLevels->Length()) return false;
    const Value price{learned.PriceCurrency, (*learned.StuntLevels)[level].UpgradePrice};
    // The level is raised only after the payment went through; a failed one leaves all as it was.
    if (!Data().TrySpend(price, CurrencyUseReason::upgrade_stunt)) return false;
    Values().SetInt(learned.StuntSaveValue, level + 1);
    AnalyticsService::Get().CharacterStuntUpgraded(NameOf(character), NameOf(stunt), price.Amount, level + 1);
    return true;
}

// Whoever has performed a stunt keeps them, even if FirstStuntMission is above the missions he has
// completed.
bool PlayerUnlocks::IsStuntsAvailable() const {
    return Data().GetCompletedMissionsCount() >= Configs().FirstStuntMission ||
           Values().GetStat(StatValueKey::StuntsPerformed) > 0;
}

void PlayerUnlocks::SafetyCheckStuntUnlocks() {
    for (const CharacterInfo& character : Characters().Characters)
        for (const Stunt& stunt : character.Stunts) {
            // Gives only the first level, and only where its price is below 1 and there is a
            // second row to reach. The test for a saved level below 1 keeps higher levels from
            // being set back, so repeated calls do no harm.
            bool isFree = stunt.StuntLevels && stunt.StuntLevels->Length() > 1 && (*stunt.StuntLevels)[0].UpgradePrice < 1;
            if (isFree && Values().GetInt(stunt.StuntSaveValue) < 1) Values().SetInt(stunt.StuntSaveValue, 1);
        }
}

// ---------------------------------------------------------------------------------------------------- power-ups

bool PlayerUnlocks::IsSelectedCharacterPowerUpUnlocked(LaneObjectType collectable) const {
    if (Settings::features().disablePowerupLimits) return true;
    // The icon has no row in the table and no flag of the player's; the configuration alone
    // decides.
    if (collectable == LaneObjectType::Collectable_PowerIcon) return !Configs().HasFlag(GeneralFlag::DontSpawnExtraHealth);
    const CharacterType character = Original(Data().GetSelectedCharacter());
    // The power-up flags hold for all characters, so one who has no save value for this
    // collectable is ruled out here, even when the power-up itself is unlocked.
    if (Characters().GetPowerUpSaveValue(character, collectable) == IntValueKey::None) return false;
    const auto* unlock = std::ranges::find(PowerUpUnlocks, collectable, &PowerUpUnlock::collectable);
    return unlock != std::end(PowerUpUnlocks) && Values().GetFlag(unlock->flag);
}

// Looks at the flag alone and doesn't ask whether the selected character can use it.
bool PlayerUnlocks::IsSuperHeroUnlocked() const {
    return Settings::features().disablePowerupLimits || Values().GetFlag(FlagValueKey::SuperHero_Unlocked);
}

void PlayerUnlocks::UnlockPowerUps() {
    for (const PowerUpUnlock& unlock : PowerUpUnlocks) Values().SetFlag(unlock.flag, true);
}

// ---------------------------------------------------------------------------------------------------- sites

bool PlayerUnlocks::IsSiteUnlocked(SiteId site) const {
    return IsSite(site) && Values().GetFlag(ResLoad::instance->themeInfoAsset->GetSiteUnlockValue(site));
}

void PlayerUnlocks::UnlockSites() {
    for (const SiteInfo& site : ResLoad::instance->themeInfoAsset->SiteInfos) Values().SetFlag(site.UnlockValue, true);
}

}  // namespace game
