/*
 * Checks the ladder of free runs: where the player's row lands among four opponents, and that
 * nobody is paid for twice. The fixture builds the screen by hand and puts the opponents into the
 * config. The test writes score, coins and the count of those already passed into the user data,
 * opens the screen and reads the rows and the same values back. That count is what ties one
 * opening to the next.
 */
#include "engine/ui/ListLayout.h"
#include "game/ui/run/Types.h"
#include "game/ui/run/UiCanvas_FreeRunLeaderboard.h"
#include "tests/game/ui/GameUiTest.h"

namespace game {
namespace {

class FreeRunLadder : public GameUiTest {
protected:
    FreeRunLadder() {
        static const bool isRegistered = (RegisterRunScreenTypes(), true);
        (void)isRegistered;
        // D carries a reward below zero, to show that passing him takes no coins away. The tag in
        // the first name must reach the row's text unchanged.
        configs->FreeRunOpponents = {{.OpponentName = "<b>A", .OpponentScore = 900, .RewardWhenPassed = 30},
                                     {.OpponentName = "B", .OpponentScore = 600, .RewardWhenPassed = 20},
                                     {.OpponentName = "C", .OpponentScore = 300, .RewardWhenPassed = 10},
                                     {.OpponentName = "D", .OpponentScore = 100, .RewardWhenPassed = -5}};
        ResLoad::instance->characterInfoAsset = std::make_shared<CharacterInfoAsset>();
        ResLoad::instance->characterInfoAsset->Characters.resize(1);
        ResLoad::instance->SetEnabled(true);

        auto* screen = &AddScreen<UiCanvas_FreeRunLeaderboard>(PanelId::UiCanvas_FreeRunLeaderboard, true);
        Node* root = screen->node;
        auto part = [](const char* name, Node* parent) { return Node::Make(name, parent)->Add<Rectangle>(); };
        screen->ScrollRect = part("List", root)->node->Add<ScrollView>();
        screen->LeaderboardLayout = part("Rows", screen->ScrollRect->node);
        screen->LeaderboardLayout->node->Add<ListLayout>();
        screen->ScrollRect->content = screen->LeaderboardLayout;
        screen->PlayerMoverLayout = part("Mover", screen->ScrollRect->node);
        screen->BottomArea = part("Foot", root)->node;
        // The template hangs under the root and not under the rows, so that Rows() doesn't list
        // it.
        Node* row = part("Row", root)->node;
        row->SetActive(false);
        auto* fields = row->Add<LeaderboardRowTemplate>();
        for (Ref<Label>* label :
             {&fields->RowNumberText, &fields->UserNameText, &fields->UserScoreText, &fields->RewardAmountText})
            *label = part("Text", row)->node->Add<Label>();
        fields->RewardImage = part("Reward", row)->node->Add<Image>();
        fields->UserAvatarImage = part("Face", row)->node->Add<Image>();
        screen->LeaderboardTemplate = fields;
    }

    std::string Rows() const {
        std::string all;
        for (const Node* row : panels->GetInstance<UiCanvas_FreeRunLeaderboard>()->LeaderboardLayout->node->Children()) {
            auto* shown = row->Get<LeaderboardRowTemplate>();
            all += shown->RowNumberText->text + " " + shown->UserNameText->text + ", ";
        }
        return all;
    }
};

TEST_F(FreeRunLadder, PaysOnceForEachWhoWasPassed) {
    struct Case {
        int score, passedBefore;
        std::string rows;
        int passed, coins;
    };
    // With 650 the player passes B, C and D, which brings 20 + 10 + 0 = 30, or nothing if the
    // count already says 3. A tie counts as passed: 300 puts him before C, and as D was counted
    // earlier, just the 10 of C are paid. A count of 99 is more than there are opponents, and must
    // not be lowered.
    for (const Case& c :
         {Case{650, 0, "1 <b>A, 2 , 3 B, 4 C, 5 D, ", 3, 30}, Case{650, 3, "1 <b>A, 2 , 3 B, 4 C, 5 D, ", 3, 0},
          Case{300, 1, "1 <b>A, 2 B, 3 , 4 C, 5 D, ", 2, 10}, Case{50, 0, "1 <b>A, 2 B, 3 C, 4 D, 5 , ", 0, 0},
          Case{100, 0, "1 <b>A, 2 B, 3 C, 4 , 5 D, ", 1, 0}, Case{5000, 99, "1 , 2 <b>A, 3 B, 4 C, 5 D, ", 99, 0}}) {
        // The user data outlives a case, so coins start from zero again and the expected amount is
        // what this case alone has paid.
        player->userData.SetInt(IntValueKey::Coins, 0);
        player->userData.SetInt(IntValueKey::FreeRunLeaderboardScore, c.score);
        player->userData.SetInt(IntValueKey::FreeRunLeaderboardOpponentsPassed, c.passedBefore);

        // Nothing is lost by who closes it at once.
        panels->ShowGUIPanel(PanelId::UiCanvas_FreeRunLeaderboard);
        panels->GetInstance(PanelId::UiCanvas_FreeRunLeaderboard)->closeButton_Clicked();
        RunFrames(30, 0.1f);
        EXPECT_EQ(player->GetInt(IntValueKey::FreeRunLeaderboardOpponentsPassed), c.passedBefore);

        panels->ShowGUIPanel(PanelId::UiCanvas_FreeRunLeaderboard);
        RunFrames(30, 0.1f);
        EXPECT_EQ(Rows(), c.rows);
        EXPECT_EQ(player->GetInt(IntValueKey::FreeRunLeaderboardOpponentsPassed), c.passed);
        EXPECT_EQ(player->CurrentCoinAmount(), c.coins);
        panels->CloseAllGUIPanels(PanelId::None, true);
        RunFrames();
    }
}

}  // namespace
}  // namespace game
