/*
 * Sends an event of the user interface to the screen that should answer it, by a table instead of
 * code in the buttons. A row names an event and one or more pairs of panel and operation; Make
 * tries the pairs in order and stops at the first that GUIPanels accepts. The operations are plain
 * strings that the compiler can't compare with the screens, so Check looks them up among the
 * registered component types and logs those that are missing.
 */
#include "game/ui/events/ScreenCalls.h"

#include "engine/core/Log.h"
#include "engine/scene/ComponentType.h"
#include "game/ui/panels/GUIPanels.h"

namespace game {

using enum Vantor::Input::ID;

// The span points into a static array, which is built at the first call and lives until the
// program ends, so callers may keep it.
std::span<const ScreenCalls> ScreenCalls::All() {
    using enum PanelId;
    // The order within a row decides who answers when several of its panels could. For
    // Button_RunClicked the character selection is asked first, then the single run, the game over
    // screen and the upgrade screen; if the first accepts, the other three hear nothing. A new
    // pair at the front therefore takes precedence over those already there.
    static const ScreenCalls all[] = {
        {Button_ContinueRun_AdButton, {{UiCanvas_ContinueRun, "SaveMeClicked"}}},
        {Button_ContinueRun_Close, {{UiCanvas_ContinueRun, "CloseClicked"}}},
        {Event_MissionCompletePanelClicked, {{UiCanvas_MissionCompleted, "PanelClicked"}}},
        {Button_MissionCompleted, {{UiCanvas_MissionCompleted, "ButtonMissionCompleted"}}},
        {Button_RunClicked,
         {{UiCanvas_CharacterSelect, "RunButton_Clicked"},
          {UiCanvas_SingleRunUnlock, "RunButton_Clicked"},
          {UiCanvas_GameOver, "RunClicked"},
          {UiCanvas_CharacterUpgrade, "RunButton_Clicked"}}},
        {Button_Chests, {{UiCanvas_MissionRewards, "PanelClicked"}}},
        {Button_CloseJournal, {{UiCanvas_MissionJournal, "PanelCloseButtonClicked"}}},
        {Button_FreeChest, {{UiCanvas_AvailableChests, "FreeOpenButtonClicked"}}},
        {Button_BuyChest, {{UiCanvas_AvailableChests, "BuyOpenButtonClicked"}}},
        {Button_OpenNowChest, {{UiCanvas_AvailableChests, "OpenNowButtonClicked"}}},
        {Button_UnlockCharacter,
         {{UiCanvas_CharacterSelect, "UnlockCharacterClicked"},
          {UiCanvas_CharacterUpgrade, "UnlockCharacterClicked"},
          {UiCanvas_SingleRunUnlock, "UnlockCharacterClicked"}}},
        {Button_SelectCharacter, {{UiCanvas_CharacterSelect, "SelectCharacterClicked"}}},
        {Button_ContinueRun, {{UiCanvas_ContinueRun, "ContinueRunClicked"}}},
        {Button_RateMeYes, {{UiCanvas_RateMe, "RateMeYesClicked"}}},
        {Button_RateMeNo, {{UiCanvas_RateMe, "RateMeNoClicked"}}},
        {Button_Joural_MissionClicked, {{UiCanvas_MissionJournal, "MissionClicked"}}},
        {Button_ClosePopupClicked, {{UiCanvas_Popup, "ClosePopupClicked"}}},
        {Button_RestartRunCloseClicked, {{UiCanvas_GameOver, "CloseClicked"}}},
        {Event_ComicIntroPanelClicked, {{UiCanvas_IntroComic, "PanelClicked"}}},
        {Button_Menu_Mission, {{UiCanvas_Home, "ButtonStartMissionClicked"}}},
        {Button_UpgradeStunt, {{UiCanvas_StuntUpgrade, "UpgradeStunt"}}},
        {Button_CharacterSelect_CloseButton, {{UiCanvas_CharacterSelect, "CloseButtonClicked"}}},
        {Button_ChangeCharacter, {{UiCanvas_CharacterUpgrade, "ChangeCharacterClicked"}}},
        {Button_ViewStunt, {{UiCanvas_CharacterUpgrade, "UpgradeStuntClicked"}}},
        {Button_OpenRuntimeBonus, {{UiCanvas_CharacterSelect, "OpenRuntimeBonus"}}},
        {Button_GetForOneRun, {{UiCanvas_SingleRunUnlock, "GetForOneRunClicked"}}},
        {Button_PopupWatchAd, {{UiCanvas_Popup, "WatchAdClicked"}}},
        {Button_SpinWheelOfFortune, {{UiCanvas_WheelOfFortune, "SpinWheelButtonClicked"}}},
        {Button_DoubleCoinsWithAd, {{UiCanvas_GameOver, "DoubleCoinsWithAd_Clicked"}}},
        {Button_DoubleEnergyWithAd, {{UiCanvas_GameOver, "DoubleEnergyWithAd_Clicked"}}},
        {Button_Shop_SpecialOfferClicked, {{UiCanvas_Shop, "SpecialOffer_Clicked"}}},
        {Button_Shop_FreeItemClicked, {{UiCanvas_Shop, "FreeItem_Clicked"}}},
        {Button_Shop_ShopItemClicked, {{UiCanvas_Shop, "ShopItem_Clicked"}}},
        {Button_RestorePurchases, {{UiCanvas_Shop, "RestorePurchasesClicked"}}},
        {Button_OfferBuyClicked, {{UICanvas_SpecialOffer, "BuyOfferClicked"}, {UiCanvas_OfferView, "BuyOfferClicked"}}},
        {Button_ChangeLanguage, {{UiCanvas_Settings, "LanguageButtonClicked"}}},
        {Button_Tos, {{UiCanvas_Settings, "TosClicked"}}},
        {Button_UserData, {{UiCanvas_Settings, "UserDataClicked"}}},
        {Button_AgeGate_Play, {{UiCanvas_AgeGate, "PlayClicked"}}},
        {Button_AgeGate_Accept, {{UiCanvas_AgeGate, "AcceptClicked"}}},
        {Button_AgeGate_Deny, {{UiCanvas_AgeGate, "DenyClicked"}}},
        {Button_MenuOffer, {{UiCanvas_Home, "Button_Offer_Clicked"}}},
        {Button_Offer_RestorePurchases, {{UiCanvas_OfferView, "RestoreClicked"}}},
        {Button_Offer_PrivacyPolicy, {{UiCanvas_OfferView, "PrivacyPolicyClicked"}}},
        {Button_Offer_ToS, {{UiCanvas_OfferView, "TermsOfServiceClicked"}}},
        {Button_GiveUp, {{UiCanvas_PauseMenu, "GiveUp_Clicked"}}},
    };
    return all;
}

void ScreenCalls::Check() {
    for (const ScreenCalls& row : All())
        for (auto [panel, operation] : row.calls) {
            // The type is found by the name of the panel's id, so a screen's class has to be
            // registered under that same spelling. A panel without such a type is passed over
            // without an error line, and its operations stay unchecked.
            const ComponentType* screen = ComponentType::Find(NameOf(panel));
            if (screen && !screen->HasOperation(operation))
                engine::Log::Error("{} has no operation {} for {}", NameOf(panel), operation, NameOf(row.event));
        }
}

// CallPanel's result tells whether the panel took the call. When none of the row's panels does,
// the event ends here without a message.
void ScreenCalls::Make(const std::string& argument) const {
    for (auto [panel, operation] : calls)
        if (GUIPanels::instance->CallPanel(panel, operation, argument)) return;
}

}  // namespace game
