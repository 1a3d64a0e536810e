// CharacterTemplate: one of the characters to choose from: his picture, the button that chooses or unlocks him, and the bonus
// that he brings, in a closed letter at first. The character selection makes copies of it and tells them what to show.
#pragma once

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Image.h"
#include "game/config/enums/CharacterType.h"
#include "game/ui/events/InputListener.h"
#include "game/ui/panels/ScreenTools.h"

namespace game {

class CharacterTemplate final : public Component, ScreenTools {
public:
    Ref<Image> CharacterImage;
    Ref<InputListener> CharacterButton;   // leads to his own screen
    Ref<Node> NewStamp;                   // he is still locked
    Ref<Node> CharacterNotificationIcon;  // he could learn something

    // ---- choosing him
    Ref<InputListener> CharacterSelectButton;
    Ref<Image> CharacterSelectButtonImage;
    Ref<Label> CharacterSelectButtonText;
    Ref<Node> SelectedImage;                     // he is the chosen one
    Ref<ClipPlayer> CharacterSelectedAnimation;  // how he steps forward

    // ---- what stands there for a locked one: the price, or what he waits for
    Ref<InputListener> UnlockButton, NotEnoughCoinsButton;
    Ref<Label> UnlockPriceText, NotEnoughCoinsText;
    Ref<Node> NotEnoughCurrencyImage, LockImage;  // beside a price; beside anything else

    // ---- his bonus
    Ref<InputListener> BonusCover;
    Ref<Label> BonusText;
    Ref<ClipPlayer> EnvelopeOpenAnimation;  // moves the cover away

    // ---- a hand that points at his button
    Ref<Node> SelectButtonClickNotificationHolder;
    float ClickNotificationVisibleTime = 4;  // seconds

    FIELDS(CharacterImage, CharacterButton, NewStamp, CharacterNotificationIcon, CharacterSelectButton,
           CharacterSelectButtonImage, CharacterSelectButtonText, SelectedImage, CharacterSelectedAnimation, UnlockButton,
           NotEnoughCoinsButton, UnlockPriceText, NotEnoughCoinsText, NotEnoughCurrencyImage, LockImage, BonusCover, BonusText,
           EnvelopeOpenAnimation, SelectButtonClickNotificationHolder, ClickNotificationVisibleTime)

    CharacterType character = CharacterType::None;
    void SetCharacter(CharacterType shown);
    void ShowSelected(bool selected, bool animate);
    // Which of the buttons there is, if any.
    void ShowButton(const Ref<InputListener>& button);
    void ShowWaiting(const std::string& text, bool isPrice);

    // ---- his bonus
    void OpenBonus(const std::string& text, bool animate);
    bool BonusOpening = false;  // the letter is being opened; the text follows

    // ---- the hand
    bool ClickNotificationActiveOrLoading = false;
    void SetClickNotificationTransform(Node* hand);
    void HideClickNotification();

    void OnLateUpdate() override;

private:
    void ShowOpenedBonusText();
    void MoveClickNotification();

    Ref<Node> ClickNotification;
    float clickNotificationLeft = 0;  // seconds until it fades, and then until it is gone
    bool isFading = false;
};

}  // namespace game
