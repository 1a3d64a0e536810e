/*
 * Tests that a toast lasts for real seconds even when game time stands still, and that its box and
 * letters suit the screen.
 */
#include "engine/core/Time.h"
#include "engine/ui/Canvas.h"
#include "game/sdk/ToastGUI.h"
#include "game/sdk/Types.h"
#include "tests/engine/ui/UiTest.h"

namespace game {
namespace {

class ToastTest : public UiTest {
protected:
    ToastTest() {
        RegisterSdkTypes();
        toast = ToastGUI::Instance();
        Gui::SetFonts(TestFont(), TestFont());
    }
    ~ToastTest() override { Gui::SetFonts(nullptr, nullptr); }
    ToastGUI* toast;
};

TEST_F(ToastTest, StaysForRealTimeAndMakesPlaceForTheNext) {
    Time::SetScale(0);
    EXPECT_EQ(toast->ShowToast("first", 1), 1);
    RunFrames(8, 0.1f);
    EXPECT_EQ(toast->ShowToast("second", 1), 2);
    RunFrames(8, 0.1f);
    // This is 1.6 seconds after the first call and 0.8 after the second, so the first toast's end
    // must not close the second.
    EXPECT_TRUE(toast->IsPlaying);
    RunFrames(4, 0.1f);
    EXPECT_FALSE(toast->IsPlaying);
}

TEST_F(ToastTest, TakesTheLargestLettersThatFit) {
    // The width is 0.8 of the screen, held between 600 and 1920: 1080 gives 864, while 3000 would
    // give 2400. On the screen of 500 the box starts at -50 to stay centred.
    const struct {
        float screen, width;
        int letters;
        float fontSize;
    } cases[] = {{1080, 864, 3, 118}, {500, 600, 3, 118}, {3000, 1920, 3, 118}, {1080, 864, 500, 24}};
    for (const auto& [screen, width, letters, fontSize] : cases) {
        Canvas::SetScreenSize({screen, 1920});
        toast->ShowToast(std::string(letters, 'm'), 1);
        EXPECT_EQ(toast->RectBg.width, width);
        EXPECT_FLOAT_EQ(toast->RectBg.x * 2 + width, screen);
        EXPECT_EQ(toast->RectBg.height, toast->RectLabel.height + 44);
        EXPECT_EQ(toast->LabelStyle().fontSize, fontSize);
    }
}

}  // namespace
}  // namespace game
