/*
 * Puts one character's card into the state its owner asks for, and finishes by itself what takes
 * time. Opening the letter and showing the hand are each started by a single call. OnLateUpdate
 * then carries them on: it waits for the letter's clip to end and counts down the hand's time.
 */
#include "game/ui/menu/characters/CharacterTemplate.h"

#include "engine/animation/StateMachine.h"
#include "engine/core/Time.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/ShowWhenLoaded.h"

namespace game {

void CharacterTemplate::SetCharacter(CharacterType shown) {
    character = shown;
    const std::string number = std::to_string(static_cast<int>(shown));
    // Each of these buttons carries the character's number as text, so whoever handles the click
    // can tell whose card it was.
    for (const Ref<InputListener>& button : {CharacterButton, CharacterSelectButton, UnlockButton, NotEnoughCoinsButton})
        if (button) button->arg1 = number;
    Write(CharacterSelectButtonText, LocalizationTexts::GetText(TextId::txt_choose));
    ShowWhenLoaded(CharacterImage, ResLoad::instance->characterInfoAsset->LoadCharacterIconAsync(shown));
}

void CharacterTemplate::ShowSelected(bool selected, bool animate) {
    Show(SelectedImage, selected);
    Show(CharacterSelectButtonText, !selected);  // it would shine through while the screen fades in
    if (!CharacterSelectedAnimation) return;
    // Selected without animate jumps to the end, but not while the clip plays: a mere refresh
    // mustn't cut it short. Deselecting goes back to the start even then.
    if (selected && animate)
        CharacterSelectedAnimation->Play();
    else if (!selected || !CharacterSelectedAnimation->IsPlaying())
        CharacterSelectedAnimation->SetNormalizedTime(selected ? 1 : 0);
}

void CharacterTemplate::ShowButton(const Ref<InputListener>& button) {
    // An empty button hides all three. Testing one first keeps a missing button from matching an
    // empty argument.
    for (const Ref<InputListener>& one : {CharacterSelectButton, UnlockButton, NotEnoughCoinsButton})
        Show(one, one && one == button);
}

void CharacterTemplate::ShowWaiting(const std::string& text, bool isPrice) {
    ShowButton(NotEnoughCoinsButton);
    Show(NotEnoughCurrencyImage, isPrice);
    Show(LockImage, !isPrice);
    Write(NotEnoughCoinsText, text);
}

// ---------------------------------------------------------------------------------------------------- his bonus

void CharacterTemplate::OpenBonus(const std::string& text, bool animate) {
    Write(BonusText, text);
    // A second call during the opening changes the text but doesn't start the clip again.
    if (BonusOpening) return;
    if (BonusCover) BonusCover->SetEnabled(false);
    // Stays false if no animation is wanted, there is no player for it, or the clip doesn't start;
    // the text then shows at once.
    BonusOpening = animate && EnvelopeOpenAnimation && EnvelopeOpenAnimation->Play("character_bonus_letter_Open");
    if (!BonusOpening) ShowOpenedBonusText();
}

void CharacterTemplate::ShowOpenedBonusText() {
    BonusOpening = false;
    if (EnvelopeOpenAnimation) EnvelopeOpenAnimation->SetNormalizedTime(1);
    Show(BonusCover, false);
    Show(BonusText, true);
}

void CharacterTemplate::OnLateUpdate() {
    // BonusOpening is only true once the animation was found, so it needs no check here.
    if (BonusOpening && !EnvelopeOpenAnimation->IsPlaying()) ShowOpenedBonusText();
    if (ClickNotification) MoveClickNotification();
}

// ---------------------------------------------------------------------------------------------------- the hand

void CharacterTemplate::SetClickNotificationTransform(Node* hand) {
    ClickNotification = hand;
    clickNotificationLeft = ClickNotificationVisibleTime;
    isFading = false;
}

// One countdown serves two phases: first the visible time, 4 seconds by default, then the length
// of the fading clip. The first end starts the fade, the second destroys the hand. Unscaled time
// keeps it running when the game is slowed or paused.
void CharacterTemplate::MoveClickNotification() {
    if (SelectButtonClickNotificationHolder) ClickNotification->SetPosition(SelectButtonClickNotificationHolder->Position());
    clickNotificationLeft -= Time::UnscaledDelta();
    if (clickNotificationLeft > 0) return;
    if (!isFading) return HideClickNotification();
    SceneTools::Destroy(ClickNotification.Get());
    ClickNotification = {};
    ClickNotificationActiveOrLoading = false;
}

void CharacterTemplate::HideClickNotification() {
    if (!ClickNotification || isFading) return;
    isFading = true;
    // Without an animator this stays 0, so the next late update removes the hand.
    clickNotificationLeft = 0;
    auto* animator = ClickNotification->Get<StateMachine>();
    if (!animator) return;
    animator->SetTrigger("Disappear");
    clickNotificationLeft = SceneTools::GetAnimationClipLength(animator, "tutorial_hand_Click-Here_Disappear");
}

}  // namespace game
