// UiCanvas_Missions: what the next mission asks for, and the button that begins it.
#pragma once

#include "engine/ui/Label.h"
#include "game/ui/panels/GUIPanel.h"

namespace game {

class UiCanvas_Missions final : public GUIPanel {
public:
    Ref<Label> TitleText, DescriptionText, MissionTypeText, ObjectiveText;
    Ref<Node> MissionInfoHolder;  // gets a picture of the target
    FIELDS_OF(GUIPanel, TitleText, DescriptionText, MissionTypeText, ObjectiveText, MissionInfoHolder)
    OPERATIONS(StartMissionClicked)

    void StartMissionClicked();

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
};

}  // namespace game
