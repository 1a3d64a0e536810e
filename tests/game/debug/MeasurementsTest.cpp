/*
 * Checks three debug tools: the parser that turns a list of numbers into display items, the
 * component that gathers frame rates and render times, and the placing of model copies for a
 * performance test. The collector tests make a fresh component on a camera node and pass the times
 * in by hand, so the results don't depend on how fast the test runs. An average of -1 means that
 * there is none yet.
 */
#include <gmock/gmock.h>

#include "game/debug/OnScreenTexts.h"
#include "game/debug/RenderTimeCollector.h"
#include "game/debug/preview/ModelPerfTest.h"
#include "tests/engine/scene/SceneTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(OnScreenTextsTest, TakeWhatIsANumber) {
    EXPECT_THAT(OnScreenTexts::Parse("0,3,"), ElementsAre(OnScreenDisplayItem::Fps, OnScreenDisplayItem::Speed));
    // An empty entry, a word and numbers out of range are skipped one by one, so the 2 between
    // them still counts.
    EXPECT_THAT(OnScreenTexts::Parse("x,,2,99,-1"), ElementsAre(OnScreenDisplayItem::DistanceRan));
    EXPECT_THAT(OnScreenTexts::Parse(""), IsEmpty());
}

struct Collector : SceneTest {
    RenderTimeCollector* collector = Node::Make("Camera")->Add<RenderTimeCollector>();

    void Second(int frames) {
        // The second time is a little longer than the frame, so that rounding can't leave the sum
        // just short of a whole second.
        for (int i = 0; i < frames; i++)
            collector->CountFrame(1.0f / static_cast<float>(frames), 1.0f / static_cast<float>(frames) + 1e-6f);
    }
};

TEST_F(Collector, CountsWholeSecondsOnceItMayBegin) {
    collector->startDelay = 1.5f;
    Second(50);
    EXPECT_EQ(collector->getAvgFps(), -1);
    Second(50);
    Second(50);
    EXPECT_NEAR(collector->fps, 50, 0.1f);
    EXPECT_NEAR(collector->getAvgFps(), 50, 0.1f);
    Second(40);
    EXPECT_EQ(collector->getAvgFps(), -1);  // two of them went into the run's report
}

TEST_F(Collector, MeasuresDrawingInWindows) {
    collector->MeasureRenderTime(5);
    EXPECT_EQ(collector->renderTimeHigh, 0);  // not yet
    collector->startDelay = 0;
    // This sample leaves the lowest at 200, and the loop below brings it to 2, not 0.4, so so
    // small a time is not counted.
    collector->MeasureRenderTime(0.4f);
    EXPECT_EQ(collector->renderTimeLowest, 200);
    for (int i = 0; i < 59; i++) collector->MeasureRenderTime(i % 2 ? 4 : 2);
    EXPECT_EQ(collector->renderTimeLowest, 2);
    EXPECT_EQ(collector->renderTimeHigh, 4);
    EXPECT_EQ(collector->getAvgRenderTime(), -1);
    // This is the sixtieth counted sample. Thirty of 2 and thirty of 4 give the average of 3, and
    // the highest starts again from 0.
    collector->MeasureRenderTime(4);
    EXPECT_NEAR(collector->getAvgRenderTime(), 3, 1e-4f);
    EXPECT_EQ(collector->renderTimeHigh, 0);
    collector->reset(false, true);
    EXPECT_EQ(collector->getAvgRenderTime(), -1);
}

TEST(ModelPerfTestTest, CopiesStandInRows) {
    // With 4 in a row, copy 24 is in column 24 % 4 = 0, at x = -5, and in row 24 / 4 = 6. Copy 7
    // is in column 3, at x = 5, and in row 1.
    EXPECT_EQ(ModelPerfTest::PlaceOf(24, 25, 4, PerfTestPositioning::LinearSpaced), Vector3(-5, 0, 140));  // the last of 7 rows
    EXPECT_EQ(ModelPerfTest::PlaceOf(7, 25, 4, PerfTestPositioning::GroupedSameZPos), Vector3(5, 0, 0.01f));
    EXPECT_EQ(ModelPerfTest::PlaceOf(0, 1, 1, PerfTestPositioning::LinearSpaced), Vector3(-5, 0, 0));
}

}  // namespace
}  // namespace game
