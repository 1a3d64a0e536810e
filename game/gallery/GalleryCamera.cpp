#include "game/gallery/GalleryCamera.h"

#include "engine/animation/VirtualCamera.h"
#include "engine/core/Time.h"
#include "engine/ui/Canvas.h"

namespace game {

void GalleryCamera::OnStart() {
    offset = node->Position() - runner->node->Position();
    fieldOfView = Get<VirtualCamera>()->fieldOfView;
}

void GalleryCamera::OnLateUpdate() {
    Vector3 there = runner->node->Position();
    float left = std::exp(-Time::Delta() / lag);
    float ground = runner->GroundHeight(), jump = there.y - ground;
    float followedJump = jump * jumpShare + std::max(jump - runner->jumpHeight, 0.0f) * (1 - jumpShare);
    Vector2 goal(there.x * share, ground + followedJump);
    followed = goal + (followed - goal) * left;
    node->SetPosition(offset + Vector3(followed, there.z));

    // The angle is that of a screen of 9 to 16. A narrower one sees as much to the sides, and more above and below.
    wide += (widening * std::max(runner->Speed() - runner->startSpeed, 0.0f) - wide) * (1 - std::pow(left, 0.1f));
    float narrow = std::max(Canvas::ScreenSize().y / Canvas::ScreenSize().x * 9 / 16, 1.0f);
    float half = std::atan(std::tan(glm::radians((fieldOfView + wide) / 2)) * narrow);
    Get<VirtualCamera>()->fieldOfView = 2 * glm::degrees(half);
}

}  // namespace game
