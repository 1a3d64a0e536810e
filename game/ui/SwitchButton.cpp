#include "game/ui/SwitchButton.h"

#include "engine/ui/Image.h"
#include "engine/ui/PressEffect.h"

namespace game {

void SwitchButton(const Ref<InputListener>& button, bool on, const std::shared_ptr<Sprite>& look) {
    if (!button) return;
    button->SetEnabled(on);
    if (auto* press = button->Get<PressEffect>()) press->SetEnabled(on);
    if (auto* face = button->Get<Image>()) face->sprite = look;
}

}  // namespace game
