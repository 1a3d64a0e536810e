/*
 * Shows either the stamp card or its icon, with the button to the next mission if there is energy,
 * and tells the house when the card is put away.
 */
#include "game/ui/menu/missions/UiCanvas_MissionAreaOld.h"

#include "engine/scene/World.h"
#include "game/data/DataHandler.h"
#include "game/data/MissionFixes.h"

namespace game {

void UiCanvas_MissionAreaOld::show() {
    auto* house = World::First<MissionFixes>();
    // Reading the flag clears it, so showing the panel again doesn't bring the card back.
    if (house && std::exchange(house->ShowCard, false)) StampCardVisible(true, true);
}

void UiCanvas_MissionAreaOld::StampCardVisible(bool visible, bool newStamp) {
    Show(StampCard, visible);
    Show(StampCardIcon, !visible);
    Show(NextMissionButton, !visible && Data().GetEnergyAmount() > 0);
    if (visible) return StampCard->FillCard(newStamp);
    if (auto* house = World::First<MissionFixes>()) house->StampCardClosed();
}

}  // namespace game
