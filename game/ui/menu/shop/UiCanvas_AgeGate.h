// UiCanvas_AgeGate: asks for the player's age, and then whether he agrees that others look at how he plays. Children are not
// asked: for them it is no.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/ui/panels/GUIPanel.h"

namespace game {

ENGINE_ENUM(AgeGateView, int32_t, Age, UserData)

class UiCanvas_AgeGate final : public GUIPanel {
public:
    Ref<Node> AgeView, UserDataView;  // both off
    Ref<Slider> ageSlider;
    Ref<Label> ageText;
    Ref<Label> ageReasoningText, userDataReasoningText;
    Ref<InputListener> PlayButton;  // off until an age is chosen
    std::shared_ptr<Sprite> GreenButtonSprite;
    FIELDS_OF(GUIPanel, AgeView, UserDataView, ageSlider, ageText, ageReasoningText, userDataReasoningText, PlayButton,
              GreenButtonSprite)
    OPERATIONS(PlayClicked, AcceptClicked, DenyClicked)

    static PanelArgs GetArgs(AgeGateView view) { return PanelArgs(view); }
    AgeGateView ViewType() const { return viewType; }

    // ---- its buttons
    void PlayClicked();
    void AcceptClicked() { Agree(true); }
    void DenyClicked() { Agree(false); }

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void OnClosing() override;

private:
    void ShowView(AgeGateView view);
    void AgeChanged(float age);
    void Agree(bool agrees);

    AgeGateView viewType = AgeGateView::Age;
    int chosenAge = 0;           // 0: not yet
    int savedDragThreshold = 0;  // of all other screens, pixels
};

}  // namespace game
