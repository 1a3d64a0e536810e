#include "game/data/DataHandlerBase.h"

#include "engine/core/Time.h"
#include "engine/platform/Application.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/DatabaseService.h"
#include "game/app/services/LevelService.h"
#include "game/app/services/NetworkService.h"
#include "game/app/services/PanelService.h"
#include "game/data/PlayerScreens.h"
#include "game/data/storage/Database.h"
#include "game/data/storage/PlayerFile.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/foundation/tools/Tools.h"
#include "game/texts/LocalizationTexts.h"

namespace game {

namespace {

// Seconds: no more than these are lost in a crash. In a menu each change is saved at once. In a run something changes all the
// time; a disk that has just refused a save is left alone for a while.
constexpr double SaveIntervalInRun = 3, SaveIntervalAfterFailure = 10;
constexpr int SecondsOfADay = 86400;
constexpr int LeastStepBack = 60;  // seconds; the system itself corrects its clock by less

bool IsRunning() {
    return MainBase::_instance && MainBase::_instance->GetGameState() == GameState::Game;
}

}  // namespace

void DataHandlerBase::OnCreate() {
    PlayerDataService::Use(this);
    Application::On(ApplicationEvent::Pause, this, [this] { Pause(); });
    Application::On(ApplicationEvent::FocusLost, this, [this] { PauseRun(); });
    Application::On(ApplicationEvent::Resume, this, [this] { Resume(); });
    Application::On(ApplicationEvent::Quit, this, [this] { Quit(); });
}

void DataHandlerBase::OnDestroy() {
    QueueSave();
    Application::Forget(this);
    PlayerDataService::Use(nullptr);
}

void DataHandlerBase::OnUpdate() {
    const double interval = saveFailed ? SaveIntervalAfterFailure : IsRunning() ? SaveIntervalInRun : 0;
    if (Time::UnscaledNow() - lastSaveTime < interval) return;
    BeginNewDay();
    // On a slow disk ever more saves would wait, and the program would go on long after the player has left it.
    if (!DatabaseService::Get().allJobsDone()) return;
    IsRunning() ? QueueSave() : SaveAndSend();
}

// ---------------------------------------------------------------------------------------------------- saving

void DataHandlerBase::SaveRead(const std::optional<SaveBlock>& save) {
    if (save) {
        if (!userData.ApplyLoadedBlock(save->version, save->timestamp, save->generation, save->data))
            return MainBase::quit(LocalizationTexts::GetText(TextId::txt_save_from_other_version));
        lastSaved = save->data;
    }
    saveWasRead = true;
}

void DataHandlerBase::savePlayerData(bool disconnect, bool commitRunStatisticsReset, bool commitRunStatistics, bool async,
                                     bool sendToServer, bool disconnectAfter) {
    if (disconnect) NetworkService::Get().ResetConnection();
    lastSaveTime = Time::UnscaledNow();
    if (saveWasRead) {
        RuntimeStatistics* run = nullptr;
        if (commitRunStatistics && MainBase::_instance) run = MainBase::_instance->RuntimeStatisticsBaseValues.get();
        if (run) run->CommitToUserData(commitRunStatisticsReset, false);
        Bytes data = userData.Serialize();
        if (run && !commitRunStatisticsReset) run->CommitToUserData(false, true);
        if (data != lastSaved) Write(std::move(data), async);
        if (sendToServer && Settings::features().networking) SendToServer();
    }
    if (disconnectAfter) NetworkService::Get().ResetConnection();
}

void DataHandlerBase::Write(Bytes data, bool async) {
    lastSaved = data;
    userData.generationCount++;
    userData.MakeSaveJob(UserData::BlockVersion, TimeTools::getSecondsSinceEpoch(), std::move(data), true);
    if (!async && Database::instance) Database::instance->FinishAllJobs();
}

// Whatever doesn't arrive is sent again: with the next connection the server tells what it has.
void DataHandlerBase::SendToServer() {
    if (lastSaved.empty() || userData.generationCountSent == userData.generationCount) return;
    userData.generationCountSent = userData.generationCount;
    if (NetworkService::Get().canSendPackets()) userData.MarkAsExchanged();
    UploadSaveBlock(UserData::BlockVersion, lastSaved, TimeTools::getSecondsSinceEpoch());
}

void DataHandlerBase::SaveEnded(const std::string& failure) {
    if (!failure.empty()) {
        lastSaved.clear();  // the next moment tries again
        const bool isFull = PlayerFile::IsDiskFull(Tools::getPersistentDataPath());
        if (!saveFailed) PlayerScreens::Get().ShowMessage(isFull ? TextId::txt_disk_full : TextId::txt_cannot_save, failure);
    }
    saveFailed = !failure.empty();
}

void DataHandlerBase::ForgetPlayer() {
    userData.Clear();
    userData.generationCount = 0;
    userData.MarkAsExchanged();
    lastSaved.clear();
    initUserData(0);
    ValuesReplaced();
}

int DataHandlerBase::initUserData(int storedVersion) {
    const int version = std::min(storedVersion, DataVersion);
    if (version < 1) {
        StartNewPlayer();
        AnalyticsService::Get().FirstInit();
    }
    userData.SetInt(IntValueKey::Version, DataVersion);
    userData.EnsureGuid();
    const int64_t user = userData.GetLong(LongValueKey::PluginUserId1);
    AnalyticsService::Get().Init(user, userData.guidString());
    AnalyticsService::Get().InitCrossPromo(user);
    return version;
}

// ---------------------------------------------------------------------------------------------------- sessions

bool DataHandlerBase::IsClockSet() {
    return Main::SecondsSinceEpochNow() > EarliestTime;
}

void DataHandlerBase::OpenSession() {
    const int now = Main::SecondsSinceEpochNow(), lastLogin = userData.GetInt(IntValueKey::LastLogin);
    // A step back over midnight, as on a journey, brings no other day; a clock that was days ahead does when it is set right.
    const int days = now / SecondsOfADay - lastLogin / SecondsOfADay;
    const bool isNewDay = IsClockSet() && days != 0 && days != -1;
    userData.AddInt(IntValueKey::SessionCount, 1);
    userData.SetInt(IntValueKey::SessionStart, now);
    if (Main::instance) {
        Main::instance->onLowMemoryCount = 0;
        Main::instance->onLowMemoryTime = 0;
        Main::instance->CreateOrClearSessionStatistics();
    }
    if (IsClockSet()) userData.SetInt(IntValueKey::LastLogin, isNewDay ? now : std::max(now, lastLogin));
    DebugLog::ExceptionsToLog = 10;
    sessionBegin = Time::UnscaledNow();
    latestTime = now;
    sessionOpen = true;
    SessionOpened(isNewDay);
    AnalyticsService::Get().StartSession();
}

// For whoever has left the game open overnight or sets the clock back, but not in the middle of a run.
void DataHandlerBase::BeginNewDay() {
    const int now = Main::SecondsSinceEpochNow();
    latestTime = std::max(latestTime, now);
    const bool isInMenu = MainBase::_instance && MainBase::_instance->GetGameState() == GameState::MainMenu;
    if (!sessionOpen || !isInMenu || MainBase::_instance->menuIsLoading) return;
    const bool isNewDay = now / SecondsOfADay > userData.GetInt(IntValueKey::LastLogin) / SecondsOfADay;
    if (!isNewDay && latestTime - now < LeastStepBack) return;
    CloseSession();
    OpenSession();
    PlayerScreens::Get().RefreshAll();
}

void DataHandlerBase::CloseSession() {
    if (!std::exchange(sessionOpen, false)) return;
    const int seconds = static_cast<int>(Time::UnscaledNow() - sessionBegin);
    userData.AddInt(IntValueKey::TotalTimeInGame, seconds);
    AnalyticsService::Get().CloseSession(seconds);
    SaveAndSend();
}

int DataHandlerBase::getSecondsSinceFirstLaunch() const {
    return Main::SecondsSinceEpoch() - userData.GetInt(IntValueKey::InstallDate);
}

void DataHandlerBase::Pause() {
    if (MainBase::_instance && MainBase::_instance->_ignoreApplicationPause) return QueueSave();
    CloseSession();
    PauseRun();
}

// Nobody steers it any more.
void DataHandlerBase::PauseRun() {
    if (!IsRunning() || MainBase::_instance->_ignoreApplicationPause) return;
    if (!PanelService::Get().isPanelActive(PanelId::UiCanvas_ContinueRun)) PlayerScreens::Get().PauseRun();
}

void DataHandlerBase::Resume() {
    if (MainBase::_instance) {
        MainBase::_instance->currentCulture = MainBase::GetCurrentCultureString();
        if (MainBase::_instance->_ignoreApplicationPause) return;
    }
    if (sessionOpenOnce && !sessionOpen) OpenSession();
    SaveAndSend();
    NetworkService::Get().RetryAtOnce();
}

void DataHandlerBase::Quit() {
    if (LevelService::Get().IsInitialized()) LevelService::Get().GiveUp();
    MainBase::quitting = true;
    if (MainBase::_instance) MainBase::_instance->menuIsLoading = true;
    CloseSession();
    QueueSave();
    NetworkService::Get().SetOnHold(true);
    if (Database::instance) Database::instance->Shutdown();
}

}  // namespace game
