/*
 * Shows one popup of any kind: loads the template named after its type, fills it in and answers
 * its buttons. SetupPopup, called by init or by the opener, stores PopupTypeSet and starts the
 * load; after it PopupAddon::Setup fills in the content and SetUpButtons adapts it to ads and
 * timers. From then on PopupTypeSet decides what a button does and which screen below is told
 * through CallPanel. The buttons lead to ClosePopup, apart from a forced update and a return to
 * the main menu during a run.
 */
#include "game/ui/panels/UiCanvas_Popup.h"

#include "engine/core/Log.h"
#include "engine/ui/Raycaster.h"
#include "game/app/AudioSystem.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/Settings.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/app/services/UiEventService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/BundleAssetLoad.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/ResLoadBase.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/TimerUpdater.h"
#include "game/ui/UIController.h"
#include "game/ui/panels/GUIPanels.h"
#include "game/ui/panels/PopupAddon.h"
#include "game/ui/panels/UIPanelAnimatorHelper.h"

namespace game {

namespace {

void PlaySound(SoundEffectId sound) {
    AudioSystem::Play(sound);
}

// The continue offer lies below the popup in a run that has ended.
void TellContinueOffer(PopupType closed) {
    if (auto* offer = dynamic_cast<GUIPanel*>(ScreenTools::Panels().GetInstance(PanelId::UiCanvas_ContinueRun)))
        offer->PopupClosed(PanelId::UiCanvas_Popup, closed, false);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- its content

PanelArgs UiCanvas_Popup::GetArgs(PopupType type, MenuBackgroundType background, const std::string& header,
                                  const std::string& upperText, const std::string& bottomText, bool flag) {
    // init reads these back by position, 0 for the type up to 5 for the flag, so order and count
    // must match it.
    return PanelArgs(type, background, header, upperText, bottomText, flag);
}

void UiCanvas_Popup::init(const PanelArgs& args, const PanelLoads& linkedLoads) {
    if (args.Count() < 6) return;  // whoever has opened it at once calls SetupPopup
    std::vector<std::shared_ptr<Sprite>> sprites;
    // A missing load still adds an entry, so that later pictures keep their index: with the first
    // one null, the second still goes to SecondPopupImage.
    for (const auto& load : linkedLoads) sprites.push_back(load ? load->Get<Sprite>() : nullptr);
    SetupPopup(args.Get<PopupType>(0), args.Get<MenuBackgroundType>(1), args.Get<std::string>(2), args.Get<std::string>(3),
               args.Get<std::string>(4), args.Get<bool>(5), sprites);
}

void UiCanvas_Popup::SetupPopup(PopupType type, MenuBackgroundType, const std::string& header, const std::string& upperText,
                                const std::string& bottomText, bool flag, const std::vector<std::shared_ptr<Sprite>>& sprites) {
    PopupTypeSet = type;
    addonLoadRoutine = ownRoutines.Start(PopupAddonLoadRoutine({header, upperText, bottomText, flag, sprites}));
}

// Takes the content by value, because it goes on frames later, when the references given to
// SetupPopup may no longer be valid.
Routine UiCanvas_Popup::PopupAddonLoadRoutine(Content content) {
    auto load = ResLoadBase::LoadBundleAssetAsync("Prefabs/Menu/PopupAddons/" + NameOf(PopupTypeSet), TemplateEnding, 0, 1);
    while (!load->IsDone()) co_await NextFrame();
    std::shared_ptr<Template> source = load->GetTransform();
    // Without a PopupAddon at the template's root there would be no content and no button to
    // press, so the popup closes itself.
    if (!source || !source->root->Get<PopupAddon>()) {
        engine::Log::Error("there is no popup {}", NameOf(PopupTypeSet));
        ClosePopup();
        co_return;
    }
    Node* made = Instantiate(source, AddonHolder->node);
    made->SetLocalPosition(Vector3(0));
    auto& addon = *made->Get<PopupAddon>();
    addon.Setup(content.header, content.upperText, content.sprites, content.bottomText, content.flag);

    // The template's closing clip goes to the first child with an animator helper, whose
    // PlayCloseAnimation prefers a clip to its animator. If the popup's own node has a helper,
    // nothing is handed over.
    if (addon.TimelineClip && !Get<UIPanelAnimatorHelper>())
        for (const Node* child : node->Children())
            if (auto* animator = child->Get<UIPanelAnimatorHelper>()) {
                animator->TimelineClip = addon.TimelineClip;
                break;
            }
    if (addon.DisablePopupDarken && BGDarken) BGDarken->node->SetActive(false);
    SetUpButtons(addon);
}

void UiCanvas_Popup::SetUpButtons(PopupAddon& addon) {
    const bool hasAds = Settings::features().showAdsEnabled,
               isReady = MainBase::_instance && MainBase::_instance->IsAdAvailable();
    // The OK button is greyed out while ads are enabled but none is ready. Here a player with
    // HasNoAds keeps it; for SaveBonus below that makes no difference.
    if (PopupTypeSet == PopupType::OutOfCoins && hasAds && !isReady && !DataHandler::instance->HasNoAds()) DisableOkButton(addon);
    // Runs after PopupAddon::Setup and overrules it: an ExtraObject that the flag has hidden is
    // shown again if videos are on.
    if (PopupTypeSet == PopupType::OutOfCoins && addon.ExtraObject)
        addon.ExtraObject->SetActive(SdkService::Get().GetVideoFlag());
    if (PopupTypeSet == PopupType::SaveBonus && hasAds && !isReady) DisableOkButton(addon);
    auto* countdown = PopupTypeSet == PopupType::OutOfEnergy_NoFreeRun ? addon.Get<TimerUpdater>() : nullptr;
    if (!countdown || !UIController::instance) return;
    // Asked once, so the timer keeps its source even if the state changes later. The bar is looked
    // up at each call, and the time is 0 if it is gone.
    bool isRunning = MainBase::_instance->GetGameState() == GameState::Game;
    countdown->SetExternalTimerPasser([isRunning] {
        UIController* bar = UIController::instance.Get();
        return !bar ? 0 : isRunning ? bar->CalcEnergyRestoreTime() : bar->GetEnergyRestoreTime();
    });
}

void UiCanvas_Popup::DisableOkButton(PopupAddon& addon) {
    if (!addon.OKButton) return;
    addon.OKButton->SetEnabled(false);
    if (auto* image = addon.OKButton->Get<Image>()) image->material = Grayscale;
}

void UiCanvas_Popup::show() {
    AnalyticsService::Get().PopupShown(NameOf(PopupTypeSet));
    PlaySound(PopupTypeSet == PopupType::ClaimReward           ? SoundEffectId::RewardShown
              : PopupTypeSet == PopupType::ClaimRewardLocation ? SoundEffectId::SiteUnlock
                                                               : SoundEffectId::Open);
}

// ---------------------------------------------------------------------------------------------------- its buttons

void UiCanvas_Popup::Report(const char* pressed) const {
    AnalyticsService::Get().PopupPressed(NameOf(PopupTypeSet), pressed);
    if (PopupTypeSet == PopupType::OutOfCoins) AnalyticsService::Get().OutOfCoinsPopupPressed(pressed);
}

// Also called by PopupAddon when a reward has been doubled, and by ClosePopupClicked with
// closePanel false, as that method sees to the closing itself. okClicked keeps a later close from
// claiming the reward a second time.
void UiCanvas_Popup::PopupOkClicked(bool closePanel) {
    Report("ok");
    okClicked = true;
    switch (PopupTypeSet) {
        case PopupType::OutOfEnergy:
            StartFreeRun();
            break;
        case PopupType::OutOfCoins:
            TellContinueOffer(PopupType::OutOfCoins);
            break;
        case PopupType::ClaimReward:
            TellRewardClaimed();
            break;
        case PopupType::UpdateAvailable:
            Main::OpenURL(SettingsBase::_instance->generalAssetsSettings->androidStoreUrl);
            // Returns before ClosePopup, so a forced update leaves the popup open behind the
            // store.
            if (Configs().HasFlag(GeneralFlag::ForcedUpdate)) return;
            break;
        case PopupType::ClaimRewardLocation:
            Panels().CallPanel(PanelId::UiCanvas_MissionJournal, "ClaimRewardPopupClosed");
            break;
        default:
            break;
    }
    if (closePanel) ClosePopup();
}

// The game's state decides the way: the main menu goes through the behaviour of its start button,
// the mission area loads the main menu, and other states load a run at once.
void UiCanvas_Popup::StartFreeRun() {
    Panels().CallPanel(PanelId::UiCanvas_CharacterUpgrade, "OutOfEnergy_StartFreeRunClicked");
    Main& main = *Main::instance;
    // The result of a run covers what is left of it until the picture is dark.
    if (main.GetGameState() != GameState::Game) Panels().CloseAllGUIPanels(PanelId::None, false);
    if (main.GetGameState() == GameState::MainMenu)
        return UiEventService::Get().DefaultBehaviour(Vantor::Input::ID::Button_StartGame, "0", node);
    if (main.GetGameState() == GameState::MissionArea) return main.loadMenu("17", GameState::MainMenu);
    if (main.RuntimeStatisticsValues->MissionType != MissionType::None) AnalyticsService::Get().gameStartedFrom = "free_run";
    main.loadMenu("0", GameState::Game);
}

// The first of these screens that is open has offered it.
void UiCanvas_Popup::TellRewardClaimed() {
    using enum PanelId;
    constexpr std::pair<PanelId, const char*> screens[] = {{UiCanvas_MissionJournal, "ClaimRewardPopupClosed"},
                                                           {UiCanvas_Leaderboards, "ClaimRewardClosed"},
                                                           {UiCanvas_GameOver, "RewardClaimedPopupClosed"},
                                                           {UiCanvas_LoginCalendar, "RewardPopupClosed"},
                                                           {UiCanvas_Shop, "RewardPopupClosed"},
                                                           {UiCanvas_SingleRunUnlock, "RewardPopupClosed"},
                                                           {UiCanvas_WheelOfFortune, "RewardPopupClosed"},
                                                           {UICanvas_SpecialOffer, "RewardPopupClosed"},
                                                           {UiCanvas_OfferView, "RewardPopupClosed"},
                                                           {UiCanvas_CharacterUpgrade, "AdWatched"}};
    // The first call that is taken ends the search, so the order counts: with both the mission
    // journal and the shop open, only the journal hears of it.
    for (auto [panel, operation] : screens)
        if (Panels().CallPanel(panel, operation)) return;
}

void UiCanvas_Popup::ClosePopupClicked() {
    if (PopupTypeSet == PopupType::UpdateAvailable) {
        if (Configs().HasFlag(GeneralFlag::ForcedUpdate)) return;
        if (!GUIPanels::LoginCalendarShowed) Panels().CallPanel(PanelId::UiCanvas_Home, "ShowLoginCalendarAutomatically", "1");
    }
    Report("close");
    if (PopupTypeSet == PopupType::OutOfCoins) okClicked = true;
    // Closing a reward without OK still claims it, so the screen that offered it is told. Both
    // "close" and "ok" are reported then.
    if (PopupTypeSet == PopupType::ClaimReward && !okClicked) PopupOkClicked(false);

    // In a run only OutOfCoins and SaveBonus go back to the continue offer; closing another kind
    // loads the main menu and skips ClosePopup.
    if (Main::instance->GetGameState() == GameState::Game) {
        if (PopupTypeSet == PopupType::OutOfCoins)
            TellContinueOffer(PopupType::OutOfCoins);
        else if (PopupTypeSet == PopupType::SaveBonus)
            Panels().CallPanel(PanelId::UiCanvas_ContinueRun, "CloseClicked");
        else
            return Main::instance->loadMenu("", GameState::MainMenu);  // which closes everything
    } else if (PopupTypeSet == PopupType::OutOfCoins) {
        SdkService::Get().HideBigNative();
    }
    ClosePopup();
}

void UiCanvas_Popup::WatchAdClicked() {
    Report("watch_ad");
    // With ads switched off there is nothing to watch, so the bonus is granted at once.
    if (PopupTypeSet == PopupType::SaveBonus && !Settings::features().showAdsEnabled) return AdWatched();
    if (PopupTypeSet != PopupType::OutOfCoins || !UIController::instance) return;
    // The popup may be gone when the callback comes, hence the Ref; the continue offer is told in
    // both cases.
    UIController::instance->OfferCoinVideo([popup = Ref(this)] {
        if (popup) popup->ClosePopup();
        TellContinueOffer(PopupType::OutOfCoins);
    });
}

void UiCanvas_Popup::AdWatched() {
    if (PopupTypeSet == PopupType::SaveBonus) Panels().CallPanel(PanelId::UiCanvas_ContinueRun, "AdWatched");
    const int coins = Configs().CoinsFromAd;
    if (PopupTypeSet == PopupType::OutOfCoins) DataHandler::instance->CoinsGiven(coins, CurrencyGainReason::ad_watched, false);
    // The coins are given already, so the ClaimReward popup that follows only shows them.
    ClosePopup();
    if (PopupTypeSet == PopupType::OutOfCoins)
        Panels().ShowGUIPopupAsync(PopupType::ClaimReward, LocalizationTexts::GetText(TextId::txt_collect_reward), "",
                                   fmt::format("x{}", coins), {ResourceService::Get().GetImageAsync(SpriteId::Icon_Coins)},
                                   false);
}

void UiCanvas_Popup::ClosePopup() {
    Panels().CloseGUIPanel(PanelId::UiCanvas_Popup, false, false);
}

// ---------------------------------------------------------------------------------------------------- its life

void UiCanvas_Popup::OnUpdate() {
    // This one always takes input, whatever opens beside it.
    if (PopupTypeSet != PopupType::UpdateAvailable || isClosing()) return;
    // Switched on again each frame if something has turned it off, but not while the popup closes.
    if (auto* raycaster = Get<Raycaster>(); raycaster && !raycaster->IsEnabled()) raycaster->SetEnabled(true);
}

void UiCanvas_Popup::OnClosing() {
    // Otherwise a load that ends during the closing would still put its template into the popup.
    addonLoadRoutine.Kill();
    if (PopupTypeSet == PopupType::ClaimReward) PlaySound(SoundEffectId::RewardCollected);
}

void UiCanvas_Popup::OnPanelDestroyed() {
    // After a reward, the coins and energy on display are brought up to date once the popup has
    // gone.
    if (PopupTypeSet != PopupType::ClaimReward || !UIController::instance) return;
    UIController::instance->UpdateEnergyText();
    UIController::instance->UpdateCoinsText(true);
}

}  // namespace game
