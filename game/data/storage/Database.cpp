/*
 * Passes work on the player's file from the main thread to the DatabaseWorker and takes the
 * results back. What a job reads goes into memory that it shares with its waiter, and the main
 * thread touches that after done is set. The worker is made in OnCreate, gives back finished jobs
 * in OnUpdate, and is drained and joined in Shutdown. load1 and load2 fill the configurations, the
 * settings and the account; StartReadingSave uses the id of that account, so it belongs after
 * load2.
 */
#include "game/data/storage/Database.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/platform/Application.h"
#include "engine/platform/Secret.h"
#include "game/app/MainBase.h"
#include "game/app/Settings.h"
#include "game/data/DataHandler.h"
#include "game/data/PlayerScreens.h"
#include "game/data/storage/AccountRecord.h"
#include "game/data/storage/LoadSaveDataQuery.h"
#include "game/data/storage/PlayerFile.h"
#include "game/data/storage/WriteAccountJob.h"
#include "game/foundation/tools/Tools.h"

namespace game {

namespace {

class FunctionJob final : public DatabaseJob {
public:
    explicit FunctionJob(std::function<void(PlayerFile&)> work) : work(std::move(work)) {}
    void Run(PlayerFile& file) override { work(file); }

private:
    const std::function<void(PlayerFile&)> work;
};

std::shared_ptr<DatabaseJob> Job(std::function<void(PlayerFile&)> work) {
    return std::make_shared<FunctionJob>(std::move(work));
}

std::vector<std::shared_ptr<ClientConfigRow>> ReadClientConfigs(PlayerFile& file) {
    std::vector<std::shared_ptr<ClientConfigRow>> configs;
    for (SqlRows rows = file.Tables().Ask("SELECT rowid, version, id, name, data FROM ClientConfig"); rows.Next();) {
        configs.push_back(std::make_shared<ClientConfigRow>(ClientConfigRow{.rowid = rows.Int(0),
                                                                            .version = static_cast<int16_t>(rows.Int(1)),
                                                                            .id = static_cast<int16_t>(rows.Int(2)),
                                                                            .name = rows.Text(3),
                                                                            .data = rows.Text(4)}));
    }
    return configs;
}

// The selected one, which is made if it doesn't exist.
AccountRecord ReadAccount(PlayerFile& file) {
    AccountRecord account{.accountId = file.SelectedAccount()};
    SqlRows rows = file.Tables().Ask("SELECT name, password FROM Accounts WHERE id = ?", account.accountId);
    if (!rows.Next()) {
        // The job runs directly here, so the new row belongs to the same transaction as the
        // reading.
        WriteAccountJob(account).Run(file);
        return account;
    }
    account.name = rows.Text(0);
    const std::string stored = rows.Text(1);
    if (stored.empty()) return account;
    // A password that can't be unprotected is logged and becomes empty, so the start goes on
    // without it.
    std::optional<std::string> password = engine::UnprotectSecret(stored);
    if (!password) engine::Log::Error("the password of account {} can't be read any more", account.accountId);
    account.password = password.value_or("");
    return account;
}

}  // namespace

void Database::OnCreate() {
    instance = this;
    DatabaseService::Use(this);
    const SettingsBase* settings = SettingsBase::_instance.Get();
    bool isSet = settings && settings->generalAssetsSettings;
    // This comes before the worker, whose thread opens the file at once and may check saves with
    // SaveBlock while it does.
    SaveBlock::SetSalt(isSet ? settings->generalAssetsSettings->SaveSalt : GeneralAssetsSettings().SaveSalt);
    worker = std::make_unique<DatabaseWorker>(Tools::getPersistentDataPath());
}

void Database::OnUpdate() {
    // When Time::FollowsFrames() is true, the frame waits for the disk; otherwise it takes what
    // has run so far.
    Finish(Time::FollowsFrames());
}

void Database::OnDestroy() {
    // The last save has to be queued before Shutdown, since executeAsync drops jobs once the
    // worker is gone.
    PlayerDataService::Get().QueueSave();
    Shutdown();
    DatabaseService::Use(nullptr);
}

void Database::Finish(bool all) {
    if (!worker) return;
    if (all) worker->FinishAll();
    isIdle = !worker->FinishJobs();
    // Without the screens the news stays with the worker until a later call can show it.
    if (!PlayerScreens::IsThere()) return;
    for (TextId text : worker->TakeNews()) PlayerScreens::Get().ShowMessage(text, "");
}

void Database::executeAsync(DatabaseWorker::Batch jobs) {
    if (!worker) return;
    isIdle = false;
    worker->Add(std::move(jobs));
}

void Database::FinishAllJobs() {
    Finish(true);
}

void Database::Shutdown() {
    // Finish shows the last news while there is still a worker to ask. The worker's destructor
    // then joins the thread.
    Finish(true);
    worker = nullptr;
}

// ---------------------------------------------------------------------------------------------------- start

Routine Database::load1() {
    auto configs = std::make_shared<std::vector<std::shared_ptr<ClientConfigRow>>>();
    // The job may run twice, so it assigns the whole list instead of adding to it.
    std::shared_ptr<DatabaseJob> job = Job([configs](PlayerFile& file) { *configs = ReadClientConfigs(file); });
    executeAsync(job);
    // done is set on the main thread by FinishJobs, so frames must go on while this waits.
    co_await Until([job] { return job->done; });
    if (!job->failure.empty()) Application::Fail(job->failure);
    listClientconfig = *configs;
}

Routine Database::load2() {
    auto read = std::make_shared<std::pair<SettingsDevice, AccountRecord>>();
    std::shared_ptr<DatabaseJob> job = Job([read](PlayerFile& file) {
        read->first.Read(file);
        read->second = ReadAccount(file);
    });
    executeAsync(job);
    co_await Until([job] { return job->done; });
    if (!job->failure.empty()) Application::Fail(job->failure);
    settingsDevice = read->first;
    MainBase::account = std::make_shared<AccountRecord>(read->second);
}

// A save that can't be read is no new player: then it is better not to play.
void Database::StartReadingSave() {
    saveQuery = std::make_shared<LoadSaveDataQuery>(MainBase::account ? MainBase::account->accountId : 1);
    // The query owns this callback, so a shared_ptr to itself in it would keep it alive for ever.
    // The plain pointer holds because the worker's batch owns the query during the call.
    saveQuery->callback = [query = saveQuery.get()] {
        if (!query->failure.empty()) return Application::Fail(query->failure);
        if (DataHandler::instance) DataHandler::instance->SaveRead(query->save);
    };
    executeAsync(saveQuery);
}

bool Database::IsSaveRead() const {
    return saveQuery && saveQuery->done;
}

// ------------------------------------------------------------------------------------------- settings and configurations

void Database::SetDeviceSetting(DeviceKey key, const std::string& value, bool saveNow) {
    settingsDevice.SetValue(key, value);
    if (saveNow && settingsDevice.CountChanged() > 0) executeAsync(settingsDevice.BuildUpdateJobs());
}

std::shared_ptr<ClientConfigRow> Database::findClientConfig(const std::string& name) const {
    auto found = std::ranges::find(listClientconfig, name, [](const auto& row) { return row->name; });
    return found == listClientconfig.end() ? nullptr : *found;
}

void Database::createClientconfig(const std::shared_ptr<ClientConfigRow>& row, std::function<void()> callback) {
    auto rowid = std::make_shared<int64_t>(-1);
    // The job works on a copy of the row, because the main thread may change the row while the
    // disk is busy.
    std::shared_ptr<DatabaseJob> job = Job([config = *row, rowid](PlayerFile& file) {
        file.Tables().Run("INSERT OR REPLACE INTO ClientConfig (version, id, name, data) VALUES (?, ?, ?, ?)", config.version,
                          config.id, config.name, config.data);
        *rowid = file.Tables().LastRowId();
    });
    // The rowid reaches the row on the main thread. It is still -1, for new, when the INSERT has
    // failed.
    job->callback = [row, rowid, callback = std::move(callback)] {
        row->rowid = *rowid;
        if (callback) callback();
    };
    listClientconfig.push_back(row);
    executeAsync(job);
}

void Database::updateClientconfig(const std::shared_ptr<ClientConfigRow>& row, std::function<void()> callback) {
    std::shared_ptr<DatabaseJob> job = Job([config = *row](PlayerFile& file) {
        // The name finds the row, so an update may be queued before createClientconfig has brought
        // back the rowid.
        file.Tables().Run("UPDATE ClientConfig SET version = ?, id = ?, data = ? WHERE name = ?", config.version, config.id,
                          config.data, config.name);
    });
    job->callback = std::move(callback);
    executeAsync(job);
}

void Database::CleanDatabase() {
    // The batches run in the order in which they are queued, so the new account is written into
    // the emptied file.
    executeAsync(Job([](PlayerFile& file) { file.Empty(); }));
    listClientconfig.clear();
    MainBase::account = std::make_shared<AccountRecord>();
    executeAsync(std::make_shared<WriteAccountJob>(*MainBase::account));
    if (DataHandler::instance) DataHandler::instance->ForgetPlayer();
}

}  // namespace game
