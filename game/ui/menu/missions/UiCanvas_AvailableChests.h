// UiCanvas_AvailableChests: the chest that opens next, with the time until then, and how many of each kind wait behind it. For a
// video or for coins it opens at once.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/config/enums/SpriteId.h"
#include "game/ui/panels/GUIPanel.h"

namespace game {

class UiCanvas_AvailableChests final : public GUIPanel {
public:
    Ref<Label> ChestOpeningTimerText;
    Ref<Image> TimeRing;  // what is left of it
    Ref<InputListener> FreeOpenButton, BuyOpenButton, OpenNowButton;
    Ref<Image> GoodChestImage, BetterChestImage, BestChestImage;
    Ref<Label> GoodChestCountText, BetterChestCountText, BestChestCountText;
    Ref<Label> OpenChestInstanlyCostText;
    Ref<Image> ChestToOpenImage;
    FIELDS_OF(GUIPanel, ChestOpeningTimerText, TimeRing, FreeOpenButton, BuyOpenButton, OpenNowButton, GoodChestImage,
              BetterChestImage, BestChestImage, GoodChestCountText, BetterChestCountText, BestChestCountText,
              OpenChestInstanlyCostText, ChestToOpenImage)
    OPERATIONS(FreeOpenButtonClicked, BuyOpenButtonClicked, OpenNowButtonClicked, OpenSlotChest)

    // ---- its buttons
    void FreeOpenButtonClicked();
    void BuyOpenButtonClicked();
    void OpenNowButtonClicked();

    // Once its time has come. The rewards panel takes it from there.
    void OpenSlotChest();

    void init(const PanelArgs& args, const PanelLoads& linkedLoads) override;
    void updateUI(UiUpdateKind kind) override;
    void OnUpdate() override;

private:
    int64_t SecondsLeft() const;
    void ShowSlotChest(int64_t secondsLeft);
    void ShowTime(int64_t secondsLeft);
    void ShowFreeButton();

    bool adAvailable = false;
    bool timerElapsedShown = false;
    float refreshCountdown = 1;  // seconds
    SpriteId shownChestImage = SpriteId::None;
};

}  // namespace game
