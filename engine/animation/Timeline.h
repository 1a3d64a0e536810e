// Timeline: clips, values and calls of a whole scene below one node, laid out over time. A Director plays it.
//
//     { "type": "Timeline", "duration": 9,
//       "clips": [ { "node": "Grendo", "clip": "Models/grendo.glb#Wave", "start": 1.5 } ],
//       "tracks": [ { "node": "Confetti", "value": "active", "keys": [[0, 0], [4, 1]] } ],
//       "events": [ { "time": 4, "node": "Confetti", "call": "Play" } ] }
//
// A sound is such a call to a node with a sound source.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"

namespace engine {

class Timeline final : public Asset {
public:
    struct Part {
        std::string node;  // on which the clip plays
        std::shared_ptr<AnimationClip> clip;
        double start = 0;
        double length = 0;  // if not given, the clip's own
        bool loop = false;  // for a longer length
        FIELDS(node, clip, start, length, loop)
    };

    double duration = 0;  // seconds; if not given, until the end of the last clip, key or event
    std::vector<Part> clips;
    std::vector<AnimationTrack> tracks;
    std::vector<AnimationEvent> events;
    FIELDS(duration, clips, tracks, events)

    std::string KindName() const override { return "Timeline"; }
    // Call it for timelines that are made by code.
    void OnRead() override;

    // What is played, later ones over earlier ones: the clips by start, then the tracks and events as a clip of their own.
    const std::vector<Part>& Parts() const { return parts; }

private:
    std::vector<Part> parts;
};

}  // namespace engine
