// MenuFigureStandIn: the player's character stands in the menu alone, until the others are there. Goes when they come.
#pragma once

#include "engine/animation/StateMachine.h"
#include "engine/graphics/ParticleSystem.h"
#include "game/app/services/MenuService.h"

namespace game {

class MenuFigureStandIn final : public Component, public MenuService {
public:
    Ref<StateMachine> slot;  // he is its child
    Ref<ParticleSystem> vanishing;
    FIELDS(slot, vanishing)

    void ShowMenuCharacter(bool show) override;
    void LoadMenuCharacter() override;
    Node* GetCharacters() const override { return node; }
    std::vector<Ref<StateMachine>> GetTeleportSlots() const override { return {slot}; }
    std::vector<CharacterType> GetCharacterTypes() const override { return {character}; }
    void PlayMenuEffect(EffectId, const Vector3&) override { vanishing->Play(); }

    void OnCreate() override { Use(this); }

private:
    CharacterType character = CharacterType::Dovrin;
};

}  // namespace game
