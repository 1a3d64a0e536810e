/*
 * Keeps a window of loads under way and takes them strictly from the front, so the results fill
 * without gaps.
 */
#include "game/foundation/jobs/NumberedTemplateLoadJob.h"

#include <fmt/format.h>

#include "game/foundation/FileEndings.h"
#include "game/foundation/ResLoadBase.h"

namespace game {

// The window must be at least 1, since Run reads the front load.
NumberedTemplateLoadJob::NumberedTemplateLoadJob(int window, std::string prefix, std::shared_ptr<Templates> results)
    : window(static_cast<size_t>(window)), Prefix(std::move(prefix)), Results(std::move(results)) {
    Ask();
}

std::string NumberedTemplateLoadJob::NumberText(int position) {
    return fmt::format("{:02}", position + 1);
}

void NumberedTemplateLoadJob::Ask() {
    // With a window of 3 the constructor asks for 01 to 03; after 01 is taken, the next Run asks
    // for 04.
    while (Loads.size() < window)
        Loads.push_back(ResLoadBase::LoadBundleAssetAsync(Prefix + NumberText(Index++), TemplateEnding, 0, 1));
}

JobStatus NumberedTemplateLoadJob::Run(FrameJobScheduler&) {
    Ask();
    if (!Loads.front()->IsDone()) return JobStatus::AsyncLoad;

    std::shared_ptr<Template> loaded = Loads.front()->GetTransform();
    Loads.pop_front();
    if (!loaded) return JobStatus::Done;
    Results->Set(finished++, loaded);
    return JobStatus::CallAgain;
}

}  // namespace game
