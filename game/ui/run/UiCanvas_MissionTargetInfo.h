// UiCanvas_MissionTargetInfo: a sign at the start of a run: what the mission asks for, and the stars that it has brought so far.
#pragma once

#include "engine/ui/Label.h"
#include "game/ui/panels/GUIPanel.h"
#include "game/ui/run/MissionStars.h"

namespace game {

class UiCanvas_MissionTargetInfo final : public GUIPanel {
public:
    Ref<Label> MissionNumberText;
    Ref<Node> MissionInfoHolder;
    Ref<MissionStars> Stars;
    FIELDS_OF(GUIPanel, MissionNumberText, MissionInfoHolder, Stars)

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void OnClosing() override;
    void OnUpdate() override;

private:
    float visibleSeconds = 0;
};

}  // namespace game
