/*
 * Makes one node from a template that comes either from a load or straight from the constructor.
 * Run waits for the load and checks the parent, and Make does the placing. onDone runs in either
 * outcome, so its receiver looks at `instance` to learn whether there is a node.
 */
#include "game/foundation/jobs/TemplateInstantiateJob.h"

#include "game/foundation/BundleAssetLoad.h"

namespace game {

TemplateInstantiateJob::TemplateInstantiateJob(std::shared_ptr<BundleAssetLoad> asyncLoad, std::shared_ptr<Template> source,
                                               Node* parent, bool localPosition, bool useTemplateScale, const Vector3& position,
                                               const Vector3& scale, const Quaternion& rotation)
    : asyncLoad(std::move(asyncLoad)),
      source(std::move(source)),
      parent(parent),
      hasParent(parent != nullptr),
      localPosition(localPosition),
      useTemplateScale(useTemplateScale),
      position(position),
      scale(scale),
      rotation(rotation) {}

// The order differs from the constructor's: useTemplateScale comes before localPosition here, and
// rotation before scale. The compiler won't notice two swapped bools.
std::shared_ptr<TemplateInstantiateJob> TemplateInstantiateJob::Create(std::shared_ptr<BundleAssetLoad> load, Node* parent,
                                                                       bool useTemplateScale, bool localPosition,
                                                                       const Vector3& position, const Quaternion& rotation,
                                                                       const Vector3& scale) {
    return std::make_shared<TemplateInstantiateJob>(std::move(load), nullptr, parent, localPosition, useTemplateScale, position,
                                                    scale, rotation);
}

JobStatus TemplateInstantiateJob::Run(FrameJobScheduler&) {
    if (asyncLoad) {
        if (!asyncLoad->IsDone()) return JobStatus::AsyncLoad;
        // The load's result replaces a template passed to the constructor, even when it is null.
        source = asyncLoad->GetTransform();
    }
    if (source && (parent || !hasParent)) instance = Make();
    if (onDone) onDone(*this);
    return JobStatus::Done;
}

Node* TemplateInstantiateJob::Make() {
    // Overwrites the scale given by the caller.
    if (useTemplateScale) scale = source->root->LocalScale();
    if (localPosition) {
        Node* made = Instantiate(source, parent.Get());
        made->SetLocalPosition(position);
        made->SetLocalRotation(rotation);
        made->SetLocalScale(scale);
        return made;
    }
    Node* made = Instantiate(source, position, rotation, parent.Get());
    // The wanted world scale is divided by the parent's: 3 below a parent of scale 2 becomes 1.5
    // locally.
    made->SetLocalScale(parent ? Divided(scale, parent->Scale()) : scale);
    return made;
}

}  // namespace game
