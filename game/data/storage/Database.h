// Database: the player's file, as the game's main thread sees it. It stands on the object "db", which stays for ever.
//
// Work for the disk is a job: it runs on a thread of its own, and its end comes back to the main thread once a frame.
//
//     auto job = std::make_shared<WriteAccountJob>(account);
//     job->callback = [] { ... };
//     Database::instance->executeAsync(job);
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "game/app/services/DatabaseService.h"
#include "game/data/storage/ClientConfigRow.h"
#include "game/data/storage/DatabaseWorker.h"
#include "game/data/storage/SettingsDevice.h"

namespace game {

class LoadSaveDataQuery;

class Database final : public Component, public DatabaseService {
public:
    static inline Ref<Database> instance;

    // ---- start: tables and configurations, then settings and accounts. A file that can't be used ends the program.
    Routine load1();
    Routine load2();
    RoutineHandle StartLoad1() override { return routines.Start(load1()); }
    RoutineHandle StartLoad2() override { return routines.Start(load2()); }

    // ---- jobs
    void executeAsync(std::shared_ptr<DatabaseJob> job) { executeAsync(DatabaseWorker::Batch{std::move(job)}); }
    // All of them or none.
    void executeAsync(DatabaseWorker::Batch jobs);
    // Waits for the disk.
    void FinishAllJobs();
    bool allJobsDone() const override { return !worker || isIdle; }
    // After all that is queued; no job runs any more.
    void Shutdown();

    // ---- saves
    void StartReadingSave() override;
    bool IsSaveRead() const override;

    // ---- settings of the device
    SettingsDevice settingsDevice;
    std::string GetDeviceSetting(DeviceKey key) const override { return settingsDevice.GetValue(key); }
    void SetDeviceSetting(DeviceKey key, const std::string& value, bool saveNow) override;

    // ---- configurations from the server
    std::vector<std::shared_ptr<ClientConfigRow>> listClientconfig;
    std::shared_ptr<ClientConfigRow> findClientConfig(const std::string& name) const;
    void createClientconfig(const std::shared_ptr<ClientConfigRow>& row, std::function<void()> callback);
    void updateClientconfig(const std::shared_ptr<ClientConfigRow>& row, std::function<void()> callback);

    // Forgets the player and all that he has, for good.
    void CleanDatabase();

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void Finish(bool all);

    std::unique_ptr<DatabaseWorker> worker;
    bool isIdle = true;
    std::shared_ptr<LoadSaveDataQuery> saveQuery;
    RoutineScheduler routines;
};

}  // namespace game
