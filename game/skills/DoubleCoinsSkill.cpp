/*
 * Gives coins ahead of the runner a twin while the skill runs. Each step walks the living coins
 * from the runner to DoubleCoinsMaxDistance, and Double takes a second coin from the same pool and
 * sets the pair side by side. Both are marked Doubled, so neither is doubled again. The walk
 * relies on the list being sorted by z.
 */
#include "game/skills/DoubleCoinsSkill.h"

#include "engine/animation/Tween.h"
#include "game/app/services/ResourceService.h"
#include "game/config/GeneralConfigsAsset.h"
#include "game/runner/MainCharacterController.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/Block.h"
#include "game/track/objects/Collectable.h"
#include "game/track/objects/LaneObject.h"
#include "game/track/objects/LaneObjectMover.h"

namespace game {

namespace {

constexpr float Aside = 0.4f;        // units that each of the two lies beside the place of the one
constexpr float GrowSeconds = 0.3f;  // at speed 1

}  // namespace

void DoubleCoinsSkill::OnSkillStep() {
    const auto coins = Block::GetObjectPool(LaneObjectType::Collectable_Coin);
    if (!coins) return;
    const float runner = LevelController::instance->MainCharacterController->node->Position().z;
    const float reach = runner + Configs().DoubleCoinsMaxDistance;
    // A second coin joins the list behind the first, where it is passed over.
    for (const std::shared_ptr<PooledObject>& item : coins->AliveObjects) {
        const Node* place = item->ObjectTransform.Get();
        if (!place || place->Position().z < runner) continue;
        if (place->Position().z > reach) break;  // they are in the order of the way
        auto* coin = place->Get<Collectable>();
        auto* object = place->Get<LaneObject>();
        const bool isOnWay = object && object->MyBlock && object->MyBlock->IsOnWay();
        // A coin that is already moving, as when the magnet pulls it, stays single. Since isOnWay
        // is false without an object, the later uses of object are covered.
        if (coin && !coin->Doubled && isOnWay && !object->Mover().IsMoving() && place->IsActiveInTree()) Double(*coin, *object);
    }
}

void DoubleCoinsSkill::Double(Collectable& coin, LaneObject& object) {
    auto pool = Block::GetObjectPool(LaneObjectType::Collectable_Coin);
    // Marked before the pool is asked, so a coin for which no twin could be had isn't tried again
    // at the next step.
    coin.Doubled = true;
    PooledObjectHandle handle = pool->TakeHandle(true);
    auto* twin = handle.IsValid() ? handle.Item->ObjectTransform->Get<LaneObject>() : nullptr;
    if (!twin) return;
    twin->MyPoolItem = handle.Item;
    twin->MyBlock = object.MyBlock;
    twin->isExtraCollectable = 1;
    object.MyBlock->ExtraCollectables.push_back(handle);

    // Read before either coin moves, as both places are reckoned from it: at x = 2 the twin goes
    // to 1.6 and the first coin to 2.4.
    const Vector3 place = object.node->Position();
    twin->node->SetParent(object.node->Parent());
    twin->node->SetPosition(place - Vector3(Aside, 0, 0));
    object.node->SetPosition(place + Vector3(Aside, 0, 0));
    if (twin->Shadow && object.Shadow) twin->Shadow->SetLocalPosition(object.Shadow->LocalPosition());  // in an arc far below
    // The twin must take its place in the order by z, because this skill and the magnet stop at
    // the first coin out of reach.
    pool->SortAliveByZ(*handle.Item, place);
    if (auto* collectable = twin->Get<Collectable>()) {
        collectable->Doubled = true;
        collectable->SetMaterial(coin.GetMaterial());
    }

    // The full size is read before the twin shrinks to a tenth. At speed 2 it grows back in 0.15
    // seconds; the floor of 0.1 prevents a division by zero and limits the growth to 3 seconds.
    const Vector3 size = twin->node->LocalScale();
    twin->node->SetLocalScale(size * 0.1f);
    Tweens::Scale(twin->node, size, GrowSeconds / std::max(Configs().DoubleCoinsSpawnAnimationSpeed, 0.1f));
}

}  // namespace game
