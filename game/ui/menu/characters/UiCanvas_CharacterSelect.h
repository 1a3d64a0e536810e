// UiCanvas_CharacterSelect: who runs next. Three characters bring a bonus for this one run, each in a letter that opens when one
// of them is chosen. Below them are all the others, and those who are still to come.
//
// A locked one among the three can be had for this run. Their pictures lead to their own screens. The run starts from here once
// somebody is chosen.
#pragma once

#include <string>
#include <vector>

#include "game/app/RunBonusCharacters.h"
#include "game/ui/menu/characters/CharacterTemplate.h"
#include "game/ui/panels/GUIPanel.h"

namespace game {

class UiCanvas_CharacterSelect final : public GUIPanel {
public:
    std::shared_ptr<Sprite> GreenRunButtonSprite;        // once somebody is chosen
    std::shared_ptr<Sprite> GreenCharacterButtonSprite;  // there is something to do
    Ref<InputListener> RunButton;
    Ref<Node> FreeRunButtonLayout, MissionButtonLayout;  // what stands on it; off in the template
    Ref<Label> MissionNumberText;

    Ref<Node> BonusCharactersLayout, AllCharactersLayout;
    Ref<game::CharacterTemplate> BonusCharacterTemplate, CharacterTemplate, CharacterComingSoonTemplate;  // off
    std::vector<std::shared_ptr<Sprite>> ComingSoonCharacters;

    FIELDS_OF(GUIPanel, GreenRunButtonSprite, GreenCharacterButtonSprite, RunButton, FreeRunButtonLayout, MissionButtonLayout,
              MissionNumberText, BonusCharactersLayout, AllCharactersLayout, BonusCharacterTemplate, CharacterTemplate,
              CharacterComingSoonTemplate, ComingSoonCharacters)
    OPERATIONS(SelectCharacterClicked, CharacterClicked, UnlockCharacterClicked, OpenRuntimeBonus, RunButton_Clicked,
               CloseButtonClicked)

    // MissionType::None stands for a free run. Without arguments it is the home screen that opens it.
    static PanelArgs GetArgs(PanelId fromPanel, MissionType missionType, bool characterSelected) {
        return PanelArgs(fromPanel, missionType, characterSelected);
    }
    static inline MissionType OverrideMissionType_WhenNoArgs = MissionType::None;  // for the next opening

    // ---- kept from one opening to the next, since other screens lead back here
    static inline PanelId fromPanel = PanelId::None;
    static inline bool characterSelected = false;

    // The place of a character among those with a bonus for the next run of this kind, or none.
    static RunBonusCharacter* FindBonusCharacter(MissionType kind, CharacterType character);
    // An event's argument as a character; None for anything else.
    static CharacterType ToCharacter(const std::string& argument);

    // ---- its buttons. Characters are told by their numbers, bonuses by their places.
    void SelectCharacterClicked(const std::string& character);
    void CharacterClicked(const std::string& character);
    void UnlockCharacterClicked(const std::string& character) { CharacterClicked(character); }
    void OpenRuntimeBonus(const std::string& place);
    void RunButton_Clicked();
    void CloseButtonClicked();

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void OnUpdate() override;

private:
    void ShowBonusCharacters();
    void ShowAllCharacters();
    game::CharacterTemplate* AddRow(const Ref<game::CharacterTemplate>& source, const Ref<Node>& layout);

    void RefreshCharacterButtons(bool playSelectedAnimation);
    void RefreshBonusRow(int place, bool playSelectedAnimation);
    void RefreshRow(game::CharacterTemplate& row, bool playSelectedAnimation);
    void ShowUnlockType(game::CharacterTemplate& row);
    void ShowUpgradeHint(game::CharacterTemplate& row);
    void ShowRunButton();
    void OpenBonus(int place, bool animate);
    void OpenAllBonuses();
    // A hand shows that somebody must be chosen first.
    void RunClicked_CharacterNotSelected();

    MissionType runMissionType = MissionType::None;
    std::vector<Ref<game::CharacterTemplate>> bonusRows, rows;
    float refreshTimer = 0;  // seconds since the countdowns were written
};

}  // namespace game
