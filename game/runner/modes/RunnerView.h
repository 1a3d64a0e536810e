// RunnerView: how the views of the run go along with him: they rise with his jumps, and widen with his speed. Part of
// BasicRunnerController.
#pragma once

#include "game/foundation/Namespace.h"

namespace game {

class BasicRunnerController;

class RunnerView {
protected:
    void FollowWithView();  // late in each frame
    void ResetView();       // as wide as at the start

private:
    BasicRunnerController& Controller();
    void Widen(float degrees);

    float height = 0;   // over the ground; the runner is higher
    float widened = 0;  // degrees
};

}  // namespace game
