// UiCanvas_StuntUpgrade: one stunt of a character. With each level a rainbow grows, and the points that the stunt can bring.
#pragma once

#include <string>
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Image.h"
#include "game/config/enums/CharacterType.h"
#include "game/config/enums/MissionType.h"
#include "game/config/enums/StuntType.h"
#include "game/ui/panels/GUIPanel.h"

namespace game {

class UiCanvas_StuntUpgrade final : public GUIPanel {
public:
    Ref<Label> StuntNameText;
    Ref<Image> StuntImage, StuntLevelFillImage;
    std::vector<Ref<Node>> StuntLevelStars;  // one a level
    Ref<Label> StuntLevelText, StuntMaxPointText;

    Ref<InputListener> UpgradeStuntButton;
    Ref<Label> UpgradeStuntButtonText, StuntPriceText;
    Ref<Node> UpgradeStuntButtonNotificationIcon;
    Ref<ClipPlayer> StuntUpgradeAnimation;
    std::shared_ptr<Sprite> GreenButton, GrayButton;

    FIELDS_OF(GUIPanel, StuntNameText, StuntImage, StuntLevelFillImage, StuntLevelStars, StuntLevelText, StuntMaxPointText,
              UpgradeStuntButton, UpgradeStuntButtonText, StuntPriceText, UpgradeStuntButtonNotificationIcon,
              StuntUpgradeAnimation, GreenButton, GrayButton)
    OPERATIONS(UpgradeStunt, closeButton_Clicked)

    static PanelArgs GetArgs(CharacterType character, StuntType stunt, MissionType missionType) {
        return PanelArgs(character, stunt, missionType);
    }

    void UpgradeStunt();
    void closeButton_Clicked() override;

    // Without arguments it shows the first stunt of the selected character.
    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;

private:
    void RefreshStuntView();
    void ShowRainbow(float share);

    CharacterType character = CharacterType::None;
    StuntType stunt = StuntType::None;
    MissionType runMissionType = MissionType::None;
};

}  // namespace game
