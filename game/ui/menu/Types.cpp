/*
 * Registers the menu's component classes with ComponentType, each under a string equal to its
 * class name. The character, mission and shop screens have registering functions of their own,
 * which are called from here, so one call to RegisterMenuTypes covers them as well.
 */
#include "game/ui/menu/Types.h"

#include "engine/scene/ComponentType.h"
#include "game/config/enums/SoundEffectId.h"
#include "game/ui/menu/MenuCharController.h"
#include "game/ui/menu/MenuView.h"
#include "game/ui/menu/RewardTemplate.h"
#include "game/ui/menu/ScreensForRewards.h"
#include "game/ui/menu/SpeechBubble.h"
#include "game/ui/menu/TownTouch.h"
#include "game/ui/menu/Toy.h"
#include "game/ui/menu/UiCanvas_Home.h"
#include "game/ui/menu/UiCanvas_IntroComic.h"
#include "game/ui/menu/UiCanvas_RateMe.h"
#include "game/ui/menu/UiCanvas_Settings.h"
#include "game/ui/menu/characters/Types.h"
#include "game/ui/menu/gifts/UiCanvas_Leaderboards.h"
#include "game/ui/menu/gifts/UiCanvas_LoginCalendar.h"
#include "game/ui/menu/gifts/UiCanvas_WheelOfFortune.h"
#include "game/ui/menu/missions/Types.h"
#include "game/ui/menu/shop/Types.h"

namespace game {

void RegisterMenuTypes() {
    ComponentType::Register<UiCanvas_Home>("UiCanvas_Home");
    ComponentType::Register<UiCanvas_Settings>("UiCanvas_Settings");
    ComponentType::Register<UiCanvas_RateMe>("UiCanvas_RateMe");
    ComponentType::Register<UiCanvas_IntroComic>("UiCanvas_IntroComic");
    // A new component of these three groups belongs in its group's function, not in this list.
    RegisterCharacterScreenTypes();
    RegisterMissionScreenTypes();
    RegisterShopTypes();

    ComponentType::Register<UiCanvas_LoginCalendar>("UiCanvas_LoginCalendar");
    ComponentType::Register<LoginRewardTemplate>("LoginRewardTemplate");
    ComponentType::Register<UiCanvas_WheelOfFortune>("UiCanvas_WheelOfFortune");
    ComponentType::Register<WheelPrize>("WheelPrize");
    ComponentType::Register<UiCanvas_Leaderboards>("UiCanvas_Leaderboards");

    // TurnTouch and Turntable are declared by way of TownTouch.h, and Emoji by way of
    // SpeechBubble.h, so those includes serve more than one line here.
    ComponentType::Register<TownTouch>("TownTouch");
    ComponentType::Register<TurnTouch>("TurnTouch");
    ComponentType::Register<Toy>("Toy");
    ComponentType::Register<Turntable>("Turntable");
    ComponentType::Register<MenuView>("MenuView");
    ComponentType::Register<MenuCharController>("MenuCharController");
    ComponentType::Register<SpeechBubble>("SpeechBubble");
    ComponentType::Register<Emoji>("Emoji");
    // The string is written apart from the class: renaming a class in code doesn't change the name
    // it is registered under.
    ComponentType::Register<RewardTemplate>("RewardTemplate");
    ComponentType::Register<ScreensForRewards>("ScreensForRewards");
}

}  // namespace game
