// Label: a text with tags; RichText.h lists them.
#pragma once

#include "engine/ui/TextGraphic.h"

namespace engine {

class Label final : public TextGraphic {
public:
    bool tags = true;  // off: they stand as text, as in names that come from elsewhere
    FIELDS_OF(TextGraphic, tags)

    // The id of the link that is seen at a point of the window, empty where there is none.
    std::string LinkAt(Vector2 point);

private:
    bool ReadsTags() const override { return tags && !endsInDots; }
};

}  // namespace engine
