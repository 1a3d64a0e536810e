/*
 * Objects move between two containers: the stack PooledItems and the list AliveObjects. Take pops
 * the top of the stack or makes a temporary object, and ReturnToPool puts a stock object back on
 * top or destroys a temporary one. Both give the object a new instance id, which makes older
 * handles stale. Each object brings its own list node, which is spliced between its waiting list
 * and AliveObjects, so the iterator AliveNode stays valid through every move.
 */
#include "game/foundation/ObjectPool.h"

#include <utility>

#include "engine/animation/Tween.h"
#include "engine/core/Log.h"
#include "engine/graphics/Graphics.h"
#include "game/foundation/CoreHooks.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/MTRandom.h"
#include "game/foundation/tools/SceneTools.h"

namespace game {

ObjectPool::ObjectPool(std::string name, int capacity) : Name(std::move(name)) {
    EnsureCapacity(capacity);
}

ObjectPool::ObjectPool(std::shared_ptr<engine::Template> objectTemplate, std::string name, int capacity)
    : ObjectPool(std::move(name), capacity) {
    SetTemplate(std::move(objectTemplate));
}

// Handles may keep objects longer than the pool lives. Detach clears their pointer to it, so a
// late ReturnToPool on such an object does nothing. The nodes stay in the scene.
ObjectPool::~ObjectPool() {
    for (auto& item : AliveObjects) item->Detach();
    for (auto& item : PooledItems) item->Detach();
}

void ObjectPool::SetTemplate(std::shared_ptr<engine::Template> value) {
    // A missing template leaves the former one in use.
    if (!value) return;
    Graphics::Rehearse(value);  // or play would stall when the first one is seen
    Template = std::move(value);
    TemplateSet = true;
}

// ------------------------------------------------------------------------------------------ stock

std::shared_ptr<PooledObject> ObjectPool::AddItem(Node* node, int tag, bool park) {
    // The node must exist, since the constructor reads its scale. Stock and temporary objects draw
    // their Id from the same counter, so no two objects of a pool share one.
    auto item = std::make_shared<PooledObject>(*this, node, ++IdCounter, true);
    item->SetInstanceId(++InstanceCounter);
    item->Tag = tag;
    // An object that is not parked joins the stock too, but keeps its place and stays switched on
    // if it was.
    if (park) {
        node->SetActive(false);
        Park(*item);
    }
    PooledItems.push_back(item);
    DebugLog::Log("ObjectPool", DebugLevel::DLevel3, "add item to pool {} count {} id {} instanceId {}", Name, PooledCount(),
                  item->Id, item->InstanceId);
    return item;
}

std::shared_ptr<PooledObject> ObjectPool::CreateItem(bool park) {
    Node* node = MakeNode(DefaultPosition);
    return node ? AddItem(node, 0, park) : nullptr;
}

Node* ObjectPool::MakeNode(const Vector3& position) {
    if (Template) return Instantiate(Template, position, NoRotation, DefaultParent.Get());
    engine::Log::Error("The object pool {} has no template", Name);
    return nullptr;
}

void ObjectPool::Park(PooledObject& item) {
    // With a position of (0, 0, 0) and an offset of (2, 0, 0), the object with Id 3 waits at (6,
    // 0, 0).
    item.ObjectTransform->SetPlace(DefaultPosition + static_cast<float>(item.Id) * DefaultPositionOffsetPerItem, NoRotation);
}

// ------------------------------------------------------------------------------------------ take and return

std::shared_ptr<PooledObject> ObjectPool::Take(bool activate) {
    int percentage = CoreHooks::Get().instantiatePooledItemPercentage();
    // At 30 percent, draws from 1 to 30 skip the stock and higher ones use it; at 100 every take
    // makes a temporary object. Below 1 no number is drawn, so the shared random sequence does not
    // advance.
    bool mayReuse = percentage < 1 || CoreHooks::Get().generalRandom().Range(1, 100) > percentage;
    std::shared_ptr<PooledObject> item = mayReuse ? TakeFromStock(activate) : nullptr;
    return item ? item : MakeTemporary(activate);
}

std::shared_ptr<PooledObject> ObjectPool::TakeFromStock(bool activate) {
    while (!PooledItems.empty()) {
        std::shared_ptr<PooledObject> item = std::move(PooledItems.back());
        PooledItems.pop_back();
        // It is already popped, so it leaves the stock for good and the loop tries the next one.
        if (!item->ObjectTransform) continue;  // its node went with the scene
        // Without activate the node keeps its state, whereas MakeTemporary sets it either way.
        if (activate) item->ObjectTransform->SetActive(true);
        CountTakenFromPool++;
        // The level is tested first to spare building the full path when nobody reads it. The id
        // in the message is the one that MarkAlive gives next.
        if (DebugLog::IsLevelEnabled(DebugLevel::DLevel3))
            DebugLog::Log("ObjectPool", DebugLevel::DLevel3, "take object from pool {} left {} id {} instanceId {} {}", Name,
                          PooledCount(), item->Id, InstanceCounter + 1, SceneTools::getFullPath(item->ObjectTransform.Get()));
        MarkAlive(item);
        return item;
    }
    return nullptr;
}

std::shared_ptr<PooledObject> ObjectPool::MakeTemporary(bool activate) {
    // IdCounter + 1 is the Id the object gets below, so it starts where Park would put it. The
    // counter itself moves only once there is a node.
    Node* node = MakeNode(DefaultPosition + static_cast<float>(IdCounter + 1) * DefaultPositionOffsetPerItem);
    if (!node) return nullptr;
    node->SetActive(activate);
    auto item = std::make_shared<PooledObject>(*this, node, ++IdCounter, false);
    CountInstantiated++;
    MarkAlive(item);
    return item;
}

void ObjectPool::MarkAlive(const std::shared_ptr<PooledObject>& item) {
    // The object must not be in use, as its list node has to lie in waiting. The node is filled
    // before it moves, so AliveObjects owns the object even if the caller drops the result.
    item->SetInstanceId(++InstanceCounter);
    *item->AliveNode = item;
    AliveObjects.splice(AliveObjects.end(), item->waiting);
    item->IsAlive = true;
}

PooledObjectHandle ObjectPool::TakeHandle(bool activate) {
    std::shared_ptr<PooledObject> item = Take(activate);
    return item ? item->GetHandle() : PooledObjectHandle();
}

void ObjectPool::ReturnToPool(PooledObject& item, bool deactivate) {
    // The splice below is defined only for a node that lies in this pool's list, so objects of
    // other pools and second returns must stop here.
    if (!item.IsAlive || item.Pool != this) return;
    DebugLog::Log("ObjectPool", DebugLevel::DLevel3, "ReturnToPool {} id {} instanceId {} newInstanceId {} isPooled {}", Name,
                  item.Id, item.InstanceId, InstanceCounter + 1, item.IsPooled ? "True" : "False");
    item.SetInstanceId(++InstanceCounter);
    item.IsAlive = false;
    item.waiting.splice(item.waiting.end(), AliveObjects, item.AliveNode);
    // Back in waiting, a filled node would make the object own itself and never be freed. Moving
    // the pointer out prevents that, and kept holds the object until this method ends.
    std::shared_ptr<PooledObject> kept = std::move(*item.AliveNode);

    Node* node = item.ObjectTransform.Get();
    if (!node) return;  // it went with the scene
    if (deactivate) node->SetActive(false);
    if (!item.IsPooled) {
        DestroyItem(item);
        CountInstantiatedDestroyed++;
        return;
    }
    // A tween still running would go on changing the waiting object. The scale goes back to the
    // one read at construction, so changes made during play do not reach the next take.
    Tweens::CancelAll(node);
    node->SetParent(DefaultParent.Get(), Keep::LocalPlace);
    node->SetLocalScale(item.StockScale);
    Park(item);
    PooledItems.push_back(std::move(kept));
    CountReturnedToPool++;
}

// Walks from the end towards the front and stops behind the first other object whose z is not
// greater. With others at 1, 4 and 9, an object at 5 passes 9 and lands behind 4; equal ones keep
// the newcomer last. Objects without a node are passed over. The item must be in use in this pool.
void ObjectPool::SortAliveByZ(PooledObject& item, const Vector3& position) {
    if (AliveObjects.size() < 2) return;
    auto behind = AliveObjects.end();
    while (behind != AliveObjects.begin()) {
        const PooledObject& other = **std::prev(behind);
        if (&other != &item && other.ObjectTransform && other.ObjectTransform->Position().z <= position.z) break;
        --behind;
    }
    // When the object already stands in the right place, this splice changes nothing.
    AliveObjects.splice(behind, AliveObjects, item.AliveNode);
}

void ObjectPool::DestroyItem(PooledObject& item) {
    // Set even when the node is already gone. Taking the object out of its container is left to
    // the caller.
    item.Destroyed = true;
    if (item.ObjectTransform) SceneTools::Destroy(item.ObjectTransform.Get());
}

void ObjectPool::DestroyAllItems() {
    while (!AliveObjects.empty()) {
        PooledObject& item = *AliveObjects.back();
        DestroyItem(item);
        // Instance ids do not change here, so a handle still gives the object, and Destroyed tells
        // its state.
        item.Detach();
        item.waiting.splice(item.waiting.end(), AliveObjects, item.AliveNode);
        item.AliveNode->reset();
    }
    while (!PooledItems.empty()) {
        DestroyItem(*PooledItems.back());
        PooledItems.back()->Detach();
        PooledItems.pop_back();
    }
}

// ------------------------------------------------------------------------------------------ debugging

void ObjectPool::DebugDump(const PoolCallback& callback) const {
    auto write = [&](std::string_view kind, const auto& items, bool numbered) {
        const std::string header = fmt::format("{} {}\n", kind, Name);
        std::string block = header;
        int index = 0;
        for (const auto& item : items) {
            Node* node = item->ObjectTransform.Get();
            Vector3 position = node ? node->Position() : Vector3(0);
            if (numbered) block += fmt::format("index {} ", index++);
            block += fmt::format("{} ({}, {}, {})", SceneTools::getFullPath(node), position.x, position.y, position.z);
            if (callback) block += " " + callback(*item);
            block += "\n";
            // Long lists are written in blocks of a little over 1000 characters, each opened by
            // the header again.
            if (block.size() > 1000) engine::Log::Info("{}", std::exchange(block, header));
        }
        // A block with nothing but its header is dropped, so an empty list writes nothing here.
        if (block != header) engine::Log::Info("{}", block);
    };
    write("active", AliveObjects, true);
    write("pooled", PooledItems, false);
    engine::Log::Info("{} pooled objects count {} total Alive&Pooled {}", Name, PooledItems.size(),
                      PooledItems.size() + AliveObjects.size());
}

}  // namespace game
