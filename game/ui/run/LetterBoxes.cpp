/*
 * Builds a word from copies of a tile template and recolours the letters as they are found.
 * SetWord replaces the old tiles and adds one label for each character in order, so that
 * letters[i] belongs to word[i]. ShowCollected relies on that match.
 */
#include "game/ui/run/LetterBoxes.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"

namespace game {

namespace {

const Color Missing{1, 1, 1, 66 / 255.0f}, Found{1, 1, 1, 1};

}  // namespace

void LetterBoxes::SetWord(const std::string& newWord, const std::shared_ptr<Sprite>& tile) {
    for (const Ref<Label>& letter : letters) {
        if (!letter) continue;
        Node* box = letter->node->Parent();
        box->SetActive(false);  // the next word needs its room in this frame
        Destroy(box);
    }
    letters.clear();
    word = newWord;
    for (char letter : word) {
        Node* box = Instantiate(LetterBoxTemplate.Get(), node);
        constexpr float tilts[] = {3, -2, 2, -3};
        // The tilts repeat after four tiles, so the fifth leans by 3 again.
        box->SetLocalAngles({0, 0, tilts[letters.size() % std::size(tilts)]});
        if (tile) box->Get<Image>()->sprite = tile;
        auto* label = box->Child(0)->Get<Label>();
        label->text = letter;
        label->color = Missing;
        letters.push_back(label);
        // The copy comes from a template that is off, so it is seen only once it is filled in.
        box->SetActive(true);
    }
}

void LetterBoxes::SetColor(const Color& color) {
    for (const Ref<Label>& letter : letters) letter->color = color;
}

void LetterBoxes::ShowCollected(const std::string& collected) {
    if (collected.size() != word.size()) return;
    for (size_t i = 0; i < word.size(); i++) {
        // The colour is the record of what was found, so the same text sent twice turns no tile
        // again. Letters made opaque white by SetColor count as found, too.
        if (collected[i] != word[i] || letters[i]->color == Found) continue;
        letters[i]->color = Found;
        if (auto* turn = letters[i]->node->Parent()->Get<ClipPlayer>()) turn->Play();
    }
}

}  // namespace game
