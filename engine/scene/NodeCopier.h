// Copies one or several node trees whose references to each other point into the copies afterwards.
#pragma once

#include <vector>

#include "engine/scene/Node.h"

namespace engine {

class NodeCopier {
public:
    // The copies belong to the scene, or to the template that the parent is in.
    explicit NodeCopier(Node* parent) : parent(parent) {}

    // Complete but for its references and its activity.
    Node* Copy(const Node* source);
    // Sets the references, then brings all copies to life.
    void Finish();

private:
    Node* CopyBelow(const Node* source, Node* newParent);
    void Note(const Object* source, Object* copy);
    void Redirect(void* value, const ValueType& type);
    void Redirect(void* record, const RecordType& type);

    struct Pair {
        const Object* source;
        Object* copy;
    };
    Node* parent;
    std::vector<Node*> tops;
    std::vector<Pair> pairs;
    std::vector<Component*> referring;
    std::vector<Component*> watchful;  // those that want to hear that their fields are set
};

}  // namespace engine
