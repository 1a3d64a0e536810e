// MenuService: the menu's camera and the characters that stand before it. They are there while the menu is open.
#pragma once

#include <vector>

#include "engine/scene/Node.h"
#include "game/app/Service.h"
#include "game/foundation/EffectId.h"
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

    // ---- the characters' controller
    virtual Node* GetCharacters() const { return nullptr; }
    virtual bool IsCharacterLoading() const { return false; }
    // Not while characters come, go or change places.
    virtual bool AllowInput() const { return true; }
    virtual void CancelSwap() {}
    virtual void CancelEntranceAnims() {}
    virtual void PlayMenuEffect(EffectId, const Vector3& /*position*/) {}
    // Where they stand; the first one is the player's.
    virtual std::vector<Ref<StateMachine>> GetTeleportSlots() const { return {}; }
};

}  // namespace game
