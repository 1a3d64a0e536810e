// DailyMissionTemplate: a small task of today: what it asks for, and how far the player is.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/foundation/Namespace.h"
#include "game/ui/events/InputListener.h"

namespace game {

class DailyMissionTemplate final : public Component {
public:
    Ref<Node> EasyIndicatorArrow, MediumIndicatorArrow, HardIndicatorArrow;
    Ref<Image> MissionIcon;
    Ref<Label> MissionDescriptionText, MissionProgressText;
    Ref<Image> MissionProgressFillImage;
    Ref<InputListener> CancelMissionImage;  // another one takes its place
    Ref<Node> MissionDoneImage, WaitingImage;
    FIELDS(EasyIndicatorArrow, MediumIndicatorArrow, HardIndicatorArrow, MissionIcon, MissionDescriptionText, MissionProgressText,
           MissionProgressFillImage, CancelMissionImage, MissionDoneImage, WaitingImage)
};

}  // namespace game
