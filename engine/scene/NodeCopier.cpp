/*
 * Copies node trees in two passes. Each Copy builds the nodes and components of one tree and
 * writes every source down with its copy. Finish then swaps references to sources for references
 * to their copies, and activates the new trees last, so that create and enable hooks see the final
 * references. It has to come after the last Copy, since a reference into a tree that is not copied
 * yet finds no pair.
 */
#include "engine/scene/NodeCopier.h"

#include "engine/scene/WorldState.h"

namespace engine {

Node* NodeCopier::Copy(const Node* source) {
    // An empty slot for the top of this tree. CopyBelow fills it with the first node it makes,
    // because the walk over the children compares against it before Copy returns.
    tops.push_back(nullptr);
    Node* copy = CopyBelow(source, parent);
    // OnFieldsSet runs before Finish, so references between the trees still lead to the sources
    // here.
    for (Component* component : watchful) RunHook(*component, &Component::OnFieldsSet, "OnFieldsSet");
    watchful.clear();
    return copy;
}

void NodeCopier::Note(const Object* source, Object* copy) {
    // The index stays in the source after this copier is gone, so it is only a hint. Redirect
    // checks it against the pair.
    source->copyIndex = static_cast<uint32_t>(pairs.size());
    pairs.push_back({source, copy});
}

Node* NodeCopier::CopyBelow(const Node* source, Node* newParent) {
    auto* copy = new Node(source->name);
    if (!tops.back()) tops.back() = copy;
    copy->tag = source->tag;
    copy->layer = source->layer;
    copy->active = source->active;
    // Asks the parent of the whole copy, not `newParent`, so the tree is live as a whole or not at
    // all.
    copy->live = !parent || parent->live;
    copy->localPosition = source->localPosition;
    copy->localRotation = source->localRotation;
    copy->localScale = source->localScale;
    copy->Attach(newParent);
    Note(source, copy);

    copy->components.reserve(source->components.size());
    for (const Component* component : source->components) {
        const ComponentType& type = *component->type;
        Component* made = type.copy(*component);
        made->type = &type;
        made->node = copy;
        made->enabled = component->enabled;
        copy->components.push_back(made);
        Note(component, made);
        if (type.HoldsSharedRecords()) CopyRecord(type.FieldsOf(*made), type.FieldsOf(*component), type.Fields());
        if (type.HoldsReferences()) referring.push_back(made);
        if (type.hasFieldsSet) watchful.push_back(made);
    }
    copy->children.reserve(source->children.size());
    for (size_t i = 0; i < source->children.size(); i++) {
        // A node may be copied into its own tree; then the copy is no part of the source.
        if (source->children[i] != tops.back()) CopyBelow(source->children[i], copy);
    }
    return copy;
}

void NodeCopier::Redirect(void* value, const ValueType& type) {
    switch (type.kind) {
        case ValueKind::ObjectRef: {
            const Object* target = type.object(value);
            if (!target || target->copyIndex >= pairs.size()) return;
            const Pair& pair = pairs[target->copyIndex];
            // An outside object may carry index 3 from an earlier copier, while pairs[3] here
            // belongs to another source. Then the reference stays as it is.
            if (pair.source == target) type.setObject(value, pair.copy);
            break;
        }
        case ValueKind::Record:
            Redirect(value, type.record());
            break;
        case ValueKind::SharedRecord:
            // The record is changed in place, so whoever shares it sees the new references.
            if (std::shared_ptr<void> record = type.shared(value)) Redirect(record.get(), type.record());
            break;
        case ValueKind::Array:
            for (size_t i = 0, count = type.count(value); i < count; i++) Redirect(type.at(value, i), type.element());
            break;
        default:
            break;
    }
}

void NodeCopier::Redirect(void* record, const RecordType& type) {
    for (const FieldType& field : type.fields) Redirect(field.In(record), *field.type);
}

void NodeCopier::Finish() {
    for (Component* component : referring) Redirect(component->type->FieldsOf(*component), component->type->Fields());
    for (Node* top : tops)
        if (top->active && (!parent || parent->activeInTree)) World::Activate(top, true);
}

}  // namespace engine
