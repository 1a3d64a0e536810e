#include "game/ui/menu/ScreensForRewards.h"

#include "game/ui/menu/shop/SellingPanel.h"

namespace game {

void ScreensForRewards::ShowBoughtPurchase(const std::vector<Value>& granted, const std::vector<Value>& fromChest) {
    if (SellingPanel* panel = SellingPanel::FindOpen()) panel->ShowBoughtPurchase(granted, fromChest);
}

}  // namespace game
