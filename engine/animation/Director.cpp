/*
 * Moves one clock over the parts of a timeline and writes each part that has begun, in list order,
 * so that later parts win on shared nodes.
 */
#include "engine/animation/Director.h"

#include <algorithm>

#include "engine/scene/Node.h"

namespace engine {

void Director::Play() {
    poses.clear();
    time = 0;
    calledUntil = AnimationClip::JustBefore(0);
    playing = timeline != nullptr;
    AskForPose();
}

void Director::OnEnable() {
    Animated::OnEnable();
    if (playOnEnable) Play();
}

void Director::Advance(float seconds) {
    if (!playing) return;
    time = std::min(time + seconds, Duration());
    const std::vector<Timeline::Part>& parts = timeline->Parts();
    poses.resize(parts.size());
    for (size_t i = 0; i < parts.size(); i++) {
        const Timeline::Part& part = parts[i];
        if (time < part.start) continue;
        Node* target = part.node.empty() ? node : node->Find(part.node);
        if (!target) continue;
        if (poses[i].Clip() != part.clip) poses[i].Bind(part.clip, *target);
        // A part that is over is held at its end and written again until the timeline ends.
        double at = std::min(time - part.start, part.length);
        bool loops = part.loop || part.clip->loop;
        // In the part's own time: a step from 1.9 to 2.1 takes a part that starts at 2 from -0.1
        // to 0.1, past its event at 0.
        part.clip->Pass(calledUntil - part.start, at, loops, target, calls);
        poses[i].Write(part.clip->Wrap(at, loops), 1, calls);
    }
    calledUntil = time;
    if (time >= Duration()) playing = false;
    MakeCalls();
}

}  // namespace engine
