/*
 * Passes calls on to the pool while the object is in use, and tells by instance ids whether a
 * handle still holds.
 */
#include "game/foundation/PooledObject.h"

#include <utility>

#include "game/foundation/ObjectPool.h"

namespace game {

bool PooledObjectHandle::IsValid() const {
    // Zero is tested first, since an empty handle has no Item. A handle with 7 goes stale once its
    // object gets 8.
    return InstanceId != 0 && Item->InstanceId == InstanceId;
}

PooledObject::PooledObject(ObjectPool& pool, Node* node, int id, bool pooled)
    : Pool(&pool), ObjectTransform(node), StockScale(node->LocalScale()), Id(id), IsPooled(pooled) {}

void PooledObject::ReturnToPool(bool deactivate) {
    if (IsAlive) Pool->ReturnToPool(*this, deactivate);
}

bool PooledObject::UpdateSortPosition() {
    if (!IsAlive || !ObjectTransform) return false;
    Pool->SortAliveByZ(*this, ObjectTransform->Position());
    return true;
}

void PooledObject::SetInstanceId(int id) {
    PreviousInstanceId = std::exchange(InstanceId, id);
}

void PooledObject::Detach() {
    Pool = nullptr;
    IsAlive = false;
}

}  // namespace game
