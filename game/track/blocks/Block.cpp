/*
 * Ties a placed block's design to the scene objects that stand on it, and takes the collectables
 * back when they are no longer needed. SetData binds the block to its PlacedBlock and opens one
 * slot in MyLaneObjects per design entry, so one index reads both the object and its entry. Pooled
 * objects are found through those slots, the Children of the objects in them, and
 * ExtraCollectables. ReturnCollectablesToPool empties the slots it gives back and judges whether a
 * stunt was missed, while OnDestroy cuts the links that the PlacedBlock holds to this block.
 */
#include "game/track/blocks/Block.h"

#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "game/app/Settings.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/ObjectPool.h"
#include "game/runner/MainCharacterController.h"
#include "game/skills/PogostickSkill.h"
#include "game/track/LevelController.h"
#include "game/track/blocks/PlacedBlock.h"
#include "game/track/objects/Collectable.h"
#include "game/track/objects/LaneAsset.h"
#include "game/track/objects/LaneObject.h"

namespace game {

void Block::SetData(const std::shared_ptr<PlacedBlock>& placed) {
    MyBlockPromise = placed;
    MyBlockTemplate = &placed->Template;
    // The slots start empty but already match LaneObjects in number. ReturnDesignedCollectables
    // and BlockFinishJob index both lists together and rely on it.
    MyLaneObjects.assign(Design().LaneObjects.size(), {});
    HidableCollectables.clear();
    MyStatus = BlockStatus::Ready;
}

void Block::ReturnFromPool(const PlacedBlock& placed) {
    node->SetLocalPosition(placed.Position);
    node->SetLocalAngles({0, placed.RotationY, 0});
}

// A block that was not given a PlacedBlock has nothing to unlink.
void Block::OnDestroy() {
    if (!MyBlockPromise) return;
    MyBlockPromise->MyJunctionRoot = MyBlockPromise->MyJunction = nullptr;
    MyBlockPromise->Block = {};
    MyBlockPromise = nullptr;
    // FindReusableDesign passes over designs with DontPool set. Clearing it here lets an ordinary
    // design be chosen again once this block is gone; transition blocks leave the mark as it is.
    if (!Design().TransitionBlock && Design().BlockType == BlockType::Default) MyBlockTemplate->DontPool = false;
}

bool Block::IsOnWay() const {
    return !MyBlockPromise || MyBlockPromise->IsOnWay();
}

// Turns a block of a branch into part of the main way. BlockFinishJob ran Init(false) on its
// objects while AlternativeRoute was set, so they get Init(true) now, and the pools then take over
// the new sort positions.
void Block::SetAsDefaultRoute() {
    AlternativeRoute = false;
    for (const Ref<LaneObject>& object : MyLaneObjects)
        if (object && object->LaneObjectGraphics) object->Init(true);
    FixAllItemPositionsInPool();
}

// ---------------------------------------------------------------------------------------------------- lane objects

void Block::SetupLaneObject(Node& object, const BlockTemplate::LaneObject& entry, uint8_t stream, int speedLevel,
                            int childIndex) {
    // The drawn lane is dropped here, but the call still takes its turn in the random stream.
    // Without it later draws from that stream would come out differently.
    if (entry.RandomizeLane) LevelRandom::GetRandomLane(stream);
    if (childIndex < 0) return;
    // Gives the centre of a child in a straight row. With ChildrenZBounds 2 and an extra offset of
    // 0.5, children 0, 1 and 2 lie at z 1, 3.5 and 6. Behind a parent of 4 with indexOffset 1,
    // child 0 lies at 1 + 4 + 0.5 = 5.5, as there is also a gap after the parent.
    auto inRow = [&](float parentBounds, int indexOffset) {
        float before = parentBounds + static_cast<float>(childIndex) * entry.ChildrenZBounds;
        float gaps = static_cast<float>(indexOffset + childIndex) * entry.ChildObjectExtraOffset;
        return Vector3(0, 0, entry.ChildrenZBounds / 2 + before + gaps);
    };
    if (entry.GroupType == LaneObjectGroupType::GroupWithParent) return object.SetLocalPosition(inRow(entry.ParentZBounds, 1));
    auto* group = object.Parent() ? object.Parent()->Get<LaneObject>() : nullptr;
    // A curve needs the group's own LaneObject to work out the offset, so without one the children
    // fall back to the straight row.
    if (entry.GroupCurve == LaneObjectGroupCurve::None || !group) return object.SetLocalPosition(inRow(0, 0));
    const Vector3 offset = group->GetCurvedChildOffset(childIndex, speedLevel);
    object.SetLocalPosition(ModifyLaneobjectPosition(offset));
    if (auto* member = object.Get<LaneObject>()) member->LowerShadow(offset.y);
}

// Counts by group type alone: a single object, a group of 5 and a GroupWithParent entry give 1 + 5
// + 0 = 6.
int Block::CountCollectables() const {
    int count = 0;
    for (const BlockTemplate::LaneObject& entry : Design().LaneObjects) {
        if (entry.GroupType == LaneObjectGroupType::SingleObject) count++;
        if (entry.GroupType == LaneObjectGroupType::Group) count += entry.ChildObjectCount;
    }
    return count;
}

void Block::SetTerrainObstacle(int piece, Lane lane, bool active) {
    const Node* terrain = TerrainHolder ? TerrainHolder->Child(0) : nullptr;
    const Node* ground = terrain ? terrain->Child(piece) : nullptr;
    const Node* places = ground ? ground->Child(0) : nullptr;
    if (!places) return;
    // Lanes run from -1 to 1. With five places the three lanes are children 1 to 3, otherwise they
    // are children 0 to 2.
    const int middle = places->ChildCount() == 5 ? 2 : 1;
    if (Node* place = places->Child(middle + static_cast<int>(lane))) place->SetActive(active);
}

// With keep set the objects stay where they are, but the hidable list is still dropped and the
// stunt still judged. The result counts the designed collectables and leaves out the extra ones.
int Block::ReturnCollectablesToPool(bool keep) {
    HidableCollectables.clear();
    int returned = 0;
    if (!keep) {
        CountRegularCoins = 0;
        returned = ReturnDesignedCollectables();
        // The list is emptied before the loop, so a second call finds no handles to return again.
        for (const PooledObjectHandle& handle : std::exchange(ExtraCollectables, {}))
            if (auto item = handle.Get(); item && item->ObjectTransform)
                if (auto* object = item->ObjectTransform->Get<LaneObject>()) ReturnLaneObjectToPool(*object);
    }
    CheckStuntMissed();
    return returned;
}

int Block::ReturnDesignedCollectables() {
    int returned = 0;
    // Clearing the slot along with the return keeps the same object from going back twice. The
    // slot itself stays, so the indexes still match the design.
    auto give = [&](Ref<LaneObject>& place) {
        if (!place) return;
        ReturnLaneObjectToPool(*place);
        place = {};
        returned++;
    };
    for (size_t i = 0; i < MyLaneObjects.size(); i++) {
        const BlockTemplate::LaneObject& entry = Design().LaneObjects[i];
        Ref<LaneObject>& object = MyLaneObjects[i];
        if (!object || entry.GroupType == LaneObjectGroupType::GroupWithParent) continue;
        if (entry.GroupType == LaneObjectGroupType::SingleObject) {
            if (object->IsCollectable()) give(object);
        } else if (GameConstants::IsCollectableType(entry.ChildObjectType)) {
            // Just the children go back; the group object keeps its slot.
            for (Ref<LaneObject>& child : object->Children) give(child);
        }
    }
    return returned;
}

void Block::ReturnLaneObjectToPool(LaneObject& object) {
    const char* kind = object.isExtraCollectable ? "extra" : object.MyParentObject ? "Group" : "SingleObject";
    DebugLog::Log(object.node, "Block", DebugLevel::DLevel3, "return {} collectable to pool {}", kind, NameOf(object.ObjectType));
    auto* collectable = object.Get<Collectable>();
    // Pooled coins are shared between blocks, so an override material must come off before the
    // next user gets the coin.
    if (collectable && collectable->HasOverrideMaterial()) collectable->SetMaterial(LevelController::instance->CoinMaterial);
    // Both are fetched before AboutToReturnToPool, so they are at hand whatever that call changes
    // on the object.
    std::shared_ptr<PooledObject> item = object.MyPoolItem;
    Node* itsNode = object.node;
    object.AboutToReturnToPool();
    if (!item) return Destroy(itsNode);
    itsNode->SetLocalRotation(NoRotation);
    item->ReturnToPool(true);
}

void Block::CheckStuntMissed() {
    // Taking the list out makes this a single judgement per set of areas, even where it ends early
    // below.
    std::vector<Ref<LaneAsset>> areas = std::exchange(stuntAreas, {});
    if (areas.empty() || PlayerVisitedBlock != 1 || !GameConstants::PlayerTransform) return;
    float runner = GameConstants::PlayerTransform->Position().z;
    // One used area, or one still ahead, is enough to spare the runner. With the runner at z 100,
    // unused areas at 80 and 90 count as missed, but not if another lies at 110.
    for (const Ref<LaneAsset>& area : areas)
        if (area && (area->used || area->node->Position().z > runner)) return;
    auto& character = LevelController::instance->MainCharacterController;
    if (!character || !character->trackStuntLaneMisses) return;
    character->stuntLaneMissed = true;
    DebugLog::Log(node, "Block", DebugLevel::DLevel2, "stunt area missed");
}

void Block::ChangeHidableCollectablesVisibility(const LaneObject* except) {
    if (Settings::features().disablePowerupLimits) return;
    for (const Ref<LaneObject>& object : HidableCollectables) {
        if (!object || object.Get() == except) continue;
        // Health items are just switched on here, while the tricky jump kinds follow the pogostick
        // both ways.
        if (object->spawnGroup == CollectableSpawnGroup::HealthCollectable) object->node->SetActive(true);
        if (object->spawnGroup == CollectableSpawnGroup::TrickyJumpHealthCollectable ||
            object->spawnGroup == CollectableSpawnGroup::TrickyJumpSuperPowersCollectable)
            object->node->SetActive(PogostickSkill::PogostickActive);
    }
}

// Letters not found in left are replaced by a random one from it: with left "AB" a "C" becomes "A"
// or "B", and an "A" stays. An empty left offers nothing to draw from, so it changes nothing.
void Block::CheckAlreadyCollectedLetters(const std::string& left, const LaneObject* except) {
    if (left.empty()) return;
    for (const Ref<LaneObject>& object : MyLaneObjects) {
        if (!object || object.Get() == except || object->ObjectType != LaneObjectType::Collectable_Letter) continue;
        auto* letter = object->Get<Collectable>();
        if (letter && left.find(letter->letter) == std::string::npos)
            letter->SetLetter(left[Random::Int(0, static_cast<int>(left.size()))]);
    }
}

// Reaches one level of Children below each slot. Objects without a pool item are skipped, as are
// handles whose item is gone.
template <class Visit>
void Block::VisitPooledObjects(Visit&& visit) {
    auto visitObject = [&](const Ref<LaneObject>& object) {
        if (object && object->MyPoolItem) visit(*object->MyPoolItem);
    };
    for (const Ref<LaneObject>& object : MyLaneObjects) {
        visitObject(object);
        if (object) std::ranges::for_each(object->Children, visitObject);
    }
    for (const PooledObjectHandle& handle : ExtraCollectables)
        if (auto item = handle.Get()) visit(*item);
}

void Block::RotateCollectables() {
    VisitPooledObjects([](PooledObject& item) {
        if (item.ObjectTransform) item.ObjectTransform->SetRotation(NoRotation);
    });
}

void Block::FixAllItemPositionsInPool() {
    VisitPooledObjects([](PooledObject& item) { item.UpdateSortPosition(); });
}

std::shared_ptr<ObjectPool> Block::GetObjectPool(LaneObjectType type) {
    return LevelController::instance->DictObjectPools.Get(static_cast<int16_t>(type));
}

}  // namespace game
