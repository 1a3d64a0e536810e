/*
 * Passes granted rewards to whichever panel should display them: the mission rewards panel, which
 * it opens itself, or the journal and the selling panel, which it only looks up. Without such a
 * panel the rewards are not displayed from here.
 */
#include "game/ui/menu/ScreensForRewards.h"

#include "game/ui/menu/missions/UiCanvas_MissionJournal.h"
#include "game/ui/menu/missions/UiCanvas_MissionRewards.h"
#include "game/ui/menu/shop/SellingPanel.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

void ScreensForRewards::ShowChest(GlobalType chest, const std::vector<Value>& contents) {
    GUIPanelBase* panel = GUIPanels::instance->ShowGUIPanel(PanelId::UiCanvas_MissionRewards);
    // The cast gives null for no panel as well as for one of another class, and then nothing is
    // set up.
    if (auto* opened = dynamic_cast<UiCanvas_MissionRewards*>(panel))
        opened->Setup(MissionRewardsSource::ExtraChest, chest, contents);
}

void ScreensForRewards::SetPreviousClaimRewards(const std::vector<Value>& rewards) {
    if (auto* journal = GUIPanels::instance->GetInstance<UiCanvas_MissionJournal>()) journal->SetPreviousClaimRewards(rewards);
}

void ScreensForRewards::ShowBoughtPurchase(const std::vector<Value>& granted, const std::vector<Value>& fromChest) {
    if (SellingPanel* panel = SellingPanel::FindOpen()) panel->ShowBoughtPurchase(granted, fromChest);
}

}  // namespace game
