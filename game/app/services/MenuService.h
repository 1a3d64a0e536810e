// MenuService: the menu's camera and the characters that stand before it. They are there while the menu is open.
#pragma once

#include <vector>

#include "engine/scene/Node.h"
#include "game/app/services/Service.h"
#include "game/config/enums/CharacterType.h"
#include "game/config/enums/EffectId.h"
#include "game/foundation/Namespace.h"

namespace engine {
class StateMachine;
}

namespace game {

class MenuService : public Service<MenuService> {
public:
    virtual ~MenuService() = default;

    virtual void ShowMenuCharacter(bool) {}
    // The ground under the characters, which goes with them into the run.
    virtual Node* GetZuzBase() const { return nullptr; }
    virtual float GetZuzBaseZDepth() const { return 0; }  // how far it reaches ahead

    // ---- the characters' controller
    // Takes the player's character to his place; if there is none yet, makes him and the others.
    virtual void LoadMenuCharacter() {}
    // Makes all but the player's anew, since others may stand there now.
    virtual void ResetCharacters() {}
    // Whether one of those others is this character.
    virtual bool CharacterInBackground(CharacterType) const { return false; }
    virtual Node* GetCharacters() const { return nullptr; }
    virtual bool IsCharacterLoading() const { return false; }
    // Not while characters come, go or change places.
    virtual bool AllowInput() const { return true; }
    virtual void CancelSwap() {}
    virtual void CancelEntranceAnims() {}
    // All but the player's run out of the picture.
    virtual void RunAway() {}
    virtual void PlayMenuEffect(EffectId, const Vector3& /*position*/) {}
    // Where they stand; the first one is the player's.
    virtual std::vector<Ref<StateMachine>> GetTeleportSlots() const { return {}; }
    // Who stands there, in the same order.
    virtual std::vector<CharacterType> GetCharacterTypes() const { return {}; }
    // Who can be had for one run; None when there is nobody.
    virtual CharacterType GetSingleRunBonusCharacter() const { return CharacterType::None; }
    // They change places. With `startRun` the run begins then.
    virtual void SwapPositions(CharacterType /*newCharacter*/, CharacterType /*oldCharacter*/, bool /*startRun*/) {}
};

}  // namespace game
