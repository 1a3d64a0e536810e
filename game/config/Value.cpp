/*
 * Tells which enum the amount of an unlocking reward belongs to, so that Value can offer names for
 * its number. The amount is then no quantity: with Reward_UnlockCharacter, 2 means Kelpa. A new
 * kind of unlocking reward needs its own case here, or its amount counts as a plain number.
 */
#include "game/config/Value.h"

#include "game/config/enums/AccessoryType.h"
#include "game/config/enums/CharacterType.h"
#include "game/config/enums/SiteId.h"

namespace game {

const EnumNames* NamesOfUnlocked(GlobalType reward) {
    switch (reward) {
        case GlobalType::Reward_UnlockCharacter:
            return &NamesOf(CharacterType());
        case GlobalType::Reward_UnlockAccessory:
            return &NamesOf(AccessoryType());
        case GlobalType::Reward_UnlockSite:
            return &NamesOf(SiteId());
        // Power-ups have no enum of their own; their numbers are those of GlobalType, so an amount
        // of 101 is Skill_Magnet. The names therefore include entries that are no power-ups.
        case GlobalType::Reward_UnlockPowerUp:
            return &NamesOf(GlobalType());
        default:
            // Amounts of other types, such as Currency_Coins, are plain quantities without names.
            return nullptr;
    }
}

}  // namespace game
