// StuntView: the points of a stunt or of a near miss, called out in the middle of the screen.
#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "game/foundation/Namespace.h"

namespace game {

class StuntView final : public Component {
public:
    Ref<CanvasGroup> All;
    Ref<Label> stuntNameText, stuntScoreText;
    FIELDS(All, stuntNameText, stuntScoreText)
};

}  // namespace game
