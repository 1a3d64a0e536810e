/*
 * Puts a single player figure into the menu's slot and passes show requests on to the menu camera.
 * LoadMenuCharacter makes the figure, remembers which character it is, and makes it touchable
 * through a Toy.
 */
#include "game/ui/menu/MenuFigureStandIn.h"

#include "game/render/camera/MainMenuCamera.h"
#include "game/runner/MainCharacterController.h"
#include "game/track/LevelController.h"
#include "game/ui/menu/Toy.h"

namespace game {

void MenuFigureStandIn::ShowMenuCharacter(bool show) {
    MainMenuCamera::instance->ShowMenuCharacter(show);
}

void MenuFigureStandIn::LoadMenuCharacter() {
    Node* player = LevelController::InstantiatePlayer(CharacterType::None, AccessoryType::COUNT, true);
    // Without a player the remembered character keeps its default.
    if (!player) return;
    player->SetParent(slot->node, Keep::LocalPlace);
    player->SetLocalPosition(Vector3(0));
    player->SetLocalAngles({0, 180, 0});
    character = player->Get<MainCharacterController>()->currentCharacter;

    Toy& toy = *player->GetOrAdd<Toy>();
    toy.sound = SoundEffectId::JumpLaunch;
    toy.figure = player->Get<MainCharacterController>()->Visuals;
}

}  // namespace game
