/*
 * Sends queued entries one at a time, each successful reply starting the next, and tells the
 * listener when the queue is empty or a send has failed. Executor and listener are held by
 * reference and must outlive the work. A shared_ptr must own it before StartWork, or
 * weak_from_this yields nothing and replies are ignored.
 */
#include "game/sdk/archive/ZURArchiveSyncWork.h"

#include <fmt/format.h>

#include <chrono>

#include "engine/core/Random.h"

namespace game {

ZURArchiveSyncWork::ZURArchiveSyncWork(std::vector<ZURArchiveKeyData> items, ISave64KWork& executor,
                                       IZURArchiveSyncWorkListener& listener)
    : queue(std::make_move_iterator(items.begin()), std::make_move_iterator(items.end())),
      executor(executor),
      listener(listener) {
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    workId = fmt::format("{}_{}", std::chrono::duration_cast<std::chrono::milliseconds>(now).count(), Random::Int(1, 50000));
}

void ZURArchiveSyncWork::StartWork() {
    SendNext();
}

void ZURArchiveSyncWork::SendNext() {
    if (queue.empty()) return listener.OnSyncWorkSuccess(*this);
    const ZURArchiveKeyData item = std::move(queue.front());
    // Removed before the call, so `queue.empty()` below is true just for the last entry.
    queue.pop_front();
    const std::weak_ptr<ZURArchiveSyncWork> self = weak_from_this();
    executor.Save64KWork(
        item, queue.empty(), workId,
        [self] {
            if (const auto work = self.lock(); work && !work->isStopped) work->SendNext();
        },
        [self](const std::string&) {
            if (const auto work = self.lock(); work && !work->isStopped) work->listener.OnSyncWorkFail(*work);
        });
}

}  // namespace game
