// UiCanvas_MissionArea: the house that the player repairs, what the next repair needs, and the card of the last ten missions.
//
// The house itself and how it is built is MissionFixes.
#pragma once

#include <array>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/ui/menu/missions/StampCard.h"
#include "game/ui/panels/GUIPanel.h"

namespace game {

struct RepairableLevel;

class UiCanvas_MissionArea final : public GUIPanel {
public:
    Ref<game::StampCard> StampCard;
    Ref<Rectangle> ResourcesHolder;  // its parent is all that is about the next repair
    // A resource. Its children are its icon, a text, a mark that there is enough of it, and a button that buys the rest.
    Ref<Node> ResourceTemplate;
    Ref<InputListener> FixButton, CollectMoreButton;
    Ref<Node> MissionCheckmark;
    Ref<Label> LevelText, DescriptionText, CompleteMissionText;
    Ref<Image> ProgressBar;  // of all repairs
    FIELDS_OF(GUIPanel, StampCard, ResourcesHolder, ResourceTemplate, FixButton, CollectMoreButton, MissionCheckmark, LevelText,
              DescriptionText, CompleteMissionText, ProgressBar)
    OPERATIONS(UpdateResourceView, StampCardVisible)

    void UpdateResourceView();
    void StampCardVisible(bool visible);

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void closeButton_Clicked() override;  // of the card, or home

private:
    static constexpr int Rows = 5;

    void ShowResource(int row, const RepairableLevel& level);

    std::array<Ref<Node>, Rows> resourceRows;
};

}  // namespace game
