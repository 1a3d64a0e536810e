// RunGains: what a run has brought, on each kind of result: coins and stunt points, each with what the run's bonus has added.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/foundation/Namespace.h"
#include "game/ui/events/InputListener.h"

namespace game {

class RunGains final : public Component {
public:
    Ref<Label> CoinsGainedText, RunBonusCoinsText, StuntScoreGainedText, RunBonusStuntText, StuntRankText;
    Ref<Node> Stunts;  // all about them
    Ref<InputListener> DoubleCoinsButton;
    Ref<Label> DoubleCoinsButtonMultiplyText;  // how many times as much it gives
    Ref<Image> Friend;                         // who has run
    FIELDS(Friend, CoinsGainedText, RunBonusCoinsText, Stunts, StuntScoreGainedText, RunBonusStuntText, StuntRankText,
           DoubleCoinsButton, DoubleCoinsButtonMultiplyText)

    // A bonus of 0 isn't shown.
    void ShowCoins(int coins, int bonus);
    void ShowStunts(int points, int bonus, int rank);
};

}  // namespace game
