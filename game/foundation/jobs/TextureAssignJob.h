// Gives a texture to a material as soon as it is loaded. A missing one is none.
#pragma once

#include <memory>

#include "engine/graphics/ShaderValues.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"
#include "game/foundation/jobs/FrameJob.h"

namespace engine {
class Material;
}

namespace game {

class BundleAssetLoad;

class TextureAssignJob final : public FrameJob {
public:
    // The object, if any, is switched on then. So it is without a material.
    TextureAssignJob(std::shared_ptr<BundleAssetLoad> asyncLoad, std::shared_ptr<Material> targetMaterial,
                     PropertyId textureNameId, Node* enableObject);
    JobStatus Run(FrameJobScheduler& scheduler) override;

private:
    std::shared_ptr<BundleAssetLoad> asyncLoad;
    std::shared_ptr<Material> targetMaterial;
    PropertyId textureNameId;
    Ref<Node> enableObject;
};

}  // namespace game
