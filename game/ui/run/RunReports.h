// RunReports: what the publisher learns about the beginning and the end of runs.
#pragma once

#include <string>

namespace game {

class RunReports {
public:
    // `scene`: how it has ended. The clock of the run stops.
    static void LevelEnd(const std::string& scene);
    // The next run starts from the end of this one.
    static void LevelStart(bool isEndless);
};

}  // namespace game
