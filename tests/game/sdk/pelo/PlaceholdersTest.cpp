/*
 * Tests the canvases that stand in for advertisements when the channel has no native ones to show.
 * Each test builds a canvas by hand, opens it through the manager or by a client event, and
 * presses its close button. What counts is whether the canvas is active, which callbacks were
 * heard and whether game time stands still.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Ui.h"
#include "game/sdk/pelo/UiCanvas_Banner.h"
#include "game/sdk/pelo/UiCanvas_Icon.h"
#include "game/sdk/pelo/UiCanvas_RewardVideo.h"
#include "tests/game/sdk/pelo/PeloTest.h"

namespace game {
namespace {

class PlaceholdersTest : public PeloTest {
protected:
    PlaceholdersTest() {
        RegisterUiTypes();
        UseChannel(AppChannelType::TiKTok);
    }
    // The canvas stays inactive until its children and the component are in place, so that the
    // component finds the button under Panel/AD/Close when it wakes. The path has to keep these
    // names.
    template <class T>
    Node* AddCanvas() {
        Node* canvas = Node::Make("Canvas");
        canvas->SetActive(false);
        Node* panel = Node::Make("Panel", canvas);
        close = Node::Make("Close", Node::Make("AD", panel))->Add<Button>();
        canvas->Add<T>();
        canvas->SetActive(true);
        return canvas;
    }
    // Initialised before the constructor's body switches the channel. That does no harm to the
    // reference, since UseChannel replaces the interface and not the manager.
    PeloSDKManager& manager = PeloSDKManager::Instance();
    Button* close = nullptr;
};

TEST_F(PlaceholdersTest, OpenAndHideUntilTheyEnd) {
    Node* banner = AddCanvas<UiCanvas_Banner>();
    EXPECT_FALSE(banner->IsActive());
    // Showing twice and hiding twice in a row must change nothing. The three shows here and the
    // one after the canvas is destroyed make the 4 log lines counted at the end.
    for (const bool isShown : {true, true, false, false, true}) {
        isShown ? manager.ShowBanner("0", {}) : manager.HidenBanner();
        EXPECT_EQ(banner->IsActive(), isShown);
    }
    close->onClick.Call();
    EXPECT_FALSE(banner->IsActive());
    DestroyNow(banner);
    manager.ShowBanner("0", {});
    EXPECT_EQ(log.Count("显示Banner:0"), 4) << "what they were asked to do";
}

// Who is paid may ask for the next one at once.
TEST_F(PlaceholdersTest, AVideoPaysEachTimeItIsClosed) {
    Node* video = AddCanvas<UiCanvas_RewardVideo>();
    // The reward callback opens the next video while the first is still being closed. Closing must
    // therefore not hide the canvas or restart time after it has paid, or the second video would
    // be lost.
    manager.ShowReward([&] { manager.ShowReward(Note("again"), {}, Notes()); }, {}, Notes());
    close->onClick.Call();
    EXPECT_EQ(Take(), "shown shown ");
    EXPECT_TRUE(video->IsActive());
    EXPECT_EQ(Time::Scale(), 0);
    close->onClick.Call();
    EXPECT_EQ(Take(), "again ");
    EXPECT_FALSE(video->IsActive());
    EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(PlaceholdersTest, AnIconStandsWhereTheGameWantsIt) {
    Node* canvas = Node::Make("Canvas");
    canvas->SetActive(false);
    auto* icon = canvas->Add<UiCanvas_Icon>();
    icon->BtnClose = canvas->Add<Button>();
    icon->IconRectTransform = Node::Make("Icon", canvas)->Add<Rectangle>();
    icon->EndRectTransform = Node::Make("End", canvas)->Add<Rectangle>();
    icon->EndRectTransform->SetAnchoredPosition({1080, -1920});
    canvas->SetActive(true);
    auto& events = ClientEventDispatcher::Instance();
    EXPECT_THROW(events.DispatchEvent(ClientEventId::OpenIcon, {0.7f}), std::invalid_argument);
    EXPECT_FALSE(canvas->IsActive());
    events.DispatchEvent(ClientEventId::OpenIcon, {0.7f, 0.3f});
    EXPECT_TRUE(canvas->IsActive());
    // The two numbers are shares of the end point: 0.7 * 1080 = 756 and 0.3 * -1920 = -576.
    EXPECT_LT(glm::distance(icon->IconRectTransform->AnchoredPosition(), Vector2(756, -576)), 0.01f);
}

}  // namespace
}  // namespace game
