// UiCanvas_Home: the main menu. Runs start here, and all other screens open from here.
//
// The very first time it leads into the first mission at once. When it opens for the first time since the start of the program,
// it makes an offer, begins the day's challenge and opens the login calendar, one after the other, as far as they are due.
//
// Badges tell where something waits. A pointing hand shows the way to what the player hasn't opened yet, one at a time.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/routine/Routine.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/config/Shop.h"
#include "game/config/enums/AccessoryType.h"
#include "game/config/enums/CharacterType.h"
#include "game/ui/panels/GUIPanel.h"

namespace game {

class UiCanvas_Home final : public GUIPanel {
public:
    // ---- runs
    Ref<InputListener> MissionButton, FreeRunButton;
    Ref<Label> MissionNumberText, MissionGoalText, MissionTargetText;
    Ref<Image> MissionIcon;
    std::vector<Ref<Node>> MissionStars;  // those that are won
    Ref<Label> energyText, energyTimerText;

    // ---- characters
    std::vector<Ref<InputListener>> characterButtons;  // by place in the menu; the first is the player's
    Ref<InputListener> CharacterButton;
    std::vector<Ref<Label>> CharacterNameTexts;  // in the same order

    // ---- other screens
    Ref<InputListener> MissionJournalButton, WheelOfFortuneButton, LeaderboardsButton, LoginCalendarButton, ShopButton;
    std::vector<Ref<Node>> MoreButtons;  // all else that a player doesn't see before his first mission is done, also the shop
    Ref<Image> CharacterNotificationImage, WheelOfFortuneNotificationImage, FreeRunNotificationImage, ShopNotificationIcon,
        LeaderboardsNotificationIcon, TasksNotificationIcon, HouseNotificationIcon;
    Ref<Rectangle> WoF_Hint_Positioner, ShopHintPositioner, LeaderboardsHintPositioner;  // where the hand points

    // ---- offers
    Ref<InputListener> LeftOfferButton, RightOfferButton, BGCharacterOfferButton;
    Ref<Rectangle> BottomRightOfferButton, RightOfferTimerRect;
    Ref<Label> RightOfferTimerText;

    FIELDS_OF(GUIPanel, MissionButton, FreeRunButton, MissionNumberText, MissionGoalText, MissionTargetText, MissionIcon,
              MissionStars, energyText, energyTimerText, characterButtons, CharacterButton, CharacterNameTexts,
              MissionJournalButton, WheelOfFortuneButton, LeaderboardsButton, LoginCalendarButton, ShopButton, MoreButtons,
              CharacterNotificationImage, WheelOfFortuneNotificationImage, FreeRunNotificationImage, ShopNotificationIcon,
              LeaderboardsNotificationIcon, TasksNotificationIcon, HouseNotificationIcon, WoF_Hint_Positioner, ShopHintPositioner,
              LeaderboardsHintPositioner, LeftOfferButton, RightOfferButton, BGCharacterOfferButton, BottomRightOfferButton,
              RightOfferTimerRect, RightOfferTimerText)
    OPERATIONS(ButtonStartMissionClicked, ButtonStartFreeRunClicked, CharacterClicked, Button_Offer_Clicked,
               EnableCharacterButtons, SetCharacterButtonsArgs, CheckStartUpRewards, ShowLoginCalendarAutomatically,
               CheckOfferButtons, CheckHints, LeaderboardShown, UpdateEnergyText, UpdateEnergyTimerText)

    // Since the start of the program.
    static inline bool PanelActivatedOnce = false;
    // Set by whoever opens the home for a notification about the day's tasks. It counts once.
    static inline bool PanelOpenedFromDailyMissionLocalNotification = false;

    // A panel opens over the home at once, unless it is None.
    static PanelArgs GetArgs(PanelId panelToOpen);

    // ---- its buttons
    void ButtonStartMissionClicked();
    void ButtonStartFreeRunClicked();
    void CharacterClicked(const std::string& character);
    void Button_Offer_Clicked(const std::string& place);

    // ---- for the menu's characters
    void EnableCharacterButtons(bool on);
    void SetCharacterButtonsArgs();

    // ---- what other screens ask for when they have closed
    void CheckStartUpRewards();
    void ShowLoginCalendarAutomatically(bool force);
    void CheckOfferButtons();
    void CheckHints();
    void LeaderboardShown();

    // ---- what waits for the character's own screen
    CharacterType CharacterToUpgrade() const { return characterToUpgrade; }  // who was selected when this one opened
    AccessoryType AccessoryToBeFitted() const { return accessoryToBeFitted; }

    // ---- for templates that show the energy here
    void UpdateEnergyText();
    void UpdateEnergyTimerText();

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void show() override;
    void OnClosing() override;
    void OnUpdate() override;

private:
    void ShowMission();
    void HideForNewPlayer();
    bool OfferReturnToMenu();
    void CheckStartUpOffer();
    ShopItem FindStartUpOffer() const;
    Routine FirstGameStart();
    void StartRun(const char* button, const char* kind);

    void PerformCharacterSwap(CharacterType newCharacter, CharacterType oldCharacter);
    static void SetCharacterButtonText(InputListener& button, bool showTexts, bool isSelectedButton, const std::string& text,
                                       const std::string& subText);

    void CheckNotificationsAndHints(bool withStunts);
    bool CanHint(IntValueKey seenCount) const;
    void PlaceHint(const Ref<Rectangle>& anchor, std::function<void(Node*)> onPlaced = nullptr);
    void LeaderboardHintSet(Node* hint);

    CharacterType characterToUpgrade = CharacterType::None;
    AccessoryType accessoryToBeFitted = AccessoryType::None;
    float hintCheckTimer = 0;
    bool hintShown = false;
    Ref<Node> leaderboardHint;
    RoutineScheduler ownRoutines;
};

}  // namespace game
