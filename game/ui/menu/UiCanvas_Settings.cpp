/*
 * Shows the player's settings and passes changes on. On opening, the stored values run through the
 * same handlers that the switches use, so the check marks and the audio system start out in step.
 * Window mode and language can change from elsewhere, so each update reads them again.
 */
#include "game/ui/menu/UiCanvas_Settings.h"

#include "engine/core/Log.h"
#include "engine/platform/Window.h"
#include "game/app/AudioSystem.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/services/SdkService.h"
#include "game/data/DataHandler.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/menu/shop/UiCanvas_AgeGate.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

void UiCanvas_Settings::init(const PanelArgs&, const PanelLoads&) {
    PerzonalizedAdsRect->SetActive(false);
    TermsOfServiceRect->SetActive(false);
    // Decided once per init; MoreGameClicked asks again before it opens anything.
    MoreGameBtn->SetActive(SdkService::Get().HasMoreGame());
}

void UiCanvas_Settings::show() {
    const DataHandler& data = *DataHandler::instance;
    MusicToggled(data.isMusicEnabled());
    EffectsToggled(data.isEffectSoundsEnabled());
    NotificationToggled(data.IsNotificationsEnabled());

    SdkService& sdk = SdkService::Get();
    if (sdk.GetIntersFlag()) sdk.ShowInters("Setting");
    if (sdk.GetBigNativeFlag()) sdk.ShowBigNative();
    LianXi->SetActive(sdk.GetChannelName() == ChannelName::Vivo);
}

void UiCanvas_Settings::OnClosing() {
    // Called whether or not show() put one up, as the panel doesn't remember that.
    SdkService::Get().HideBigNative();
}

void UiCanvas_Settings::OnUpdate() {
    FullScreenChecked->SetActive(Window::IsFullScreen());  // the window's own keys change it too
    const LocalizationTexts* texts = LocalizationTexts::instance.get();
    // shownLanguage starts at -1, so the name is written on the first update that finds the texts,
    // and later only after a change.
    if (!texts || texts->loadedLang == shownLanguage) return;
    shownLanguage = texts->loadedLang;
    // Languages count from 1 but the list from 0: language 3 reads entry 2. At 0 the label keeps
    // what it had.
    if (shownLanguage > 0) LanguageText->text = texts->listLanguageNativeNames.at(shownLanguage - 1);
}

// ---------------------------------------------------------------------------------------------------- switches

void UiCanvas_Settings::MusicToggled(bool on) {
    MusicChecked->SetActive(on);
    if (AudioSystem::instance) AudioSystem::instance->enableMusic(on, -1, ".wav");
}

void UiCanvas_Settings::EffectsToggled(bool on) {
    EffectsChecked->SetActive(on);
    if (AudioSystem::instance) AudioSystem::instance->enabledSounds(on);
}

void UiCanvas_Settings::NotificationToggled(bool on) {
    NotificationsChecked->SetActive(on);
}

// ---------------------------------------------------------------------------------------------------- buttons

void UiCanvas_Settings::FullScreenClicked() {
    // Asks the window, not the check mark, which only follows on the next update.
    Settings::SetFullScreen(!Window::IsFullScreen());
}

void UiCanvas_Settings::LanguageButtonClicked() {
    GUIPanels::instance->ShowGUIPopupAsync(PopupType::LanguageSelect, "", "", "", {}, false);
}

void UiCanvas_Settings::UserDataClicked() {
    GUIPanels::instance->ShowGuiPanelAsync(PanelId::UiCanvas_AgeGate, UiCanvas_AgeGate::GetArgs(AgeGateView::UserData));
}

void UiCanvas_Settings::TosClicked() {
    const std::string& link = Settings::instance->generalAssetsSettings->ToSLink;
    if (!link.empty()) Main::OpenURL(link);
}

void UiCanvas_Settings::MoreGameClicked() {
    engine::Log::Info("打开更多精彩");
    if (SdkService::Get().HasMoreGame()) SdkService::Get().OpenMoreGame();
}

}  // namespace game
