// A stock of copies of one template, used again and again instead of being made and destroyed during play.
//
//     PooledObjectHandle coin = coins.TakeHandle(true);
//     ...
//     if (auto item = coin.Get()) item->ReturnToPool();
//
// When the stock is empty, Take makes a temporary object, which is destroyed when it comes back.
#pragma once

#include <functional>
#include <list>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Template.h"
#include "game/foundation/Namespace.h"
#include "game/foundation/PooledObject.h"

namespace game {

class ObjectPool {
public:
    ObjectPool(std::string name, int capacity);
    ObjectPool(std::shared_ptr<engine::Template> objectTemplate, std::string name, int capacity);
    ~ObjectPool();
    ObjectPool(const ObjectPool&) = delete;
    ObjectPool& operator=(const ObjectPool&) = delete;

    // None is ignored.
    void SetTemplate(std::shared_ptr<engine::Template> value);

    // Puts an object that exists into the stock. A parked one is switched off at its own place.
    std::shared_ptr<PooledObject> AddItem(Node* node, int tag, bool park);
    // Makes one more for the stock. None, and a line in the log, without a template; so does Take.
    std::shared_ptr<PooledObject> CreateItem(bool park);

    // The object that came back last.
    std::shared_ptr<PooledObject> Take(bool activate);
    PooledObjectHandle TakeHandle(bool activate);
    // Ignores an object that is not in use.
    void ReturnToPool(PooledObject& item, bool deactivate);

    // Keeps AliveObjects in the order of their z, smallest first, when this one has moved there.
    void SortAliveByZ(PooledObject& item, const Vector3& position);
    void DestroyAllItems();

    int PooledCount() const { return static_cast<int>(PooledItems.size()); }
    int PooledCapacity() const { return static_cast<int>(PooledItems.capacity()); }
    void EnsureCapacity(int capacity) { PooledItems.reserve(capacity); }

    // Writes all objects to the log, with what the callback adds to each.
    using PoolCallback = std::function<std::string(PooledObject&)>;
    void DebugDump(const PoolCallback& callback = {}) const;

    std::string Name;
    std::shared_ptr<engine::Template> Template;
    bool TemplateSet = false;
    // An object with Id n waits at position + n x offset.
    Vector3 DefaultPosition{0}, DefaultPositionOffsetPerItem{0};
    Ref<Node> DefaultParent;  // of the waiting objects; may be none

    std::vector<std::shared_ptr<PooledObject>> PooledItems;  // the next one to take is the last
    std::list<std::shared_ptr<PooledObject>> AliveObjects;   // in use, in the order of the takes until they are sorted

    int IdCounter = 0, InstanceCounter = 0;
    int CountInstantiated = 0, CountTakenFromPool = 0, CountReturnedToPool = 0, CountInstantiatedDestroyed = 0;

private:
    std::shared_ptr<PooledObject> TakeFromStock(bool activate);
    std::shared_ptr<PooledObject> MakeTemporary(bool activate);
    Node* MakeNode(const Vector3& position);
    void MarkAlive(const std::shared_ptr<PooledObject>& item);
    void Park(PooledObject& item);
    static void DestroyItem(PooledObject& item);
};

}  // namespace game
