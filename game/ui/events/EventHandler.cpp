/*
 * Binds the ids of UI events to small handlers, in groups that RegisterHandlers runs through one
 * after the other. The base class later calls a handler with the id, its text argument and the
 * node it came from. The handlers pass the work on to panels, the data handler, services or
 * RunHandlers, and look these up at each event instead of keeping pointers. Some use the result of
 * CallPanel to ask another panel or to set UIController::BtnClick_OpenPanel.
 */
#include "game/ui/events/EventHandler.h"

#include "engine/scene/World.h"
#include "game/app/EventArguments.h"
#include "game/app/Main.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/MenuService.h"
#include "game/app/services/SdkService.h"
#include "game/app/services/TutorialService.h"
#include "game/config/AccessoriesAsset.h"
#include "game/data/DataHandler.h"
#include "game/data/MissionFixes.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/resources/ResLoad.h"
#include "game/texts/LanguageSelect.h"
#include "game/texts/LocalizationTexts.h"
#include "game/ui/UIController.h"
#include "game/ui/events/RunHandlers.h"
#include "game/ui/events/ScreenCalls.h"
#include "game/ui/panels/GUIPanels.h"
#include "game/ui/panels/UiCanvas_Popup.h"

namespace game {

using enum Vantor::Input::ID;

namespace {

// The screen asks for a mission area; there may be none.
MissionFixes* FindRepairs() {
    // Searched for at each call, so no handler holds on to an area that has gone; callers must
    // test for null.
    return World::First<MissionFixes>();
}

}  // namespace

void EventHandler::OnCreate() {
    EventHandlerBase::OnCreate();
    instance = this;
}

// Runs from the base's OnStart, before the default handlers. SetHandler overwrites silently, so
// when two groups name the same id the later one wins: an id added to the idle group would silence
// its handler from a group above, and a Button_Back set here would be replaced by the default.
void EventHandler::RegisterHandlers() {
    ScreenCalls::Check();
    RegisterScreenCalls();
    RegisterPanelHandlers();
    RegisterSettingsHandlers();
    RegisterMissionAreaHandlers();
    RegisterPopupHandlers();
    RegisterRunHandlers();
    RegisterIdleHandlers();
}

void EventHandler::RegisterScreenCalls() {
    using enum PanelId;
    // The lambda holds a reference to its row, not a copy, so the rows behind All() must stay in
    // place as long as the handler table is in use.
    for (const ScreenCalls& row : ScreenCalls::All())
        SetHandler(row.event, [&row](ID, const std::string& arg, Node*) { row.Make(arg); });

    SetHandler(Button_CancelDailyMission, [](ID, const std::string& arg, Node*) {
        // Tests whether there is a number, not whether it differs from zero: "0" passes. The panel
        // gets the text itself, not the parsed value.
        if (ToNumber(arg)) Panels().CallPanel(UiCanvas_DailyMissions, "SkipDailyMission", arg);
    });
    SetHandler(Button_Menu_FreeRun, [](ID, const std::string&, Node*) {
        if (Panels().CallPanel(UiCanvas_Home, "ButtonStartFreeRunClicked")) UIController::BtnClick_OpenPanel = true;
    });
    SetHandler(Button_RestartRunClicked, [](ID, const std::string& arg, Node*) {
        // Comes before the source is noted; otherwise a late click would set gameStartedFrom to
        // "free_run" though no run is restarted.
        if (!Panels().isPanelActive(UiCanvas_GameOver)) return;
        AnalyticsService::Get().gameStartedFrom = "free_run";
        Panels().CallPanel(UiCanvas_GameOver, "RestartRunClicked", arg);
    });
    SetHandler(Button_Character, [](ID, const std::string& arg, Node*) {
        if (!MenuService::Get().AllowInput()) return;
        // The character screen is asked first, and home only when that call returns false. The
        // flag is set for home alone.
        if (Panels().CallPanel(UiCanvas_CharacterSelect, "CharacterClicked", arg)) return;
        if (Panels().CallPanel(UiCanvas_Home, "CharacterClicked", arg)) UIController::BtnClick_OpenPanel = true;
    });
}

// ---------------------------------------------------------------------------------------------------- panels

void EventHandler::RegisterPanelHandlers() {
    using enum PanelId;
    SetHandler(Button_Settings, [](ID, const std::string&, Node*) { Panels().ShowGUIPanel(UiCanvas_Settings); });

    // Finds the panel by going up from the button's node, so it needs no argument; an event
    // without a node does nothing.
    SetHandler(Button_ClosePanel, [](ID, const std::string&, Node* instance) {
        auto* panel = instance ? instance->GetAbove<GUIPanelBase>(true) : nullptr;
        if (!panel) return;
        PanelId closed = panel->panelType;
        Panels().CloseGUIPanel(closed, false, false);
        // Home comes back only when nothing is open or on its way: with 0 active panels and 1
        // still loading, isLast is false. The pause menu never brings home back, even as the last
        // panel.
        bool isLast = Panels().activePanelCount() == 0 && Panels().loadingPanelsCount() == 0;
        if (closed != UiCanvas_PauseMenu && isLast) Panels().ShowGUIPanel(UiCanvas_Home);
    });

    SetHandler(Event_OpenPanel, [](ID, const std::string& arg, Node*) {
        PanelId panel = ToPanel(arg);
        if (panel == PanelId::None) return;
        // A reference, so the assignment lands in the service. Only an empty value is filled: a
        // "free_run" from an earlier restart stays.
        std::string& from = AnalyticsService::Get().gameStartedFrom;
        if (from.empty()) from = "main_menu";
        Panels().ShowGuiPanelAsync(panel);
        if (panel == UiCanvas_MissionJournal || panel == UiCanvas_LoginCalendar || panel == UiCanvas_WheelOfFortune ||
            panel == UiCanvas_Leaderboards)
            UIController::BtnClick_OpenPanel = true;
    });

    // Unlike Button_ClosePanel, it takes the panel from the argument and doesn't bring home back
    // when none is left.
    SetHandler(Event_ClosePanel, [](ID, const std::string& arg, Node*) {
        PanelId panel = ToPanel(arg);
        if (panel == PanelId::None) return;
        Panels().CloseGUIPanel(panel, false, false);
        if (panel == UiCanvas_LoginCalendar) SdkService::Get().HideBigNative();
    });

    SetHandler(Button_Panel_CloseButton_Clicked, [](ID, const std::string& arg, Node*) {
        if (GUIPanelBase* panel = Panels().GetInstance(ToPanel(arg))) panel->closeButton_Clicked();
    });
}

void EventHandler::RegisterSettingsHandlers() {
    using enum PanelId;
    struct Switch {
        ID event;
        bool (DataHandler::*isOn)() const;
        void (DataHandler::*set)(bool);
        const char* operation;  // of the settings screen
    };
    for (const Switch& toggled :
         {Switch{Button_ToggleMusic, &DataHandler::isMusicEnabled, &DataHandler::EnableMusic, "MusicToggled"},
          Switch{Button_ToggleEffects, &DataHandler::isEffectSoundsEnabled, &DataHandler::EnableEffectSounds, "EffectsToggled"},
          Switch{Button_ToggleNotifications, &DataHandler::IsNotificationsEnabled, &DataHandler::EnableNotifications,
                 "NotificationToggled"}}) {
        // Captured by value, because the list of rows is gone once the loop ends.
        SetHandler(toggled.event, [toggled](ID, const std::string&, Node*) {
            DataHandler& data = *DataHandler::instance;
            (data.*toggled.set)(!(data.*toggled.isOn)());
            // Reads the state back instead of reusing the negated value, so the screen is told
            // what the data handler holds after the call.
            Panels().CallPanel(UiCanvas_Settings, toggled.operation, (data.*toggled.isOn)() ? "1" : "0");
        });
    }
}

// ---------------------------------------------------------------------------------------------------- the mission area

void EventHandler::RegisterMissionAreaHandlers() {
    using enum PanelId;
    SetHandler(Event_FixMissionAsset, [](ID, const std::string&, Node*) {
        if (MissionFixes* repairs = FindRepairs()) repairs->TestFixes();
    });
    SetHandler(Event_ChangeStampCardVisibility, [](ID, const std::string& arg, Node*) {
        // Only 1 is passed on as "1"; any other number becomes "0", and text without a number
        // leaves the card as it is.
        if (std::optional<int> shown = ToNumber(arg))
            Panels().CallPanel(UiCanvas_MissionArea, "StampCardVisible", *shown == 1 ? "1" : "0");
    });
    SetHandler(Button_TryToDoRepairs, [](ID, const std::string&, Node*) {
        MissionFixes* repairs = FindRepairs();
        // The view is refreshed only when TryToDoRepairs returns true, whereas buying below
        // refreshes it in any case.
        if (repairs && repairs->TryToDoRepairs()) Panels().CallPanel(UiCanvas_MissionArea, "UpdateResourceView");
    });
    SetHandler(Button_BuyResources, [](ID, const std::string& arg, Node*) {
        DataHandler::instance->BuyMissingResource(static_cast<GlobalType>(ToNumber(arg).value_or(0)));
        Panels().CallPanel(UiCanvas_MissionArea, "UpdateResourceView");
    });
}

// ---------------------------------------------------------------------------------------------------- popups

void EventHandler::RegisterPopupHandlers() {
    SetHandler(Button_Popup_OK, [](ID, const std::string&, Node*) {
        if (auto* popup = Panels().GetInstance<UiCanvas_Popup>()) popup->PopupOkClicked(true);
    });
    SetHandler(Button_ShowFreeMysteryChestPopup, [](ID, const std::string&, Node*) {
        Panels().ShowGUIPopupAsync(PopupType::ChestTeaseInfo, LocalizationTexts::GetText(TextId::txt_what_do_we_have_here),
                                   LocalizationTexts::GetText(TextId::txt_check_again_later), "",
                                   {ResLoad::instance->GetImageWithGlobalTypeAsync(GlobalType::Chest_Mystery)}, false);
    });
    SetHandler(Button_Unlock_Cape, [](ID, const std::string&, Node*) {
        // The cape's unlock price is measured in seconds since the first launch. With a price of
        // 7200 and 7000 seconds gone, 200 remain and the popup shows that time; at 0 or below it
        // says that the cape is unlocked. This only picks the text and changes no data.
        int remaining = ResLoad::instance->accessoriesAsset->GetUnlockPrice(AccessoryType::Cape) -
                        DataHandler::instance->getSecondsSinceFirstLaunch();
        std::string status = remaining >= 1
                                 ? LocalizationTexts::GetText(TextId::txt_unlocks_in_arg,
                                                              TimeTools::returnTimeInHoursMinutesSecondsFormat(remaining))
                                 : LocalizationTexts::GetText(TextId::txt_cape_unlocked);
        Panels().ShowGUIPopupAsync(PopupType::GeneralUnlockInfo, LocalizationTexts::GetText(TextId::txt_heroic_cape),
                                   status + "\n\n" + LocalizationTexts::GetText(TextId::txt_cape_hint), "",
                                   {ResLoad::instance->GetImageAsync(SpriteId::Challenge_Icon_Glide)}, false);
    });
    SetHandler(Button_SelectLanguage, [](ID, const std::string& arg, Node*) {
        auto* popup = Panels().GetInstance<UiCanvas_Popup>();
        // The language list is expected as the first child of the popup's AddonHolder. Each step
        // hands null on to the next, so a click without a popup, or with another content, does
        // nothing.
        Node* content = popup && popup->AddonHolder ? popup->AddonHolder->node->Child(0) : nullptr;
        auto* languages = content ? content->Get<LanguageSelect>() : nullptr;
        if (languages) languages->LanguageSelected(arg);
    });
}

// ---------------------------------------------------------------------------------------------------- the others

void EventHandler::RegisterRunHandlers() {
    SetHandler(Button_Menu, [](ID, const std::string& arg, Node*) { RunHandlers::LeaveRun(arg); });
    SetHandler(Button_StartGame, [](ID, const std::string& arg, Node*) { RunHandlers::StartRun(arg); });
    SetHandler(Button_ShowPauseMenu, [](ID, const std::string&, Node*) { RunHandlers::ShowPauseMenu(); });
    SetHandler(Button_BackToMenu, [](ID, const std::string&, Node*) { Main::instance->loadMenu("", GameState::MainMenu); });
    SetHandler(Button_CloseApplication, [](ID, const std::string&, Node*) { MainBase::quit(); });
    SetHandler(Event_Mission_Collectable_Tutorial,
               [](ID, const std::string&, Node*) { TutorialService::Get().ExplainCollectables(); });
    SetHandler(Event_Mission_Letter_Tutorial, [](ID, const std::string&, Node*) { TutorialService::Get().ExplainLetters(); });
    SetHandler(Event_Mission_StuntTutorial, [](ID, const std::string&, Node*) {
        // Asked at each event rather than at registration, so the tutorial no longer starts once
        // it is done.
        if (!Data().IsStuntTutorialDone()) TutorialService::Get().StartStuntTutorial();
    });
}

// They count as handled, and do nothing.
void EventHandler::RegisterIdleHandlers() {
    // An empty function still fills the table: HaveHandler returns true, and running it uses up
    // the frame's one event, so those queued behind it are dropped. Without the entry, the queue
    // would go on to the next event.
    for (ID event : {Event_ChangeCameraMore,
                     Button_SelectMission,
                     Button_MissionsMenu,
                     Event_Open_MissionsArea,
                     Button_MissionPanelClose,
                     Event_SkipBriefingAppear,
                     Event_MainMenuCharacterClicked,
                     Event_CharacterMenuSelectClicked,
                     Button_UpgradePowerUp,
                     Button_CloseCharacterUpgrade,
                     Button_ChangeJournalPage,
                     Button_Journal_Show_MissionArea,
                     Button_SiteUnlockInfo,
                     Button_SelectAccessory,
                     Button_OpenChestPanel,
                     Button_OpenFreeMysteryChest,
                     Button_UnlockAccessory,
                     Button_AccessoryUnlockInfo,
                     Button_Journal_SelectMission,
                     Button_CharacterUnlockInfo})
        SetHandler(event, [](ID, const std::string&, Node*) {});
}

}  // namespace game
