// The kinds of popups. The content of each is a template of that name.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(PopupType, uint8_t, None, OutOfEnergy, OutOfCoins, SiteUnlockInfo, GeneralUnlockInfo, ChestTeaseInfo,
            CharacterUnlockInfo, RewardInfo, ClaimReward, SaveBonus, UpdateAvailable, ClaimRewardLocation, OutOfEnergy_NoFreeRun,
            LanguageSelect, IAPOffline, COUNT)

}  // namespace game
