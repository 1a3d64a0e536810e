#pragma once

namespace game {

class CommonTool {
public:
    // Whether this build is for markets outside of mainland China.
    static bool IsSeaApp();
};

}  // namespace game
