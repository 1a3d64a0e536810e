/*
 * Turns clips, written by hand or taken from models, into channels that share lists of node paths
 * and key times, and finds which events a span of play passes. OnRead builds the channels from the
 * tracks, then settles the length, and only then computes slopes, since closing a loop depends on
 * that length. FromModel fills the same kind of channels directly, with the slopes that cubic keys
 * bring along. During play, Wrap turns running time into time within the clip, and Pass queues the
 * events as calls that run later.
 */
#include "engine/animation/AnimationClip.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/graphics/ModelClip.h"
#include "engine/scene/Calls.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

// Gives the index of an equal entry, or adds one at the end, so channels with equal paths or key
// times share an entry. The index has 16 bits, which limits a list to 65536 entries.
template <class T>
uint16_t IndexIn(std::vector<T>& all, const T& one) {
    auto found = std::ranges::find(all, one);
    if (found == all.end()) found = all.insert(found, one);
    return static_cast<uint16_t>(found - all.begin());
}

// Runs some time after Pass queued it, so the player may be gone by then, and the event is
// dropped. An argument that isn't an int gives eventId 0; its text is passed on either way.
void Call(const AnimationEvent& event, const Ref<Node>& player) {
    if (!player) return;
    Node* node = event.node.empty() ? player.Get() : player->Find(event.node);
    if (!node) return Log::Error("{} has no {} to call {} on", player->Path(), event.node, event.call);
    auto taker =
        std::ranges::find_if(node->Components(), [&](const Component* one) { return one->Type().HasOperation(event.call); });
    if (taker == node->Components().end()) return Log::Error("nobody on {} has an operation {}", node->Path(), event.call);

    const int* number = event.argument.As<int>();
    CallByName(*taker, event.call, {.text = event.argument.Text(), .eventId = number ? *number : 0, .node = player});
}

}  // namespace

void AnimationClip::OnRead() {
    for (const AnimationTrack& track : tracks) {
        // A bad track is logged and left out, and the others still play.
        try {
            Add(track);
        } catch (const std::exception& exception) {
            Log::Error("{}: {} of \"{}\": {}", Path(), track.value, track.node, exception.what());
        }
    }
    // Stable, so events of the same time are called in the order in which they were written.
    std::ranges::stable_sort(events, {}, &AnimationEvent::time);
    if (length <= 0) {
        for (const auto& list : times) length = std::max(length, list.back());
        if (!events.empty()) length = std::max(length, events.back().time);
    }
    // With a given length of 1, an event at 1.5 moves to 1 and is called at the end instead of
    // being lost.
    for (AnimationEvent& event : events) event.time = std::clamp(event.time, 0.0f, length);
    for (Channel& channel : channels)
        if (channel.between == Between::Smooth) AddSlopes(channel);
}

std::shared_ptr<AnimationClip> AnimationClip::FromModel(ModelClip model) {
    auto clip = std::make_shared<AnimationClip>();
    clip->name = model.name;
    clip->length = model.length;
    for (ModelClip::Channel& from : model.channels) {
        bool isCubic = from.between == ModelClip::Between::Cubic;
        Channel channel{.goal = from.target == ModelClip::Target::Position   ? Goal::Position
                                : from.target == ModelClip::Target::Rotation ? Goal::Rotation
                                                                             : Goal::Scale,
                        .between = isCubic                                      ? Between::Smooth
                                   : from.between == ModelClip::Between::Linear ? Between::Linear
                                                                                : Between::Step};
        // Cubic keys come as three values each: slope in, value, slope out. Starting at the middle
        // one and stepping by three, six values give the keys at 1 and 4.
        for (size_t i = isCubic ? 1 : 0; i < from.values.size(); i += isCubic ? 3 : 1) {
            channel.values.push_back(from.values[i]);
            if (isCubic) channel.slopes.insert(channel.slopes.end(), {from.values[i - 1], from.values[i + 1]});
        }
        // Values and times are paired by index, so a channel whose counts differ is skipped.
        if (channel.values.empty() || channel.values.size() != from.times.size()) continue;
        // Models come with keys for each picture, also of bones that never move.
        bool moves = isCubic || std::ranges::any_of(channel.values, [&](const Vector4& value) {
                         return glm::distance(value, channel.values[0]) > 1e-6f;
                     });
        // One key is enough for a value that stays. Cubic channels keep all of theirs, for slopes
        // can bend the curve between equal keys.
        if (!moves) channel.values.resize(1), from.times.resize(1);
        channel.node = IndexIn(clip->nodes, from.path);
        channel.times = IndexIn(clip->times, from.times);
        clip->channels.push_back(std::move(channel));
    }
    return clip;
}

// Every check comes before the first IndexIn, so a track that throws leaves no entry behind.
void AnimationClip::Add(const AnimationTrack& track) {
    Channel channel{.goal = Goal::Field, .between = track.between};
    std::string_view value = track.value, letter;
    // Split at the first dot: "position.x" gives "position" and "x", "Image.color.a" gives "Image"
    // and "color.a".
    if (size_t dot = value.find('.'); dot != std::string_view::npos) letter = value.substr(dot + 1), value = value.substr(0, dot);
    if (value == "position") channel.goal = Goal::Position;
    if (value == "rotation") channel.goal = Goal::Angles;
    if (value == "scale") channel.goal = Goal::Scale;
    if (value == "active") channel.goal = Goal::Active;

    size_t least = 1, most = 4;
    if (channel.goal == Goal::Field) {
        if (letter.empty()) throw std::runtime_error("there is no such value");
        channel.field = track.value;
    } else if (!letter.empty()) {
        constexpr std::string_view letters = "xyz";
        if (channel.goal == Goal::Active || letter.size() != 1 || letters.find(letter) == std::string_view::npos)
            throw std::runtime_error("there is no such part");
        channel.part = static_cast<int8_t>(letters.find(letter));
        most = 1;
    } else {
        most = channel.goal == Goal::Active ? 1 : 3;
        least = channel.goal == Goal::Scale ? 1 : most;
    }

    if (track.keys.empty()) throw std::runtime_error("there are no keys");
    std::vector<float> keyTimes;
    for (const std::vector<float>& key : track.keys) {
        // An empty key counts as no parts and is refused by the first test, so the size of keys[0]
        // is at least 2 when the last test subtracts from it.
        size_t parts = key.empty() ? 0 : key.size() - 1;
        if (parts < least || parts > most || parts != track.keys[0].size() - 1)
            throw std::runtime_error("a key has the wrong number of parts");
        // AddSlopes divides by the time between keys, so two keys may not share a time.
        if (!keyTimes.empty() && key[0] <= keyTimes.back()) throw std::runtime_error("the keys don't go forward in time");
        keyTimes.push_back(key[0]);
        Vector4 parted{0};
        for (size_t i = 0; i < parts; i++) parted[static_cast<int>(i)] = key[i + 1];
        if (channel.goal == Goal::Scale && parts == 1 && channel.part < 0) parted = Vector4(key[1]);
        // A single angle is read into x and moves to its own axis: "rotation.z" with 90 becomes
        // (0, 0, 90). A single part of a position or scale stays in x, and `part` tells the axis.
        if (channel.goal == Goal::Angles && channel.part > 0) std::swap(parted.x, parted[channel.part]);
        channel.values.push_back(parted);
    }
    if (channel.goal == Goal::Active) channel.between = Between::Step;
    channel.node = IndexIn(nodes, track.node);
    channel.times = IndexIn(times, keyTimes);
    channels.push_back(std::move(channel));
}

// At a key the slope is the harmonic mean of the ways before and behind it, so the curve never leads beyond a key.
void AnimationClip::AddSlopes(Channel& channel) const {
    const std::vector<float>& at = times[channel.times];
    const std::vector<Vector4>& values = channel.values;
    size_t last = values.size() - 1;
    channel.slopes.assign(2 * values.size(), Vector4(0));
    // Where a loop closes, its end goes on into its start.
    bool closed = loop && last > 1 && values[0] == values[last] && at[0] == 0 && at[last] == length;
    // Without a closed loop the first and last key keep slope 0. With one, key 0 takes the clip's
    // last stretch as the way before it.
    for (size_t i = closed ? 0 : 1; i < last; i++) {
        size_t before = i == 0 ? last : i;
        float lengthIn = at[before] - at[before - 1], lengthOut = at[i + 1] - at[i];
        Vector4 in = (values[before] - values[before - 1]) / lengthIn, out = (values[i + 1] - values[i]) / lengthOut;
        // Ways of 1 and 3 per second, each over one second, give 6 / (3 / 1 + 3 / 3) = 1.5. Where
        // they differ in sign or one is 0 the slope stays 0, which makes turning points flat.
        Vector4 slope{0};
        for (int part = 0; part < 4; part++)
            if (in[part] * out[part] > 0)
                slope[part] =
                    3 * (lengthIn + lengthOut) / ((2 * lengthOut + lengthIn) / in[part] + (lengthOut + 2 * lengthIn) / out[part]);
        // Key i has its slope in at 2 * i and its slope out at 2 * i + 1. For key 0 of a closed
        // loop the slope in goes to the last key.
        channel.slopes[2 * i + 1] = channel.slopes[2 * before] = slope;
    }
}

// A loop of 2 seconds turns 5 into 1, and exactly 2 into 0. Length 0 must not reach fmod, which
// would give NaN.
double AnimationClip::Wrap(double seconds, bool loops) const {
    if (loops && length > 0) return std::fmod(seconds, static_cast<double>(length));
    return std::min(seconds, static_cast<double>(length));
}

// The span excludes `from` and includes `to`, so spans that join end to end queue an event once
// per round. In a loop of 2 seconds, an event at 0.5 is queued for 2.5 and 4.5 when the span goes
// from 1.9 to 4.6.
void AnimationClip::Pass(double from, double to, bool loops, Node* node, AnimationCalls& calls) const {
    if (events.empty()) return;
    bool repeats = loops && length > 0;
    // JustBefore(0) lies below zero, and max keeps that from counting a round before the first.
    double first = repeats ? std::max(0.0, std::floor(from / length)) : 0;
    for (double round = first; round * length <= to; round++) {
        for (const AnimationEvent& event : events) {
            // The call gets its own copy of the event, so it doesn't need the clip when it runs.
            double time = round * length + event.time;
            if (time > from && time <= to) calls.push_back([event, player = Ref<Node>(node)] { Call(event, player); });
        }
        if (!repeats) break;
    }
}

}  // namespace engine
