/*
 * Fills the labels of a run's result from plain numbers, with a sign or localized words put before
 * them; no number is kept here.
 */
#include "game/ui/run/RunGains.h"

#include "game/texts/LocalizationTexts.h"
#include "game/ui/panels/ScreenTools.h"

namespace game {

namespace {

// The text is written even when the label is hidden, so a bonus of 0 leaves no older number in it.
void ShowBonus(const Ref<Label>& text, int bonus) {
    ScreenTools::Show(text, bonus > 0);
    ScreenTools::Write(text, LocalizationTexts::GetText(TextId::txt_run_bonus) + std::to_string(bonus));
}

}  // namespace

void RunGains::ShowCoins(int coins, int bonus) {
    ScreenTools::Write(CoinsGainedText, fmt::format("+{}", coins));
    ShowBonus(RunBonusCoinsText, bonus);
}

void RunGains::ShowStunts(int points, int bonus, int rank) {
    ScreenTools::Write(StuntScoreGainedText, fmt::format("+{}", points));
    ShowBonus(RunBonusStuntText, bonus);
    ScreenTools::Write(StuntRankText, fmt::format("{} {}", LocalizationTexts::GetText(TextId::txt_your_rank), rank));
}

}  // namespace game
