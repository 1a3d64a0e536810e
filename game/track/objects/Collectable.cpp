/*
 * Gives the runner what he picks up and then clears the object from the track. CollectedByPlayer
 * runs both halves: Collect books the gain by type and reports whether the object now flies to the
 * HUD, and TryReturningToPool uses that answer to keep it alive or put it away. A coin's material
 * is shared state between them and the code that decorates coins, since it decides the coin's
 * worth. Checkpoint icons take a path of their own, because they may stand on a checkpoint instead
 * of coming from a pool.
 */
#include "game/track/objects/Collectable.h"

#include "engine/core/Time.h"
#include "engine/graphics/WorldText.h"
#include "engine/physics/Collider.h"
#include "game/app/AudioSystem.h"
#include "game/app/Main.h"
#include "game/app/RunSession.h"
#include "game/app/Settings.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/data/DataHandler.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/render/EffectPlayer.h"
#include "game/resources/ResLoad.h"
#include "game/runner/GameplayCanvas.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/energy/EnergyController.h"
#include "game/skills/FirstPersonSkill.h"
#include "game/skills/SkillExecuter.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/objects/LaneObject.h"

namespace game {

using enum LaneObjectType;

namespace {

RunSession& Run() {
    return *Main::instance->RuntimeStatisticsValues;
}

// None doubles as the answer "not a power-up", and Collect branches on it. A power-up type without
// a case here would fall through to the later branches and start no skill.
GlobalType SkillOf(LaneObjectType powerUp) {
    switch (powerUp) {
        case Collectable_DoubleCoins:
            return GlobalType::Skill_DoubleCoins;
        case Collectable_Magnet:
            return GlobalType::Skill_Magnet;
        case Collectable_Pogostick:
            return GlobalType::Skill_Pogostick;
        case Collectable_FirstPerson:
            return GlobalType::Skill_FirstPerson;
        case Collectable_SuperPowers:
            return GlobalType::Skill_SuperPowers;
        default:
            return GlobalType::None;
    }
}

const Block* BlockOf(const LaneObject* object) {
    return object ? object->MyBlock.Get() : nullptr;
}

}  // namespace

void Collectable::CollectedByPlayer() {
    TryReturningToPool(Collect());
}

// ------------------------------------------------------------------------------------------ what it gives

bool Collectable::Collect() {
    // Even when collectables are ignored the object still goes away, because CollectedByPlayer
    // passes this false on to TryReturningToPool.
    if (Settings::features().IgnoreCollectables && CollectableType != Collectable_EnergyIcon) return false;
    LevelController& level = *LevelController::instance;
    auto* object = Get<LaneObject>();
    bool flies = true;
    if (GlobalType skill = SkillOf(CollectableType); skill != GlobalType::None) {
        // The pickup is counted and reported even while the run is ending; the skill and the daily
        // mission progress are held back then.
        Run().AddStat(StatValueKey::CountPowerupsCollected, 1);
        AnalyticsService::Get().PowerupCollected(BlockOf(object), static_cast<int>(CollectableType), node->Position());
        flies = false;
        if (!level.RunEnding) {
            SkillExecuter::ExecuteItemAssetSkills(skill);
            DataHandler::instance->TryAddDailyMissionProgress(DailyMissionKind::Collect_PowerUp, CollectableType, 1);
        }
    } else if (CollectableType == Collectable_Coin) {
        CollectCoin();
        flies = false;
    } else if (CollectableType == Collectable_PowerIcon) {
        Run().AddStat(StatValueKey::CountPowerCollected, 1);
        level.energyController->AddPower(1);
        level.CheckHidableCollectablesVisibility(object);
    } else if (CollectableType == Collectable_EnergyIcon) {
        level.CheckpointCollected();
        GameplayCanvas::Get().FreeRunCheckpointReached();
    } else if (CollectableType == Collectable_Letter) {
        Run().AddStat(StatValueKey::CountMissionItemCollected, 1);
        // CollectLetter's answer decides whether the mission is checked for a win, but the letters
        // on the HUD are refreshed either way.
        if (level.energyController->CollectLetter(letter))
            level.energyController->CheckMissionWinLose(EnergyType::Mission_Collect_Letters);
        GameplayCanvas::Get().UpdateCollectedLetters(level.energyController->lettersCollected);
        level.CheckLettersFromBlocks(object);
    } else if (CollectableType == ResLoad::instance->GetCurrentMissionTargetType()) {
        Run().AddStat(StatValueKey::CountMissionItemCollected, 1);
        AnalyticsService::Get().MissionGoalCollected(BlockOf(object), node->Position());
        CollectMissionItem();
    } else {
        flies = false;
    }

    // The text shows the total over several runs: with 12 items at the start and 3 collected in
    // this one it reads 15. It comes after the branches so that the present item is counted.
    if (Run().MissionType == MissionType::Collect || Run().MissionType == MissionType::Grind)
        GameplayCanvas::Get().UpdateTargetText(
            Run().missionProgressAtStart + Run().GetStat(StatValueKey::CountMissionItemCollected),
            DataHandler::instance->GetMissionTargetValue(Run().MissionIndex));
    // In first person, or without a canvas, nothing flies, and the caller puts the object away at
    // once.
    if (!flies || FirstPersonSkill::FirstPersonActive || !GameplayCanvas::IsThere()) return false;
    FlyToHud();
    return true;
}

void Collectable::CollectCoin() {
    // An override material makes a coin worth 10, as first person does; both together still give
    // 10. The amount must be read before the next line restores the plain material, or a decorated
    // coin would count as 1.
    int amount = FirstPersonSkill::FirstPersonActive || HasOverrideMaterial() ? 10 : 1;
    if (HasOverrideMaterial()) SetMaterial(LevelController::instance->CoinMaterial);
    Run().AddStat(StatValueKey::CoinsCollected, amount);
    DataHandler::instance->CoinsGiven(amount, CurrencyGainReason::none, false);
    DataHandler::instance->TryAddDailyMissionProgress(DailyMissionKind::Collect_Collectable, CollectableType, 1);
}

void Collectable::CollectMissionItem() const {
    LevelController& level = *LevelController::instance;
    const RunSession& run = Run();
    // This fixed amount survives for Refill_Timed alone; the other missions replace it with a
    // share of their target.
    float amount = Configs().EnergyFromBattery;
    if (run.MissionType == MissionType::Grind) DataHandler::instance->UpdateMissionProgress(run.MissionIndex, 1, false);
    if (run.MissionType != MissionType::Refill_Timed) {
        // A little more than its share: the last one fills the meter, whatever was rounded.
        int target = run.missionProgressAtStart + DataHandler::instance->GetMissionTargetValue(run.MissionIndex);
        // With a target of 20 each item adds 0.05005, so twenty add up to 1.001. A target of 0 or
        // less adds nothing and avoids the division.
        amount = target > 0 ? 1.001f / static_cast<float>(target) : 0;
    }
    level.energyController->AddToEnergyValue(EnergyController::MissionTypeToEnergyType(run.MissionType), amount, false);

    MainCharacterController& runner = *level.MainCharacterController;
    // The bottle is expected as the first child of the left hand; without it he doesn't drink,
    // though the energy has been added already.
    Node* bottle = runner.LeftHand ? runner.LeftHand->Child(0) : nullptr;
    if (CollectableType != Collectable_WaterBottle || !bottle) return;
    runner.SetTrigger("DrinkWater");
    bottle->SetActive(true);
    // The bottle shows for as long as the drinking clip lasts.
    GameplayHelpers::DeactivateAfter(bottle, runner.MyAnimator->ClipLength("Super_Zuz_Drink_Water"));
}

// ------------------------------------------------------------------------------------------ where it goes

void Collectable::FlyToHud() const {
    // The shine would otherwise travel along to the HUD. OnEnable switches it on again when the
    // object is next used.
    if (distanceShine) distanceShine->node->SetActive(false);
    GameplayCanvas& canvas = GameplayCanvas::Get();
    Node *flying = node, *target = canvas.FlyTargetOf(CollectableType);
    if (CollectableType == Collectable_EnergyIcon) {
        // The icon stands on the checkpoint's graphics.
        const Node* checkpoint = node->Parent() ? node->Parent()->Parent() : nullptr;
        const Node* graphics = checkpoint ? checkpoint->Child(0) : nullptr;
        // The second child of the checkpoint's graphics flies if there is one; otherwise the
        // collectable's own node does.
        if (graphics && graphics->Child(1)) flying = graphics->Child(1);
        const CurrentRunBonus& bonus = Run().CurrentRunBonus;
        // A bonus value of 3 makes two copies, so three icons arrive with the original. They
        // spread at 135 and 225 degrees, with offset durations of 0.4 and 0.6 seconds. The copies
        // are made before the original is sent off.
        for (int i = 0; bonus.RunBounusType == RunBonusType::EnergyGain && static_cast<float>(i) < bonus.RunBonusValue - 1; i++) {
            Node* copy = Instantiate(flying, flying->Parent());
            Vector3 aside = AngleAxis(static_cast<float>(i) * 90 + 135, Forward) * Vector3(0.15f, 0, 0);
            const float seconds = static_cast<float>(i) * 0.2f + 0.4f;
            canvas.FlyObjectToPosition(copy, target, {.startPositionOffset = aside, .startPositionOffsetDuration = seconds});
        }
    }
    canvas.FlyObjectToPosition(flying, target);
}

// Three ways to end: a checkpoint icon without a pool item fades with its checkpoint, another
// object without one is destroyed, and a pooled one is released from its block and goes back to
// its pool. A flying object is left active in the last two cases, since the flight still needs its
// node.
void Collectable::TryReturningToPool(bool flies) {
    auto* object = Get<LaneObject>();
    if (CollectableType == Collectable_EnergyIcon && !(object && object->MyPoolItem)) {
        // Without its collider the icon can't be touched again while the checkpoint fades.
        if (auto* collider = Get<Collider>()) collider->SetEnabled(false);
        auto* checkpoint = node->GetAbove<LaneObject>();
        // The routine belongs to the checkpoint, whose graphics it changes, and not to the icon.
        if (checkpoint && checkpoint->LaneObjectGraphics)
            Routines().Start(FadeCheckpoint(checkpoint->LaneObjectGraphics), {.owner = checkpoint});
        else
            node->SetActive(false);
        return;
    }
    if (!object || !object->MyPoolItem) {
        if (flies) return;
        node->SetActive(false);
        return SceneTools::Destroy(node);
    }

    if (DebugLog::IsLevelEnabled(DebugLevel::DLevel3))
        DebugLog::Log(node, "Collectable", DebugLevel::DLevel3, "Collect {} id {} doFlyAnimation {} isExtra {}",
                      NameOf(CollectableType), object->MyPoolItem->Id, flies, object->isExtraCollectable);
    if (object->HitEffect != EffectId::None)
        LevelController::instance->PlayEffect(object->HitEffect, node->Position(), GameConstants::PlayerTransform.Get());
    // Coins go through PlayInRow instead of the ordinary Play, as they are often collected in
    // quick succession.
    if (CollectableType == LaneObjectType::Collectable_Coin && AudioSystem::instance)
        AudioSystem::instance->PlayInRow(object->SoundEffect);
    else if (object->SoundEffect != SoundEffectId::None)
        AudioSystem::Play(object->SoundEffect);
    // This must come before ReturnToPool: it empties the object's slot in its block or group,
    // which would otherwise still point at an object that the pool can hand out again.
    object->AboutToReturnToPool();
    if (flies)
        object->EnableColliders(false);
    else
        object->MyPoolItem->ReturnToPool(true);
}

Routine Collectable::FadeCheckpoint(Ref<Node> graphics) {
    auto* renderer = graphics->Child(0) ? graphics->Child(0)->Get<Renderer>() : nullptr;
    if (!renderer) co_return;
    std::shared_ptr<Material> material = renderer->OwnMaterial();
    // The value falls from 1 to 0 in 0.2 seconds: a frame of 0.02 seconds takes off 0.1, which
    // makes about ten steps.
    for (float left = 1; left > 0; left -= Time::Delta() / 0.2f) {
        material->SetFloat("_Fade", left);
        co_await NextFrame();
    }
    // The loop ends before it writes a value of 0 or less, so the last step is written here.
    material->SetFloat("_Fade", 0);
}

// ------------------------------------------------------------------------------------------ how it looks

void Collectable::SetMaterial(const std::shared_ptr<Material>& material) {
    // The renderer is looked up on first use and kept, and HasOverrideMaterial depends on that.
    if (!cachedRenderer) cachedRenderer = node->GetBelow<Renderer>(true);
    if (cachedRenderer) cachedRenderer->SetSharedMaterial(material);
}

bool Collectable::HasOverrideMaterial() const {
    // While no renderer is cached the coin counts as plain. Any shared material other than the
    // level's CoinMaterial makes it a decorated one.
    return cachedRenderer && cachedRenderer->SharedMaterial() != LevelController::instance->CoinMaterial;
}

void Collectable::SetLetter(char value) {
    // Collect hands this character to the energy controller, so the field and the visible texts
    // have to change together.
    letter = value;
    for (auto* text : node->GetAllBelow<WorldText>(true)) text->text = value;
}

void Collectable::OnEnable() {
    // Before a level exists there is nothing to play the effect, so objects enabled that early get
    // no shine.
    if (CollectableType == Collectable_Coin || NoShine || !LevelController::instance) return;
    constexpr float always = std::numeric_limits<float>::max();
    // An effect already below the node is used again, so that a pooled object doesn't gain another
    // one each time it is enabled.
    if (!distanceShine) distanceShine = node->GetBelow<EffectPlayer>(true);
    if (distanceShine) {
        distanceShine->node->SetActive(true);
        return distanceShine->Play(nullptr, nullptr, always);
    }
    distanceShine = LevelController::instance->PlayEffectUnpooled(EffectId::Effect_PowerUp_LongDistance_Shine_Yellow, Vector3(0),
                                                                  nullptr, nullptr, always);
    // As a child of the node, the effect moves with the collectable and is hidden together with
    // it.
    if (distanceShine) distanceShine->node->SetParent(node, Keep::LocalPlace);
}

}  // namespace game
