// UiCanvas_Settings: music, sounds, notifications, language and the size of the window.
#pragma once

#include "engine/ui/Label.h"
#include "game/ui/panels/GUIPanel.h"

namespace game {

class UiCanvas_Settings final : public GUIPanel {
public:
    Ref<Node> MusicChecked, EffectsChecked, NotificationsChecked, FullScreenChecked;  // seen while it is on
    Ref<Label> LanguageText;                                                          // the name of the present language
    Ref<Node> PerzonalizedAdsRect, TermsOfServiceRect;                                // hidden while there are neither
    Ref<Node> MoreGameBtn;                                                            // leads to other games of the publisher
    Ref<Node> LianXi;                                                                 // how to reach him, as one shop asks for
    FIELDS_OF(GUIPanel, MusicChecked, EffectsChecked, NotificationsChecked, FullScreenChecked, LanguageText, PerzonalizedAdsRect,
              TermsOfServiceRect, MoreGameBtn, LianXi)
    OPERATIONS(MusicToggled, EffectsToggled, NotificationToggled, FullScreenClicked, LanguageButtonClicked, UserDataClicked,
               TosClicked, MoreGameClicked)

    // ---- the switches have these values now
    void MusicToggled(bool on);
    void EffectsToggled(bool on);
    void NotificationToggled(bool on);

    // ---- its buttons
    void FullScreenClicked();
    void LanguageButtonClicked();
    void UserDataClicked();
    void TosClicked();
    void MoreGameClicked();

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void show() override;
    void OnClosing() override;
    void OnUpdate() override;

private:
    int shownLanguage = -1;
};

}  // namespace game
