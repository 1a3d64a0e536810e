// MenuFigureStandIn: Dovrin stands in the menu until its characters are there. Goes when they come.
#pragma once

#include "engine/animation/StateMachine.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/ParticleSystem.h"
#include "game/app/MenuService.h"

namespace game {

class MenuFigureStandIn final : public Component, public MenuService {
public:
    Ref<Camera> camera;
    Ref<StateMachine> slot;  // with the figure as its child
    Ref<ParticleSystem> vanishing;
    FIELDS(camera, slot, vanishing)

    void ShowMenuCharacter(bool show) override;
    Node* GetCharacters() const override { return node; }
    std::vector<Ref<StateMachine>> GetTeleportSlots() const override { return {slot}; }
    std::vector<CharacterType> GetCharacterTypes() const override { return {CharacterType::Dovrin}; }
    void PlayMenuEffect(EffectId, const Vector3&) override { vanishing->Play(); }

    void OnCreate() override { Use(this); }
};

}  // namespace game
