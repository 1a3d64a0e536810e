/*
 * Changes lists, grids and their rows, lets the layouts run and compares the places and sizes that
 * come out. The fixture hangs a list below a scroll view, with a ListLayout that places the rows
 * and a SizeFitter that gives the list their height. Changes take effect with Layout::UpdateAll,
 * or for one node at once with Layout::Rebuild, so a test calls one of them before it reads. Top
 * gives a row's distance from the upper edge of the list, and most expected numbers are sums of
 * padding, heights and spacing.
 */
#include "engine/scene/World.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/ListLayout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/SizeFitter.h"
#include "tests/engine/ui/UiTest.h"

namespace engine {
namespace {

class Layouts : public UiTest {
protected:
    // A list that is as high as its rows, below a scroll view.
    Layouts() {
        Node* view = MakeRectangle(screen, {0, 0}, {400, 600}, "View");
        scroll = view->Add<ScrollView>();
        list = MakeRectangle(view, {0, 0}, {0, 0}, "List");
        // Anchored along the upper edge of the view, with the pivot there too, the list takes the
        // view's width and grows downwards.
        At(list).SetAnchors({0, 1}, {1, 1});
        At(list).SetPivot({0.5f, 1});
        scroll->content = &At(list);
        layout = list->Add<ListLayout>();
        layout->spacing = 10;
        // In the order left, top, right, bottom. In a view 400 wide, 380 are left for a row, and
        // its middle lies at -5.
        layout->padding = {5, 20, 15, 30};
        layout->stretch = true;
        list->Add<SizeFitter>()->height = true;
    }

    Node* AddRow(float height = 100) {
        Node* row = MakeRectangle(list, {0, 0}, {50, 60});
        // The element's height goes before the 60 of the rectangle.
        row->Add<LayoutElement>()->height = height;
        return row;
    }
    // Of its upper edge, from that of the list.
    static float Top(Node* row) { return -(row->LocalPosition().y + At(row).Area().max.y); }

    ScrollView* scroll;
    Node* list;
    ListLayout* layout;
};

TEST_F(Layouts, RowsCanBeReadRightAfterTheRebuild) {
    for (int i = 0; i < 10; i++) AddRow();
    Layout::Rebuild(list);
    EXPECT_EQ(At(list).Height(), 20 + 10 * 100 + 9 * 10 + 30);
    Node* seventh = list->Child(7);
    ExpectNear(At(seventh).Extent(), {380, 100});
    EXPECT_EQ(Top(seventh), 20 + 7 * 110);

    // Moves the list up by 790, so that the row's upper edge meets that of the view, 300 above its
    // middle.
    At(list).SetAnchoredPosition({0, Top(seventh)});  // scrolls to it
    ExpectNear(scroll->node->PointToLocal(seventh->PointToWorld({0, At(seventh).Area().max.y, 0})), {-5, 300});
}

TEST_F(Layouts, ActOnceAFrameAfterEachKindOfChange) {
    Node* first = AddRow();
    Node* second = AddRow();
    Layout::UpdateAll();
    EXPECT_EQ(Top(second), 130);
    first->SetActive(false);
    Layout::UpdateAll();
    EXPECT_EQ(Top(second), 20);
    first->SetActive(true);
    first->SetIndex(1);
    Layout::UpdateAll();
    EXPECT_EQ(Top(first), 130);
    second->Get<LayoutElement>()->height = 200;
    // The height was written straight into a field, so the layout is told of it. The first row
    // then lies at 20 + 200 + 10.
    Layout::Changed(second);
    Layout::UpdateAll();
    EXPECT_EQ(Top(first), 230);
    DestroyNow(second);
    Layout::UpdateAll();
    EXPECT_EQ(Top(first), 20);
    first->SetParent(screen);
    Layout::UpdateAll();
    // No rows are left, just the padding of 20 and 30.
    EXPECT_EQ(At(list).Height(), 50);
    At(scroll->node).SetSize({500, 600});
    AddRow();
    Layout::UpdateAll();
    EXPECT_EQ(At(list->Child(0)).Width(), 480);
}

TEST_F(Layouts, DisabledOnesLeaveAllInPlace) {
    for (int i = 0; i < 3; i++) AddRow();
    Layout::UpdateAll();
    layout->SetEnabled(false);
    list->Get<SizeFitter>()->SetEnabled(false);
    Node* moved = list->Child(2);
    moved->SetParent(screen);
    moved->SetPosition({100, 100, 0});
    Layout::UpdateAll();
    EXPECT_EQ(Top(list->Child(1)), 130);
    // Still the height for three rows, 20 + 300 + 20 + 30, although one has left.
    EXPECT_EQ(At(list).Height(), 370);

    moved->SetParent(list);
    moved->SetIndex(0);
    // The return into the list kept its world place, and with the layout disabled nothing has
    // moved it since.
    ExpectNear(moved->Position(), {100, 100});
    layout->SetEnabled(true);
    Layout::UpdateAll();
    EXPECT_EQ(Top(moved), 20);
    EXPECT_EQ(Top(list->Child(2)), 240);
}

// Counts how often it is asked.
struct Probe : Component, Measured {
    int asked = 0;
    // Each question counts, for either axis; 0 is the width.
    float PreferredSize(int axis) override { return asked++, axis == 0 ? 70 : 80; }
};

TEST_F(Layouts, NothingIsLaidOutWithoutAChange) {
    // With -1 the element leaves the height to the Probe, whose 80 and the padding of 50 make the
    // list 130 high.
    Node* row = AddRow(-1);
    auto* probe = row->Add<Probe>();
    auto* fitter = row->Add<SizeFitter>();
    fitter->width = fitter->height = true;
    Layout::UpdateAll();
    EXPECT_EQ(At(row).Height(), 80);
    EXPECT_EQ(At(list).Height(), 130);
    // Compared with a count taken here, since how often one pass asks doesn't matter.
    int before = probe->asked;
    scroll->SetPosition({0, 0});
    row->SetLocalScale({2, 2, 2});
    Layout::UpdateAll();
    EXPECT_EQ(probe->asked, before);
}

TEST_F(Layouts, ListsAlignWhatIsSmallerThanThey) {
    Node* row = MakeRectangle(screen, {0, 0}, {300, 100});
    auto* side = row->Add<ListLayout>();
    side->horizontal = true;
    side->alignment = {0.5f, 0};
    Node* icon = MakeRectangle(row, {0, 0}, {60, 40});
    Node* text = MakeRectangle(row, {0, 0}, {140, 100});
    Layout::Rebuild(row);
    // The two take 200 of 300, and 0.5 leaves 50 on either side, so the icon's middle is at -150 +
    // 50 + 30. Vertically 0 means the lower edge: -50 + 20.
    ExpectNear(icon->LocalPosition(), {-70, -30});
    ExpectNear(text->LocalPosition(), {30, 0});
}

TEST_F(Layouts, GridsFillRowByRow) {
    Node* node = MakeRectangle(screen, {0, 0}, {350, 10});
    auto* grid = node->Add<GridLayout>();
    grid->cellSize = {100, 50};
    grid->spacing = {10, 20};
    node->Add<SizeFitter>()->height = true;
    for (int i = 0; i < 5; i++) MakeRectangle(node, {0, 0}, {1, 1});
    Layout::Rebuild(node);
    // Three cells take 320 of the 350, and a fourth would need 430. Five cells make two rows: 50 +
    // 20 + 50.
    EXPECT_EQ(At(node).Height(), 120);
    ExpectNear(node->Child(0)->LocalPosition(), {-110, 35});
    ExpectNear(node->Child(2)->LocalPosition(), {110, 35});
    ExpectNear(node->Child(3)->LocalPosition(), {-110, -35});
    grid->columns = 2;
    Layout::Rebuild(node);
    ExpectNear(node->Child(2)->LocalPosition(), {-55, 0});

    // However much room there is.
    grid->columns = 0;
    // Room for about nine billion columns, more than a 32-bit integer holds. The five cells must
    // still end up in one row of 50.
    node->Get<Rectangle>()->SetSize({1e12f, 10});
    Layout::Rebuild(node);
    EXPECT_EQ(At(node).Height(), 50);
}

}  // namespace
}  // namespace engine
