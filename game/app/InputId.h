// The events of the user interface: what buttons, the back key and the game ask for. The numbers are stored in content.
#pragma once

#include "engine/core/Enum.h"

namespace Vantor::Input {

// Each value is one more than that before it, unless a number is given. A name put in the middle
// therefore moves those behind it up to the next given number, and numbers stored earlier then
// mean other events. New names belong right before LAST, which moves along and is no event to
// store. The given numbers keep gaps open: Button_ContinueRun is 57 and the next name is 65, so 58
// to 64 are unused, and so is 67, between Event_Mission_Letter_Tutorial at 66 and
// Button_BuyResources at 68. Button_RateMeYes follows with 69.
ENGINE_ENUM(ID, int32_t, None, Button_Menu, Button_StartGame, ButtonClose_UICanvas, Button_Pause, Button_Continue,
            Button_Settings, Button_QuitGame, Button_Debug, Button_WatchAd, Button_OpenUiCanvas_Home, Button_ShareImageNative,
            Button_FBShareImage, Button_FBInviteFriends, Button_ShareText, Button_FBFriendlist, Button_FBInvitableFriendList,
            Button_FBSharelink, Button_FBLogin, Button_FBLogout, UIText_Locked, UIText_Unlocked, Event_EndLevel,
            Button_ToggleMusic, Button_ToggleEffects, Button_ClosePanel, Button_BackToMenu, Event_OpenPanel,
            Event_ChangeCameraMore, Button_ContinueRun_AdButton, Button_ContinueRun_Close, Button_SelectMission,
            Button_MissionsMenu, Event_Open_MissionsArea, Event_FixMissionAsset, Event_MissionCompletePanelClicked,
            Button_MissionPanelClose, Button_MissionCompleted, Button_RunClicked, Event_SkipBriefingAppear,
            Event_ChangeStampCardVisibility, Event_MainMenuCharacterClicked, Event_CharacterMenuSelectClicked,
            Button_UpgradePowerUp, Button_CloseApplication, Event_ClosePanel, Button_TryToDoRepairs, Button_Chests,
            Button_CloseJournal, Button_FreeChest, Button_BuyChest, Button_OpenNowChest, Button_UnlockCharacter,
            Button_CloseCharacterUpgrade, Button_SelectCharacter, Button_ChangeJournalPage, Button_ShowPauseMenu,
            Button_ContinueRun, Event_Mission_Collectable_Tutorial = 65, Event_Mission_Letter_Tutorial, Button_BuyResources = 68,
            Button_RateMeYes, Button_RateMeNo, Button_Popup_OK, Button_Joural_MissionClicked, Button_Journal_Show_MissionArea,
            Button_ClosePopupClicked, Button_RestartRunClicked, Button_RestartRunCloseClicked, Button_SiteUnlockInfo,
            Button_SelectAccessory, Button_OpenChestPanel, Event_ComicIntroPanelClicked, Button_ShowFreeMysteryChestPopup,
            Button_OpenFreeMysteryChest, Button_UnlockAccessory, Button_AccessoryUnlockInfo, Button_CancelDailyMission,
            Button_Unlock_Cape, Button_Journal_SelectMission, Event_Mission_StuntTutorial, Button_Menu_FreeRun,
            Button_Menu_Mission, Button_UpgradeStunt, Button_CharacterUnlockInfo, Button_CharacterSelect_CloseButton,
            Button_Character, Button_ChangeCharacter, Button_ViewStunt, Button_Panel_CloseButton_Clicked, Button_OpenRuntimeBonus,
            Button_GetForOneRun, Button_PopupWatchAd, Button_SpinWheelOfFortune, Button_DoubleCoinsWithAd,
            Button_DoubleEnergyWithAd, Button_Shop_SpecialOfferClicked, Button_Shop_FreeItemClicked, Button_Shop_ShopItemClicked,
            Button_RestorePurchases, Button_OfferBuyClicked, Button_Back, Button_ChangeLanguage, Button_Tos, Button_UserData,
            Button_AgeGate_Play, Button_AgeGate_Accept, Button_AgeGate_Deny, Button_SelectLanguage, Button_ToggleNotifications,
            Button_MenuOffer, Button_Offer_RestorePurchases, Button_Offer_PrivacyPolicy, Button_Offer_ToS, Button_GiveUp, LAST)

}  // namespace Vantor::Input
