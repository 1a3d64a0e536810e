/*
 * Measures three basic costs of the node tree: copying and destroying a small template, reading a
 * world position after a parent has moved, and a frame with many nodes and few updates. Each
 * benchmark builds its own nodes and frees them at the end.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Time.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

struct Prop : Component {
    float weight = 1;
    Ref<Node> partner;
    FIELDS(weight, partner)
};

struct Turning : Component {
    float angle = 0;
    void OnUpdate() override { angle += Time::Delta(); }
};

// Copy and free a template of 6 nodes with 6 components.
void CopyTemplate(benchmark::State& state) {
    Template crate("Crate");
    crate.root->Add<Prop>();
    for (int i = 0; i < 5; i++) Node::Make("Child", crate.root)->Add<Prop>();
    int copies = 0;
    for (auto _ : state) {
        DestroyNow(Instantiate(crate.root));
        // Releasing after every 64 copies keeps destroyed nodes from piling up, and spreads that
        // cost over the rounds.
        if (++copies % 64 == 0) Frame::Release();
    }
    // Takes the rest, when the count didn't end on a multiple of 64.
    Frame::Release();
}
BENCHMARK(CopyTemplate);

// Move a parent of 100 nodes, read the last one's world place.
void MoveParent(benchmark::State& state) {
    Node* parent = Node::Make("Parent");
    for (int i = 0; i < 100; i++) Node::Make("Child", parent)->SetLocalPosition({0, 0, 1});
    const Node* last = parent->Child(99);
    float x = 0;
    for (auto _ : state) {
        // x differs in each round, so a world position from the round before is no longer right.
        parent->SetLocalPosition({x++, 0, 0});
        benchmark::DoNotOptimize(last->Position());
    }
    DestroyNow(parent);
    Frame::Release();
}
BENCHMARK(MoveParent);

// A frame of 10,000 nodes of which 1,000 have an OnUpdate.
void FrameOf10000Nodes(benchmark::State& state) {
    // 1,000 parents with 9 children each make the 10,000 nodes; only the parents update.
    for (int i = 0; i < 1000; i++) {
        Node* parent = Node::Make("Parent");
        parent->Add<Turning>();
        for (int k = 0; k < 9; k++) Node::Make("Child", parent);
    }
    for (auto _ : state) {
        Time::Advance(1 / 60.0f);
        Frame::Run();
    }
    World::Quit();
}
BENCHMARK(FrameOf10000Nodes)->Name("Frame");

}  // namespace
}  // namespace engine
