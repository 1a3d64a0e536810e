// RunnerView: how the views of the run go along with the running runner: they rise with his jumps and stunts, widen with his
// speed, and show the wind when he is fast.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class BasicRunnerController;
class EffectPlayer;

class RunnerView {
public:
    explicit RunnerView(const BasicRunnerController& mode) : mode(mode) {}

    void GoAlong();      // late in each frame
    void FollowStunt();  // up and down with him, from where it is
    void FollowRun();    // as always; not while he takes off for a stunt
    void LookFromLow();  // until FollowRun
    void Leave();        // to another mode
    void Reset();        // as at the start

private:
    void GoUpAndDown();
    void ClearView();  // of what hides who sits behind it
    void Widen(float degrees);
    void GoAside();
    void ShowWind(bool show);

    const BasicRunnerController& mode;  // whose part it is
    float height = 0;                   // over the ground; the runner is higher
    float widened = 0;                  // degrees
    float aside = 0;                    // from the middle of the track
    Ref<EffectPlayer> wind;
};

}  // namespace game
