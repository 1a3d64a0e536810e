#include "game/ui/menu/Types.h"

#include "engine/scene/ComponentType.h"
#include "game/ui/menu/MenuFigureStandIn.h"
#include "game/ui/menu/MenuView.h"
#include "game/ui/menu/TownTouch.h"
#include "game/ui/menu/Toy.h"
#include "game/ui/menu/UiCanvas_Home.h"
#include "game/ui/menu/UiCanvas_IntroComic.h"
#include "game/ui/menu/UiCanvas_RateMe.h"
#include "game/ui/menu/UiCanvas_Settings.h"

namespace game {

void RegisterMenuTypes() {
    ComponentType::Register<UiCanvas_Home>("UiCanvas_Home")
        .Operation("ButtonStartMissionClicked", &UiCanvas_Home::ButtonStartMissionClicked)
        .Operation("ButtonStartFreeRunClicked", &UiCanvas_Home::ButtonStartFreeRunClicked)
        .Operation("CharacterClicked", &UiCanvas_Home::CharacterClicked)
        .Operation("Button_Offer_Clicked", &UiCanvas_Home::Button_Offer_Clicked)
        .Operation("EnableCharacterButtons", &UiCanvas_Home::EnableCharacterButtons)
        .Operation("SetCharacterButtonsArgs", &UiCanvas_Home::SetCharacterButtonsArgs)
        .Operation("CheckStartUpRewards", &UiCanvas_Home::CheckStartUpRewards)
        .Operation("ShowLoginCalendarAutomatically", &UiCanvas_Home::ShowLoginCalendarAutomatically)
        .Operation("CheckOfferButtons", &UiCanvas_Home::CheckOfferButtons)
        .Operation("CheckHints", &UiCanvas_Home::CheckHints)
        .Operation("LeaderboardShown", &UiCanvas_Home::LeaderboardShown)
        .Operation("UpdateEnergyText", &UiCanvas_Home::UpdateEnergyText)
        .Operation("UpdateEnergyTimerText", &UiCanvas_Home::UpdateEnergyTimerText);
    ComponentType::Register<UiCanvas_Settings>("UiCanvas_Settings")
        .Operation("MusicToggled", &UiCanvas_Settings::MusicToggled)
        .Operation("EffectsToggled", &UiCanvas_Settings::EffectsToggled)
        .Operation("NotificationToggled", &UiCanvas_Settings::NotificationToggled)
        .Operation("LanguageButtonClicked", &UiCanvas_Settings::LanguageButtonClicked)
        .Operation("UserDataClicked", &UiCanvas_Settings::UserDataClicked)
        .Operation("TosClicked", &UiCanvas_Settings::TosClicked)
        .Operation("MoreGameClicked", &UiCanvas_Settings::MoreGameClicked);
    ComponentType::Register<UiCanvas_RateMe>("UiCanvas_RateMe")
        .Operation("RateMeYesClicked", &UiCanvas_RateMe::RateMeYesClicked)
        .Operation("RateMeNoClicked", &UiCanvas_RateMe::RateMeNoClicked);
    ComponentType::Register<UiCanvas_IntroComic>("UiCanvas_IntroComic")
        .Operation("PanelClicked", &UiCanvas_IntroComic::PanelClicked);

    ComponentType::Register<TownTouch>("TownTouch");
    ComponentType::Register<Toy>("Toy");
    ComponentType::Register<Turntable>("Turntable");
    ComponentType::Register<MenuView>("MenuView");
    ComponentType::Register<MenuFigureStandIn>("MenuFigureStandIn");
}

}  // namespace game
