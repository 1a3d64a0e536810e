// PlayerScreens: what the player's data asks of the screens: to show what has changed, and to open a popup.
//
// The user interface takes the place; see Service.h. Until then nothing is shown, and the game goes on.
#pragma once

#include <string>
#include <vector>

#include "game/app/services/Service.h"
#include "game/config/Value.h"

namespace game {

enum class TextId : int32_t;

class PlayerScreens : public Service<PlayerScreens> {
public:
    virtual ~PlayerScreens() = default;

    // Something happened to the player's progress that he should know. The log has it already. `detail` is the text's {0}.
    virtual void ShowMessage(TextId /*text*/, const std::string& /*detail*/) {}

    // ---- the top bar
    virtual void RefreshCoins() {}
    virtual void RefreshEnergy() {}
    // Whether a stunt is being paid for. The question takes the mark away.
    virtual bool TakeStuntUp() { return false; }
    // A video for coins.
    virtual void OfferCoinVideo() {}

    // ---- popups
    virtual void ShowOutOfCoins() {}
    virtual void ShowOutOfEnergy(bool /*offerFreeRun*/) {}
    // The server doesn't speak with this version of the game any more.
    virtual void ShowUpdateAvailable() {}

    // ---- open screens
    // All that show the player's values.
    virtual void RefreshAll() {}
    // The rewards panel shows at once what was in a chest.
    virtual void ShowChest(GlobalType /*chest*/, const std::vector<Value>& /*contents*/) {}
    // What came out of a chest that was reached with a claim, if the journal is open.
    virtual void SetPreviousClaimRewards(const std::vector<Value>&) {}
    virtual void ShowBoughtPurchase(const std::vector<Value>& /*granted*/, const std::vector<Value>& /*fromChest*/) {}

    // ---- in a run
    // Its picture with a mark, then what it has brought.
    virtual void ShowDailyMissionCompleted(int /*dailyMission*/) {}
    // Stops the time and opens the pause menu, or its first page if it is open.
    virtual void PauseRun() {}

    // ---- the mission area
    virtual void SetMissionAreaVisible(bool) {}
};

}  // namespace game
