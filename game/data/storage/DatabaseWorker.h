// DatabaseWorker: the thread on which all jobs for the player's file run, one after the other.
#pragma once

#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/platform/Workers.h"
#include "game/data/storage/DatabaseJob.h"

namespace game {

enum class TextId : int32_t;

class DatabaseWorker {
public:
    // Jobs that happen together or not at all.
    using Batch = std::vector<std::shared_ptr<DatabaseJob>>;

    explicit DatabaseWorker(const std::string& folder);
    ~DatabaseWorker() { Stop(); }

    void Add(Batch batch);
    // Finishes the jobs that have run: their ends, in order. True while there are others.
    bool FinishJobs();
    // Waits for all jobs, those that are added meanwhile too, and finishes them.
    void FinishAll();
    // The same, and closes the file. Jobs that come later fail.
    void Stop();

    // What has happened to the file that the player should know.
    std::vector<TextId> TakeNews();

private:
    void Work(const std::string& folder);
    static void Run(PlayerFile& file, const Batch& batch);

    mutable std::mutex lock;
    std::condition_variable changed;
    std::deque<Batch> waiting, ran;
    int unfinished = 0;  // batches that wait, run, or have run and are not finished
    bool isStopping = false;
    std::vector<TextId> news;
    engine::Thread thread;
};

}  // namespace game
