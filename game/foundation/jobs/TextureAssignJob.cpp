/*
 * Waits for a texture load, hands the result to a material property and then switches an object
 * on.
 */
#include "game/foundation/jobs/TextureAssignJob.h"

#include "engine/graphics/Material.h"
#include "engine/graphics/Texture.h"
#include "game/foundation/BundleAssetLoad.h"
#include "game/foundation/ResLoadBase.h"

namespace game {

TextureAssignJob::TextureAssignJob(std::shared_ptr<BundleAssetLoad> asyncLoad, std::shared_ptr<Material> targetMaterial,
                                   PropertyId textureNameId, Node* enableObject)
    : asyncLoad(std::move(asyncLoad)),
      targetMaterial(std::move(targetMaterial)),
      textureNameId(textureNameId),
      enableObject(enableObject) {}

JobStatus TextureAssignJob::Run(FrameJobScheduler&) {
    if (asyncLoad && !asyncLoad->IsDone()) return JobStatus::AsyncLoad;
    // Without a load this sets null and so clears the property.
    if (targetMaterial) targetMaterial->SetTexture(textureNameId, asyncLoad ? asyncLoad->Get<Texture>() : nullptr);
    // Must follow Get, so that the texture is fetched before mainmenuRes forgets its path. It
    // happens without a material too.
    if (asyncLoad) ResLoadBase::mainmenuRes->Forget(asyncLoad->path);
    if (enableObject) enableObject->SetActive(true);
    return JobStatus::Done;
}

}  // namespace game
