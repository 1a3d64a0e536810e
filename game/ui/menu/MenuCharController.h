// MenuCharController: the characters of the menu. The player's own stands in front, and some of his friends behind him. They
// appear one after the other, and change places when he chooses another one.
//
//     MenuCharController& friends = *MenuCharController::instance;
//     if (friends.AllowInput()) friends.SwapPositions(CharacterType::Kelpa, Data().GetSelectedCharacter(), false);
//
// It lives from the menu's opening to the start of a run, when the friends run out of the picture. What others need of it
// without knowing the menu stands in MenuService.
#pragma once

#include <memory>
#include <vector>

#include "engine/animation/StateMachine.h"
#include "engine/routine/Routine.h"
#include "game/app/services/MenuService.h"
#include "game/foundation/ObjectPool.h"
#include "game/runner/MainCharacterController.h"

namespace game {

class FrameJob;

class MenuCharController final : public Component, public MenuService {
public:
    static inline Ref<MenuCharController> instance;

    // Where they stand: each is its child. The first place is the player's.
    std::vector<Ref<StateMachine>> characterTeleportSlots;
    float FidgetAnimTime = 8;  // seconds after which the player's character does something, again and again
    FIELDS(characterTeleportSlots, FidgetAnimTime)

    // ---- who is there
    std::vector<Ref<MainCharacterController>> charModels;    // by place, the player's first
    CharacterType singleRunBonusChar = CharacterType::None;  // who can be had for one run; None when there is nobody
    int GetCharacterID(CharacterType character) const;       // his place in charModels, or -1
    MainCharacterController* GetCharacter(CharacterType character) const;  // or none
    StateMachine* GetCharacterTeleporter(CharacterType character) const;   // his place in the menu, or none
    bool CharacterInBackground(CharacterType character) const override;
    bool IsSlotOccupied(int slot) const;
    int GetFirstUnoccupiedSlotID() const;  // never the player's; -1 when all are taken

    // ---- the whole group
    void LoadMenuCharacter() override;
    void PopulateCharacters();  // nothing happens when they are there already
    void ResetCharacters() override;
    void PlayEntranceAnims();
    void CancelEntranceAnims() override;

    // ---- one for another
    bool AllowInput() const override { return !entranceAnimsHandle.IsRunning() && !swapHandle.IsRunning(); }
    // Only while input is allowed. Whoever calls it also makes the new one the selected character, or does neither.
    void SwapPositions(CharacterType newChar, CharacterType oldChar, bool startRunAfterSwap) override;
    void CancelSwap() override;

    // Those behind him run out of the picture. They don't come back.
    void RunAway() override;

    void PlayMenuEffect(EffectId effect, const Vector3& position) override;
    void SetCharacterPlayerPlayFidget();

    // ---- the same for who doesn't know this class
    void ShowMenuCharacter(bool show) override;
    Node* GetZuzBase() const override;
    float GetZuzBaseZDepth() const override;
    Node* GetCharacters() const override { return node; }
    bool IsCharacterLoading() const override { return menuPrefabLoadHandle.IsRunning(); }
    std::vector<Ref<StateMachine>> GetTeleportSlots() const override { return characterTeleportSlots; }
    std::vector<CharacterType> GetCharacterTypes() const override;
    CharacterType GetSingleRunBonusCharacter() const override { return singleRunBonusChar; }

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    static void TryEnableCharacterButtons(bool on);
    static bool MayStandInMenu(CharacterType character);
    void SpawnMenuCharacter(CharacterType character, int slot);

    Routine LoadMenuEffects();
    std::shared_ptr<FrameJob> CreateMenuEffectPool(EffectId effect, int count);
    Routine EntranceRoutine();
    Routine SwapRoutine(CharacterType newChar, CharacterType oldChar, bool startRun);
    void MoveRunningAway(float seconds);

    std::shared_ptr<ObjectPool> teleportIn, teleportOut;
    float fidgetTimer = 5;  // seconds since the last one
    bool areRunningAway = false;
    RoutineHandle swapHandle, menuPrefabLoadHandle, entranceAnimsHandle;
    RoutineScheduler ownRoutines;
};

}  // namespace game
