// LetterBoxes: a word on tiles, one for each letter. Letters that are still missing are pale.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/foundation/Namespace.h"

namespace game {

class LetterBoxes final : public Component {
public:
    Ref<Node> LetterBoxTemplate;  // off; its first child is the letter
    FIELDS(LetterBoxTemplate)

    // All are missing. Another tile than that of the template makes the word a special one.
    void SetWord(const std::string& newWord, const std::shared_ptr<Sprite>& tile = nullptr);
    void SetColor(const Color& color);
    // With anything else in the places of those that are missing. A text of another length changes nothing.
    void ShowCollected(const std::string& collected);

private:
    std::string word;
    std::vector<Ref<Label>> letters;
};

}  // namespace game
