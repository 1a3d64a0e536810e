/*
 * Runs the demo's components against the recorded native side of PeloTest: the start that asks for
 * a splash, tabs that switch pages, and a button that shows a video. Clicks and received messages
 * go in, and the tests look at native calls, active nodes and log lines. Calls and log lines add
 * up during a test, so the counts are totals.
 */
#include "game/sdk/pelo/demo/AdsPanel.h"
#include "game/sdk/pelo/demo/FirstIn.h"
#include "game/sdk/pelo/demo/Page.h"
#include "tests/game/sdk/pelo/PeloTest.h"

namespace game {
namespace {

using DemoTest = PeloTest;

// Only the arguments at the end of the call's text are compared, so the class and method before
// them don't matter.
int CountSplashes(const RecordingNativeBridge& bridge) {
    return static_cast<int>(
        std::ranges::count_if(bridge.calls, [](const NativeCall& call) { return call.Text().ends_with("(11, \"\")"); }));
}

TEST_F(DemoTest, BeginsWithASplashForWhoIsntLoggedIn) {
    // Of two starts one is left after the frame, yet both splashes have been asked for. Once the
    // login has succeeded, a further start asks for none.
    for (int i = 0; i < 2; i++) Node::Make("Start")->Add<PeloSDK::FirstIn>();
    RunFrames();
    EXPECT_EQ(World::All<PeloSDK::FirstIn>().size(), 1u);
    EXPECT_EQ(CountSplashes(bridge), 2);
    Receive(PeloCallbackIds::LoginSuccess, "");
    EXPECT_EQ(log.Count("登录成功"), 1);
    EXPECT_THAT(LastCall(), testing::HasSubstr("角色_ID"));
    Node::Make("Start")->Add<PeloSDK::FirstIn>();
    EXPECT_EQ(CountSplashes(bridge), 2);
}

TEST_F(DemoTest, ATabShowsItsPage) {
    std::string shown;
    std::vector<Node*> pages;
    std::vector<Button*> tabs;
    for (int i = 1; i <= 3; i++) {
        Node* page = Node::Make("Page");
        // Indices count from 1, the vectors from 0, so tabs[2] belongs to the page with Index 3.
        page->Add<PeloSDK::Page>()->Index = i;
        pages.push_back(page);
        Node* tab = Node::Make("Tab");
        tabs.push_back(tab->Add<Button>());
        auto* button = tab->Add<PeloSDK::BtnPage>();
        button->Index = i;
        button->ObjSelected = Node::Make("Selected", tab);
    }
    // The second round has to hide the page that the first one showed, and every page is checked
    // each time.
    for (int selected : {2, 0}) {
        tabs[selected]->onClick.Call();
        for (int i = 0; i < 3; i++) {
            EXPECT_EQ(pages[i]->IsActive(), i == selected);
            EXPECT_EQ(tabs[i]->node->Child(0)->IsActive(), i == selected);
        }
    }
}

TEST_F(DemoTest, TellsOfAVideoOnlyWhenItIsPaid) {
    answers["getVideoFlag"] = true;
    Node* node = Node::Make("Ads");
    auto* panel = node->Add<PeloSDK::AdsPanel>();
    panel->Btn_ShowRewardVideo = node->Add<Button>();
    RunFrames();
    // The unpaid result comes first because the log keeps its lines: after a paid one the count
    // would stay at 1.
    for (const char* result : {"0", "1"}) {
        panel->Btn_ShowRewardVideo->onClick.Call();
        Receive(PeloCallbackIds::onResult, result);
        EXPECT_EQ(log.Count("激励视频播放成功"), *result == '1' ? 1 : 0);
    }
}

}  // namespace
}  // namespace game
