// UiCanvas_CharacterUpgrade: one character with all that he can do. The player turns him, browses to the others, unlocks him for
// coins or videos, teaches him stunts, dresses him, and runs the next mission with him.
//
// Whoever stands here when the screen is left, and is unlocked, is the selected character from then on.
#pragma once

#include <string>
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "game/config/CharacterInfoAsset.h"
#include "game/config/enums/MissionType.h"
#include "game/ui/menu/characters/FigurePanel.h"
#include "game/ui/menu/characters/StuntTemplate.h"
#include "game/ui/menu/characters/Wardrobe.h"

namespace game {

class UiCanvas_CharacterUpgrade final : public FigurePanel {
public:
    Ref<Label> CharacterNameImg;
    Ref<ClipPlayer> ChooseCharacter;  // the mark of one who can be played
    Ref<InputListener> StartMissionButton;
    Ref<Label> StartMissionButtonMissionNumberText;

    // ---- unlocking him
    Ref<Node> CharacterBuyButton, VideoCharacterUnlockButton;
    Ref<Label> CharacterBuyButtonText, VideoCharacterUnlockButtonText;
    Ref<Label> CharacterUnlocksText;  // what he waits for, if it is something else

    // ---- his stunts
    Ref<Node> StuntLayout;
    Ref<game::StuntTemplate> StuntTemplate;  // off
    std::shared_ptr<Sprite> StuntIndicator_ON, StuntIndicator_OFF;
    std::shared_ptr<Sprite> GreenButton, GrayButton;

    // ---- what he wears. The wardrobe opens in the place of the stunts
    Ref<Node> WardrobeButton;
    Ref<game::Wardrobe> Wardrobe;

    FIELDS_OF(FigurePanel, CharacterNameImg, ChooseCharacter, StartMissionButton, StartMissionButtonMissionNumberText,
              CharacterBuyButton, VideoCharacterUnlockButton, CharacterBuyButtonText, VideoCharacterUnlockButtonText,
              CharacterUnlocksText, StuntLayout, StuntTemplate, StuntIndicator_ON, StuntIndicator_OFF, GreenButton, GrayButton,
              WardrobeButton, Wardrobe)
    OPERATIONS(ChangeCharacterClicked, UpgradeStuntClicked, ViewStuntClicked, UnlockCharacterClicked, VideoUnlockCharacter,
               WardrobeClicked, SelectAccessoryClicked, RunButton_Clicked, AdWatched, OutOfEnergy_StartFreeRunClicked)

    static PanelArgs GetArgs(CharacterType character, PanelId fromPanel, MissionType missionType) {
        return PanelArgs(character, fromPanel, missionType);
    }
    // Kept while one of his stunts is looked at.
    static inline PanelId fromPanel = PanelId::None;
    static inline bool isDressedAnew = false;  // somebody is, so that the menu's figures are out of date

    // ---- its buttons
    void ChangeCharacterClicked(const std::string& step);  // "1" or "-1"
    void UpgradeStuntClicked(const std::string& stunt);    // by its number
    void ViewStuntClicked(const std::string& stunt);
    void UnlockCharacterClicked();
    void VideoUnlockCharacter();
    void WardrobeClicked();
    void SelectAccessoryClicked(const std::string& accessory);
    void RunButton_Clicked();
    void closeButton_Clicked() override;

    // ---- what a popup over it tells
    void AdWatched();
    void OutOfEnergy_StartFreeRunClicked() { SelectShownCharacter(); }

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void show() override;
    void OnClosing() override;
    void OnUpdate() override;

private:
    void ShowCharacter(CharacterType character);
    void RefreshUnlockView();
    void ShowUnlockCondition();
    void ShowUnlock();
    void BuildStuntRows();
    void UpdateStuntUpgradeButtons();
    void RefreshStunt(game::StuntTemplate& row, const Stunt& stunt);
    void ShowWardrobe(bool open);
    void ShowScrolledThroughOffer();
    void CharacterUnlocked();
    static void VideoUnlockGranted(CharacterType character, const Ref<UiCanvas_CharacterUpgrade>& screen);
    // Unless he is locked, he stands in the menu from now on, and runs.
    void SelectShownCharacter();

    CharacterType shownCharacter = CharacterType::None;
    MissionType runMissionType = MissionType::None;
    bool isVideoPending = false;
    std::vector<Ref<game::StuntTemplate>> rows;
    float refreshTimer = 0;  // seconds since the countdown was written
};

}  // namespace game
