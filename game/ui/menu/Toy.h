// Toy: a thing in the menu's town that gives way and springs up when it is touched.
#pragma once

#include "engine/animation/Tween.h"
#include "engine/scene/Node.h"
#include "game/foundation/Namespace.h"

namespace game {

enum class SoundEffectId : int32_t;

class Toy final : public Component {
public:
    SoundEffectId sound{};
    Ref<Node> figure;  // somebody below it, if there is one, shows that he noticed
    FIELDS(sound, figure)

    // Where a ray meets what is seen of it, in lengths of the direction; infinite where it doesn't.
    float DistanceTo(const Vector3& eye, const Vector3& direction) const;
    void Touch();

private:
    Tween spring;
    Vector3 size{0};  // at rest, once it has been touched
};

}  // namespace game
