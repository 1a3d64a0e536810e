// Node: an object of the scene with its place, its components and its children.
//
// A node belongs to the open scene, or to a template: a tree that runs no hook, is never drawn and never hit, and
// that one may read and copy.
#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "engine/scene/ComponentType.h"

namespace engine {

template <class T>
concept IsComponent = std::derived_from<T, Component>;

enum class Keep { WorldPlace, LocalPlace };

class Node final : public Object {
public:
    // An active node in the open scene, at the origin of its parent.
    static Node* Make(std::string_view name, Node* parent = nullptr);

    const std::string& Name() const { return name; }
    void SetName(std::string_view value);
    const std::string& Tag() const { return tag; }
    void SetTag(std::string_view value) { tag = value; }
    int Layer() const { return layer; }
    void SetLayer(int value);  // 0 to 31, any other changes nothing

    // ---- place
    const Vector3& LocalPosition() const { return localPosition; }
    const Quaternion& LocalRotation() const { return localRotation; }
    const Vector3& LocalScale() const { return localScale; }
    Vector3 LocalAngles() const { return ToAngles(localRotation); }
    void SetLocalPosition(const Vector3& value);
    void SetLocalRotation(const Quaternion& value);
    void SetLocalScale(const Vector3& value);
    void SetLocalAngles(const Vector3& degrees) { SetLocalRotation(FromAngles(degrees)); }

    Vector3 Position() const { return Vector3(Settled().matrix[3]); }
    const Quaternion& Rotation() const { return Settled().rotation; }
    const Vector3& Scale() const { return Settled().scale; }  // all local scales on the way, axis by axis
    Vector3 Angles() const { return ToAngles(Rotation()); }
    void SetPosition(const Vector3& value);
    void SetRotation(const Quaternion& value);
    void SetAngles(const Vector3& degrees) { SetRotation(FromAngles(degrees)); }
    void SetPlace(const Vector3& position, const Quaternion& rotation);

    Vector3 Forward() const { return Rotation() * engine::Forward; }
    Vector3 Up() const { return Rotation() * engine::Up; }
    Vector3 Right() const { return Rotation() * engine::Right; }
    // A zero vector changes nothing.
    void SetForward(const Vector3& direction, const Vector3& up = engine::Up);
    void LookAt(const Vector3& point) { SetForward(point - Position()); }

    // A point gets the whole place, a vector rotation and scale, a direction only the rotation.
    const Matrix& ToWorld() const { return Settled().matrix; }
    Matrix ToLocal() const;
    Vector3 PointToWorld(const Vector3& local) const { return Vector3(ToWorld() * Vector4(local, 1)); }
    Vector3 PointToLocal(const Vector3& world) const { return Vector3(ToLocal() * Vector4(world, 1)); }
    Vector3 VectorToWorld(const Vector3& local) const { return Vector3(ToWorld() * Vector4(local, 0)); }
    Vector3 VectorToLocal(const Vector3& world) const { return Vector3(ToLocal() * Vector4(world, 0)); }
    Vector3 DirectionToWorld(const Vector3& local) const { return Rotation() * local; }
    Vector3 DirectionToLocal(const Vector3& world) const { return glm::inverse(Rotation()) * world; }

    // ---- tree
    Node* Parent() const { return parent; }
    // The node becomes the last child. None: a root of the open scene, or of a template of its own.
    void SetParent(Node* value, Keep keep = Keep::WorldPlace);
    int ChildCount() const { return static_cast<int>(children.size()); }
    Node* Child(int index) const;                                    // none when there is no such child
    const std::vector<Node*>& Children() const { return children; }  // copy it before changing the tree
    int Index() const { return index; }
    void SetIndex(int value);
    Node* Root();
    bool IsBelow(const Node* ancestor) const;  // or the same
    // A child by name, or a descendant by path: "Panel/AD/Close". Inactive ones count.
    Node* Find(std::string_view path) const;
    // Names from the root down, joined by "/".
    std::string Path() const;

    // ---- activity
    bool IsActive() const { return active; }  // its own flag
    bool IsActiveInTree() const { return activeInTree; }
    void SetActive(bool value);
    bool IsTemplate() const { return !live; }

    // ---- components, base types and interfaces included
    template <IsComponent T>
    T* Add();
    // None and a log line when there is no such type.
    Component* Add(std::string_view typeName);
    Component* Add(const ComponentType& type);
    template <class T>
    T* Get() const;
    template <IsComponent T>
    T* GetOrAdd();
    template <class T>
    std::vector<T*> GetAll() const;
    // On this node or its nearest ancestor that has one.
    template <class T>
    T* GetAbove(bool inactiveToo = false) const;
    // In the subtree: this node first, depth first.
    template <class T>
    T* GetBelow(bool inactiveToo = false) const;
    template <class T>
    std::vector<T*> GetAllBelow(bool inactiveToo = false) const;
    const std::vector<Component*>& Components() const { return components; }

    // Grows each time that the world place may have changed. Reading the place settles it.
    uint32_t Moves() const { return moves; }
    // Asks to be listed in World::Moved() after each such change.
    void WatchMoves(bool value) { watched = value; }

private:
    friend class Component;
    friend class World;
    friend class NodeCopier;
    friend class Scenes;
    friend class Template;
    friend void DestroyNow(Node*);
    friend void DestroyNow(Component*);
    struct Place {
        Matrix matrix{1};
        Quaternion rotation = NoRotation;
        Vector3 scale{1};
    };

    explicit Node(std::string_view name) : name(name) {}
    ~Node() override;
    const Place& Settled() const {
        if (stale) Settle();
        return world;
    }
    void Settle() const;
    void Touch();
    std::vector<Node*>& Siblings() const;
    void Attach(Node* newParent);
    void Detach();
    void Renumber(int from) const;
    void TellParentChanged();
    template <class T, class Visit>
    bool VisitBelow(bool inactiveToo, Visit&& visit) const;

    std::string name, tag;
    Node* parent = nullptr;
    std::vector<Node*> children;
    std::vector<Component*> components;
    int index = 0;
    uint8_t layer = 0;
    bool active = true, activeInTree = false;
    bool live = false;      // in the scene, not in a template
    bool persists = false;  // a root that survives scene changes
    bool ending = false;    // its last hooks run, or have run
    bool watched = false;
    mutable bool stale = true;  // then all nodes below are too
    uint32_t moves = 0;
    Vector3 localPosition{0};
    Quaternion localRotation = NoRotation;
    Vector3 localScale{1};
    mutable Place world;
};

template <class T>
bool ComponentType::Is(const Component& component) const {
    auto family = static_cast<size_t>(FamilyOf<T>());
    if (family >= isOfFamily.size()) isOfFamily.resize(family + 16);
    if (isOfFamily[family] == 0) isOfFamily[family] = dynamic_cast<const T*>(&component) ? 1 : -1;
    return isOfFamily[family] == 1;
}

// The component as a T, or none: a dynamic_cast that remembers its answers.
template <class T>
T* As(Component* component) {
    if (!component->Type().Is<T>(*component)) return nullptr;
    if constexpr (std::is_base_of_v<Component, T>)
        return static_cast<T*>(component);
    else
        return dynamic_cast<T*>(component);
}

template <IsComponent T>
T* Node::Add() {
    return static_cast<T*>(Add(ComponentType::Of<T>()));
}

template <class T>
T* Node::Get() const {
    for (Component* component : components)
        if (T* found = As<T>(component)) return found;
    return nullptr;
}

template <IsComponent T>
T* Node::GetOrAdd() {
    T* found = Get<T>();
    return found ? found : Add<T>();
}

template <class T>
std::vector<T*> Node::GetAll() const {
    std::vector<T*> all;
    for (Component* component : components)
        if (T* found = As<T>(component)) all.push_back(found);
    return all;
}

template <class T>
T* Node::GetAbove(bool inactiveToo) const {
    for (const Node* node = this; node; node = node->parent)
        if (inactiveToo || node->activeInTree)
            if (T* found = node->Get<T>()) return found;
    return nullptr;
}

template <class T, class Visit>
bool Node::VisitBelow(bool inactiveToo, Visit&& visit) const {
    if (!inactiveToo && !activeInTree) return false;
    for (Component* component : components)
        if (T* found = As<T>(component))
            if (visit(found)) return true;
    for (Node* child : children)
        if (child->VisitBelow<T>(inactiveToo, visit)) return true;
    return false;
}

template <class T>
T* Node::GetBelow(bool inactiveToo) const {
    T* first = nullptr;
    VisitBelow<T>(inactiveToo, [&](T* found) { return first = found, true; });
    return first;
}

template <class T>
std::vector<T*> Node::GetAllBelow(bool inactiveToo) const {
    std::vector<T*> all;
    VisitBelow<T>(inactiveToo, [&](T* found) { return all.push_back(found), false; });
    return all;
}

template <class T>
T* Component::Get() const {
    return node->Get<T>();
}

}  // namespace engine
