/*
 * Takes the player through two views, his age and then his consent, and saves both in the user
 * data. The Play button wakes when the slider first moves, and PlayClicked either goes on to the
 * second view or refuses for the player. Both answers end in Agree, which closes the panel. While
 * it is open, the drag threshold of the shared event system is changed.
 */
#include "game/ui/menu/shop/UiCanvas_AgeGate.h"

#include "engine/ui/PressEffect.h"
#include "game/app/MainBase.h"
#include "game/app/Settings.h"
#include "game/data/DataHandler.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/menu/shop/TextLinks.h"

namespace game {

namespace {
constexpr int AgeOfConsent = 16;
}

void UiCanvas_AgeGate::init(const PanelArgs& args, const PanelLoads&) {
    ageSlider->onChange.Add([this](float age) { AgeChanged(age); });
    // Without this the player could go on with an age that he hasn't chosen.
    PlayButton->SetEnabled(false);
    ShowView(args.Get<AgeGateView>(0));
    // A year is a short way on the slider.
    if (MainBase::DummyEventSystemInstance)
        savedDragThreshold = std::exchange(MainBase::DummyEventSystemInstance->dragThreshold, 1);
}

void UiCanvas_AgeGate::OnClosing() {
    // The threshold belongs to all screens, so it has to go back to what init found.
    if (MainBase::DummyEventSystemInstance) MainBase::DummyEventSystemInstance->dragThreshold = savedDragThreshold;
}

void UiCanvas_AgeGate::ShowView(AgeGateView view) {
    viewType = view;
    const GeneralAssetsSettings& settings = *Settings::instance->generalAssetsSettings;
    const std::string terms = TextLinks::Make(TextId::txt_tos, settings.ToSLink),
                      privacy = TextLinks::Make(TextId::txt_privacy_policy, settings.PrivacyPolicyLink);
    Write(ageReasoningText, LocalizationTexts::GetText(TextId::txt_age_gate_txt, terms, privacy));
    Write(userDataReasoningText, LocalizationTexts::GetText(TextId::txt_user_data_txt, privacy));
    Show(AgeView, view == AgeGateView::Age);
    Show(UserDataView, view == AgeGateView::UserData);
}

void UiCanvas_AgeGate::AgeChanged(float age) {
    // True until the slider has given an age, so the button is changed once and not at each move.
    if (chosenAge == 0) {
        PlayButton->Get<Image>()->sprite = GreenButtonSprite;
        PlayButton->Get<PressEffect>()->SetEnabled(true);
        PlayButton->SetEnabled(true);
    }
    // Cut, not rounded: 15.9 is still 15. At the end of the slider a plus is added, so a maximum
    // of 60 reads "60+".
    chosenAge = static_cast<int>(age);
    Write(ageText, fmt::format("{}{}", chosenAge, age >= ageSlider->maximum ? "+" : ""));
}

void UiCanvas_AgeGate::PlayClicked() {
    if (chosenAge == 0 || isClosing()) return;
    Data().userData.SetInt(IntValueKey::UserAge, chosenAge);
    // At 15 the answer is no and the panel closes. At 16 the second view comes.
    if (chosenAge < AgeOfConsent)
        DenyClicked();
    else
        ShowView(AgeGateView::UserData);
}

void UiCanvas_AgeGate::Agree(bool agrees) {
    // Both flags are written for a no as well, so it replaces a yes that was given before.
    for (FlagValueKey consent : {FlagValueKey::ConsentGiven_Analytics, FlagValueKey::ConsentGiven_PersonalizedAds})
        Data().userData.SetFlag(consent, agrees);
    Close(false, false);
}

}  // namespace game
