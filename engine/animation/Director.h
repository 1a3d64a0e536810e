// Director: plays a timeline on the nodes below its own, over what state machines and clip players do there. After its
// end the last values stay.
#pragma once

#include <memory>
#include <vector>

#include "engine/animation/Animated.h"
#include "engine/animation/ClipPose.h"
#include "engine/animation/Timeline.h"

namespace engine {

class Director final : public Animated {
public:
    Director() : Animated(Turn::Last) {}

    std::shared_ptr<Timeline> timeline;
    bool playOnEnable = false;
    FIELDS_OF(Animated, timeline, playOnEnable)

    // From the start. Switched off, it stands still, and goes on when it is on again.
    void Play();
    // Seconds; 0 without a timeline.
    double Duration() const { return timeline ? timeline->duration : 0; }

    void OnEnable() override;

private:
    void Advance(float seconds) override;

    std::vector<ClipPose> poses;  // by part of the timeline
    double time = 0;              // seconds
    double calledUntil = 0;       // events up to this time have been called
    bool playing = false;
};

}  // namespace engine
