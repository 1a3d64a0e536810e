/*
 * Runs texts of rewards through ClaimableRewardList::Parse and compares the rewards, their order
 * and the destructive flag with a table. Malformed parts are expected to drop out one by one
 * without spoiling their neighbours.
 */
#include "game/net/ClaimableRewardList.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(ClaimableRewards, AreReadFromTheServersText) {
    using enum ClaimableRewardType;
    // Names are case-sensitive, and a part needs exactly one "=" and a finite number that fills
    // the rest: 1.5e2 is 150, but 1x, inf and nan drop out.
    struct {
        const char* text;
        std::vector<std::pair<ClaimableRewardType, double>> rewards;
        bool isDestructive;
    } cases[] = {
        {"coins=5,,diamonds=2", {{Coins, 5}, {Diamonds, 2}}, false},
        {"setProgress=12,coins=1.5e2", {{SetProgress, 12}, {Coins, 150}}, true},
        {"resetProgress=0", {{ResetProgress, 0}}, true},
        {"", {}, false},
        {"coins=5=6,gems=3,Coins=5,coins=,coins,=", {}, false},
        {"coins=1x,coins=1,coins=inf,coins=nan", {{Coins, 1}}, false},
    };
    for (auto& [text, rewards, isDestructive] : cases) {
        ClaimableRewardList list = ClaimableRewardList::Parse(text, 3);
        // Must stop the test on a mismatch, as the loop indexes both lists.
        ASSERT_EQ(list.listRewards.size(), rewards.size()) << text;
        for (size_t i = 0; i < rewards.size(); i++) {
            EXPECT_EQ(list.listRewards[i].rewardType, rewards[i].first) << text;
            EXPECT_EQ(list.listRewards[i].rewardValue, rewards[i].second) << text;
        }
        EXPECT_EQ(list.containsDestructiveRewards, isDestructive) << text;
        EXPECT_EQ(list.claimsAvailable, 3);
    }
}

}  // namespace
}  // namespace game
