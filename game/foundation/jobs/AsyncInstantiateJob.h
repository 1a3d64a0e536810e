// Makes one object of a template below a parent, as soon as that is loaded, and hands it over.
#pragma once

#include <functional>
#include <memory>

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"
#include "game/foundation/jobs/FrameJob.h"

namespace game {

class BundleAssetLoad;

class AsyncInstantiateJob final : public FrameJob {
public:
    // Not called when there is no template, or when the parent has been destroyed.
    using OnInstantiated = std::function<void(Node*)>;

    AsyncInstantiateJob(std::shared_ptr<BundleAssetLoad> asyncLoad, Node* parentObject, OnInstantiated onInstantiated)
        : AsyncInstantiateJob(std::move(asyncLoad), parentObject, Vector3(1), std::move(onInstantiated)) {}
    AsyncInstantiateJob(std::shared_ptr<BundleAssetLoad> asyncLoad, Node* parentObject, const Vector3& localScale,
                        OnInstantiated onInstantiated);
    JobStatus Run(FrameJobScheduler& scheduler) override;

private:
    std::shared_ptr<BundleAssetLoad> asyncLoad;
    Ref<Node> parentObject;
    bool hasParent;
    Vector3 localScale;
    OnInstantiated onInstantiated;
};

}  // namespace game
