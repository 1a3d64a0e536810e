// Loads the templates "...01", "...02" and so on, until one is missing.
#pragma once

#include <deque>
#include <memory>
#include <string>

#include "engine/scene/Template.h"
#include "game/foundation/Namespace.h"
#include "game/foundation/jobs/FrameJob.h"
#include "game/foundation/tools/FixedArray.h"

namespace game {

class BundleAssetLoad;

class NumberedTemplateLoadJob final : public FrameJob {
public:
    using Templates = FixedArray<std::shared_ptr<Template>>;

    // `window`: how many are asked for at once, the first ones before it is the job's turn. "...01" goes to position 0 of the
    // results.
    NumberedTemplateLoadJob(int window, std::string prefix, std::shared_ptr<Templates> results);
    JobStatus Run(FrameJobScheduler& scheduler) override;

    // The number of a file, from the position: "01" for 0.
    static std::string NumberText(int position);

private:
    void Ask();

    size_t window;
    std::string Prefix;
    std::deque<std::shared_ptr<BundleAssetLoad>> Loads;
    std::shared_ptr<Templates> Results;
    int finished = 0;  // so many positions are filled
};

}  // namespace game
