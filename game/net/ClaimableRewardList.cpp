/*
 * Cuts a reward text at its commas and each piece at its '=', then reads the two halves as a name
 * and a number. A piece that fails is skipped by itself, and one destructive reward is enough to
 * mark the list.
 */
#include "game/net/ClaimableRewardList.h"

#include <charconv>
#include <cmath>

#include "engine/core/Text.h"

namespace game {

namespace {

// Empty parts are dropped, so "coins=100,,diamonds=5," gives two pieces.
std::vector<std::string_view> SplitFilled(std::string_view text, char separator) {
    std::vector<std::string_view> parts = engine::Split(text, separator);
    std::erase(parts, std::string_view());
    return parts;
}

}  // namespace

bool ClaimableReward::Parse(std::string_view name, std::string_view value) {
    value = engine::Trim(value);
    auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), rewardValue);
    // The number must fill the value to its end, so "12x" fails; from_chars also reads "inf" and
    // "nan", which isfinite turns away.
    if (error != std::errc() || end != value.data() + value.size() || !std::isfinite(rewardValue)) return false;

    if (name == "coins") rewardType = ClaimableRewardType::Coins;
    if (name == "diamonds") rewardType = ClaimableRewardType::Diamonds;
    if (name == "setProgress") rewardType = ClaimableRewardType::SetProgress;
    if (name == "resetProgress") rewardType = ClaimableRewardType::ResetProgress;
    if (name == "setProgress" || name == "resetProgress") isDestructive = true;
    return rewardType != ClaimableRewardType::None;
}

ClaimableRewardList ClaimableRewardList::Parse(std::string_view text, int claimsAvailable) {
    ClaimableRewardList list;
    list.claimsAvailable = claimsAvailable;
    for (std::string_view piece : SplitFilled(text, ',')) {
        std::vector<std::string_view> parts = SplitFilled(piece, '=');
        ClaimableReward reward;
        if (parts.size() != 2 || !reward.Parse(parts[0], parts[1])) continue;
        list.listRewards.push_back(reward);
        list.containsDestructiveRewards |= reward.isDestructive;
    }
    return list;
}

}  // namespace game
