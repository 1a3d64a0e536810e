// MissionTargetInfo: what the run's mission asks for to win the next star, as one picture: a thing and how many, or a word.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/foundation/Namespace.h"
#include "game/ui/run/LetterBoxes.h"

namespace game {

// By type of mission, as a new child of the parent; None is for free runs. None when there is no such template.
Node* AddMissionTargetInfo(Node* parent, bool nextTargetHeader = false, bool missionComplete = false);

// Parts that a type doesn't need are left out.
class MissionTargetInfo final : public Component {
public:
    Ref<Label> HeaderText;
    Ref<Image> TargetImage, TargetFillImage;  // the thing, and how much of a long hunt is done
    Ref<Label> TargetText, TargetProgressText;
    Ref<LetterBoxes> LetterBoxLayout;
    std::shared_ptr<Sprite> SilverLetterBox, GoldLetterBox;  // for the second and the third word
    FIELDS(HeaderText, TargetImage, TargetFillImage, TargetText, TargetProgressText, LetterBoxLayout, SilverLetterBox,
           GoldLetterBox)

    // The header says that it is the next one, or that the mission is complete: then there is none.
    // Nor has a free run: it brings energy, or only coins while there is no room for more.
    void SetTarget(bool nextTargetHeader, bool missionComplete);

private:
    void ShowFreeRun();
};

}  // namespace game
