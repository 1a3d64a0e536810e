#include <benchmark/benchmark.h>

#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "game/data/DataHandler.h"
#include "game/data/storage/Database.h"
#include "game/data/storage/LoadSaveDataQuery.h"
#include "game/data/storage/PlayerFile.h"
#include "tests/engine/platform/DataFolder.h"

namespace game {
namespace {

// A player who has played for long: a value under each key.
void Fill(UserDataValues& values) {
    for (int i = 1; i < static_cast<int>(IntValueKey::COUNT); i++) values.SetInt(static_cast<IntValueKey>(i), i * 1'000'003);
    for (int i = 1; i < static_cast<int>(StatValueKey::COUNT); i++) values.SetStat(static_cast<StatValueKey>(i), i * 1'000'003);
}

// What the main thread does for a save, on the true disk.
void QueueSave(benchmark::State& state) {
    engine::DataFolder folder;
    engine::LogCapture log;
    Node::Make("db")->Add<Database>();
    DataHandler* player = Node::Make("data")->Add<DataHandler>();
    player->SaveRead(std::nullopt);
    Fill(player->userData);
    int coins = 0;
    for (auto _ : state) {
        player->SetInt(IntValueKey::Coins, ++coins);
        player->QueueSave();
        state.PauseTiming();
        Database::instance->FinishAllJobs();
        state.ResumeTiming();
    }
    if (log.Count("can't") > 0) state.SkipWithError("it can't save");
    World::Quit();
}
BENCHMARK(QueueSave)->Unit(benchmark::kMicrosecond)->Iterations(1000);

// The file of an earlier game is opened and its save read, checked and understood.
void LoadSave(benchmark::State& state) {
    engine::DataFolder folder;
    engine::LogCapture log;
    UserDataValues values;
    Fill(values);
    for (int i = 1; i <= 3; i++) {
        PlayerFile file(folder.path);
        file.Change([&] { file.ReadSave(1); });
        SaveBlock save{.version = 1, .generation = i, .data = values.Serialize()};
        save.hash = SaveBlock::ComputeHash(save.data, save.version);
        file.Change([&] { file.WriteSave(1, save); });
    }
    for (auto _ : state) {
        PlayerFile file(folder.path);
        std::optional<SaveBlock> save;
        file.Change([&] { save = file.ReadSave(1); });
        if (!save || !values.Deserialize(save->data)) state.SkipWithError("the save is gone");
    }
}
BENCHMARK(LoadSave)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
