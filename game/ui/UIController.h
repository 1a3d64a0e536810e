// UIController: the top bar: coins, energy, tokens, the buttons beside them, and in the run power and stunt points.
//
// It reads what it shows from the player's data; whoever changes that asks it to refresh. It stands above the canvas that it
// shows and hides, and outlives all scenes.
//
// The upper left place shows coins. When the runner earns stunt points it turns over to them for a while.
#pragma once

#include <deque>
#include <functional>
#include <string>

#include "engine/animation/StateMachine.h"
#include "engine/animation/Tween.h"
#include "engine/core/Curve.h"
#include "engine/routine/Routine.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/app/PanelId.h"
#include "game/ui/UICanvas.h"
#include "game/ui/panels/ScreenTools.h"

namespace game {

enum class TextId : int32_t;

ENGINE_ENUM(ResourceFlipKind, int32_t, Coins, Stunts)

ENGINE_ENUM(UIControllerUpdateKind, int32_t, None, GUIPanelActivation, Notification, ShowDifferentResources)

class UIController final : public Component, ScreenTools {
public:
    static inline Ref<UIController> instance;

    Ref<UICanvas> UIResourceCanvas;
    Ref<Rectangle> TopBarBackground, CloseButton, SettingsButton, PauseButton;
    Ref<Rectangle> CoinsHolder, EnergyHolder, CharacterTokensHolder, PowerUpTokensHolder;
    Ref<Rectangle> PowerIcon;  // has a state machine, and a label on its second child
    Ref<Node> topLeftCornerShine, topLeftCornerIndicator;
    Ref<Image> topLeftCornerIndicatorImage;
    Ref<Node> CoinAdd;
    Ref<Label> CoinCountText, EnergyCountText, EnergyTimerText, CharacterTokensCountText, PowerUpTokensCountText, PowerCountText;
    Ref<Label> ConnectedToServerText;
    std::shared_ptr<Sprite> CoinSprite, StuntSprite;
    Ref<Node> GameTip;  // plays its clip when there is no video
    Ref<Label> GameTipText;
    Curve coinReceivedCurve;  // how far the coin changes its shape when coins arrive
    FIELDS(UIResourceCanvas, TopBarBackground, CloseButton, SettingsButton, PauseButton, CoinsHolder, EnergyHolder,
           CharacterTokensHolder, PowerUpTokensHolder, PowerIcon, topLeftCornerShine, topLeftCornerIndicator,
           topLeftCornerIndicatorImage, CoinAdd, CoinCountText, EnergyCountText, EnergyTimerText, CharacterTokensCountText,
           PowerUpTokensCountText, PowerCountText, ConnectedToServerText, CoinSprite, StuntSprite, GameTip, GameTipText,
           coinReceivedCurve)
    OPERATIONS(AddCoin)

    // ---- notes that screens leave for each other
    static inline bool BtnClick_OpenPanel = false;  // the player has opened the panel by a button of the menu
    int StuntUp = 0;                                // 1: what is being paid for is a stunt

    // ---- what is shown
    // A panel was opened: each has its own set. Or "default" or "characters", with ShowDifferentResources.
    void UpdateUI(UIControllerUpdateKind kind, PanelId panel, const std::string& arg);
    void EnableDisableResources(bool show);      // coins, and the whole bar with them
    void SetEnergyVisible(bool show);            // with its countdown
    void SetGameplayItemsVisibility(bool show);  // power and pause button
    void EnableDisableTopBarBackground(bool background, bool closeButton);

    // ---- the numbers
    void UpdateEverything();
    void UpdateCoinsText(bool animate);
    void UpdateCharacterTokensText();
    void UpdateEnergyText();
    void UpdateEnergyTimerText(int seconds);
    void UpdatePowerCountText(int count);
    void UpdateStuntPointsText();
    void ResetCurrencyView();
    // The upper edge alone, or all of them.
    static void FitCanvasToSafeArea(const UICanvas& canvas, bool onlyTop);

    // ---- energy, which comes back with time
    void StartMissionTimer();
    void StopMissionTimer();
    int CalcEnergyRestoreTime();                                                         // seconds until there is one more
    int GetEnergyRestoreTime() const { return static_cast<int>(energyRestoreSeconds); }  // as it was calculated last

    // ---- the upper left place
    void Tween_FlipTopLeftResource(ResourceFlipKind kind);
    void Tween_FlipTopLeftResource(ResourceFlipKind kind, int value);
    bool topLeftResourceFlipOnGoing() const { return flipOngoing; }
    int CountedStuntPoints() const { return std::max(shownStuntPoints, 0); }  // without those that still fly there
    void Tween_CoinsReceived();
    void Tween_StuntPointsReceived();

    void PlayPowerDecreaseAnim();
    void StopPowerDecreaseAnim();

    // ---- coins for a video
    void AddCoin();  // by the button
    // Shows the video, or a tip when there is none. `onReward`: the player has watched it and got his coins.
    void OfferCoinVideo(const std::function<void()>& onReward);
    // Without a text: that there is no video.
    void ShowTip(const std::string& text = "");
    // A dialog about the player's progress, as soon as he stands in the menu. The detail is the text's {0}.
    void ShowMessage(TextId text, const std::string& detail) { messages.emplace_back(text, detail); }

    // In the line about the server, for 3 seconds.
    void SetExtraText(const std::string& text);

    // ---- texts of shops may have signs that the fonts lack
    static bool RichTextCanRender(const std::string& text);
    static std::string FilterOrReplaceBadCharacters(std::string text);

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    bool ApplyPanelLayout(PanelId panel);
    void ShowTokens(bool characters, bool powerUps);
    void ShowUsualResources();
    void Refresh();
    Routine EnergyRefillTimerRoutine();
    Routine StuntPointsCountUpRoutine();
    void FlipTopLeftResourceHalfway();
    void FlipTopLeftResourceDone();
    void ShowTopLeftResource(ResourceFlipKind kind);
    void UpdateServerText();
    void ShowNextMessage();

    ResourceFlipKind currentTopLeftResource = ResourceFlipKind::Coins;
    bool flipOngoing = false;
    int pendingFlipValue = 0;  // shown from the middle of the next flip on, if that leads to its kind
    ResourceFlipKind pendingFlipKind = ResourceFlipKind::Coins;
    float flipBackTimer = -1;  // seconds until the coins are back; off from 0 down
    int shownCoins = -1, shownStuntPoints = -1;
    bool countWaits = false;                     // for the end of a flip
    double TimeUpdateConnectedToServerText = 0;  // when the line about the server is due, in seconds since the start
    double energyRestoreSeconds = 0;
    Ref<StateMachine> powerCounterAnimator;
    std::deque<std::pair<TextId, std::string>> messages;
    Tween coinTween, shineTween;
    RoutineHandle energyTimerRoutine, countUpRoutine;
    RoutineScheduler ownRoutines;
};

}  // namespace game
