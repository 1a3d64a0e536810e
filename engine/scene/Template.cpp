/*
 * Owns the node tree of a template, and copies trees for everyone else through NodeCopier.
 */
#include "engine/scene/Template.h"

#include <utility>

#include "engine/core/Log.h"
#include "engine/scene/NodeCopier.h"
#include "engine/scene/World.h"

namespace engine {

Template::Template(std::string_view rootName) : root(new Node(rootName)) {
    name = rootName;
    // NodeCopier::Finish activates a copy only below a parent that is active in its tree, and
    // ReplaceRoot copies below this root.
    root->activeInTree = true;
}

Template::~Template() {
    DestroyNow(root);
}

void Template::ReplaceRoot(const Node& source) {
    // Below the old root the copy takes over its `live` flag. It has to leave before that root is
    // destroyed with all its children.
    Node* copy = Instantiate(&source, root);
    copy->Detach();
    DestroyNow(std::exchange(root, copy));
}

namespace {

// None and a line in the log when there is nothing to copy.
bool CanCopy(const Node* source) {
    if (!source) Log::Error("there is no node or template to copy");
    return source;
}

}  // namespace

Node* Instantiate(const Node* source, Node* parent) {
    if (!CanCopy(source)) return nullptr;
    NodeCopier copier(parent);
    Node* copy = copier.Copy(source);
    copier.Finish();
    return copy;
}

Node* Instantiate(const Node* source, const Vector3& position, const Quaternion& rotation, Node* parent) {
    if (!CanCopy(source)) return nullptr;
    NodeCopier copier(parent);
    Node* copy = copier.Copy(source);
    // Placed before Finish, so that the first hooks already find the node where it belongs.
    copy->SetPlace(position, rotation);
    copier.Finish();
    return copy;
}

}  // namespace engine
