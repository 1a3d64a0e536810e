/*
 * Wraps the loading picture, the image and its node in a job for the shared frame queue; without
 * an image nothing is queued.
 */
#include "game/ui/ShowWhenLoaded.h"

#include "game/foundation/ResLoadBase.h"
#include "game/foundation/jobs/FrameJobScheduler.h"
#include "game/foundation/jobs/SpriteAssignJob.h"

namespace game {

void ShowWhenLoaded(const Ref<Image>& image, std::shared_ptr<BundleAssetLoad> picture) {
    if (!image) return;
    auto job = std::make_shared<SpriteAssignJob>(std::move(picture), image.Get(), nullptr, image->node);
    ResLoadBase::_instance->myJobQueue->AddJob(std::move(job));
}

}  // namespace game
