// One object of a pool, and a handle to it that goes stale when it is returned.
#pragma once

#include <list>
#include <memory>

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class ObjectPool;
class PooledObject;

struct PooledObjectHandle {
    int InstanceId = 0;
    std::shared_ptr<PooledObject> Item;

    bool IsEmpty() const { return InstanceId == 0; }
    // False once the object was returned, also when it is in use again.
    bool IsValid() const;
    // None when it is not valid.
    std::shared_ptr<PooledObject> Get() const { return IsValid() ? Item : nullptr; }
};

class PooledObject : public std::enable_shared_from_this<PooledObject> {
public:
    PooledObject(ObjectPool& pool, Node* node, int id, bool pooled);

    // Does nothing for an object that is not in use.
    void ReturnToPool(bool deactivate = true);
    PooledObjectHandle GetHandle() { return {InstanceId, shared_from_this()}; }
    // Moves the object to its place among those in use, which are sorted by z. False when it is not in use.
    bool UpdateSortPosition();

    void SetInstanceId(int id);
    // The pool is gone.
    void Detach();

    ObjectPool* Pool;
    Ref<Node> ObjectTransform;
    Vector3 StockScale;  // its local scale whenever it waits in the pool
    int Id;              // its number in the pool, from 1
    int InstanceId = 0;  // another one after each take and return
    int PreviousInstanceId = 0;
    int Tag = 0;
    bool IsPooled;         // belongs to the stock; others are destroyed when they are returned
    bool IsAlive = false;  // in use
    bool Destroyed = false;

private:
    friend class ObjectPool;
    // The object's own node of the pool's list of objects in use. While it is not in use, the node waits here, empty.
    std::list<std::shared_ptr<PooledObject>> waiting{nullptr};
    const std::list<std::shared_ptr<PooledObject>>::iterator AliveNode = waiting.begin();
};

}  // namespace game
