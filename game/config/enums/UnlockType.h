// What makes a character or an accessory the player's own.
#pragma once

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(UnlockType, int32_t, None, Tokens, TimeInSeconds, CompleteMissions, MysteryUnlock, Coins, OnlySingleRun, Only_IAP,
            Coins_AfterTimedIAP, OnlySingleRun_AfterTimedIAP)

}  // namespace game
