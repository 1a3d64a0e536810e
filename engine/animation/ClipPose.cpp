/*
 * Samples the channels of a clip and writes the values to nodes and component fields. Bind looks
 * up one target per channel, in the same order, so that one index serves both lists. Write finds
 * the keys around a time, interpolates between them and, below a full share, mixes the result with
 * what Remember kept. A blend therefore needs Bind, Remember and Write in that order; a full share
 * does without Remember.
 */
#include "engine/animation/ClipPose.h"

#include <algorithm>
#include <utility>

#include "engine/core/Log.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

Vector4 ToParts(const Quaternion& rotation) {
    return {rotation.x, rotation.y, rotation.z, rotation.w};
}

Quaternion ToRotation(const Vector4& parts) {
    return {parts.w, parts.x, parts.y, parts.z};
}

// The shorter way round. Keys and pictures lie near enough to each other for a straight line.
Vector4 Turn(const Vector4& from, const Vector4& to, float share) {
    // A rotation and its negative are the same turn, so a change of sign is enough to bring both
    // ends to the same side.
    return glm::normalize(glm::mix(glm::dot(from, to) < 0 ? -from : from, to, share));
}

// Where a time lies among keys.
struct Spot {
    size_t key = 0;
    float share = 0;   // of the way to the next one
    float length = 0;  // of that way, in seconds
};

// Keys at 0, 1 and 3 seconds and a time of 2 give key 1, share 0.5 and length 2. Before the first
// key and from the last one on, the share is 0 and the key's own value holds.
Spot FindSpot(const std::vector<float>& times, float time) {
    auto next = std::ranges::upper_bound(times, time);
    if (next == times.begin()) return {};
    size_t key = static_cast<size_t>(next - times.begin()) - 1;
    if (next == times.end()) return {.key = key};
    float length = *next - times[key];
    return {key, (time - times[key]) / length, length};
}

// A cubic curve through two keys. Each key has two slopes: slope[1] leaves this key and slope[2]
// arrives at the next. They count per second, hence the factor of the length. Halfway the four
// weights are 0.5, 0.125, 0.5 and -0.125.
Vector4 Smooth(const Vector4* value, const Vector4* slope, const Spot& spot) {
    float t = spot.share, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * value[0] + (t3 - 2 * t2 + t) * spot.length * slope[1] + (3 * t2 - 2 * t3) * value[1] +
           (t3 - t2) * spot.length * slope[2];
}

}  // namespace

void ClipPose::Bind(const std::shared_ptr<const AnimationClip>& bound, Node& root) {
    clip = bound;
    targets.clear();
    static std::vector<Node*> nodes;  // kept for its memory
    nodes.clear();
    for (const std::string& path : clip->nodes) nodes.push_back(path.empty() ? &root : root.Find(path));
    for (const AnimationClip::Channel& channel : clip->channels) {
        Node* node = nodes[channel.node];
        // Added without a node too, or later targets would no longer match their channels.
        Target& target = targets.emplace_back(Target{.node = node});
        bool isField = channel.goal == AnimationClip::Goal::Field;
        if (node && isField) target.field = NumberField(*node, channel.field);
        // A rectangle whose node was moved takes that over into its fields.
        if (Component* owner = target.field.Owner()) owner->OnFieldsSet();

        // Models move what a simpler rig may lack, but what was written by hand was meant for these nodes.
        bool leadsNowhere = !node || (isField && !target.field.Owner());
        // The flag belongs to the clip and is set last in this test, so the first real miss is
        // logged once, however many nodes the clip is bound to.
        if (!leadsNowhere || clip->tracks.empty() || std::exchange(clip->toldLeadsNowhere, true)) continue;
        Log::Error("{}: {} has no \"{}\" {}", clip->Path(), root.Path(), clip->nodes[channel.node], channel.field);
    }
}

void ClipPose::Remember() {
    using Goal = AnimationClip::Goal;
    for (size_t i = 0; i < targets.size(); i++) {
        Target& target = targets[i];
        Node* node = target.node.Get();
        if (!node) continue;
        switch (clip->channels[i].goal) {
            case Goal::Position:
                target.before = Vector4(node->LocalPosition(), 0);
                break;
            case Goal::Rotation:
            case Goal::Angles:
                target.before = ToParts(node->LocalRotation());
                break;
            case Goal::Scale:
                target.before = Vector4(node->LocalScale(), 0);
                break;
            case Goal::Active:
                break;
            case Goal::Field:
                if (target.field.Owner()) target.before = target.field.Read();
        }
    }
}

void ClipPose::Write(double seconds, float share, AnimationCalls& calls) {
    using Goal = AnimationClip::Goal;
    Spot spot;
    int spotTimes = -1;  // neighbours mostly have the same times
    for (size_t i = 0; i < targets.size(); i++) {
        const Target& target = targets[i];
        const AnimationClip::Channel& channel = clip->channels[i];
        Node* node = target.node.Get();
        if (!node) continue;

        Vector4 value = channel.values[0];
        if (channel.values.size() > 1) {
            if (channel.times != spotTimes) {
                spot = FindSpot(clip->times[channel.times], static_cast<float>(seconds));
                spotTimes = channel.times;
            }
            const Vector4* key = &channel.values[spot.key];
            // On the last key the share is 0, so key[1], which would lie behind the end, isn't
            // read.
            if (spot.share == 0 || channel.between == Between::Step || target.field.HasSteps())
                value = *key;
            else if (channel.between == Between::Smooth)
                value = Smooth(key, &channel.slopes[2 * spot.key], spot);
            else if (channel.goal == Goal::Rotation)
                value = Turn(key[0], key[1], spot.share);
            else
                value = glm::mix(key[0], key[1], spot.share);
        }

        // A channel with a part changes that axis alone and leaves the others as they are now.
        // From a remembered 2 to a value of 4, a share of 0.25 writes 2.5.
        auto place = [&](const Vector3& now) {
            if (channel.part < 0) return Vector3(share < 1 ? glm::mix(target.before, value, share) : value);
            Vector3 changed = now;
            changed[channel.part] = share < 1 ? glm::mix(target.before[channel.part], value.x, share) : value.x;
            return changed;
        };
        switch (channel.goal) {
            case Goal::Position:
                node->SetLocalPosition(place(node->LocalPosition()));
                break;
            case Goal::Scale:
                node->SetLocalScale(place(node->LocalScale()));
                break;
            case Goal::Angles:
                // Between keys the angles were mixed as plain numbers and may go more than half a
                // round; only the blend from the remembered rotation takes the shorter way.
                value = ToParts(FromAngles(Vector3(value)));
                [[fallthrough]];
            case Goal::Rotation:
                if (share < 1) value = Turn(target.before, value, share);
                node->SetLocalRotation(glm::normalize(ToRotation(value)));
                break;
            // The switch waits in `calls`: a player that goes off unbinds its pose, which would
            // take the clip away in the middle of this loop. The share has no influence on it.
            case Goal::Active:
                // Calls that wait may switch it yet.
                if (bool active = value.x >= 0.5f; active != node->IsActive() || !calls.empty())
                    calls.push_back([switched = target.node, active] {
                        if (switched) switched->SetActive(active);
                    });
                break;
            case Goal::Field:
                if (Component* owner = target.field.Owner()) {
                    bool blends = share < 1 && !target.field.HasSteps();
                    target.field.Write(blends ? glm::mix(target.before, value, share) : value);
                    // For neighbouring channels of one component, such as the parts of a colour,
                    // the owner is told once, after the last.
                    bool more = i + 1 < targets.size() && targets[i + 1].field.Owner() == owner;
                    if (!more) owner->OnFieldsSet();
                }
        }
    }
}

}  // namespace engine
