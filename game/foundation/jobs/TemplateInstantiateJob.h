// Makes one object of a template, as soon as that is loaded, unless its parent has been destroyed by then.
#pragma once

#include <functional>
#include <memory>

#include "engine/scene/Template.h"
#include "game/foundation/Namespace.h"
#include "game/foundation/jobs/FrameJob.h"

namespace game {

class BundleAssetLoad;

class TemplateInstantiateJob final : public FrameJob {
public:
    // With `localPosition`, position and rotation are those below the parent, else those in the world; then the scale is one
    // in the world too.
    TemplateInstantiateJob(std::shared_ptr<BundleAssetLoad> asyncLoad, std::shared_ptr<Template> source, Node* parent,
                           bool localPosition, bool useTemplateScale, const Vector3& position, const Vector3& scale,
                           const Quaternion& rotation);
    static std::shared_ptr<TemplateInstantiateJob> Create(std::shared_ptr<BundleAssetLoad> load, Node* parent,
                                                          bool useTemplateScale, bool localPosition, const Vector3& position,
                                                          const Quaternion& rotation, const Vector3& scale);
    JobStatus Run(FrameJobScheduler& scheduler) override;

    Ref<Node> instance;                                   // none before, and when nothing could be made
    std::function<void(TemplateInstantiateJob&)> onDone;  // also when nothing could be made

private:
    Node* Make();

    std::shared_ptr<BundleAssetLoad> asyncLoad;  // none: the template is there
    std::shared_ptr<Template> source;
    Ref<Node> parent;
    bool hasParent, localPosition, useTemplateScale;
    Vector3 position, scale;
    Quaternion rotation;
};

}  // namespace game
