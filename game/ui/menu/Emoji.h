// Emoji: a small picture with a word, in a SpeechBubble. Either may be missing.
#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/config/enums/SpriteId.h"
#include "game/resources/ResLoad.h"
#include "game/ui/panels/ScreenTools.h"

namespace game {

class Emoji final : public Component {
public:
    Ref<Image> EmojiImage;
    Ref<Label> EmojiText;
    FIELDS(EmojiImage, EmojiText)

    void SetupEmoji(SpriteId sprite, const std::string& text) {
        EmojiImage->SetEnabled(sprite != SpriteId::None);
        if (sprite != SpriteId::None) EmojiImage->sprite = ResLoad::instance->GetImage(sprite);
        ScreenTools::Show(EmojiText, !text.empty());
        ScreenTools::Write(EmojiText, text);
    }
};

}  // namespace game
