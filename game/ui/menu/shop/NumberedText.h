// NumberedText: shows a text of the table with a number in its place, such as "Day 5".
#pragma once

#include "engine/ui/Label.h"
#include "game/foundation/Namespace.h"
#include "game/texts/LocalizationTexts.h"

namespace game {

class NumberedText final : public Component {
public:
    TextId id = TextId::loc_none;
    int number = 0;
    FIELDS(id, number)

    void OnEnable() override { Get<Label>()->text = LocalizationTexts::GetText(id, number); }
};

}  // namespace game
