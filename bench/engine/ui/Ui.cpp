// A leaderboard of 200 rows in a scroll view: laid out anew, and in a frame in which nothing changed.
#include <benchmark/benchmark.h>

#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/ListLayout.h"
#include "engine/ui/PlainText.h"
#include "engine/ui/Raycaster.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/SizeFitter.h"

namespace engine {
namespace {

// A node with a rectangle of the given size; a null parent makes a root.
Node* Make(Node* parent, Vector2 size) {
    Node* node = Node::Make("Node", parent);
    node->Add<Rectangle>()->SetSize(size);
    return node;
}

// Built anew for each benchmark, so none sees the sizes or the layout that another left behind.
// World::Quit frees the nodes, and the next SetUp sets list again.
class Leaderboard : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override {
        Node::Make("Events")->Add<EventSystem>();
        Node* screen = Make(nullptr, {0, 0});
        screen->Add<Canvas>();
        screen->Add<Raycaster>();
        Node* view = Make(screen, {900, 1200});
        list = Make(view, {0, 0});
        // Anchored to the top edge over the whole width, so the list follows the width of the
        // view. AllMovedByANewWidth relies on this.
        list->Get<Rectangle>()->SetAnchors({0, 1}, {1, 1});
        view->Add<ScrollView>()->content = list->Get<Rectangle>();
        auto* layout = list->Add<ListLayout>();
        layout->spacing = 10;
        layout->stretch = true;
        // The height comes from the rows: 200 * 124 + 199 * 10 = 26,790 before any padding, far
        // more than the 1,200 of the view.
        list->Add<SizeFitter>()->height = true;
        for (int i = 0; i < 200; i++) {
            Node* row = Make(list, {100, 124});
            row->Add<Image>();
            row->Add<LayoutElement>()->height = 124;
            // With the row's own image that makes six graphics in a row, 1,200 in all.
            for (int part = 0; part < 2; part++) Make(row, {80, 80})->Add<Image>();
            for (int part = 0; part < 3; part++) Make(row, {200, 60})->Add<PlainText>();
        }
        // Settles the first layout outside the measured time; NothingChanged needs it, or its
        // first round would do all the work.
        Layout::UpdateAll();
    }
    void TearDown(benchmark::State&) override { World::Quit(); }

protected:
    Node* list;
};

BENCHMARK_F(Leaderboard, Layout)(benchmark::State& state) {
    for (auto _ : state) Layout::Rebuild(list);
}

BENCHMARK_F(Leaderboard, AllMovedByANewWidth)(benchmark::State& state) {
    Rectangle* view = list->Parent()->Get<Rectangle>();
    float width = 900;
    for (auto _ : state) {
        // Goes between 800 and 900, as 1700 - 900 = 800 and back, so each round brings a real
        // change.
        view->SetSize({width = 1700 - width, 1200});
        Layout::UpdateAll();
    }
}

BENCHMARK_F(Leaderboard, NothingChanged)(benchmark::State& state) {
    for (auto _ : state) Layout::UpdateAll();
}

BENCHMARK_F(Leaderboard, Draw)(benchmark::State& state) {
    for (auto _ : state) Canvas::DrawAll();
}

BENCHMARK_F(Leaderboard, Raycast)(benchmark::State& state) {
    // Kept outside the loop so that its memory can serve all rounds.
    std::vector<Ref<Graphic>> hits;
    for (auto _ : state) EventSystem::Raycast({540, 960}, hits);
}

}  // namespace
}  // namespace engine
