/*
 * Clears objects out of the runner's way, flies extra coins onto the road, puts up tips and arrows
 * at stunt areas, and hands collectable updates on to the active blocks. For clearing,
 * GetLaneObjectsInRange gathers candidates, the callers filter them and Remove takes them away.
 * For coins, SpawnCoinsRoutine picks a lane and a block, and AdjustCoinTargetPosition corrects the
 * landing place just before the flight. Work that spans frames runs as coroutines on ownRoutines,
 * which own their lists and check the references in them again after waiting.
 */
#include "game/track/level/LevelLaneObjects.h"

#include "engine/animation/StateMachine.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/foundation/BundleAssetLoad.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/FileEndings.h"
#include "game/foundation/ResLoadBase.h"
#include "game/foundation/TempObject.h"
#include "game/foundation/tools/GameplayHelpers.h"
#include "game/runner/GameplayCanvas.h"
#include "game/runner/MainCharacterController.h"
#include "game/runner/energy/EnergyController.h"
#include "game/runner/modes/BasicRunnerController.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/objects/Collectable.h"
#include "game/track/objects/LaneAsset.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/objects/LaneObjectMover.h"
#include "game/track/objects/LevelTrigger.h"

namespace game {

namespace {

template <class... Parts>
void Trace(fmt::format_string<Parts...> text, Parts&&... parts) {
    DebugLog::Log("LevelController", DebugLevel::DLevel2, text, std::forward<Parts>(parts)...);
}

Vector3 RunnerPosition() {
    return GameConstants::PlayerTransform->Position();
}

const DestructionCoinSettings& CoinSettings() {
    return Configs().destructionCoinSettings;
}

// The line runs from 6 above the place to 6 below it, so a surface a little under or over the
// given height is found too.
std::optional<Hit> HitFromAbove(const Vector3& place, int mask) {
    const Vector3 height{0, 6, 0};
    return Physics::Line(place + height, place - height, mask);
}

// Where the road breaks off, between walls.
bool IsInCleft(const Block* block, float z) {
    if (!block || !block->Design().IsOrdinary()) return false;
    const std::vector<BlockTemplate::LanePiece>& pieces = block->Design().LanePieces;
    // A z before the block's start counts as its first piece, because a negative number must not
    // be cast to an unsigned index.
    const float inside = std::max(z - block->node->Position().z, 0.0f);
    const auto step = static_cast<size_t>(inside / GameConstants::LanePieceLength);
    // The road is broken off where no part of the piece has an asset index of 0 or more. If pieces
    // were 10 long, a z 25 into the block would test step 2, the third piece. A step past the last
    // piece counts as unbroken road.
    return step < pieces.size() &&
           std::ranges::all_of(pieces[step].LaneParts, [](const auto& part) { return part.AssetIndex < 0; });
}

// Searches the whole block but counts only holes beyond z, so one the runner has already passed
// does not matter.
bool HasHoleAhead(const Block* block, float z) {
    if (!block) return false;
    return std::ranges::any_of(block->node->GetAllBelow<LevelTrigger>(), [z](const LevelTrigger* trigger) {
        return trigger->GlobalType == GlobalType::Hole && trigger->node->Position().z > z;
    });
}

}  // namespace

// The cast is valid only while this object is the base part of a LevelController; an instance made
// on its own would break it.
LevelController& LevelLaneObjects::Controller() {
    return static_cast<LevelController&>(*this);
}

// ------------------------------------------------------------------------------------------ clearing the way

std::vector<Ref<LaneObject>> LevelLaneObjects::GetLaneObjectsInRange(float cutOffZ) {
    // The runner's own block comes first and whole, including objects behind him, so callers must
    // still filter by position. The result is a copy, which lets them remove objects without
    // disturbing the blocks' lists.
    LevelController& level = Controller();
    float z = RunnerPosition().z;
    Block* own = level.GetBlockFromPositionZ(z, level.RotatingWithJunction);
    if (!own) return {};
    std::vector<Ref<LaneObject>> objects = own->MyLaneObjects;
    for (const auto& placed : level.ActiveBlocks) {
        if (placed->Position.z < z) continue;
        // Stopping here relies on ActiveBlocks being ordered by z. With the runner at 100 and a
        // cut-off of 160, blocks starting at 120 and 150 are taken, and one at 180 ends the
        // search.
        if (placed->Position.z >= cutOffZ) break;
        const Block* block = placed->Block.Get();
        if (!placed->IsActivated() || block == own) continue;
        // Of the alternative and the normal route only the one matching the junction state counts,
        // but a block with a MyJunction is taken in either case.
        if (block->AlternativeRoute == level.RotatingWithJunction || placed->MyJunction)
            objects.insert(objects.end(), block->MyLaneObjects.begin(), block->MyLaneObjects.end());
    }
    return objects;
}

// The result tells whether nothing standing among the gathered objects has a destroyType above
// FlyOff. It is judged before anything is removed, so it can be false even when how.all clears
// everything in range.
bool LevelLaneObjects::DisableLaneObjectsInCurrentBlock(float cutOffZ, Clearing how) {
    bool isClear = true;
    for (const Ref<LaneObject>& object : GetLaneObjectsInRange(cutOffZ)) {
        if (!object || object->IsFlyingOff()) continue;
        isClear &= object->destroyType <= DestroyType::FlyOff;
        // These kinds survive an ordinary clearing; how.all overrides the exemption.
        const bool stays = object->destroyType == DestroyType::Indestructible || object->IsCollectable() ||
                           object->ObjectType == LaneObjectType::Obstacle_Trigger;
        if ((how.all || !stays) && object->GetFrontPosition().z <= cutOffZ) Remove(*object, how.flyOff);
    }
    return isClear;
}

void LevelLaneObjects::Remove(LaneObject& object, bool flyOff) {
    // FlyOff is told whether an effect instance is waiting in the pool at this moment. Without
    // flyOff the object is merely switched off, not destroyed.
    if (flyOff)
        object.FlyOff(Controller().HasPooledEffect(EffectId::Effect_Character_Power_Boom));
    else
        object.node->SetActive(false);
}

void LevelLaneObjects::DisableLaneObjectsInCurrentBlockAsync(float cutOffZ, bool allowSafeLane, Clearing how) {
    // The objects are gathered at the call, so blocks activated later are not touched by this
    // clearing.
    ownRoutines.Start(DisableLaneObjectsRoutine(GetLaneObjectsInRange(cutOffZ), cutOffZ, allowSafeLane, how));
}

// Clears in three stages: choose the objects and switch off their colliders at once, move the
// runner if something fixed stays in his way, then remove the objects one after another. Since the
// colliders go first, the staggered removal cannot make him hit an object that is only waiting its
// turn.
Routine LevelLaneObjects::DisableLaneObjectsRoutine(std::vector<Ref<LaneObject>> objects, float cutOffZ, bool allowSafeLane,
                                                    Clearing how) {
    LevelController& level = Controller();
    bool isClear = true;
    auto standsThere = [](const Ref<LaneObject>& object) {
        return object && object->node->IsActiveInTree() && !object->IsFlyingOff();
    };
    // The predicate also does work: it notes fixed obstacles and disables colliders. That is sound
    // because erase_if calls it exactly once for each element, and the colliders go off only on
    // objects that remain in the list.
    std::erase_if(objects, [&](const Ref<LaneObject>& object) {
        if (!standsThere(object)) return true;
        // Objects wholly behind the runner are dropped, while one he is just passing still counts,
        // since its back is ahead of him.
        if (object->GetFrontPosition().z > cutOffZ || object->GetBackPosition().z < RunnerPosition().z) return true;
        const bool isFixed = object->destroyType > DestroyType::FlyOff || object->ObjectType == LaneObjectType::Obstacle_Trigger;
        // He needn't avoid a way out.
        if (isFixed && !object->IsCollectable() && !object->node->GetBelow<LevelTrigger>(true)) {
            isClear = false;
            Trace("DisableLaneObjectsAsync cannot destroy object {} destroyType {}", NameOf(object->ObjectType),
                  NameOf(object->destroyType));
        }
        // With how.all fixed objects are removed as well, but isClear stays false, so he is still
        // moved to a safe lane.
        if (!how.all && (isFixed || object->IsCollectable())) return true;
        object->EnableColliders(false);
        return false;
    });
    co_await NextFrame();

    if (allowSafeLane && !level.RunEnding) {
        // The position is read again because he has run on during the wait.
        float z = RunnerPosition().z;
        if (!isClear) {
            // The block is looked up 3 ahead of him, so near the end of a block the next one is
            // searched. At 98 in a block that ends at 100, the lookup uses 101.
            level.MainCharacterController->MoveToSafeLane(true, true);
        } else if (HasHoleAhead(level.GetBlockFromPositionZ(z + 3, level.RotatingWithJunction), z)) {
            Trace("Hole LevelTrigger found in block, MoveToSafeContinueSpot just in case");
            level.MainCharacterController->MoveToSafeContinueSpot();
        }
        co_await NextFrame();
    }
    // Frames pass before and between removals, so an object may have been switched off, sent
    // flying or destroyed by now and must be tested again. Ten objects take about 0.2 seconds.
    for (const Ref<LaneObject>& object : objects) {
        if (!standsThere(object)) continue;
        Remove(*object, how.flyOff);
        co_await Seconds(0.02);
    }
}

void LevelLaneObjects::ClearFlyingLaneObjects() {
    // The list is emptied before the loop starts, so whatever FlyOffEnd does to
    // laneObjectsFlyingOff cannot upset the iteration.
    for (const Ref<LaneObject>& object : std::exchange(laneObjectsFlyingOff, {}))
        if (object && object->IsFlyingOff()) object->FlyOffEnd();
}

// ------------------------------------------------------------------------------------------ coins

void LevelLaneObjects::SpawnCoinsFromObject(int amount, const Node& source) {
    // Only the position is handed over, so the source node may vanish while the coins are still
    // coming.
    ownRoutines.Start(SpawnCoinsRoutine(amount, source.Position()));
}

// Sends one coin per round from just ahead of the runner to a place beyond the source. An
// unsuitable block costs only that coin, and the next is tried without a pause; a flight that is
// too long or a pool without a coin ends the whole series.
Routine LevelLaneObjects::SpawnCoinsRoutine(int amount, Vector3 source) {
    LevelController& level = Controller();
    Trace("PerformSpawnCoinsFromObject started. amount {} z {}", amount, source.z);
    const float increment = LevelController::LaneWidth() * 0.4f;
    float range = increment;
    for (int i = 0; i < amount && level.CurrentGameMode != GameMode::SuperHero; i++) {
        // Fetched anew in each round, because the active controller may change during the pause.
        const MovementController& runner = *level.MainCharacterController->ActiveController;
        Vector3 start = RunnerPosition() +
                        Vector3(Random::Float(-1, 1), Random::Float(-0.5f, 0.5f), 2 * runner.Movement.z + Random::Float(2, 3));
        // The sideways scatter grows over the first half and shrinks afterwards. For 6 coins it is
        // 0.4, 0.8, 1.2, 1.6, 2.0 and 1.6 lane widths, so the lanes vary most in the later middle
        // of the series.
        Lane lane = LevelController::GetClosestLane(source.x + Random::Float(-range, range));
        range += i > amount / 2 ? -increment : increment;
        // Targets lie 3 apart: the fifth coin, with i at 4, lands 12 beyond the first.
        Vector3 target{LevelController::GetLaneXPos(lane), LevelController::CurrentGroundY,
                       source.z + CoinSettings().CoinSpawnDistance + 3 * static_cast<float>(i)};
        if (glm::distance(start, target) > 80) co_return;

        Block* block = level.GetBlockFromPositionZ(target.z, false);
        if (!block) {
            Trace("Blocked coin from spawning on null block");
            continue;
        }
        // The target lies at the current ground height, so a sloping block, or one more than 0.1
        // above or below that height, would leave the coin in the air or under the road.
        if (block->Design().GetHeightChange() != 0 || std::abs(block->node->Position().y - target.y) > 0.1f) {
            Trace("Blocked coin from spawning on invalid block. blockType {} name {}", NameOf(block->Design().BlockType),
                  block->NodeName());
            continue;
        }
        auto pool = Block::GetObjectPool(LaneObjectType::Collectable_Coin);
        PooledObjectHandle handle = pool ? pool->TakeHandle(true) : PooledObjectHandle();
        auto* coin = handle.IsValid() ? handle.Item->ObjectTransform->Get<LaneObject>() : nullptr;
        if (!coin) co_return;
        coin->MyPoolItem = handle.Item;
        coin->MyBlock = block;
        coin->isExtraCollectable = 2;
        // The handle is kept by the block on which the coin will land, not by the one the runner
        // is on.
        block->ExtraCollectables.push_back(handle);
        // Sorting uses the landing place, since the coin's node has not been moved yet.
        pool->SortAliveByZ(*handle.Item, target);
        if (auto* collectable = coin->Get<Collectable>()) {
            collectable->SetMaterial(level.CoinMaterial);
            // Marked from the start, so that a later coin aimed at the same place goes above this
            // one instead of pairing with it.
            collectable->Doubled = true;
        }
        DebugLog::Log(block->node, "LevelController", DebugLevel::DLevel3, "fly coin to block id {} fromPos z {} targetPos z {}",
                      handle.Item->Id, start.z, target.z);
        coin->node->SetPosition(start);
        coin->node->SetLocalScale(Vector3(0.2f));
        float speed = runner.SteadyMovementZ() + Time::MaximumDelta();
        // Later coins have farther to go and fly faster: with a modifier of 2, the first moves at
        // 2 times the base speed and the fourth at 5 times.
        FlyCoinToPosition(*coin, target, speed * (CoinSettings().CoinSpeedModifier + static_cast<float>(i)));
        co_await Seconds(0.03);
    }
    Trace("PerformSpawnCoinsFromObject ended");
}

void LevelLaneObjects::FlyCoinToPosition(LaneObject& coin, const Vector3& target, float speed) {
    const MovementController& runner = *Controller().MainCharacterController->ActiveController;
    // A speed of 0.01 or less stands for no choice by the caller and is replaced by that of a
    // first coin.
    if (speed <= 0.01f) speed = (runner.SteadyMovementZ() + Time::MaximumDelta()) * CoinSettings().CoinSpeedModifier;
    coin.Mover().FlyToPosition(AdjustCoinTargetPosition(coin, target), speed,
                               CoinSettings().CoinHeightModifier * Random::Float(1, 1.5f));
}

// Finds where the coin can really lie, testing in this order: a broken-off road, a hole, then
// whatever is already on the spot. The hole test comes before the search for ground because it may
// change the lane.
Vector3 LevelLaneObjects::AdjustCoinTargetPosition(LaneObject& coin, Vector3 target) {
    if (IsInCleft(Controller().GetBlockFromPositionZ(target.z, false), target.z)) {  // onto a wall
        if (coin.Shadow) coin.Shadow->SetActive(false);
        // A coin for the middle lane has no side of its own and takes the wall on the runner's
        // side; if he is at 0 too, it goes right.
        const float side = target.x != 0 ? target.x : RunnerPosition().x;
        return {LevelController::GetLaneXPos(side < 0 ? Lane::Left : Lane::Right),
                LevelController::CurrentGroundY + LevelController::LayerHeight(), target.z};
    }
    auto below = HitFromAbove(target, GameConstants::LayerMask_Trigger);
    auto* trigger = below ? below->collider->Get<LevelTrigger>() : nullptr;
    if (trigger && trigger->GlobalType == GlobalType::Hole) {
        Trace("Tried to spawn coin on hole, selecting other lane instead");
        // Lanes run from -1 to 1 and are shifted to 0 to 2 for the wrap-around. Adding 1 or 2
        // cannot lead back to the same lane: from 2 the sums 3 and 4 wrap to 0 and 1, which are
        // the left and middle lanes.
        int lane = static_cast<int>(LevelController::GetClosestLane(target.x)) + 1;
        target.x = LevelController::GetLaneXPos(static_cast<Lane>((lane + Random::Int(1, 3)) % 3 - 1));
    }

    auto hit = HitFromAbove(target, GameConstants::LayerMask_Collectable | GameConstants::LayerMask_Ground);
    if (!hit) return target;
    auto* lying = GameplayHelpers::GetLaneObject(hit->collider.Get());
    auto* lyingCoin = lying && lying->ObjectType == LaneObjectType::Collectable_Coin ? lying->Get<Collectable>() : nullptr;
    // On ground or on a collectable that is no coin, only the height is adapted.
    if (!lyingCoin) return {target.x, hit->point.y, target.z};
    Vector3 place = lying->node->Position();
    // The spot already holds a pair or an extra coin, so this one floats 0.8 above it.
    if (lyingCoin->Doubled) return {target.x, place.y + 0.8f, place.z};
    // A single coin makes room for a neighbour. One lying at 0 moves to 0.4 and the new one lands
    // at -0.4; both are marked, so a third goes above them.
    lyingCoin->Doubled = true;
    if (auto* own = coin.Get<Collectable>()) own->Doubled = true;
    lying->node->SetPosition(place + Vector3(0.4f, 0, 0));
    return {target.x - 0.4f, place.y, place.z};
}

// ------------------------------------------------------------------------------------------ stunts

void LevelLaneObjects::ShowStuntJumpTip(const Block& block) {
    // The list is copied into the routine, which therefore does not depend on the block while the
    // bundle loads.
    if (!block.stuntAreas.empty()) ownRoutines.Start(StuntJumpTipRoutine(block.stuntAreas));
}

// Waits for the template, hangs the tip on the first usable stunt area, and keeps it until the
// runner has passed it or begins a stunt.
Routine LevelLaneObjects::StuntJumpTipRoutine(std::vector<Ref<LaneAsset>> stuntAreas) {
    Trace("StuntJumpTipHandler start");
    auto load = ResLoadBase::LoadBundleAssetAsync("Prefabs/Misc/Stunt_Jump_Tip", TemplateEnding, 0, 1);
    co_await Until([load] { return load->IsDone(); });
    // Areas may have disappeared during the load, so the choice is made only now.
    auto area = std::ranges::find_if(stuntAreas, [](const Ref<LaneAsset>& asset) { return asset && asset->Get<Collider>(); });
    if (area == stuntAreas.end() || !load->GetTransform()) co_return;

    Vector3 place = (*area)->Get<Collider>()->WorldBounds().max;
    // The tip becomes a child of the area and can vanish with it, which is why isNeeded tests the
    // reference before using it.
    Ref<Node> tip = Instantiate(load->GetTransform(), place, NoRotation, (*area)->node);
    tip->SetActive(false);
    auto isNeeded = [&] {
        const MainCharacterController& runner = *Controller().MainCharacterController;
        return tip && tip->Position().z >= RunnerPosition().z && !runner.BasicRunner->StuntInProgress();
    };
    while (isNeeded()) {
        // The tip appears once he is within 70 of it. It is active from then on, so the animation
        // is not triggered again each frame.
        if (!tip->IsActive() && tip->Position().z - RunnerPosition().z <= 70) {
            tip->SetActive(true);
            if (auto* animator = tip->GetBelow<StateMachine>()) animator->SetTrigger("Appear");
        }
        co_await NextFrame();
    }
    Destroy(tip.Get());
    Trace("StuntJumpTipHandler end");
}

void LevelLaneObjects::AddArrowsToStuntLanes(const Block& block) {
    if (!block.stuntAreas.empty()) ownRoutines.Start(StuntJumpArrowRoutine(block.stuntAreas));
}

Routine LevelLaneObjects::StuntJumpArrowRoutine(std::vector<Ref<LaneAsset>> stuntAreas) {
    auto load = ResLoadBase::LoadBundleAssetAsync("Prefabs/Misc/Stunt_Jump_Arrow", TemplateEnding, 0, 1);
    co_await Until([load] { return load->IsDone(); });
    if (Controller().RunEnding || !load->GetTransform() || !GameplayCanvas::IsThere()) co_return;
    // The share places the arrow along the ramp: on one from 100 to 120, a share of 0.25 gives
    // 105.
    const float share = GameplayCanvas::Get().StuntArrowPlace();
    for (const Ref<LaneAsset>& area : stuntAreas) {
        auto* collider = area ? area->Get<Collider>() : nullptr;
        if (!collider || area->node->GetBelow<TempObject>(true)) continue;  // one is there already
        const Bounds ramp = collider->WorldBounds();
        const Vector3 place(area->node->Position().x, ramp.max.y, glm::mix(ramp.min.z, ramp.max.z, share));
        Instantiate(load->GetTransform(), place, NoRotation, area->node);
    }
}

// ------------------------------------------------------------------------------------------ for all blocks

void LevelLaneObjects::CheckHidableCollectablesVisibility(const LaneObject* except) {
    for (const auto& placed : Controller().ActiveBlocks)
        if (placed->Block) placed->Block->ChangeHidableCollectablesVisibility(except);
}

void LevelLaneObjects::CheckLettersFromBlocks(const LaneObject* except) {
    const std::string& left = Controller().energyController->lettersLeft;
    // With no letters left there is nothing to compare the blocks against.
    if (left.empty()) return;
    for (const auto& placed : Controller().ActiveBlocks)
        if (placed->Block) placed->Block->CheckAlreadyCollectedLetters(left, except);
}

void LevelLaneObjects::RotateAllCollectables() {
    // Blocks are judged by their start, so the one he has already entered is left out as well.
    for (const auto& placed : Controller().ActiveBlocks)
        if (placed->Block && placed->Block->node->Position().z >= RunnerPosition().z) placed->Block->RotateCollectables();
}

}  // namespace game
