// RunnerView: how the views of the run go along with him: they rise with his jumps, widen with his speed, and show the wind when
// he is fast. Part of BasicRunnerController.
#pragma once

#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

class BasicRunnerController;
class EffectPlayer;

class RunnerView {
protected:
    void TakeOverView();    // from where it is
    void FollowWithView();  // late in each frame
    void LeaveView();       // to another mode
    void ResetView();       // as at the start

private:
    BasicRunnerController& Controller();
    void GoUpAndDown();
    void ClearView();  // of what hides who sits behind it
    void Widen(float degrees);
    void GoAside();
    void ShowWind(bool show);

    float height = 0;   // over the ground; the runner is higher
    float widened = 0;  // degrees
    float aside = 0;    // from the middle of the track
    Ref<EffectPlayer> wind;
};

}  // namespace game
