/*
 * Keeps the scene tree: where nodes stand, their order among siblings, their activity and their
 * components. World places are derived lazily: setters store local values and Touch marks the
 * subtree stale, then a read through Settled() recomputes the place from the parent's. Attach and
 * Detach move a node into and out of its sibling list, which for a live node without a parent is
 * the root list of the world. Changes of activity and newly added components are handed on to
 * World.
 */
#include "engine/scene/Node.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"
#include "engine/scene/WorldState.h"

namespace engine {

namespace {

// A rotation as seen in a mirror: what S R S is for a scale S whose axes are 1 or -1.
Quaternion Mirrored(Quaternion rotation, const Vector3& scale) {
    // A part flips when the other two axes differ in sign. With scale (-1, 1, 1), x stays while y
    // and z flip, so a turn of 30 degrees about y becomes -30.
    if ((scale.y < 0) != (scale.z < 0)) rotation.x = -rotation.x;
    if ((scale.z < 0) != (scale.x < 0)) rotation.y = -rotation.y;
    if ((scale.x < 0) != (scale.y < 0)) rotation.z = -rotation.z;
    return rotation;
}

}  // namespace

Node::~Node() = default;

Node* Node::Make(std::string_view name, Node* parent) {
    auto* node = new Node(name);
    // Set before Attach, which reads it to decide whether a node without a parent joins the root
    // list.
    node->live = !parent || parent->live;
    node->Attach(parent);
    node->activeInTree = !parent || parent->activeInTree;
    return node;
}

void Node::SetName(std::string_view value) {
    name = value;
}

void Node::SetLayer(int value) {
    if (value < 0 || value >= Layers::Count || value == layer) return;
    layer = static_cast<uint8_t>(value);
    // A layer change is listed like a move, though the place stays the same and Moves() doesn't
    // grow.
    if (watched) World::Get().moved.push_back(this);
}

// ---------------------------------------------------------------------------------------------------- place

void Node::Touch() {
    // A stale node has only stale nodes below it, so the walk can stop here. Repeated changes
    // between two reads thus cost one walk and raise moves once.
    if (stale) return;
    stale = true;
    moves++;
    if (watched) World::Get().moved.push_back(this);
    for (Node* child : children) child->Touch();
}

void Node::Settle() const {
    const Vector3 &x = localScale, &p = localPosition;
    glm::mat3 axes = glm::mat3_cast(localRotation);
    Matrix local(Vector4(axes[0] * x.x, 0), Vector4(axes[1] * x.y, 0), Vector4(axes[2] * x.z, 0), Vector4(p, 1));
    if (parent) {
        // Settles the ancestors first, so no node becomes fresh below a stale one; Touch relies on
        // that.
        const Place& above = parent->Settled();
        world.matrix = above.matrix * local;
        // Rotation is carried beside the matrix, since it can't be read back from one that holds
        // mirrored or zero scales. The parent's mirroring is applied to the local turn.
        world.rotation = above.rotation * Mirrored(localRotation, above.scale);
        world.scale = above.scale * localScale;
    } else {
        world = {local, localRotation, localScale};
    }
    stale = false;
}

void Node::SetLocalPosition(const Vector3& value) {
    localPosition = value;
    Touch();
}

void Node::SetLocalRotation(const Quaternion& value) {
    localRotation = value;
    Touch();
}

void Node::SetLocalScale(const Vector3& value) {
    localScale = value;
    Touch();
}

void Node::SetPosition(const Vector3& value) {
    SetLocalPosition(parent ? parent->PointToLocal(value) : value);
}

void Node::SetRotation(const Quaternion& value) {
    if (!parent) return SetLocalRotation(value);
    const Place& above = parent->Settled();
    // Solves the product in Settle for the local rotation. Mirroring twice by the same scale
    // changes nothing, so the same call undoes it.
    SetLocalRotation(Mirrored(glm::normalize(glm::inverse(above.rotation) * value), above.scale));
}

void Node::SetPlace(const Vector3& position, const Quaternion& rotation) {
    SetPosition(position);
    SetRotation(rotation);
}

void Node::SetForward(const Vector3& direction, const Vector3& up) {
    if (glm::dot(direction, direction) > 0) SetRotation(LookRotation(direction, up));
}

// A tree that is flat along an axis has no way back from there: that axis then reads as 0.
Matrix Node::ToLocal() const {
    const Matrix& matrix = ToWorld();
    glm::mat3 axes(matrix);
    if (glm::determinant(axes) != 0) return glm::inverse(matrix);
    glm::mat3 back(0);
    for (int i = 0; i < 3; i++) {
        // For perpendicular axes, each one divided by its squared length is a row of the inverse.
        // An axis (2, 0, 0) has the square 4 and gives 2 / 4 = 0.5; an axis of length 0 leaves its
        // row at 0.
        float square = glm::dot(axes[i], axes[i]);
        if (square > 0)
            for (int k = 0; k < 3; k++) back[k][i] = axes[i][k] / square;
    }
    Matrix local(back);
    // Chosen so that the node's own world position maps to the local origin.
    local[3] = Vector4(-(back * Vector3(matrix[3])), 1);
    return local;
}

// ---------------------------------------------------------------------------------------------------- tree

std::vector<Node*>& Node::Siblings() const {
    return parent ? parent->children : World::Get().roots;
}

void Node::Renumber(int from) const {
    std::vector<Node*>& siblings = Siblings();
    // Keeps index equal to the position in the sibling list, which Detach uses to erase without a
    // search. Entries before from haven't shifted.
    for (size_t i = from; i < siblings.size(); i++) siblings[i]->index = static_cast<int>(i);
}

// A template's own root stands in no list.
void Node::Attach(Node* newParent) {
    parent = newParent;
    if (!parent && !live) return;
    std::vector<Node*>& siblings = Siblings();
    index = static_cast<int>(siblings.size());
    siblings.push_back(this);
}

void Node::Detach() {
    if (!parent && !live) return;
    std::vector<Node*>& siblings = Siblings();
    siblings.erase(siblings.begin() + index);
    Renumber(index);
    parent = nullptr;
}

void Node::SetParent(Node* value, Keep keep) {
    if (value == parent) return;
    if (value && value->IsBelow(this)) return Log::Error("{} can't stand below itself in {}", Path(), value->Path());
    if (value ? value->live != live : !live) return Log::Error("{} can't move between the scene and a template", Path());

    bool leavesTheEnd = ending && parent && parent->ending && !(value && value->ending);
    if (leavesTheEnd && World::HasEnded(this)) return;

    Place before;
    // Read before Detach, because the world place still depends on the old parent here.
    if (keep == Keep::WorldPlace) before = Settled();
    // Only a root carries the flag, so it is taken from the old root while the way up still
    // exists. A node that becomes a root keeps it; one that gets a parent drops it.
    bool persisted = Root()->persists;
    Detach();
    persists = !value && persisted;
    Attach(value);
    // Without this, Touch would return at once on a stale node, and neither moves nor the moved
    // list would show the change.
    stale = false;  // its place is another one now, whatever it was before
    Touch();
    TellParentChanged();
    if (keep == Keep::WorldPlace) {
        SetPlace(Vector3(before.matrix[3]), before.rotation);
        // Reverses the product of scales in Settle: a world scale of 6 below a parent scaled by 2
        // needs a local 3.
        SetLocalScale(parent ? Divided(before.scale, parent->Scale()) : before.scale);
    }

    bool activeNow = active && (!parent || parent->activeInTree);  // a hook may have moved it on
    if (leavesTheEnd) World::Spare(this);
    if (leavesTheEnd || activeNow != activeInTree) World::Activate(this, activeNow);
}

void Node::TellParentChanged() {
    // Goes by index, since a hook may add components and the growing vector would invalidate
    // iterators.
    for (size_t i = 0; i < components.size(); i++) RunHook(*components[i], &Component::OnParentChanged, "OnParentChanged");
}

Node* Node::Child(int at) const {
    return at >= 0 && at < ChildCount() ? children[at] : nullptr;
}

void Node::SetIndex(int value) {
    if (!parent && !live) return;
    std::vector<Node*>& siblings = Siblings();
    // Among 4 siblings, 9 becomes 3 and -1 becomes 0.
    int to = std::clamp(value, 0, static_cast<int>(siblings.size()) - 1);
    if (to == index) return;
    int from = index;
    siblings.erase(siblings.begin() + from);
    siblings.insert(siblings.begin() + to, this);
    // Everything before the lower of the two positions is unmoved: going from 3 to 1 renumbers
    // from 1 on.
    Renumber(std::min(from, to));
    TellParentChanged();
}

Node* Node::Root() {
    Node* node = this;
    while (node->parent) node = node->parent;
    return node;
}

bool Node::IsBelow(const Node* ancestor) const {
    for (const Node* node = this; node; node = node->parent)
        if (node == ancestor) return true;
    return false;
}

Node* Node::Find(std::string_view path) const {
    const Node* at = this;
    while (at) {
        size_t slash = path.find('/');
        std::string_view wanted = path.substr(0, slash);
        // Takes the first child of that name and never goes back to a later namesake, so "A/B"
        // gives none if the first A has no B.
        auto found = std::ranges::find(at->children, wanted, &Node::name);
        at = found == at->children.end() ? nullptr : *found;
        if (slash == std::string_view::npos) break;
        path.remove_prefix(slash + 1);
    }
    return const_cast<Node*>(at);
}

std::string Node::Path() const {
    std::string path = name;
    for (const Node* node = parent; node; node = node->parent) path.insert(0, node->name + "/");
    return path;
}

// ---------------------------------------------------------------------------------------------------- activity

void Node::SetActive(bool value) {
    if (active == value) return;
    active = value;
    // Below an inactive parent only the flag changes, as the node is inactive in the tree either
    // way.
    if (!parent || parent->activeInTree) World::Activate(this, value);
}

Component* Node::Add(std::string_view typeName) {
    const ComponentType* type = ComponentType::Find(typeName);
    if (type) return Add(*type);
    Log::Error("there is no component type \"{}\" for {}", typeName, Path());
    return nullptr;
}

Component* Node::Add(const ComponentType& type) {
    Component* component = type.make();
    component->type = &type;
    component->node = this;
    components.push_back(component);
    // Runs after type, node and the list are set, so that the hook can already reach its node and
    // find its neighbours through Get.
    if (type.hasFieldsSet) RunHook(*component, &Component::OnFieldsSet, "OnFieldsSet");
    // In a template or on an inactive node the component is only stored, and World isn't told of
    // it here.
    if (live && activeInTree) {
        World::Create(component);
        World::Hook(component);
    }
    return component;
}

}  // namespace engine
