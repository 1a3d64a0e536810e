// PlayerDataService: the data handler, which keeps all that the player has reached and chosen.
#pragma once

#include <cstdint>
#include <string>

#include "game/app/services/Service.h"
#include "game/config/enums/AccessoryType.h"
#include "game/config/enums/CharacterType.h"
#include "game/config/enums/FlagValueKey.h"
#include "game/config/enums/IntValueKey.h"
#include "game/config/enums/SiteId.h"
#include "game/config/enums/StatValueKey.h"

namespace game {

class UserData;

class PlayerDataService : public Service<PlayerDataService> {
public:
    virtual ~PlayerDataService() = default;

    // ---- values
    virtual UserData* GetUserData() { return nullptr; }
    virtual int GetInt(IntValueKey) const { return 0; }
    virtual void SetInt(IntValueKey, int) {}
    virtual bool GetFlag(FlagValueKey) const { return false; }
    virtual int64_t GetStat(StatValueKey) const { return 0; }
    virtual void AddStat(StatValueKey, int64_t) {}
    virtual std::string GetGuid() const { return ""; }

    // ---- what the player has and plays
    virtual bool isMusicEnabled() const { return true; }
    virtual bool isEffectSoundsEnabled() const { return true; }
    virtual CharacterType GetSelectedCharacter() const { return CharacterType::Dovrin; }
    virtual void SelectCharacter(CharacterType) {}
    virtual bool IsCharacterUnlocked(CharacterType character) const { return character == CharacterType::Dovrin; }
    virtual bool TrySetCharacterEquippedAccessory(CharacterType, AccessoryType) { return false; }
    virtual bool IsSiteUnlocked(SiteId) const { return false; }
    virtual int GetCompletedMissionsCount() const { return 0; }
    virtual bool HasMissionsToClaim() const { return false; }  // the journal gives what they have brought
    virtual int GetSelectedMissionIndex() const { return 0; }
    virtual void SelectMission(int /*index*/) {}
    virtual double CheckMissionTimer() { return 0; }
    // Of one slot, or of all for -1.
    virtual void RandomizeNewDailyMissions(int /*slot*/) {}
    virtual bool HasNoAds() const { return true; }

    // ---- after each change of the configuration: reads the missions' progress anew, and gives what they have unlocked
    virtual void loadMissions() {}
    virtual void SafetyCheckMissionUnlocks() {}
    virtual void SafetyCheckStuntUnlocks() {}

    // ---- session and saving
    bool sessionOpenOnce = false;  // since the program started
    bool sessionOpen = false;
    virtual void OpenSession() {}
    // Brings saved values of another version up to date, and gives the version that they had.
    virtual int initUserData(int storedVersion) { return storedVersion; }
    virtual void checkUserData() {}
    // What has changed since the last time, in the background, also to the server.
    virtual void SaveAndSend() {}
    // All of it, in the background.
    virtual void QueueSave() {}
};

}  // namespace game
