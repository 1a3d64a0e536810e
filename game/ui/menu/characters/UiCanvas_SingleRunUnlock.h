// UiCanvas_SingleRunUnlock: a locked character can be had for the next run, or bought for good.
#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "game/config/enums/MissionType.h"
#include "game/ui/menu/characters/FigurePanel.h"

namespace game {

class UiCanvas_SingleRunUnlock final : public FigurePanel {
public:
    Ref<Label> CharacterNameText;
    Ref<InputListener> GetForNextRunButton;  // for one run
    Ref<Label> GetForOneRunButtonText;
    Ref<Node> AdIcon;  // a video pays for it
    Ref<Node> OrText;
    Ref<InputListener> BuyButton;  // for good
    Ref<Label> BuyButtonPriceText;
    Ref<Node> BuyButtonCoinImage;
    Ref<InputListener> StartRunButton;
    Ref<Node> SingleRunBonusLayout;  // he brings coins
    Ref<Label> SingleRunBonusText;
    std::shared_ptr<Sprite> GreenButton, GrayButton;
    std::shared_ptr<Material> Grayscale;  // of any other button that is off

    FIELDS_OF(FigurePanel, CharacterNameText, GetForNextRunButton, GetForOneRunButtonText, AdIcon, OrText, BuyButton,
              BuyButtonPriceText, BuyButtonCoinImage, StartRunButton, SingleRunBonusLayout, SingleRunBonusText, GreenButton,
              GrayButton, Grayscale)
    OPERATIONS(GetForOneRunClicked, UnlockCharacterClicked, RunButton_Clicked, closeButton_Clicked, RewardPopupClosed)

    static PanelArgs GetArgs(PanelId fromPanel, MissionType missionType, CharacterType character) {
        return PanelArgs(fromPanel, missionType, character);
    }

    // ---- its buttons
    void GetForOneRunClicked();
    void UnlockCharacterClicked(const std::string& character);
    void RunButton_Clicked();
    void closeButton_Clicked() override;

    void RewardPopupClosed();

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void OnUpdate() override;

private:
    void ShowPrice();
    void RefreshButtons();
    void EnableButton(const Ref<InputListener>& button, bool on) const;
    bool OfferInstead();
    void AdWatched();
    void GiveSingleRunBonus();
    // He takes the place of the selected one in the menu, and with `startRun` runs off. False when he can only be selected.
    bool SelectInMenu(bool startRun);
    void OpenOrigin(bool characterSelected);

    PanelId fromPanel = PanelId::None;
    MissionType runMissionType = MissionType::None;
    CharacterType character = CharacterType::None;
    bool isForNextRun = false;  // he may run once
    bool isRunningOff = false;  // the run starts by itself
    float refreshTimer = 0;     // seconds
    float adCooldown = 0;       // seconds until he may ask for another video, or leave
};

}  // namespace game
