// PlayerUnlocks: whom the player can be, what he wears and can do, and where he may run. Part of DataHandler.
//
// A character that is another one in disguise shares all but his accessory with him.
#pragma once

#include "game/config/Value.h"
#include "game/config/enums/AccessoryType.h"
#include "game/config/enums/CharacterType.h"
#include "game/config/enums/LaneObjectType.h"
#include "game/config/enums/SiteId.h"
#include "game/config/enums/StuntType.h"
#include "game/data/PlayerRules.h"
#include "game/data/Reasons.h"

namespace game {

class PlayerUnlocks : protected PlayerRules {
public:
    // What a reward unlocks. False when it is a reward of another kind.
    bool Unlock(const Value& reward, CharacterUnlockReason reason = CharacterUnlockReason::mission_reward);

    // ---- characters
    bool IsCharacterUnlocked(CharacterType character) const;
    bool IsCharacterAvailable(CharacterType) const { return true; }
    // A gift, or by what his unlock type asks for, if that is the reason: coins, tokens, time, missions. False when he is
    // unlocked already, and when it isn't enough.
    bool TryToUnlockCharacter(CharacterType character, CharacterUnlockReason reason);
    // Those who come by themselves some time after the first start.
    void UnlockAwaitedCharacters();
    void UnlockAllCharacters();

    // ---- accessories
    AccessoryType GetCharactersEquippedAccessory(CharacterType character) const;
    bool IsAccessoryUnlocked(AccessoryType accessory) const;
    // None takes off what he wears.
    bool TrySetCharacterEquippedAccessory(CharacterType character, AccessoryType accessory);

    // ---- stunts
    int GetCharacterStuntLevel(CharacterType character, StuntType stunt) const;  // 0: not learned
    bool TryUpgradeStunt(CharacterType character, StuntType stunt);
    // The game shows them from some mission on.
    bool IsStuntsAvailable() const;
    bool IsStuntsUnlocked() const { return IsStuntsAvailable(); }
    // Those that cost nothing.
    void SafetyCheckStuntUnlocks();

    // ---- power-ups
    bool IsSelectedCharacterPowerUpUnlocked(LaneObjectType collectable) const;
    bool IsSuperHeroUnlocked() const;
    void IncreaseSuperHeroCount() { Values().AddInt(IntValueKey::SuperHeroLaunchCount, 1); }
    void UnlockPowerUps();

    // ---- sites
    bool IsSiteUnlocked(SiteId site) const;
    void UnlockSites();

private:
    bool CanPayFor(CharacterType character) const;
    static CharacterType Original(CharacterType character);
};

}  // namespace game
