/*
 * Keeps the running tweens in one list and moves each of them on once a frame. The Tweens
 * functions wrap a way of writing to a node into a closure and hand it to Start, which appends an
 * entry and returns a handle holding its id. Advance then calls the closure with the share of time
 * passed, bent by the curve if there is one. Ending and cancelling only set the id to 0; the entry
 * itself goes at the end of the next Advance.
 */
#include "engine/animation/Tween.h"

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

// Puts a node where it is at a share of its way. The first call finds it at the start.
using Write = std::function<void(Node& node, float share)>;
using Axes = Tweens::Axes;

struct Running {
    int64_t id;  // 0 once it has ended
    Ref<Node> node;
    // The time when the delay is over, not when the tween was asked for.
    double start;
    float seconds;
    TweenOptions options;
    Write write;
    Axes moved;
};
std::vector<Running> all;
int64_t lastId = 0;

// Exact at both ends.
template <class T>
T Between(const T& from, const T& to, float share) {
    // At share 1 the sum could miss the target by a rounding error, so the target itself is
    // returned.
    return share == 1 ? to : from + (to - from) * share;
}

void Advance() {
    double now = Time::Now();
    // End calls may start more, which wait for the next frame.
    for (size_t i = 0, count = all.size(); i < count; i++) {
        Running& tween = all[i];
        Node* node = tween.node.Get();
        if (!node) tween.id = 0;
        // An entry still in its delay isn't written to, so its closure takes the starting value
        // only afterwards.
        if (tween.id == 0 || now < tween.start) continue;

        // With start 10 and 4 seconds, a now of 11 gives 0.25, and from 14 on it is exactly 1. A
        // tween of 0 seconds goes straight to 1 without dividing by 0.
        float share = now < tween.start + tween.seconds ? static_cast<float>((now - tween.start) / tween.seconds) : 1;
        tween.write(*node, tween.options.along.Keys().empty() ? share : tween.options.along.At(share));
        // Judged by time and not by the curve's value, so a curve that passes 1 early doesn't end
        // the tween.
        if (share < 1) continue;
        tween.id = 0;
        // Moved out before it is called: a tween started by the call may make the list reallocate,
        // and then `tween` refers to freed memory. It must not be used after the call.
        auto onEnd = std::move(tween.options.onEnd);
        if (!onEnd) continue;
        try {
            onEnd();
        } catch (...) {
            Log::CurrentException("the end of a tween");
        }
    }
    // Entries are erased only here, after the loop, so that a cancel from an end call can't shift
    // the indexes.
    std::erase_if(all, [](const Running& tween) { return tween.id == 0; });
}

Write AlongAxis(int axis, float target) {
    // The start is kept inside the closure and taken at its first call. The other two axes are
    // read anew each time and written back, which lets other tweens move them.
    return [axis, target, from = std::optional<float>()](Node& node, float share) mutable {
        Vector3 position = node.Position();
        if (!from) from = position[axis];
        position[axis] = Between(*from, target, share);
        node.SetPosition(position);
    };
}

}  // namespace

bool Tween::IsRunning() const {
    // The node is checked too, since a destroyed one leaves its id in the list until the next
    // Advance.
    return id != 0 && std::ranges::any_of(all, [this](const Running& tween) { return tween.id == id && tween.node; });
}

void Tween::Cancel() const {
    for (Running& tween : all)
        if (tween.id == id) tween.id = 0;
}

Tween Tweens::Start(Node* node, float seconds, TweenOptions options, std::function<void(Node&, float)> write, Axes moved) {
    Tween tween;
    if (!node) return tween;
    tween.id = ++lastId;
    double start = Time::Now() + options.delay;
    all.push_back({tween.id, node, start, seconds, std::move(options), std::move(write), moved});
    return tween;
}

Tween Tweens::Move(Node* node, const Vector3& target, float seconds, TweenOptions options) {
    auto write = [target, from = std::optional<Vector3>()](Node& moved, float share) mutable {
        if (!from) from = moved.Position();
        moved.SetPosition(Between(*from, target, share));
    };
    return Start(node, seconds, std::move(options), write, Axes(true));
}

Tween Tweens::MoveX(Node* node, float target, float seconds, TweenOptions options) {
    return Start(node, seconds, std::move(options), AlongAxis(0, target), {true, false, false});
}
Tween Tweens::MoveY(Node* node, float target, float seconds, TweenOptions options) {
    return Start(node, seconds, std::move(options), AlongAxis(1, target), {false, true, false});
}
Tween Tweens::MoveZ(Node* node, float target, float seconds, TweenOptions options) {
    return Start(node, seconds, std::move(options), AlongAxis(2, target), {false, false, true});
}

Tween Tweens::MoveLocal(Node* node, const std::array<Vector3, 4>& path, float seconds, TweenOptions options) {
    auto write = [path](Node& moved, float share) {
        float rest = 1 - share;
        // The four weights add up to 1: at share 0.5 they are 0.125, 0.375, 0.375 and 0.125.
        moved.SetLocalPosition(path[0] * (rest * rest * rest) + path[1] * (3 * rest * rest * share) +
                               path[2] * (3 * rest * share * share) + path[3] * (share * share * share));
    };
    return Start(node, seconds, std::move(options), write, Axes(true));
}

Tween Tweens::Scale(Node* node, const Vector3& target, float seconds, TweenOptions options) {
    auto write = [target, from = std::optional<Vector3>()](Node& scaled, float share) mutable {
        if (!from) from = scaled.LocalScale();
        scaled.SetLocalScale(Between(*from, target, share));
    };
    return Start(node, seconds, std::move(options), write);
}

Tween Tweens::Turn(Node* node, const Vector3& axis, float degrees, float seconds, TweenOptions options) {
    auto write = [axis, degrees, from = std::optional<Quaternion>()](Node& turned, float share) mutable {
        if (!from) from = turned.LocalRotation();
        // Turned from the first rotation each time, not from the last one, so 720 degrees make two
        // full turns and no rounding errors pile up.
        turned.SetLocalRotation(AngleAxis(degrees * share, axis) * *from);
    };
    return Start(node, seconds, std::move(options), write);
}

void Tweens::CancelAll(const Node* node) {
    for (Running& tween : all)
        if (tween.node == node) tween.id = 0;
}

void Tweens::CancelMoves(const Node* node, Axes along) {
    // A tween of x alone goes on when only y and z are given. Scaling and turning have no axis set
    // and are never ended here.
    for (Running& tween : all)
        if (tween.node == node && glm::any(tween.moved && along)) tween.id = 0;
}

void Tweens::JoinFrame() {
    Frame::Join(Phase::Animation, Advance);
}

}  // namespace engine
