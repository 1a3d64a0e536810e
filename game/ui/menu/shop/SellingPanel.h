// SellingPanel: what the shop and the offers have in common: they show the player what he has got, and a character who came with
// it takes his place in the menu.
#pragma once

#include <vector>

#include "game/config/Value.h"
#include "game/config/enums/CharacterType.h"
#include "game/ui/panels/GUIPanel.h"

namespace game {

struct ShopItem;

class SellingPanel : public GUIPanel {
public:
    OPERATIONS(RewardPopupClosed)

    // The topmost one that is open, or none.
    static SellingPanel* FindOpen();

    // Only the first of the rewards is shown, with all that was in it.
    void ShowBoughtPurchase(const std::vector<Value>& rewards, const std::vector<Value>& fromChest);
    void RewardPopupClosed();

protected:
    virtual void OnRewardSeen(bool hasNewCharacter) = 0;
    void ReportOffer(const char* pressed, const ShopItem& offer, bool triggered, PanelId fromPanel) const;
    int buyAttempts = 0;

private:
    CharacterType grantedCharacter = CharacterType::None;  // whom the player doesn't know yet
};

}  // namespace game
