/*
 * Enters each new object in the table under a slot and an id, and gives the slot back at its end.
 * The raised generation makes old Refs read as none, even once another object stands there.
 */
#include "engine/core/Object.h"

#include <cassert>

#include "engine/core/MainThread.h"

namespace engine {

ObjectTable* const ObjectTable::table = new ObjectTable;

Object::Object() {
    assert(IsMainThread());
    auto& [slots, freeSlots, lastId] = ObjectTable::Get();
    if (freeSlots.empty()) {
        slot = static_cast<uint32_t>(slots.size());
        slots.emplace_back();
    } else {
        slot = freeSlots.back();
        freeSlots.pop_back();
    }
    slots[slot].object = this;
    id = ++lastId;
}

Object::~Object() {
    EndReferences();
}

void Object::EndReferences() {
    // The destructor comes here again after an early call; slot 0 keeps it from freeing the slot
    // twice.
    if (slot == 0) return;
    assert(IsMainThread());
    auto& table = ObjectTable::Get();
    table.slots[slot].object = nullptr;
    table.slots[slot].generation++;
    table.freeSlots.push_back(slot);
    slot = 0;
}

}  // namespace engine
