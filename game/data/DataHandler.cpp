#include "game/data/DataHandler.h"

#include "game/app/MainBase.h"
#include "game/app/Settings.h"
#include "game/app/services/NetworkService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/TutorialService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/config/MissionsAsset.h"
#include "game/config/SaveValueLimitsAsset.h"
#include "game/data/PlayerScreens.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/resources/ResLoad.h"

namespace game {

namespace {

constexpr int StartCoins = 3000;  // of a new player

}  // namespace

void DataHandler::OnCreate() {
    instance = this;
    DataHandlerBase::OnCreate();
}

void DataHandler::OnUpdate() {
    DataHandlerBase::OnUpdate();
    if (MainBase::_instance && MainBase::_instance->GetGameState() == GameState::MainMenu) UnlockAwaitedCharacters();
}

// ---------------------------------------------------------------------------------------------------- the player's start

void DataHandler::StartNewPlayer() {
    CoinsGiven(StartCoins, CurrencyGainReason::none, true);
    userData.SetInt(IntValueKey::InstallDate, TimeTools::getSecondsSinceEpoch());
    userData.SetInt(IntValueKey::Mission_Energy, Configs().MissionEnergyStartValue);
    userData.SetInt(IntValueKey::CurrentCharacter, static_cast<int>(CharacterType::Dovrin));
    userData.SetInt(IntValueKey::Shop_FreeItemIndex, -1);
    // What reaching the first mission brings.
    loadMissions();
    SafetyCheckMissionUnlocks();
    SafetyCheckStuntUnlocks();
}

void DataHandler::checkUserData() {
    const FeatureOnOff& features = Settings::features();
    if (!features.showTutorial) userData.SetFlag(FlagValueKey::TutorialDone, true);
    CheckMissionTimer();
    if (features.UnlockAll) {
        UnlockSites();
        UnlockAllCharacters();
        UnlockPowerUps();
    }
    checkFreeItemAvailability();
}

// What waits for a time later than it can be, because the clock was wrong, waits from now on.
void DataHandler::CheckTimes() {
    // What comes with the age of the installation would stay away for years, or come at once.
    const int installed = userData.GetInt(IntValueKey::InstallDate);
    if (IsAhead(installed, NowUtc()) || installed < EarliestTime) userData.SetInt(IntValueKey::InstallDate, NowUtc());
    CheckChestTimer();
    CheckLoginCalendar();
    CheckLeaderboardTimer();
    CheckFreeItemTimer();
    CheckForExtraFreeSpin();
    CheckMissionTimer();
}

void DataHandler::SessionOpened(bool isNewDay) {
    CheckDailyMissions();
    if (IsClockSet()) CheckTimes();
    if (!isNewDay) return;
    if (userData.GetInt(IntValueKey::SessionCount) > 1) userData.AddInt(IntValueKey::ForcedOfferDays, 1);
    for (IntValueKey counter : {IntValueKey::DailyFailCount, IntValueKey::DailyLaunchCount, IntValueKey::DailyHomeOpenedCount})
        userData.SetInt(counter, 0);
    userData.SetFlag(FlagValueKey::DailyFirstBootDone, false);
    userData.SetFlag(FlagValueKey::LoginRewardCollected, false);
    StartNewDailyMissions();
}

void DataHandler::ValuesReplaced() {
    loadMissions();
    // Another version may unlock things with missions that the player has behind him.
    SafetyCheckMissionUnlocks();
    SafetyCheckStuntUnlocks();
    PlayerScreens::Get().RefreshAll();
}

void DataHandler::loadMissions() {
    if (!ResLoad::instance || !ResLoad::instance->missionsAsset) return;
    if (ResLoad::instance->saveValueLimitsAsset) userData.SetLimits(*ResLoad::instance->saveValueLimitsAsset);
    ReadProgress();
    CheckDailyMissions();
}

void DataHandler::UploadSaveBlock(int version, const Bytes& data, int timestamp) {
    NetworkService::Get().SendSave({.version = version,
                                    .timestamp = timestamp,
                                    .generation = userData.generationCount,
                                    .data = data,
                                    .hash = SaveDataJob::ComputeHash(data, version)});
}

// ---------------------------------------------------------------------------------------------------- characters and tutorials

CharacterType DataHandler::GetSelectedCharacter() const {
    const int saved = userData.GetInt(IntValueKey::CurrentCharacter);
    bool isCharacter = saved > 0 && saved < static_cast<int>(CharacterType::COUNT);
    return isCharacter ? static_cast<CharacterType>(saved) : CharacterType::Dovrin;
}

void DataHandler::SelectCharacter(CharacterType character) {
    userData.SetInt(IntValueKey::CurrentCharacter, static_cast<int>(character));
}

bool DataHandler::CheckTutorial() {
    if (userData.GetFlag(FlagValueKey::TutorialDone)) return true;
    TutorialService::Get().StartTutorial();
    return false;
}

void DataHandler::CheckGlideTutorial() {
    if (!GlideTutorialDone()) TutorialService::Get().StartGlideTutorial();
}

bool DataHandler::CheckIfFirstCollision() {
    const bool isFirst = !userData.GetFlag(FlagValueKey::FirstCollisionDone);
    userData.SetFlag(FlagValueKey::FirstCollisionDone, true);
    return isFirst;
}

}  // namespace game
