// Template: a node tree outside the scene, read from a file, to be read like any node and to be copied.
#pragma once

#include <string>

#include "engine/core/Asset.h"
#include "engine/scene/Node.h"

namespace engine {

class Template final : public Asset {
public:
    // Begins with one node of the given name.
    explicit Template(std::string_view name);
    ~Template() override;

    // A copy of a node takes the place of the root and of all below it.
    void ReplaceRoot(const Node& source);

    Node* root;

    std::string KindName() const override { return "Template"; }
};

// Copies a template's node, any node below one, or a live node: name, flags, place, components and stored fields as
// they are now. References inside the tree point into the copy; assets and outside nodes stay shared. The copy is
// complete on return. Copying none gives none and one error line.
//
// Without a parent, or under a parent with the source's local place:
Node* Instantiate(const Node* source, Node* parent = nullptr);
// At a place in the world, with the source's local scale:
Node* Instantiate(const Node* source, const Vector3& position, const Quaternion& rotation, Node* parent = nullptr);

inline Node* Instantiate(const std::shared_ptr<Template>& source, Node* parent = nullptr) {
    return Instantiate(source ? source->root : nullptr, parent);
}
inline Node* Instantiate(const std::shared_ptr<Template>& source, const Vector3& position, const Quaternion& rotation,
                         Node* parent = nullptr) {
    return Instantiate(source ? source->root : nullptr, position, rotation, parent);
}

}  // namespace engine
