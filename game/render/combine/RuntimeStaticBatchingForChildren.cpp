/*
 * Picks nodes among the children, puts their enabled renderers into one request and queues it.
 */
#include "game/render/combine/RuntimeStaticBatchingForChildren.h"

#include "game/render/combine/RuntimeStaticBatchGroup.h"

namespace game {

namespace {

Node* FirstOf(Node* child) {
    return child->ChildCount() > 0 ? child->Child(0) : child;
}

}  // namespace

void RuntimeStaticBatchingForChildren::StaticBatchObjects() {
    std::vector<Node*> objects;
    for (Node* child : node->Children()) objects.push_back(FirstOf(child));
    Batch(objects);
}

void RuntimeStaticBatchingForChildren::StaticBatchObjectsAdvanced() {
    std::vector<Node*> objects;
    for (Node* child : node->Children()) {
        const auto* named = child->Get<RuntimeStaticBatchGroup>();
        if (!named) objects.push_back(FirstOf(child));
        // A child whose component names no objects adds nothing; its first child does not step in.
        for (const auto& group : named ? named->groups : std::vector<RuntimeStaticBatchGroup::StaticBatchGroup>())
            for (const Ref<Node>& object : group.objects)
                if (object) objects.push_back(object.Get());
    }
    Batch(objects);
}

void RuntimeStaticBatchingForChildren::Batch(const std::vector<Node*>& objects) {
    auto request = std::make_shared<CombineRequest>(node);
    // Takes the renderer on the object itself, not those below it. They must be added here, before
    // the request is queued, because HandleMeshRenderer adds none in this class.
    for (const Node* object : objects)
        if (auto* renderer = object->Get<MeshRenderer>(); renderer && renderer->IsEnabled()) request->AddRenderer(*renderer);
    CombineMeshes(request);
}

}  // namespace game
