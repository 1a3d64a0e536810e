// UiCanvas_MissionAreaOld: the mission area with nothing but its stamp card. Whoever puts the card away gets what his missions
// have brought, and sees what can be mended with it.
#pragma once

#include "game/ui/menu/missions/StampCard.h"
#include "game/ui/panels/GUIPanel.h"

namespace game {

class UiCanvas_MissionAreaOld final : public GUIPanel {
public:
    Ref<game::StampCard> StampCard;
    Ref<Node> StampCardIcon, NextMissionButton;  // seen while the card isn't
    FIELDS_OF(GUIPanel, StampCard, StampCardIcon, NextMissionButton)

    void StampCardVisible(bool visible, bool newStamp);

    void show() override;
};

}  // namespace game
