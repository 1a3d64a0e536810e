// ObjectAnimator: moves, scales and fades objects, and destroys them afterwards.
//
//     ObjectAnimation& flight = animator->AddMoveToPosLinear(coin, purse, 8);
//     flight.customClean = [](ObjectAnimation& done) { return done.data.has_value(); };  // false keeps the coin
//
// An animation that has ended is used again, so keep no reference to it. One whose object is gone ends without a word.
#pragma once

#include <memory>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "game/render/motion/ObjectAnimations.h"

namespace game {

class ObjectAnimator final : public Component {
public:
    // The target must be there. Positions are in the world, velocities in units a second, frequencies in swings a second.
    MoveToAnimation& AddMoveToPosLinear(Node* target, const Vector3& end, float velocity);
    MoveToWobbleAnimation& AddMoveToPosWobbleSideways(Node* target, const Vector3& end, float velocity, float frequency,
                                                      float magnitude);
    WobbleMoveAnimation& AddMoveToPosWobbleCircular(Node* target, const Vector3& end, float velocity, float frequency,
                                                    float magnitude);
    ScaleAnimation& AddScale(Node* target, float start, float end, float seconds);
    FadeAnimation& AddFade(Node* target, float start, float end, float seconds);

    void OnUpdate() override;

private:
    using List = std::vector<std::unique_ptr<ObjectAnimation>>;

    template <class T, class... Arguments>
    T& Add(Node* target, Arguments... arguments);
    // Whether it is over.
    static bool Advance(ObjectAnimation& animation);

    List running;
    std::unordered_map<std::type_index, List> free;  // by kind
};

}  // namespace game
