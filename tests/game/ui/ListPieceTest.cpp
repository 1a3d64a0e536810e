/*
 * Fills the list piece of the menu with many rows and checks that scrolling through them allocates
 * no memory and that a given row can be brought to a given place. The fixture builds the rows and
 * lays them out. Allocations are counted by a hook of the address sanitizer, and only while
 * CountedFrames runs a frame, so the test's own work stays out of the count.
 */
#include <sanitizer/allocator_interface.h>

#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"
#include "game/ui/Types.h"
#include "tests/engine/ui/UiTest.h"
#include "tests/game/app/Content.h"

namespace game {
namespace {

// The hook is called for the whole process. This flag limits it to the frames.
bool isInFrame = false;
int allocations = 0;

// Used by the sanitizer's test alone, so other builds would warn about it. It mustn't allocate
// itself, as it runs inside an allocation.
[[maybe_unused]] void Count(const volatile void*, size_t) {
    if (isInFrame) allocations++;
}

// The piece of the menu's content with 200 rows of a picture and three texts.
class ListPiece : public UiTest {
protected:
    ListPiece() {
        RegisterUiTypes();
        RegisterGameUiTypes();
        // Drawing is part of each frame here, so what it allocates counts as well.
        Frame::Join(Phase::Draw, Canvas::DrawAll);
        const auto piece = Content::Read<Template>("Prefabs/Menu/Pieces/List.prefab");
        view = Instantiate(piece, screen)->Get<ScrollView>();
        for (int i = 0; i < 200; i++) {
            Node* row = MakeRectangle(view->content->node, {0, 0}, {900, 124}, fmt::format("Row {}", i));
            row->Add<Image>();
            for (int part = 0; part < 3; part++) {
                // The three texts stand at -250, 0 and 250. At 240 wide, they have gaps of 10.
                auto* label = MakeRectangle(row, {250 * part - 250, 0}, {240, 80})->Add<Label>();
                label->font = TestFont();
                label->text = fmt::format("{} {}", part, i);
            }
        }
        // The layout has to be done before a test asks for positions.
        RunFrames(2);
    }

    float TopOf(int row) const {
        const Rectangle& at = *view->content->node->Child(row)->Get<Rectangle>();
        // Goes through world space, because the row moves with the content while the view stands
        // still.
        return view->node->PointToLocal(at.node->PointToWorld({0, at.Area().max.y, 0})).y;
    }
    static void CountedFrames(int count = 1) {
        isInFrame = true;
        RunFrames(count);
        isInFrame = false;
    }
    // From end to end by the wheel, and a bit by finger.
    static void ScrollThrough() {
        for (float turned : {-2.0f, 2.0f}) {
            for (int i = 0; i < 130; i++) {
                Input::FeedWheel(turned);
                CountedFrames();
            }
            TouchPhase phase = TouchPhase::Began;
            for (float y : {900.0f, 940.0f, 1000.0f, 1100.0f}) {
                // The first touch begins and the later ones move, since exchange returns the old
                // phase.
                Input::FeedTouch(0, std::exchange(phase, TouchPhase::Moved), {540, y});
                CountedFrames();
            }
            Input::FeedTouch(0, TouchPhase::Ended, {540, 1100});
            // Time for the list to come to rest after the finger is lifted.
            CountedFrames(60);
        }
    }

    ScrollView* view;
};

#if __has_feature(address_sanitizer)  // it counts the allocations
TEST_F(ListPiece, ScrollsManyRowsWithoutAllocating) {
    Input::FeedPointer({540, 960});
    // A first round fills whatever is kept for later. Only the second must do without allocating.
    ScrollThrough();
    // The call returns 0 if the hook can't be installed. The count would then be 0 and prove
    // nothing.
    ASSERT_GT(__sanitizer_install_malloc_and_free_hooks(Count, [](const volatile void*) {}), 0);
    allocations = 0;
    ScrollThrough();
    EXPECT_EQ(allocations, 0);
    EXPECT_LT(view->Position().y, 1);
}
#endif

TEST_F(ListPiece, ShowsARow) {
    const float top = view->Get<Rectangle>()->Area().max.y;
    // 248 is two rows of 124, so row 100 ends up with its top that far below the view's top edge.
    view->ScrollTo(*view->content->node->Child(100)->Get<Rectangle>(), 248);
    EXPECT_NEAR(TopOf(100), top - 248, 0.01f);
    view->ScrollTo(*view->content->node->Child(0)->Get<Rectangle>(), 248);
    EXPECT_NEAR(TopOf(0), top - 8, 0.01f);  // it reaches no further
}

}  // namespace
}  // namespace game
