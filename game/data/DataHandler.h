// DataHandler: all that the player has reached, owns and may do, by the rules of the game.
//
//     if (DataHandler::instance->TrySpendCoins(200, CurrencyUseReason::skip_chest_timer)) ...
//
// There is one, from the scene "init" on. Each subject of the rules is a part with a header of its own.
#pragma once

#include "game/data/DataHandlerBase.h"
#include "game/data/PlayerCalendar.h"
#include "game/data/PlayerChests.h"
#include "game/data/PlayerDailyMissions.h"
#include "game/data/PlayerLeaderboard.h"
#include "game/data/PlayerMissions.h"
#include "game/data/PlayerRepairs.h"
#include "game/data/PlayerShop.h"
#include "game/data/PlayerUnlocks.h"
#include "game/data/PlayerWallet.h"
#include "game/data/PlayerWheel.h"

namespace game {

class DataHandler final : public DataHandlerBase,
                          public PlayerWallet,
                          public PlayerUnlocks,
                          public PlayerMissions,
                          public PlayerDailyMissions,
                          public PlayerChests,
                          public PlayerCalendar,
                          public PlayerWheel,
                          public PlayerLeaderboard,
                          public PlayerShop,
                          public PlayerRepairs {
public:
    static inline Ref<DataHandler> instance;

    // ---- tutorials
    // True when it is done; else it begins.
    bool CheckTutorial();
    void CheckGlideTutorial();
    bool GlideTutorialDone() const { return userData.GetFlag(FlagValueKey::GlideTutorialDone); }
    void SetGlideTutorialDone(bool done) { userData.SetFlag(FlagValueKey::GlideTutorialDone, done); }
    bool IsStuntTutorialDone() const { return userData.GetFlag(FlagValueKey::StuntTutorialDone); }
    void SetStuntTutorialDone(bool done) { userData.SetFlag(FlagValueKey::StuntTutorialDone, done); }
    // True once ever.
    bool CheckIfFirstCollision();

    // ---- settings of the player
    bool isMusicEnabled() const override { return !userData.GetFlag(FlagValueKey::MusicMuted); }
    bool isEffectSoundsEnabled() const override { return !userData.GetFlag(FlagValueKey::SoundsMuted); }
    bool IsNotificationsEnabled() const { return !userData.GetFlag(FlagValueKey::NotificationsOff); }
    void EnableMusic(bool on) { userData.SetFlag(FlagValueKey::MusicMuted, !on); }
    void EnableEffectSounds(bool on) { userData.SetFlag(FlagValueKey::SoundsMuted, !on); }
    void EnableNotifications(bool on) { userData.SetFlag(FlagValueKey::NotificationsOff, !on); }
    // There are none outside the game.
    bool IsNotificationPersmissionGiven() const { return false; }

    // ---- for the application core, and for everybody
    UserData* GetUserData() override { return &userData; }
    int GetInt(IntValueKey key) const override { return userData.GetInt(key); }
    void SetInt(IntValueKey key, int value) override { userData.SetInt(key, value); }
    bool GetFlag(FlagValueKey key) const override { return userData.GetFlag(key); }
    int64_t GetStat(StatValueKey key) const override { return userData.GetStat(key); }
    void AddStat(StatValueKey key, int64_t delta) override { userData.SetStat(key, userData.GetStat(key) + delta); }
    std::string GetGuid() const override { return userData.guidString(); }

    // Dovrin, if the saved one is none of the characters.
    CharacterType GetSelectedCharacter() const override;
    void SelectCharacter(CharacterType character) override;
    bool IsCharacterUnlocked(CharacterType character) const override { return PlayerUnlocks::IsCharacterUnlocked(character); }
    bool TrySetCharacterEquippedAccessory(CharacterType character, AccessoryType accessory) override {
        return PlayerUnlocks::TrySetCharacterEquippedAccessory(character, accessory);
    }
    bool IsSiteUnlocked(SiteId site) const override { return PlayerUnlocks::IsSiteUnlocked(site); }
    int GetCompletedMissionsCount() const override { return PlayerMissions::GetCompletedMissionsCount(); }
    bool HasMissionsToClaim() const override { return GetClaimedMissionsCount() < GetCompletedMissionsCount(); }
    int GetSelectedMissionIndex() const override { return userData.GetInt(IntValueKey::SelectedMissionIndex); }
    void SelectMission(int index) override { userData.SetInt(IntValueKey::SelectedMissionIndex, index); }
    double CheckMissionTimer() override { return PlayerWallet::CheckMissionTimer(); }
    void RandomizeNewDailyMissions(int slot) override { PlayerDailyMissions::RandomizeNewDailyMissions(slot); }
    bool HasNoAds() const override { return true; }

    void loadMissions() override;
    void SafetyCheckMissionUnlocks() override { PlayerMissions::SafetyCheckMissionUnlocks(); }
    void SafetyCheckStuntUnlocks() override { PlayerUnlocks::SafetyCheckStuntUnlocks(); }
    void checkUserData() override;
    void ValuesReplaced() override;

    void OnCreate() override;
    void OnUpdate() override;

private:
    void StartNewPlayer() override;
    void CheckTimes();
    void SessionOpened(bool isNewDay) override;
    void UploadSaveBlock(int version, const Bytes& data, int timestamp) override;
};

}  // namespace game
