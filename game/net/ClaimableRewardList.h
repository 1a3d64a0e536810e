// ClaimableRewardList: the rewards of a promotion code, as the server writes them: "coins=100,setProgress=12".
#pragma once

#include <string_view>
#include <vector>

#include "engine/core/Enum.h"

namespace game {

ENGINE_ENUM(ClaimableRewardType, int32_t, None = 0, Coins = 1, Diamonds = 2, SetProgress = 3, ResetProgress = 4)

struct ClaimableReward {
    ClaimableRewardType rewardType = ClaimableRewardType::None;
    double rewardValue = 0;
    bool isDestructive = false;  // it takes progress away

    // False when the value is no number, or when the name says nothing and there was no type before.
    bool Parse(std::string_view name, std::string_view value);
};

class ClaimableRewardList {
public:
    std::vector<ClaimableReward> listRewards;
    int claimsAvailable = 0;
    bool containsDestructiveRewards = false;

    // Leaves out what it can't read.
    static ClaimableRewardList Parse(std::string_view text, int claimsAvailable);
};

}  // namespace game
