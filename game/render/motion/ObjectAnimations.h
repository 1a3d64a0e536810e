// The kinds of animations that an ObjectAnimator makes. Speeds are units a second, times are seconds.
#pragma once

#include <memory>
#include <vector>

#include "game/render/motion/ObjectAnimation.h"

namespace engine {
class Material;
}

namespace game {

class MoveToAnimation final : public ObjectAnimation {
public:
    Vector3 endPos{0};
    float velocity = 0;

    void Initialize(const Vector3& end, float speed);
    void Step() override;
};

// On its straight way the object swings about where it would be without.
class WobblingAnimation : public ObjectAnimation {
public:
    Vector3 endPos{0};
    float velocity = 0;
    float wobbleFrequency = 0;  // swings a second
    float wobbleMagnitude = 0;  // units
    float angle = 0;            // degrees into the swing
    Vector3 posNoWobble{0};

    void Initialize(const Vector3& end, float speed, float frequency, float magnitude);
    void Step() override;

protected:
    // Where it swings to: degrees from up to the left.
    virtual float SwingDirection() const = 0;
};

// To both sides of the way, as seen along z.
class MoveToWobbleAnimation final : public WobblingAnimation {
public:
    float angleToEnd = 0;  // degrees

    void Initialize(const Vector3& end, float speed, float frequency, float magnitude);

protected:
    float SwingDirection() const override { return angleToEnd; }
};

// In circles beside the way.
class WobbleMoveAnimation final : public WobblingAnimation {
protected:
    float SwingDirection() const override { return angle; }
};

class ScaleAnimation final : public ObjectAnimation {
public:
    float startScale = 1, endScale = 1;  // times the scale that the object has at first
    float time = 1, timePassed = 0;
    Vector3 baseScale{1};

    void Initialize(float start, float end, float seconds);
    void Step() override;
};

class FadeAnimation final : public ObjectAnimation {
public:
    float startOpacity = 1, endOpacity = 1;
    float time = 1, timePassed = 0;
    std::vector<std::shared_ptr<Material>> materials;  // the object's own

    void Initialize(float start, float end, float seconds);
    void Step() override;
};

}  // namespace game
