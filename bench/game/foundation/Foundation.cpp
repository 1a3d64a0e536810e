/*
 * Measures the foundation classes one by one: a serializer's round trip, an object pool, a job
 * scheduler, a log line that is switched off and two random generators. Each benchmark builds its
 * objects before the timed loop, so that the loop holds only the repeated work. The enabled log
 * levels are a static setting, so what one benchmark sets stays for those that run after it.
 */
#include <benchmark/benchmark.h>

#include <random>

#include "game/foundation/BinarySerializer.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/MTRandom.h"
#include "game/foundation/ObjectPool.h"
#include "game/foundation/jobs/FrameJobScheduler.h"

namespace game {
namespace {

constexpr int Records = 1000;

// ReadRecords takes the fields back in this same order, so a field that is added here has to be
// added there at the same place.
void WriteRecords(BinarySerializer& writer) {
    for (int i = 0; i < Records; i++) {
        writer.WriteInt(i);
        writer.WriteLong(-i);
        writer.WriteFloat(0.5f);
        writer.WriteDouble(0.25);
        writer.WriteVarInt(i);
        writer.WriteUnicodeString("sixteen letters!");
    }
}

void ReadRecords(BinarySerializer& reader) {
    for (int i = 0; i < Records; i++) {
        int64_t sum = reader.ReadInt() + reader.ReadLong();
        double real = reader.ReadFloat() + reader.ReadDouble();
        sum += reader.ReadVarInt();
        std::string text = reader.ReadUnicodeString(32);
        benchmark::DoNotOptimize(sum);
        benchmark::DoNotOptimize(real);
        benchmark::DoNotOptimize(text.data());
    }
}

// Write and read records of an int, long, float, double, var number and a text of 16 letters.
void Serializer(benchmark::State& state) {
    ByteBuffer buffer(128 * Records);
    BinarySerializer serializer;
    serializer.m_data = &buffer;
    for (auto _ : state) {
        buffer.Clear();
        WriteRecords(serializer);
        // One serializer does both halves. The reading side is set only now, as the count is known
        // after writing, and the position goes back to 0 because the last round left it at the
        // end.
        serializer.m_readData = buffer.arr;
        serializer.m_length = buffer.count;
        serializer.m_pos = 0;
        ReadRecords(serializer);
    }
    // Times two, as each round writes the bytes and reads them again. Every round writes the same
    // records, so the last count stands for all.
    state.SetBytesProcessed(state.iterations() * buffer.count * 2);
}
BENCHMARK(Serializer);

// Take and return an object of one bare node.
void Pool(benchmark::State& state) {
    DebugLog::SetEnabledLevels(DebugLevel::DLevel1);
    ObjectPool pool(std::make_shared<Template>("Coin"), "Coins", 200);
    pool.DefaultParent = Node::Make("Parent");
    for (int i = 0; i < 200; i++) pool.CreateItem(true);
    for (auto _ : state) pool.Take(true)->ReturnToPool();
}
BENCHMARK(Pool);

struct QuickJob : FrameJob {
    JobStatus Run(FrameJobScheduler&) override { return JobStatus::Done; }
};

// 1,000 jobs that are done at once, their log lines being off.
void FrameJobs(benchmark::State& state) {
    DebugLog::SetEnabledLevels(DebugLevel::DLevel1);
    std::vector<std::shared_ptr<FrameJob>> jobs(1000);
    for (auto& job : jobs) job = std::make_shared<QuickJob>();
    FrameJobScheduler scheduler;
    for (auto _ : state) {
        // The same job objects are added again in each round, so making them isn't measured.
        for (auto& job : jobs) scheduler.AddJob(job);
        scheduler.RunFrame(1);
    }
}
BENCHMARK(FrameJobs);

void DisabledLogLine(benchmark::State& state) {
    DebugLog::SetEnabledLevels(DebugLevel::DLevel1);
    int count = 0;
    // The arguments are evaluated before the call, so `++count` runs even though the level is off.
    for (auto _ : state) DebugLog::Log("FrameJobs", DebugLevel::DLevel3, "line {} of {}", ++count, "many");
    benchmark::DoNotOptimize(count);
}
BENCHMARK(DisabledLogLine);

// 1,000 numbers each.
template <class Generator>
void Random(benchmark::State& state) {
    Generator generator;
    for (auto _ : state) {
        uint32_t sum = 0;
        for (int i = 0; i < 1000; i++) {
            // The choice is made while compiling: the other branch is dropped, so neither
            // generator needs the other's way of being called.
            if constexpr (std::is_same_v<Generator, MTRandom>)
                sum += generator.NextUInt();
            else
                sum += generator();
        }
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(Random<MTRandom>);
BENCHMARK(Random<std::mt19937>);

}  // namespace
}  // namespace game
