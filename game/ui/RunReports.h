// RunReports: what the publisher learns about the beginning and the end of runs.
#pragma once

#include <string>

namespace game {

class RunReports {
public:
    // `scene`: how it has ended. The clock of the run stops.
    static void LevelEnd(const std::string& scene);
    // `scene`: from where the next one is started.
    static void LevelStart(const std::string& scene, bool isEndless);
};

}  // namespace game
