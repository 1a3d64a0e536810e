/*
 * Does the work of each kind of animation: Initialize stores the settings and what has to be
 * remembered of the target, and Step applies the time of the frame until it calls Finish. The
 * target has to be set before Initialize, because the wobbling, scaling and fading kinds read it
 * there.
 */
#include "game/render/motion/ObjectAnimations.h"

#include "engine/core/Time.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/SkinnedMeshRenderer.h"

namespace game {

namespace {

constexpr float CloseEnough = 0.01f;  // units from the end

int CountParts(const Renderer& renderer) {
    const auto* plain = dynamic_cast<const MeshRenderer*>(&renderer);
    const auto* skinned = dynamic_cast<const SkinnedMeshRenderer*>(&renderer);
    const std::shared_ptr<Mesh> mesh = plain ? plain->mesh : skinned ? skinned->mesh : nullptr;
    // Other renderers, and those without a mesh, count as one part, so their first material is
    // still faded.
    return mesh ? mesh->PartCount() : 1;
}

}  // namespace

// ---------------------------------------------------------------------------------------------------- moving

void MoveToAnimation::Initialize(const Vector3& end, float speed) {
    endPos = end;
    velocity = speed;
}

void MoveToAnimation::Step() {
    const Vector3 position = MoveTowards(target->Position(), endPos, velocity * Time::Delta());
    if (glm::distance(position, endPos) < CloseEnough) Finish();
    target->SetPosition(position);
}

void WobblingAnimation::Initialize(const Vector3& end, float speed, float frequency, float magnitude) {
    endPos = end;
    velocity = speed;
    wobbleFrequency = frequency;
    wobbleMagnitude = magnitude;
    angle = 0;
    posNoWobble = target->Position();
}

void WobblingAnimation::Step() {
    // Two swings a second and a frame of 0.05 seconds add 36 degrees. This comes before
    // SwingDirection, which may read the angle.
    angle = std::fmod(angle + wobbleFrequency * 360 * Time::Delta(), 360.0f);
    const float swing = std::sin(glm::radians(angle)) * wobbleMagnitude;
    const float direction = glm::radians(SwingDirection());
    // The way is kept apart from the swing; taken from the target's position, it would pick up the
    // swing of each frame.
    posNoWobble = MoveTowards(posNoWobble, endPos, velocity * Time::Delta());
    if (glm::distance(posNoWobble, endPos) < CloseEnough) Finish();
    // The vector points to the left of the direction: at 0 degrees it is (0, 1), straight up. If
    // the direction is the angle itself, the swing traces a circle as wide as wobbleMagnitude,
    // with posNoWobble on its rim.
    target->SetPosition(posNoWobble + swing * Vector3(-std::sin(direction), std::cos(direction), 0));
}

void MoveToWobbleAnimation::Initialize(const Vector3& end, float speed, float frequency, float magnitude) {
    // This has to run first, as it sets the posNoWobble from which the way is measured.
    WobblingAnimation::Initialize(end, speed, frequency, magnitude);
    const Vector3 way = end - posNoWobble;
    angleToEnd = glm::degrees(std::atan2(way.y, way.x));
}

// ---------------------------------------------------------------------------------------------------- changing

void ScaleAnimation::Initialize(float start, float end, float seconds) {
    startScale = start;
    endScale = end;
    // Zero, negative and NaN times all become 1 second.
    time = seconds > 0 ? seconds : 1;
    timePassed = 0;
    baseScale = target->LocalScale();
}

void ScaleAnimation::Step() {
    timePassed += Time::Delta();
    // The factor applies to the scale remembered at the start, so it does not build up: a base of
    // 2 with factors from 1 to 3 is at 2 * 2 = 4 after half the time.
    target->SetLocalScale(baseScale * Lerp(startScale, endScale, timePassed / time));
    if (timePassed >= time) Finish();
}

void FadeAnimation::Initialize(float start, float end, float seconds) {
    constexpr float Shortest = 0.001f;

    startOpacity = start;
    endOpacity = end;
    // Zero would divide by zero in Step. A negative time is kept, and the fade then ends with its
    // first step.
    time = seconds == 0 || std::isnan(seconds) ? Shortest : seconds;
    timePassed = 0;
    materials.clear();
    auto* renderer = target->Get<Renderer>();
    for (int part = 0; renderer && part < CountParts(*renderer); part++) materials.push_back(renderer->OwnMaterial(part));
}

void FadeAnimation::Step() {
    timePassed += Time::Delta();
    // Below 0 seconds it stays as it began.
    const float opacity = time > 0 ? Lerp(startOpacity, endOpacity, timePassed / time) : startOpacity;
    for (const std::shared_ptr<Material>& material : materials) {
        Color color = material->MainColor();
        color.a = opacity;
        material->SetColor(Material::ColorId, color);
    }
    if (timePassed >= time) Finish();
}

}  // namespace game
