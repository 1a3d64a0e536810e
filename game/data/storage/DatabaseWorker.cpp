/*
 * Moves batches of jobs from the main thread to the database's thread and back. Add puts a batch
 * in waiting, Work takes it out, runs it as one change of the file and puts it in ran, and
 * FinishJobs calls the ends on the thread that asks. One mutex guards both queues, the count and
 * the news, and one condition variable serves both directions. Jobs and callbacks run with the
 * mutex released.
 */
#include "game/data/storage/DatabaseWorker.h"

#include "engine/core/Log.h"
#include "game/data/storage/PlayerFile.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/ProfilingStopwatch.h"

namespace game {

DatabaseWorker::DatabaseWorker(const std::string& folder) {
    thread = engine::Thread("database", [this, folder] { Work(folder); });
}

void DatabaseWorker::Add(Batch batch) {
    std::lock_guard guard(lock);
    unfinished++;
    // A batch that comes after Stop skips the thread and goes straight to ran, so FinishJobs still
    // calls its ends.
    if (isStopping)
        for (const auto& job : batch) job->failure = "the database is closed";
    (isStopping ? ran : waiting).push_back(std::move(batch));
    changed.notify_all();
}

void DatabaseWorker::Work(const std::string& folder) {
    std::unique_ptr<PlayerFile> file;
    std::string failure;
    try {
        file = std::make_unique<PlayerFile>(folder);
    } catch (const std::exception& error) {
        // When the file can't be opened, the thread stays and gives this reason to each batch, so
        // nobody waits in vain.
        failure = error.what();
    }
    std::unique_lock guard(lock);
    while (true) {
        if (file) std::ranges::move(file->TakeNews(), std::back_inserter(news));
        changed.notify_all();
        changed.wait(guard, [&] { return isStopping || !waiting.empty(); });
        // Only an empty queue ends the thread, so what still waits when isStopping is set runs
        // first.
        if (waiting.empty()) return;
        Batch batch = std::move(waiting.front());
        waiting.pop_front();
        guard.unlock();
        if (file)
            Run(*file, batch);
        else
            for (const auto& job : batch) job->failure = failure;
        guard.lock();
        ran.push_back(std::move(batch));
    }
}

void DatabaseWorker::Run(PlayerFile& file, const Batch& batch) {
    ProfilingStopwatch watch;
    try {
        file.Change([&] {
            for (const auto& job : batch) job->Run(file);
        });
    } catch (const std::exception& error) {
        engine::Log::Error("the database can't do its work: {}", error.what());
        // The batch fails as a whole, so jobs that had run before the one that threw get the
        // reason too.
        for (const auto& job : batch) job->failure = error.what();
    }
    DebugLog::Log("Database", DebugLevel::DDatabase, "{} jobs took {} us", batch.size(), watch.ElapsedMicroseconds());
}

bool DatabaseWorker::FinishJobs() {
    while (true) {
        Batch batch;
        {
            std::lock_guard guard(lock);
            if (ran.empty()) return unfinished > 0;
            batch = std::move(ran.front());
            ran.pop_front();
            unfinished--;
        }
        for (const auto& job : batch) {
            job->done = true;
            try {
                job->OnDone();
                if (job->callback) job->callback();
            } catch (...) {
                engine::Log::CurrentException("the end of a database job");
            }
        }
    }
}

void DatabaseWorker::FinishAll() {
    while (FinishJobs()) {
        std::unique_lock guard(lock);
        // unfinished was above 0, so a batch is still to come into ran, and Work notifies after it
        // has put it there.
        changed.wait(guard, [&] { return !ran.empty(); });
    }
}

void DatabaseWorker::Stop() {
    FinishAll();
    {
        std::lock_guard guard(lock);
        isStopping = true;
        changed.notify_all();
    }
    thread.Join();
}

std::vector<TextId> DatabaseWorker::TakeNews() {
    std::lock_guard guard(lock);
    return std::exchange(news, {});
}

}  // namespace game
