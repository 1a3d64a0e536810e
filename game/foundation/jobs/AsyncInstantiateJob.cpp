/*
 * Polls a load and, once it is done, instantiates its template, scales the new node and passes it
 * to the callback.
 */
#include "game/foundation/jobs/AsyncInstantiateJob.h"

#include "game/foundation/BundleAssetLoad.h"

namespace game {

AsyncInstantiateJob::AsyncInstantiateJob(std::shared_ptr<BundleAssetLoad> asyncLoad, Node* parentObject,
                                         const Vector3& localScale, OnInstantiated onInstantiated)
    : asyncLoad(std::move(asyncLoad)),
      parentObject(parentObject),
      hasParent(parentObject != nullptr),
      localScale(localScale),
      onInstantiated(std::move(onInstantiated)) {}

JobStatus AsyncInstantiateJob::Run(FrameJobScheduler&) {
    if (!asyncLoad) return JobStatus::Done;
    if (!asyncLoad->IsDone()) return JobStatus::AsyncLoad;
    std::shared_ptr<Template> source = asyncLoad->GetTransform();
    // `hasParent` tells a parent that was never given from one destroyed during the wait; without
    // it the object would be made with no parent.
    if (!source || (hasParent && !parentObject)) return JobStatus::Done;
    Node* made = Instantiate(source, parentObject.Get());
    made->SetLocalScale(localScale);
    if (onInstantiated) onInstantiated(made);
    return JobStatus::Done;
}

}  // namespace game
