// LanguageSelect: a button for each language of the table, the current one marked.
#pragma once

#include <memory>
#include <string>

#include "engine/graphics/Sprite.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class LanguageSelect final : public Component {
public:
    Ref<Node> SelectButtonsHolder;  // the buttons lie below it, in the order of the columns
    // Copied for each language. It has an image, a listener that takes an argument, and a label on its first child.
    Ref<Node> SelectButtonTempalte;
    std::shared_ptr<Sprite> SelectedImage, UnselectedImage, SelectedDownImage, UnselectedDownImage;  // down: while it is pressed
    FIELDS(SelectButtonsHolder, SelectButtonTempalte, SelectedImage, UnselectedImage, SelectedDownImage, UnselectedDownImage)
    OPERATIONS(LanguageSelected)

    // Takes the place of a button from 0 on, as text; anything else is ignored.
    void LanguageSelected(const std::string& index);

    void OnCreate() override;

private:
    void MarkButtons();
};

}  // namespace game
