/*
 * Puts a character into the player's hands for one run or for good, and makes him the selected
 * one. About once a second OnUpdate writes price and buttons anew, so that a countdown moves and
 * an unlock shows up. Everything hinges on isForNextRun: a grant or an existing unlock sets it,
 * and RunButton_Clicked does nothing without it. Both ways of getting him pass through
 * SelectInMenu. While isRunningOff is set, leaving and buying are refused.
 */
#include "game/ui/menu/characters/UiCanvas_SingleRunUnlock.h"

#include "engine/core/Time.h"
#include "engine/ui/Canvas.h"
#include "game/app/AudioSystem.h"
#include "game/app/Main.h"
#include "game/app/Settings.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/PlayerDataService.h"
#include "game/app/services/ResourceService.h"
#include "game/app/services/SdkService.h"
#include "game/app/services/UiEventService.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/GameConstants.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LocalizationTexts.h"
#include "game/track/LevelController.h"
#include "game/ui/SwitchButton.h"
#include "game/ui/UIController.h"
#include "game/ui/events/RunHandlers.h"
#include "game/ui/menu/MenuCharController.h"
#include "game/ui/menu/characters/UiCanvas_CharacterSelect.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

namespace {

const CharacterInfoAsset& Characters() {
    return *ResLoad::instance->characterInfoAsset;
}

// Then a video pays for the run.
bool HasAds() {
    return Settings::features().showAdsEnabled && !PlayerDataService::Get().HasNoAds();
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- opening

void UiCanvas_SingleRunUnlock::init(const PanelArgs& args, const PanelLoads&) {
    // The order is that of GetArgs. fromPanel has to be set before the check for None, because
    // OpenOrigin chooses the way back by it.
    fromPanel = args.Get<PanelId>(0, PanelId::UiCanvas_Home);
    runMissionType = args.Get<MissionType>(1);
    character = args.Get<CharacterType>(2);
    if (character == CharacterType::None) return OpenOrigin(false);  // it was opened for nobody

    const bool isDisguise = Characters().HasCopySource(character);  // of Dovrin, who is there from the start
    Write(CharacterNameText, Characters().GetCharacterName(isDisguise ? CharacterType::Dovrin : character));
    Write(GetForOneRunButtonText, LocalizationTexts::GetText(TextId::txt_get_for_run_arg, 1));
    const bool bringsCoins = character == MenuService::Get().GetSingleRunBonusCharacter();
    Show(SingleRunBonusLayout, bringsCoins);
    Write(SingleRunBonusText,
          fmt::format("{} +{}", LocalizationTexts::GetText(TextId::txt_run_and_get), Configs().singleRunBonusCoins));
    if (BuyButton) BuyButton->arg1 = std::to_string(static_cast<int>(character));
    Show(AdIcon, HasAds());

    // Must come before ShowPrice, which sets the flag for one who is already unlocked but never
    // clears it.
    isForNextRun = false;
    ShowPrice();
    RefreshButtons();
    ShowFigure(character);
    AudioSystem::Play(Characters().GetSelectAudio(character));
}

// With a price of 3600 and 600 seconds since the first launch, the button shows the time for 3000
// seconds. Once the data report him unlocked, the run is allowed and the purchase disappears. Any
// type besides time and missions counts as coins, and only then does the button take clicks.
void UiCanvas_SingleRunUnlock::ShowPrice() {
    const bool isUnlocked = Characters().HasCopySource(character) || Data().IsCharacterUnlocked(character);
    if (isUnlocked) isForNextRun = true;
    Show(BuyButton, !isUnlocked);
    Show(OrText, !isUnlocked);
    const int price = Characters().GetUnlockPrice(character);
    const UnlockType type = Characters().GetUnlockType(character);
    const bool isForCoins = type != UnlockType::TimeInSeconds && type != UnlockType::CompleteMissions;
    Write(BuyButtonPriceText, type == UnlockType::TimeInSeconds
                                  ? TimeTools::returnTimeInHoursMinutesSecondsFormat(price - Data().getSecondsSinceFirstLaunch())
                              : type == UnlockType::CompleteMissions
                                  ? LocalizationTexts::GetText(TextId::txt_mission_arg, price + 1)
                                  : std::to_string(price));
    Show(BuyButtonCoinImage, isForCoins);
    EnableButton(BuyButton, isForCoins);
}

// The button for one run goes off when he is already had, when TightEnergy is set and energy is
// below 1, or when ads are on and no video is ready. Without ads no video is needed, since
// GetForOneRunClicked then grants the run at once.
void UiCanvas_SingleRunUnlock::RefreshButtons() {
    const bool lacksEnergy = Configs().HasFlag(GeneralFlag::TightEnergy) && Data().GetEnergyAmount() < 1;
    const bool lacksVideo = HasAds() && !SdkService::Get().GetVideoFlag();
    EnableButton(GetForNextRunButton, !isForNextRun && !lacksEnergy && !lacksVideo);
    SwitchButton(StartRunButton, isForNextRun, isForNextRun ? GreenButton : GrayButton);
}

void UiCanvas_SingleRunUnlock::EnableButton(const Ref<InputListener>& button, bool on) const {
    if (!button) return;
    button->SetEnabled(on);
    if (auto* face = button->Get<Image>()) face->material = on ? nullptr : Grayscale;
}

void UiCanvas_SingleRunUnlock::OnUpdate() {
    FigurePanel::OnUpdate();
    // Unscaled, so that both timers go on when game time is slowed or stopped. The cooldown may
    // fall below zero, as it is only compared with zero.
    adCooldown -= Time::UnscaledDelta();
    refreshTimer += Time::UnscaledDelta();
    if (refreshTimer < 1 || character == CharacterType::None) return;
    refreshTimer = 0;
    ShowPrice();
    RefreshButtons();
}

// ---------------------------------------------------------------------------------------------------- for one run

void UiCanvas_SingleRunUnlock::GetForOneRunClicked() {
    // OfferInstead comes last because it counts the click and may open a panel; a click refused
    // earlier leaves the count alone.
    if (isForNextRun || isClosing() || OfferInstead()) return;
    if (!HasAds()) return AdWatched();
    if (adCooldown > 0 || !SdkService::Get().GetVideoFlag()) return;
    adCooldown = 2;
    SdkService::Get().ShowVideo(
        "single_run_character",
        [offer = Ref(this)] {
            // The video ends later, when the panel may be closing or he may have been unlocked
            // meanwhile. Without these checks he would still be selected and could bring his
            // bonus.
            if (offer && !offer->isClosing() && !offer->isForNextRun) offer->AdWatched();
        },
        [] {});
}

// Now and then there is an offer in its place, once since the start of the program.
bool UiCanvas_SingleRunUnlock::OfferInstead() {
    constexpr IAPPlacement place = IAPPlacement::SingleRunBonusCharAd_Autom;
    // Counted before the conditions are checked, so a click without an offer counts too. With an
    // interval of 3 and all else fulfilled, two clicks return false; the third shows the offer,
    // puts the counter back to 0 and marks the place, which blocks it for the rest of the session.
    Data().userData.AddInt(IntValueKey::ForcedSingleRunBonusCharOfferShowCounter, 1);
    const ShopItem offer = Configs().GetOfferForPlacement(place, true, true);
    SessionStatisticsValues& session = Main::instance->sessionStatisticsValues;
    if (!HasAds() || offer.nonConsumableSaveValue == FlagValueKey::None || !Data().AreOffersStillForced() ||
        session.WasPlacementShown(place) ||
        Data().GetInt(IntValueKey::ForcedSingleRunBonusCharOfferShowCounter) < Configs().ForcedSingleRunBonusAdOfferInterval)
        return false;
    session.MarkPlacementShown(place);
    Data().SetInt(IntValueKey::ForcedSingleRunBonusCharOfferShowCounter, 0);
    Panels().ShowGuiPanelAsync(PanelId::UiCanvas_OfferView, PanelArgs(offer, true, panelType));
    return true;
}

// A bonus character of the mission is only marked and selected, and the player starts the run
// himself. Anyone else brings his coins, if he is the one for it, and runs off where the menu can
// show that. If it can't, the panel stays, with its run button on.
void UiCanvas_SingleRunUnlock::AdWatched() {
    isForNextRun = true;
    RefreshButtons();
    if (RunBonusCharacter* bonus = UiCanvas_CharacterSelect::FindBonusCharacter(runMissionType, character)) {
        bonus->CharacterUnlockedForRun = true;
        SelectInMenu(false);
        return;
    }
    GiveSingleRunBonus();
    isRunningOff = SelectInMenu(true);
    if (!isRunningOff) return;
    // He is seen coming forward. Until the end of the frame the background is still there.
    Panels().TryChangeBackgroundToOverlayCamera();
    CloseStage();
    Panels().DestroyBackground();
    if (auto* canvas = Get<Canvas>()) canvas->SetEnabled(false);
}

void UiCanvas_SingleRunUnlock::GiveSingleRunBonus() {
    if (character != MenuService::Get().GetSingleRunBonusCharacter()) return;
    const int coins = Configs().singleRunBonusCoins;
    Data().GiveCurrency(GlobalType::Currency_Coins, coins, CurrencyGainReason::single_run_bonus, false);
    Panels().ShowGUIPopupAsync(PopupType::ClaimReward, LocalizationTexts::GetText(TextId::txt_collect_reward), "",
                               fmt::format("x{}", coins), {ResourceService::Get().GetImageAsync(SpriteId::Icon_Coins)}, false);
}

void UiCanvas_SingleRunUnlock::RewardPopupClosed() {
    if (UIController::instance) UIController::instance->UpdateCoinsText(true);
}

bool UiCanvas_SingleRunUnlock::SelectInMenu(bool startRun) {
    // Read first, since SelectCharacter overwrites it and the swap needs to know who steps back.
    // The swap takes a menu that accepts input, a figure of his in it, and a change of character.
    // Failing one of these, the player is instantiated and the caller learns that nobody runs off.
    const CharacterType before = Data().GetSelectedCharacter();
    Data().SelectCharacter(character);
    MenuCharController* menu = MenuCharController::instance.Get();
    const MainCharacterController* friendInMenu = menu && menu->AllowInput() ? menu->GetCharacter(character) : nullptr;
    if (!friendInMenu || before == character) {
        LevelController::InstantiatePlayer(character, AccessoryType::COUNT, true);
        return false;
    }
    GameConstants::PlayerTransform = friendInMenu->node;
    menu->SwapPositions(character, before, startRun);
    return true;
}

void UiCanvas_SingleRunUnlock::RunButton_Clicked() {
    // Cleared before the checks, so that it no longer blocks leaving and buying if the start is
    // refused below.
    isRunningOff = false;
    if (!isForNextRun || !RunHandlers::CanStartRun()) return;
    // Free are a run without a mission from the character selection, and one with energy below 1
    // unless MissionEnergyDisabled is set. Coming from the home screen with energy 3, TryUseEvergy
    // must succeed first, and the event gets "2" instead of "1".
    const bool isFree = (fromPanel == PanelId::UiCanvas_CharacterSelect && runMissionType == MissionType::None) ||
                        (!Configs().HasFlag(GeneralFlag::MissionEnergyDisabled) && Data().GetEnergyAmount() < 1);
    if (!isFree && !Data().TryUseEvergy()) return;
    // Needed for one who was already unlocked: ShowPrice let him run without AdWatched, so this
    // panel has not selected him yet.
    if (Data().GetSelectedCharacter() != character) SelectInMenu(false);
    AnalyticsService::Get().gameStartedFrom = "main_menu";
    UiEventService::Get().DefaultBehaviour(Vantor::Input::ID::Button_StartGame, isFree ? "1" : "2", node);
    Close(false, true);
}

// ---------------------------------------------------------------------------------------------------- for good

void UiCanvas_SingleRunUnlock::UnlockCharacterClicked(const std::string& argument) {
    // The purchase is tried last, so an argument for somebody else or a run that is starting never
    // gets as far as paying.
    if (UiCanvas_CharacterSelect::ToCharacter(argument) != character || isRunningOff ||
        !Data().TryToUnlockCharacter(character, CharacterUnlockReason::coins))
        return;
    AudioSystem::Play(SoundEffectId::RewardCollected);
    if (UIController::instance) UIController::instance->UpdateCoinsText(true);
    SelectInMenu(false);
    OpenOrigin(true);
}

// ---------------------------------------------------------------------------------------------------- leaving

void UiCanvas_SingleRunUnlock::closeButton_Clicked() {
    if (isRunningOff || adCooldown > 0 || Panels().loadingPanelsCount() > 0) return;
    OpenOrigin(UiCanvas_CharacterSelect::characterSelected || character == Data().GetSelectedCharacter());
}

void UiCanvas_SingleRunUnlock::OpenOrigin(bool characterSelected) {
    if (fromPanel == PanelId::UiCanvas_CharacterSelect)
        return void(Panels().ShowGuiPanelAsync(
            PanelId::UiCanvas_CharacterSelect,
            UiCanvas_CharacterSelect::GetArgs(PanelId::UiCanvas_CharacterSelect, runMissionType, characterSelected)));
    // Any origin but the character selection leads to the home screen.
    Close(false, true);
    Panels().ShowGuiPanelAsync(PanelId::UiCanvas_Home);
}

}  // namespace game
