// Object: whatever the scene owns and may destroy. Ref: how everybody else points to one.
#pragma once

#include <cstdint>
#include <vector>

namespace engine {

class Object;

// Where the living objects stand. A slot is used again; its generation tells an old reference from the new
// object in the same slot. Slot 0 is "none".
struct ObjectTable {
    struct Slot {
        Object* object = nullptr;
        uint32_t generation = 0;
    };
    std::vector<Slot> slots = std::vector<Slot>(1);
    std::vector<uint32_t> freeSlots;
    int lastId = 0;

    static ObjectTable& Get() { return *table; }

private:
    static ObjectTable* const table;  // never freed: references may be read until the last static is gone
};

class Object {
public:
    Object();
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    // Never 0, never used again; a later object has a higher one.
    int Id() const { return id; }

protected:
    // From now on every Ref to this object reads as none. The destructor does it at the latest.
    void EndReferences();

private:
    template <class T>
    friend class Ref;
    friend class NodeCopier;
    uint32_t slot;
    int id;
    mutable uint32_t copyIndex = 0;  // where its copy stands while a tree is copied
};

// Reads as none once the object is destroyed, so it may be kept for as long as one likes. Main thread only.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(T* object) {
        const Object* base = object;  // T may have a member named slot of its own
        if (base) slot = base->slot, generation = ObjectTable::Get().slots[slot].generation;
    }

    T* Get() const {
        const ObjectTable::Slot& entry = ObjectTable::Get().slots[slot];
        return entry.generation == generation ? static_cast<T*>(entry.object) : nullptr;
    }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const {
        const ObjectTable::Slot& entry = ObjectTable::Get().slots[slot];
        return entry.generation == generation && entry.object;
    }
    bool operator==(const Ref& other) const { return Get() == other.Get(); }
    bool operator==(const T* other) const { return Get() == other; }

private:
    uint32_t slot = 0;
    uint32_t generation = 0;
};

}  // namespace engine
