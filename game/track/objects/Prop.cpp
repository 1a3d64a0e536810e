/*
 * Sets up a placed prop: its shadow is turned against the prop's own rotation, lifted and tilted
 * farther out from the middle, and one renderer may get a random colour.
 */
#include "game/track/objects/Prop.h"

#include <algorithm>
#include <cmath>

#include "game/track/objects/LaneObject.h"

namespace game {

void Prop::Init(const BlockTemplate::Prop& entry) {
    if (Shadow) {
        const Matrix turn = ShadowTurn(entry);
        Shadow->SetLocalPosition(Shadow->LocalPosition() + Vector3(turn[3]));
        Shadow->SetLocalRotation(glm::quat_cast(turn));
        if (entry.DisableShadow) Shadow->SetActive(false);
    }
    if (RandomizeColorRenderer) LaneObject::RandomizeColor(*RandomizeColorRenderer);
}

Matrix Prop::ShadowTurn(const BlockTemplate::Prop& entry) {
    constexpr float Bank = 7, Slope = 0.04f, Highest = 0.2f;
    const Matrix back = glm::mat4_cast(glm::inverse(FromAngles(entry.LocalRotation)));
    const float x = entry.LocalPosition.x, away = std::abs(x);
    if (away < GameConstants::FootpathEnd) return back;
    // Beyond FootpathEnd, an x of -9 gives a height of 0.1 and a tilt of -0.04 radians; from 11
    // outwards the height stays 0.2.
    const float height = std::clamp((away - Bank) * 0.05f, 0.0f, Highest);
    return glm::rotate(glm::translate(back, {0, height, 0}), std::copysign(Slope, x), {0, 0, 1});
}

}  // namespace game
