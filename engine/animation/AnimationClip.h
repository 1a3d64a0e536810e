// AnimationClip: poses of the nodes below a node over time, and the calls that go with them.
//
// Clips of models lie in their files: "Models/runner.glb#Run". Others are written by hand:
//
//     { "type": "AnimationClip",
//       "tracks": [
//         { "node": "Star", "value": "scale", "keys": [[0, 0], [0.2, 1.2], [0.3, 1]] },
//         { "node": "Star/Glow", "value": "Image.color.a", "between": "Linear", "keys": [[0, 0], [0.3, 1]] } ],
//       "events": [ { "time": 0.3, "call": "AnimationFinished" } ] }
//
// A clip writes only what it has tracks for; all else stays free for code.
#pragma once

#include <cmath>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Enum.h"
#include "engine/core/Fields.h"
#include "engine/core/JsonValue.h"
#include "engine/core/Math.h"

namespace engine {

class Node;
struct ModelClip;

// How a value goes from key to key. Smooth: slowly in and out of both ends and of each turning point, and never beyond
// the keys.
ENGINE_ENUM(Between, uint8_t, Smooth, Linear, Step)

// One animated value.
struct AnimationTrack {
    std::string node;   // path below the player's node; empty: that node itself
    std::string value;  // position, rotation (degrees), scale, active, or a stored field of a component: "Image.color";
                        // or one part: "position.x", "Image.color.a"; with "rotation.z" the other angles are 0
    Between between = Between::Smooth;
    std::vector<std::vector<float>> keys;  // each a time in seconds and the value's parts; a scale may have one for all
    FIELDS(node, value, between, keys)
};

// Calls a registered operation of the first component on the node that has it.
struct AnimationEvent {
    float time = 0;    // seconds
    std::string node;  // path below the player's node; empty: that node itself
    std::string call;
    JsonValue argument;  // a number or a text
    FIELDS(time, node, call, argument)
};

// What animation sets off beside its poses. It waits until all nodes are posed, for it may change or end who plays.
using AnimationCalls = std::vector<std::function<void()>>;

class AnimationClip final : public Asset {
public:
    float length = 0;  // seconds; if not given, until the last key or event
    float frameRate = 60;
    bool loop = false;
    std::vector<AnimationTrack> tracks;
    std::vector<AnimationEvent> events;
    FIELDS(length, frameRate, loop, tracks, events)

    std::string KindName() const override { return "AnimationClip"; }
    // Makes the tracks ready for use: call it once for a clip that is made by code.
    void OnRead() override;
    static std::shared_ptr<AnimationClip> FromModel(ModelClip model);

    // Seconds since the start as a time within the clip: a loop begins anew, another clip stays at its end.
    double Wrap(double seconds, bool loops) const;
    // Adds the calls of the events after `from` up to `to`, both in seconds since the start, for a player on this node.
    // Begin with JustBefore the first pose's time.
    void Pass(double from, double to, bool loops, Node* node, AnimationCalls& calls) const;
    static double JustBefore(double seconds) { return std::nextafter(seconds, -1.0); }

private:
    friend class ClipPose;
    enum class Goal : uint8_t { Position, Rotation, Angles, Scale, Active, Field };

    // A track in the form in which it is played.
    struct Channel {
        Goal goal;
        Between between;
        int8_t part = -1;             // of a position or scale, -1: all
        uint16_t node;                // index into `nodes`
        uint16_t times;               // index into `times`
        std::string field;            // "Image.color.a"
        std::vector<Vector4> values;  // by key
        std::vector<Vector4> slopes;  // where it is smooth, for each key the one before it and the one behind
    };
    // Throws a std::runtime_error that says what is wrong with it.
    void Add(const AnimationTrack& track);
    void AddSlopes(Channel& channel) const;

    std::vector<std::string> nodes;         // paths, each once
    std::vector<std::vector<float>> times;  // of keys, each list once
    std::vector<Channel> channels;
    mutable bool toldLeadsNowhere = false;
};

}  // namespace engine
