/*
 * Checks threads, events and the pool of workers by holding work back with a ManualEvent until the
 * main thread has looked at the state in between. Work given to Workers runs on other threads,
 * while its result is a second function that runs on the main thread inside Finish. Stop ends what
 * has begun and drops what has not. The pool is shared by the tests, so one that stops it relies
 * on it starting again with the next work.
 */
#include "engine/platform/Workers.h"

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "engine/core/Log.h"
#include "engine/platform/ManualEvent.h"

namespace engine {
namespace {

TEST(ThreadTest, TellsItsEndAlsoAfterAnException) {
    EXPECT_TRUE(IsMainThread());
    LogCapture log;
    ManualEvent go;
    // Begins as true, so the false expected later must have been written by the thread.
    std::atomic<bool> wasMain = true;
    Thread thread("a name longer than the system allows", [&] {
        wasMain = IsMainThread();
        go.Wait();
        throw std::runtime_error("lost");
    });
    EXPECT_TRUE(thread.IsRunning());
    go.Set();
    thread.Join();
    // Joining a second time is allowed and does nothing.
    thread.Join();
    EXPECT_FALSE(thread.IsRunning());
    EXPECT_FALSE(wasMain);
    // Linux keeps at most 15 characters of a thread's name; the log still has the whole of it.
    EXPECT_EQ(log.Count("a name longer than the system allows: std::runtime_error: lost"), 1);
}

// A connection, say: its thread holds it, too, and may be the last to do so.
struct Starter : std::enable_shared_from_this<Starter> {
    Starter(ManualEvent& go, std::atomic<int>& ended) : go(go), ended(ended) {}
    ~Starter() { ended++; }
    void Start() {
        // The function holds its own starter, so the starter lives at least until the thread is
        // through. It must be owned by a shared_ptr already, or shared_from_this throws.
        thread = Thread("work", [self = shared_from_this()] { self->go.Wait(); });
    }
    ManualEvent& go;
    std::atomic<int>& ended;
    Thread thread;
};

TEST(ThreadTest, OutlivesItsStarter) {
    ManualEvent go;
    std::atomic<int> ended = 0;
    // The temporary pointer ends with the line and leaves the thread as the last owner. The
    // starter, with its Thread member, is then destroyed on that very thread, which must not wait
    // for itself.
    for (int i = 0; i < 20; i++) std::make_shared<Starter>(go, ended)->Start();
    EXPECT_EQ(ended, 0);
    go.Set();
    Workers::Stop();
    EXPECT_EQ(ended, 20);
}

TEST(ThreadTest, OneThatHangsIsLeftBehind) {
    // Shared with the thread, which may still be waiting when this function has returned; a local
    // event would be gone by then.
    auto go = std::make_shared<ManualEvent>();
    Thread("look-up", [go] { go->Wait(); }).Detach();
    auto begin = std::chrono::steady_clock::now();
    Workers::Stop();
    std::chrono::duration<double> waited = std::chrono::steady_clock::now() - begin;
    // Stop gives a hanging thread about two seconds before it returns without it.
    EXPECT_GE(waited.count(), 1.9);
    go->Set();
}

TEST(ManualEventTest, StaysSetUntilItIsReset) {
    ManualEvent event;
    EXPECT_FALSE(event.WaitFor(0.001));
    event.Set();
    // Waiting does not use the event up: the check after it still finds it set, even with no time
    // to wait.
    event.Wait();
    EXPECT_TRUE(event.WaitFor(0));
    event.Reset();
    EXPECT_FALSE(event.IsSet());
}

TEST(WorkersTest, ResultsShowOnTheMainThreadInTheOrderOfTheirStart) {
    LogCapture log;
    ManualEvent secondIsDone;
    std::vector<int> shown;
    std::atomic<int> alone = 0;
    auto show = [&](int number) {
        // The number is copied, since the parameter is gone when the result is shown.
        return [&, number] {
            EXPECT_TRUE(IsMainThread());
            shown.push_back(number);
        };
    };
    // This one can't end before the second has run, so it takes two workers, and the results must
    // be put back into the order of their start.
    Workers::Run([&] { secondIsDone.Wait(); }, show(1));
    Workers::Run([&] { secondIsDone.Set(); }, show(2));
    // Work that throws is logged, and its result is shown all the same.
    Workers::Run([] { throw std::runtime_error("lost"); }, show(3));
    Workers::Run([&] { alone++; });
    EXPECT_TRUE(shown.empty());
    Workers::Finish(true);
    EXPECT_EQ(shown, (std::vector{1, 2, 3}));
    EXPECT_EQ(alone, 1);
    EXPECT_EQ(log.Count("lost"), 1);
    Workers::Finish(true);
    EXPECT_EQ(shown.size(), 3u);
}

TEST(WorkersTest, AResultMayStartMoreWork) {
    int steps = 0;
    std::function<void()> next = [&] {
        // What a result starts is left for the next Finish, so steps grows by one with each call.
        // Otherwise a chain like this could keep a single Finish busy to its end.
        if (++steps < 3) Workers::Run([] {}, next);
    };
    Workers::Run([] {}, next);
    for (int frame = 1; frame <= 3; frame++) {
        Workers::Finish(true);
        EXPECT_EQ(steps, frame);
    }
}

TEST(WorkersTest, WhatWaitsApartKeepsNobodyFromAWorker) {
    ManualEvent answer;
    int answered = 0;
    // Twice as many as the machine has cores. If they took up workers, the work that sets the
    // answer would never get its turn and Finish would wait forever.
    for (unsigned i = 0; i < 2 * std::thread::hardware_concurrency(); i++)
        Workers::RunApart([&] { answer.Wait(); }, [&] { answered++; });
    Workers::Run([&] { answer.Set(); });
    Workers::Finish(true);
    EXPECT_EQ(answered, 2 * std::thread::hardware_concurrency());
}

TEST(WorkersTest, StoppingEndsPresentWorkAndDropsTheRest) {
    std::atomic<int> begun = 0;
    bool shown = false;
    ManualEvent go;
    for (int i = 0; i < 1000; i++) {
        Workers::Run(
            [&] {
                // The event is never set, so each takes 0.05 seconds, or 50 seconds of work in
                // total. Stop comes long before that, and what has begun must end first, as it
                // uses locals of this test.
                begun++;
                go.WaitFor(0.05);
            },
            [&] { shown = true; });
    }
    Workers::Stop();
    EXPECT_LT(begun, 1000);
    Workers::Finish(true);
    EXPECT_FALSE(shown);

    Workers::Run([] {}, [&] { shown = true; });  // a later test, say
    Workers::Finish(true);
    EXPECT_TRUE(shown);
    Workers::Stop();
}

}  // namespace
}  // namespace engine
