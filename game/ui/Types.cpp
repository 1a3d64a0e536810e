#include "game/ui/Types.h"

#include "game/ui/AdaptToParentScale.h"
#include "game/ui/CanvasRaycastTarget.h"
#include "game/ui/EvenLabels.h"
#include "game/ui/LeaderboardRowTemplate.h"
#include "game/ui/RefusingShake.h"
#include "game/ui/SliderValueHandler.h"
#include "game/ui/TimerUpdater.h"
#include "game/ui/UIController.h"
#include "game/ui/events/EventHandler.h"
#include "game/ui/events/KeyboardFocus.h"
#include "game/ui/notifications/NotificationItem.h"
#include "game/ui/notifications/NotificationListener.h"
#include "game/ui/panels/GUIPanelActions.h"
#include "game/ui/panels/GUIPanels.h"
#include "game/ui/panels/HidePanel.h"
#include "game/ui/panels/PopupAddon.h"
#include "game/ui/panels/RisingBlocks.h"
#include "game/ui/panels/UIBackground.h"
#include "game/ui/panels/UiCanvas_Popup.h"
#include "game/ui/panels/UiPanelAnimatorStateCallback.h"

namespace game {

void RegisterGameUiTypes() {
    ComponentType::Register<EventHandler>("EventHandler");
    ComponentType::Register<InputListener>("InputListener");

    ComponentType::Register<GUIPanels>("GUIPanels");
    ComponentType::Register<GUIPanel>("GUIPanel");
    ComponentType::Register<UIBackground>("UIBackground");
    ComponentType::Register<UIPanelAnimatorHelper>("UIPanelAnimatorHelper");
    StateBehaviour::Register<UiPanelAnimatorStateCallback>("UiPanelAnimatorStateCallback");
    ComponentType::Register<HidePanel>("HidePanel");
    ComponentType::Register<GUIPanelActions>("GUIPanelActions");

    ComponentType::Register<UICanvas>("UICanvas");
    ComponentType::Register<UIController>("UIController");
    ComponentType::Register<UiCanvas_Popup>("UiCanvas_Popup");
    ComponentType::Register<PopupAddon>("PopupAddon");

    ComponentType::Register<KeyboardFocus>("KeyboardFocus");
    ComponentType::Register<FocusFrame>("FocusFrame");
    ComponentType::Register<EvenLabels>("EvenLabels");
    ComponentType::Register<LeaderboardRowTemplate>("LeaderboardRowTemplate");
    ComponentType::Register<RisingBlocks>("RisingBlocks");
    ComponentType::Register<RefusingShake>("RefusingShake");

    ComponentType::Register<AdaptToParentScale>("AdaptToParentScale");
    ComponentType::Register<CanvasRaycastTarget>("CanvasRaycastTarget");
    ComponentType::Register<SliderValueHandler>("SliderValueHandler");
    ComponentType::Register<TimerUpdater>("TimerUpdater");
    ComponentType::Register<NotificationSystem>("NotificationSystem");
    ComponentType::Register<NotificationListener>("NotificationListener");
    ComponentType::Register<NotificationItem>("NotificationItem");
}

}  // namespace game
