// Tweens: move, turn or scale a node over some seconds of scaled time.
//
//     Tweens::MoveX(runner, 2.5f, 0.25f);
//     pulse = Tweens::Scale(coin, {0.8f, 1.2f, 1}, 1, {.along = pulseCurve});
//     pulse.Cancel();
//
// A tween begins where the node is when its delay is over, and writes only what it is about: while one moves x, others
// may move y and z. It ends without a word when its node is destroyed.
#pragma once

#include <array>
#include <cstdint>
#include <functional>

#include "engine/core/Curve.h"
#include "engine/core/Math.h"

namespace engine {

class Node;

// Nobody need keep it.
class Tween {
public:
    // From the start to the end, delay included.
    bool IsRunning() const;
    // Leaves the node as it is, and makes no end call.
    void Cancel() const;

private:
    friend class Tweens;
    int64_t id = 0;
};

struct TweenOptions {
    // How far it is (0 start, 1 target) at each share of its time. It may pass 1 or come back to 0; none is linear.
    Curve along;
    float delay = 0;
    std::function<void()> onEnd;  // after the last value is written; may start new tweens
};

class Tweens {
public:
    using Axes = glm::bvec3;

    // In the world.
    static Tween Move(Node* node, const Vector3& target, float seconds, TweenOptions options = {});
    static Tween MoveX(Node* node, float target, float seconds, TweenOptions options = {});
    static Tween MoveY(Node* node, float target, float seconds, TweenOptions options = {});
    static Tween MoveZ(Node* node, float target, float seconds, TweenOptions options = {});
    // Below its parent, along a Bezier curve: start, two controls, end.
    static Tween MoveLocal(Node* node, const std::array<Vector3, 4>& path, float seconds, TweenOptions options = {});
    static Tween Scale(Node* node, const Vector3& target, float seconds, TweenOptions options = {});
    // About an axis of its parent, by any number of degrees.
    static Tween Turn(Node* node, const Vector3& axis, float degrees, float seconds, TweenOptions options = {});

    // For a node that goes back to its pool.
    static void CancelAll(const Node* node);

    // For a node that is to go elsewhere: what moves it along one of these axes ends.
    static void CancelMoves(const Node* node, Axes along = Axes(true));

    // Joins the frame's animation phase.
    static void JoinFrame();

private:
    // `write` gets the share of the way; its first call finds the node at the start.
    static Tween Start(Node* node, float seconds, TweenOptions options, std::function<void(Node&, float)> write,
                       Axes moved = Axes(false));
};

}  // namespace engine
