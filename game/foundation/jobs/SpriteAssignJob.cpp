/*
 * Waits for a sprite load, then serves the targets that still exist.
 */
#include "game/foundation/jobs/SpriteAssignJob.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "game/foundation/BundleAssetLoad.h"

namespace game {

SpriteAssignJob::SpriteAssignJob(std::shared_ptr<BundleAssetLoad> asyncLoad, Image* image, SpriteRenderer* spriteRenderer,
                                 Node* enableObject)
    : asyncLoad(std::move(asyncLoad)), image(image), spriteRenderer(spriteRenderer), enableObject(enableObject) {}

JobStatus SpriteAssignJob::Run(FrameJobScheduler&) {
    if (asyncLoad && !asyncLoad->IsDone()) return JobStatus::AsyncLoad;
    // Without a load the sprite is null, and the targets are cleared in the first call.
    auto sprite = asyncLoad ? asyncLoad->Get<Sprite>() : nullptr;
    if (image) image->sprite = sprite;
    if (spriteRenderer) spriteRenderer->sprite = sprite;
    // Comes last, so that the object isn't switched on with its old sprite.
    if (enableObject) enableObject->SetActive(true);
    return JobStatus::Done;
}

}  // namespace game
