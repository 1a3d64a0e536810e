// ChapterTemplate: a chapter of the journal: ten missions, the first one lowest.
#pragma once

#include "engine/ui/Label.h"
#include "game/foundation/Namespace.h"

namespace game {

class ChapterTemplate final : public Component {
public:
    static constexpr int Missions = 10;

    Ref<Label> ChapterNumberText;
    Ref<Node> Sign;  // has the text; it goes along with the first mission
    Ref<Rectangle> MissionElementsLayout;
    FIELDS(ChapterNumberText, Sign, MissionElementsLayout)
};

}  // namespace game
