// StuntProgress: how well a character does a stunt, and what the next level costs.
#pragma once

#include "game/config/CharacterInfoAsset.h"

namespace game {

struct StuntProgress {
    int level = 0;   // 0: not learned
    int top = 0;     // the highest level
    int price = -1;  // in coins; -1 when there is no next level

    static StuntProgress Of(CharacterType character, const Stunt& stunt);
    // Whether the coins suffice for the next level of any stunt, from the time on at which there are stunts.
    static bool CanAffordAny(CharacterType character);
    // Buys the next level. Where the coins don't suffice a video is offered, if there is one.
    static bool TryUpgrade(CharacterType character, StuntType stunt);

    bool IsLearned() const { return level > 0; }
    bool IsAtTop() const { return level >= top; }
    bool CanAfford() const;
};

}  // namespace game
