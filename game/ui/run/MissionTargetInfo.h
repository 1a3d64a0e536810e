// MissionTargetInfo: what the run's mission asks for to win the next star, as one picture: a thing and how many, or a word.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/foundation/Namespace.h"
#include "game/ui/run/LetterBoxes.h"

namespace game {

// By type of mission, as a new child of the parent; None is for free runs. None when there is no such template.
Node* AddMissionTargetInfo(Node* parent);

// Parts that a type doesn't need are left out.
class MissionTargetInfo final : public Component {
public:
    Ref<Image> TargetImage;
    Ref<Label> TargetText, TargetProgressText;
    Ref<LetterBoxes> LetterBoxLayout;
    FIELDS(TargetImage, TargetText, TargetProgressText, LetterBoxLayout)

    void SetTarget();
};

}  // namespace game
