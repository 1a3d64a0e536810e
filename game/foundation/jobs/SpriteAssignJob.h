// Gives a sprite to an image, a sprite renderer or both as soon as it is loaded. A missing one is none.
#pragma once

#include <memory>

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"
#include "game/foundation/jobs/FrameJob.h"

namespace engine {
class Image;
class SpriteRenderer;
}  // namespace engine

namespace game {

class BundleAssetLoad;

class SpriteAssignJob final : public FrameJob {
public:
    // The object, if any, is switched on then.
    SpriteAssignJob(std::shared_ptr<BundleAssetLoad> asyncLoad, Image* image, SpriteRenderer* spriteRenderer = nullptr,
                    Node* enableObject = nullptr);
    JobStatus Run(FrameJobScheduler& scheduler) override;

private:
    std::shared_ptr<BundleAssetLoad> asyncLoad;
    Ref<Image> image;
    Ref<SpriteRenderer> spriteRenderer;
    Ref<Node> enableObject;
};

}  // namespace game
