/*
 * Measures rays, sweeps and box casts against a long row of boxes. The fixture builds the row anew
 * for each benchmark and frees the world after it, and most queries move on along the track each
 * round, so that they don't ask the same place again.
 */
#include "engine/physics/Physics.h"

#include <benchmark/benchmark.h>

#include <array>

#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

// 1,000 boxes along the track, as the other engine has them.
class Track : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override {
        track = Node::Make("Track");
        for (int i = 0; i < 1000; i++) {
            Node* box = Node::Make("Box", track);
            // Boxes 2 long at every 6 leave gaps of 4, from z = 0 to 5994.
            box->SetLocalPosition({0, 0, i * 6.0f});
            box->Add<BoxCollider>()->SetSize(Vector3(2));
        }
    }
    void TearDown(benchmark::State&) override { World::Quit(); }

    Node* track = nullptr;
    std::array<Hit, 20> hits;
};

BENCHMARK_F(Track, Ray)(benchmark::State& state) {
    int z = 0, found = 0;
    for (auto _ : state) {
        z = (z + 1) % 6000;
        found += Physics::Ray({0, 5, z}, {0, -1, 0}, 10, -1, hits);
    }
    // The total is divided by the rounds: hits per ray, below 1 because many rays fall into a gap.
    state.counters["hits"] = benchmark::Counter(found, benchmark::Counter::kAvgIterations);
}

BENCHMARK_F(Track, RayAlongTheLane)(benchmark::State& state) {
    int z = 0;
    for (auto _ : state) {
        // From 5999 z goes back to 0. A ray of 50 passes eight boxes or so, except near the end of
        // the track.
        z = (z + 1) % 6000;
        benchmark::DoNotOptimize(Physics::Ray({0, 0, z}, {0, 0, 1}, 50, -1, hits));
    }
}

// As the runner does it: moves, then looks for its contacts.
BENCHMARK_F(Track, MoveAndSweep)(benchmark::State& state) {
    // Belongs to the world, so TearDown frees it with the track.
    auto* runner = Node::Make("Runner")->Add<CapsuleCollider>();
    float z = 0;
    int found = 0;
    for (auto _ : state) {
        z = z < 6000 ? z + 0.4f : 0;
        runner->node->SetPosition({0.3f, 1.2f, z});
        found += Physics::Sweep(*runner, {0.1f, 0, 0.4f}, -1, hits);
    }
    state.counters["hits"] = benchmark::Counter(found, benchmark::Counter::kAvgIterations);
}

BENCHMARK_F(Track, BoxCastAhead)(benchmark::State& state) {
    int z = 0;
    for (auto _ : state) {
        z = (z + 1) % 6000;
        benchmark::DoNotOptimize(Physics::BoxCast({0, 0, z}, {4, 8, 10}, {0, 0, 1}, 20, -1, hits));
    }
}

BENCHMARK_F(Track, TurnAllAndRay)(benchmark::State& state) {
    float angle = 0;
    for (auto _ : state) {
        // Turning the parent moves all 1,000 boxes, so their world places are out of date before
        // each ray. The box at the origin only turns on the spot and stays under it.
        track->SetAngles({0, angle += 90, 0});
        benchmark::DoNotOptimize(Physics::Ray({0, 5, 0}, {0, -1, 0}, 10, -1, hits));
    }
}

}  // namespace
}  // namespace engine
