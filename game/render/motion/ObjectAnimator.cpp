/*
 * Animations move from a list of spare ones, kept by concrete type, into the running list, and go
 * back when they are over, so one is allocated only when its kind has no spare. In each frame an
 * animation is stepped, told once that it is done, and cleaned and handed back when it may be. A
 * callback that returns false holds back the built-in action of its stage, but not the stage
 * itself.
 */
#include "game/render/motion/ObjectAnimator.h"

#include <utility>

namespace game {

namespace {

bool Allows(const ObjectAnimation::Callback& callback, ObjectAnimation& animation) {
    return !callback || callback(animation);
}

}  // namespace

template <class T, class... Arguments>
T& ObjectAnimator::Add(Node* target, Arguments... arguments) {
    // OnUpdate files an animation under its dynamic type, the same key as here, which makes the
    // cast below valid.
    List& unused = free[typeid(T)];
    if (unused.empty()) unused.push_back(std::make_unique<T>());
    auto& animation = static_cast<T&>(*unused.back());
    running.push_back(std::move(unused.back()));
    unused.pop_back();
    animation.ResetState();
    animation.target = target;
    animation.Initialize(arguments...);
    return animation;
}

MoveToAnimation& ObjectAnimator::AddMoveToPosLinear(Node* target, const Vector3& end, float velocity) {
    return Add<MoveToAnimation>(target, end, velocity);
}

MoveToWobbleAnimation& ObjectAnimator::AddMoveToPosWobbleSideways(Node* target, const Vector3& end, float velocity,
                                                                  float frequency, float magnitude) {
    return Add<MoveToWobbleAnimation>(target, end, velocity, frequency, magnitude);
}

WobbleMoveAnimation& ObjectAnimator::AddMoveToPosWobbleCircular(Node* target, const Vector3& end, float velocity, float frequency,
                                                                float magnitude) {
    return Add<WobbleMoveAnimation>(target, end, velocity, frequency, magnitude);
}

ScaleAnimation& ObjectAnimator::AddScale(Node* target, float start, float end, float seconds) {
    return Add<ScaleAnimation>(target, start, end, seconds);
}

FadeAnimation& ObjectAnimator::AddFade(Node* target, float start, float end, float seconds) {
    return Add<FadeAnimation>(target, start, end, seconds);
}

void ObjectAnimator::OnUpdate() {
    // Those that callbacks add wait for the next frame.
    for (size_t i = running.size(); i-- > 0;) {
        // This refers to the animation itself, so it stays valid when a callback adds another and
        // the vector moves its pointers.
        ObjectAnimation& animation = *running[i];
        if (!Advance(animation)) continue;
        animation.Forget();
        free[typeid(animation)].push_back(std::move(running[i]));
        running.erase(running.begin() + static_cast<std::ptrdiff_t>(i));
    }
}

bool ObjectAnimator::Advance(ObjectAnimation& animation) {
    if (!animation.target) return true;
    // The target is tested again because the callback may have done away with it.
    if (Allows(animation.customAction, animation) && animation.target) animation.Step();
    // The flag is set before the callback runs, so an animation that waits several frames for
    // canClean is still told only once.
    if (animation.done && !std::exchange(animation.onDoneCalled, true) && Allows(animation.customDone, animation))
        animation.OnDone();
    if (!animation.canClean) return false;
    if (Allows(animation.customClean, animation) && animation.target) animation.Clean();
    return true;
}

}  // namespace game
