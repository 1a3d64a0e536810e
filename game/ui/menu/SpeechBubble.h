// SpeechBubble: somebody says something in pictures.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Template.h"
#include "game/ui/menu/Emoji.h"

namespace game {

class SpeechBubble final : public Component {
public:
    Ref<Image> CallerImage;  // who speaks
    Ref<Node> EmojiHolder;
    Ref<Emoji> EmojiTemplate;  // off
    FIELDS(CallerImage, EmojiHolder, EmojiTemplate)

    // A text for each picture; nothing happens when their numbers differ.
    void SetupBubble(SpriteId caller, const std::vector<SpriteId>& emojis, const std::vector<std::string>& texts) {
        if (emojis.size() != texts.size()) return;
        CallerImage->sprite = ResLoad::instance->GetImage(caller);
        for (size_t i = 0; i < emojis.size(); i++) {
            Node* made = Instantiate(EmojiTemplate->node, EmojiHolder.Get());
            made->SetPlace(Vector3(0), NoRotation);
            made->Get<Emoji>()->SetupEmoji(emojis[i], texts[i]);
            made->SetActive(true);
        }
    }
};

}  // namespace game
