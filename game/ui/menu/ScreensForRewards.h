// ScreensForRewards: shows what the player was given on the screen that he got it from. It stands on the panel manager.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"
#include "game/ui/panels/ScreensForPlayerData.h"

namespace game {

class ScreensForRewards final : public Component, public ScreensForPlayerData {
public:
    void ShowChest(GlobalType chest, const std::vector<Value>& contents) override;
    void SetPreviousClaimRewards(const std::vector<Value>& rewards) override;
    void ShowBoughtPurchase(const std::vector<Value>& granted, const std::vector<Value>& fromChest) override;

    void OnStart() override { Use(this); }  // in the place of the manager's own
};

}  // namespace game
