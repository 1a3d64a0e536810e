// MenuFigureStandIn: Dovrin stands in the menu until its characters are there. Goes when they come.
#pragma once

#include "engine/animation/StateMachine.h"
#include "engine/graphics/ParticleSystem.h"
#include "game/app/services/MenuService.h"
#include "game/config/GameConstants.h"
#include "game/render/camera/MainMenuCamera.h"

namespace game {

class MenuFigureStandIn final : public Component, public MenuService {
public:
    Ref<StateMachine> slot;  // with the figure as its child
    Ref<ParticleSystem> vanishing;
    FIELDS(slot, vanishing)

    // He leaves by himself when the run begins.
    void ShowMenuCharacter(bool show) override {
        if (show) MainMenuCamera::instance->ShowMenuCharacter(true);
    }
    void LoadMenuCharacter() override { GameConstants::PlayerTransform = slot->node->Child(0); }
    Node* GetCharacters() const override { return node; }
    std::vector<Ref<StateMachine>> GetTeleportSlots() const override { return {slot}; }
    std::vector<CharacterType> GetCharacterTypes() const override { return {CharacterType::Dovrin}; }
    void PlayMenuEffect(EffectId, const Vector3&) override { vanishing->Play(); }

    void OnCreate() override { Use(this); }
};

}  // namespace game
